#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/animation/AnimationPlayer.h"
#include "presentation/shows/GamePresentationCoordinator.h"

namespace N_game {
namespace {

// Somebody comes onto the stage before the first shot. The curtain opens on the clip's first
// moment. A saved board begins with everybody in their places.
class EntrancePresentation final : public ExclusivePresentation {
 public:
  static void describe(engine::Describe<EntrancePresentation>& type) {
    using Self = EntrancePresentation;
    type.base<ExclusivePresentation>()
        .required("animations", &Self::_animations)
        .required("duration", &Self::_duration);
  }

  void init(const EventArgs&) override { _type = E_Type::Board; }

  engine::Routine doSpecificPresent() override {
    for (const auto& animation : _animations) animation->setSpeed(1);
    co_await engine::seconds(_duration);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = EntrancePresentation;
    _events.join<&Self::waitInTheWings>(Event::EGE_PopulatePegsRequested, this);
    _events.join<&Self::enter>(Event::EGE_RoundIntroPresentationRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void waitInTheWings(const PopulatePegsRequestedData& board) {
    if (board.boardSaveData) return;
    _isWaiting = true;
    for (const auto& animation : _animations) {
      animation->playDefault();
      animation->setSpeed(0);
    }
  }
  void enter() {
    if (!std::exchange(_isWaiting, false)) return;
    GamePresentationCoordinator::singleton()->enqueuePresentation(this);
  }

  // Authored
  std::vector<engine::Ref<engine::AnimationPlayer>> _animations;  // the first clip of each
  float _duration = 0;  // seconds until others have their turn; the clips may go on

  // Running
  bool _isWaiting = false;
  Subscriptions _events;
};
const engine::Registered<EntrancePresentation> registered{"EntrancePresentation"};

}  // namespace
}  // namespace N_game
