#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationPlayer.h"
#include "presentation/camera/CameraController.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The run is won: the last boss is looked at while it falls, then everybody comes to bow. The first
// clip of the curtain call goes on beside the boss's own, and says when the evening is over.
class PurpleWormOutroPresentation final : public ExclusivePresentation {
 public:
  static void describe(engine::Describe<PurpleWormOutroPresentation>& type) {
    using Self = PurpleWormOutroPresentation;
    type.base<ExclusivePresentation>()
        .required("zoomAmount", &Self::_zoomAmount)
        .required("stage2HeartDefinition", &Self::_stage2HeartDefinition)
        .field("zoomID", &Self::_zoomID)
        .required("curtainCall", &Self::_curtainCall)
        .method("zoomTo", &Self::zoomTo)
        .check<&Self::check>();
  }

  engine::Routine doSpecificPresent() override {
    Game::singleton()->heroReachedFloor();  // or the camera would stay with the shot
    zoomTo(_zoomAmount);
    _curtainCall->playDefault();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_VictoryStartOutroAnims);
    co_await engine::until([this] { return _outroAnimComplete; });
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_VictoryTriggered);
    co_await engine::nextFrame();
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = PurpleWormOutroPresentation;
    _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
    _events.join<&Self::onVictoryTriggered>(Event::EGE_VictoryTriggered, this);
    _events.join<&Self::onVictoryCompleteOutroAnims>(Event::EGE_VictoryCompleteOutroAnims, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  // Without this call, the evening would never end.
  void check(const engine::Value& where) const {
    const auto& clips = _curtainCall->clips();
    if (!clips.empty() && clips.front()->calls("BossWormVictoryAnimHelper", "VictoryAnimsComplete"))
      return;
    where.fail("the first clip must call BossWormVictoryAnimHelper.VictoryAnimsComplete");
  }

  void zoomTo(float zoom) {
    if (!_stage2Heart) return;
    CameraController::addZoomModifier(_zoomID,
                                      ZoomInfo::CreatePegZoom(zoom, _stage2Heart->peg()->index()));
  }

  void onPegCreated(const PegCreatedData& creation) {
    const PegState* peg = ObjectMan::getPeg(creation.pegIndex);
    if (peg && peg->definition() == _stage2HeartDefinition) _stage2Heart = peg->boardActor();
  }
  void onVictoryTriggered() {
    Profile::singleton()->setSuppressFinale(true);  // no chest rises: the evening ends here
    // A hero who has grown clears away at once whatever he fells. This boss is to be seen falling.
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_OverrideHitsToRemovePegs, -1);
    GamePresentationCoordinator::singleton()->enqueuePresentation(this);
  }
  void onVictoryCompleteOutroAnims() { _outroAnimComplete = true; }

  // Authored
  float _zoomAmount = 1;
  const PegDefinition* _stage2HeartDefinition = nullptr;
  std::string _zoomID = "bossdeathzoom";
  engine::Ref<engine::AnimationPlayer> _curtainCall;

  // Running
  engine::Ref<BoardActor> _stage2Heart;
  bool _outroAnimComplete = false;
  Subscriptions _events;
};
const engine::Registered<PurpleWormOutroPresentation> registered{"PurpleWormOutroPresentation"};

}  // namespace
}  // namespace N_game
