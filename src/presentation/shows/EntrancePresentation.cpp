#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/data/Calls.h"
#include "presentation/camera/CameraController.h"
#include "presentation/shows/GamePresentationCoordinator.h"

namespace N_game {
namespace {

constexpr auto nearBy = "ENTRANCE";

// Somebody comes onto the stage before the first shot. The curtain opens on the clip's first
// moment. Panels stay away until everybody has seen who it is. A saved board begins with everybody
// in their places.
class EntrancePresentation final : public ExclusivePresentation {
 public:
  static void describe(engine::Describe<EntrancePresentation>& type) {
    using Self = EntrancePresentation;
    type.base<ExclusivePresentation>()
        .required("animations", &Self::_animations)
        .required("duration", &Self::_duration)
        .field("speed", &Self::_speed)
        .field("landing", &Self::_landing)
        .field("alone", &Self::_alone)
        .field("nearZoom", &Self::_nearZoom)
        .field("onSavedBoard", &Self::_onSavedBoard)
        .method("comeNear", &Self::comeNear);
  }

  void init(const EventArgs&) override { _type = E_Type::Board; }

  engine::Routine doSpecificPresent() override {
    if (_isLanding) {
      co_await engine::seconds(_landing);
      co_return;
    }
    for (const auto& animation : _animations) animation->setSpeed(_speed);
    start(bringPanelsBack());
    co_await engine::seconds(_duration);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = EntrancePresentation;
    _events.join<&Self::waitInTheWings>(Event::EGE_PopulatePegsRequested, this);
    _events.join<&Self::enter>(Event::EGE_RoundIntroPresentationRequested, this);
    _events.join<&Self::land>(Event::EGE_BoardStart, this);
  }
  void onDisabled() override {
    _events.leave();
    CameraController::removeZoomModifier(nearBy);
  }

 private:
  void waitInTheWings(const PopulatePegsRequestedData& board) {
    if (board.boardSaveData) return clearTheWay();
    _isWaiting = true;
    _stage.open(Menu::Entrance);
    for (const auto& animation : _animations) {
      animation->playDefault();
      animation->setSpeed(0);
    }
  }
  // On a saved board, everybody is in place: the pictures of the entrance would stay in front of
  // it.
  void clearTheWay() {
    for (const auto& animation : _animations) animation->object().setActive(false);
    _onSavedBoard();
  }
  void enter() {
    if (!std::exchange(_isWaiting, false)) return;
    GamePresentationCoordinator::singleton()->enqueuePresentation(this);
  }
  // Presented once more, so that a monster that is still landing is in its place before the
  // player's turn.
  void land() {
    if (_landing == 0) return;
    _isLanding = true;
    GamePresentationCoordinator::singleton()->enqueuePresentation(this);
  }
  engine::Routine bringPanelsBack() {
    co_await engine::seconds(_alone);
    _stage.close();
    CameraController::removeZoomModifier(nearBy);
  }

  // The clip calls this when the boss takes its place. It lasts until the boss's name has gone.
  void comeNear() {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isBoss()) continue;
      return CameraController::addZoomModifier(nearBy,
                                               ZoomInfo::CreatePegZoom(_nearZoom, peg->index()));
    }
  }

  // Authored
  std::vector<engine::Ref<engine::AnimationPlayer>> _animations;  // the first clip of each
  float _duration = 0;            // seconds until others have their turn; the clips may go on
  float _speed = 1;               // of the animations
  float _landing = 0;             // seconds from the board's start until everybody is in place
  float _alone = 0;               // and until the panels come back
  float _nearZoom = 1.55f;        // at the boss until then
  engine::Calls<> _onSavedBoard;  // what else the clips would have begun

  // Running
  bool _isWaiting = false;
  bool _isLanding = false;
  OpenMenus::Entry _stage;
  Subscriptions _events;
};
const engine::Registered<EntrancePresentation> registered{"EntrancePresentation"};

}  // namespace
}  // namespace N_game
