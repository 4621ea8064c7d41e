#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Random.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "hud/cards/StaysOnPanel.h"
#include "hud/hero/UIHeroModel.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "presentation/sound/AudioMan.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

constexpr float hardlyAny = 0.0001f;

// Shows that the hero's health is gone: the play slows for a moment, and the audience reacts.
class HeroZeroHealthFeedbackHelper final : public engine::Component, public StaysOnPanel {
 public:
  using Self = HeroZeroHealthFeedbackHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .required("zoomAmount", &Self::_zoomAmount)
        .required("slowmoAmount", &Self::_slowmoAmount)
        .required("zoomTime", &Self::_zoomTime)
        .field("audienceReactClips", &Self::_audienceReactClips);
  }

 protected:
  void onEnabled() override {
    if (RuleMan::any(&RuleDefinition::dieAtZeroHealth)) _isDieAtZeroRuleActive = true;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  }
  void onDisabled() override {
    _events.leave();
    endZoom();
  }
  void onFrame(float time) override {
    _zoomTimer -= time;
    if (_zoomTimer < 0) endZoom();
  }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (!change.target || !change.target->hero()) return;
    const bool shouldZoom =
        _isDieAtZeroRuleActive || change.reason != E_HealthModificationReason::Spikes;
    processState(change.finalHealthPercent <= hardlyAny, shouldZoom);
  }

  void onRoundBeginning() {
    const HeroState* hero = ObjectMan::getHeroState();
    const bool isAtZero = hero && hero->health() <= hardlyAny;
    if (_animator) _animator->setBool("ZeroHealth", isAtZero);
    if (isAtZero) _alreadyAtZero = true;
  }

  void processState(bool isAtZero, bool shouldZoom) {
    if (_animator) _animator->setBool("ZeroHealth", isAtZero);
    const bool wasAtZero = std::exchange(_alreadyAtZero, isAtZero);
    if (!isAtZero || wasAtZero || !shouldZoom || isOnPanel()) return;
    if (ObjectMan::getHeroBase()->isActive() || _isDieAtZeroRuleActive) beginZoom();
  }

  // The copy of the hero on a panel only changes its looks, and slows nothing.
  bool isOnPanel() const { return object().getInParents<UIHeroModel>(); }

  void beginZoom() {
    _zoomTimer = _zoomTime;
    _processingZoom = true;
    SimulationTime::addTimeScaleModifier(_midifierID, _slowmoAmount);
    CameraController::addZoomModifier(_midifierID, ZoomInfo::CreateHeroZoom(_zoomAmount));
    if (_audienceReactClips.empty()) return;
    const int count = static_cast<int>(_audienceReactClips.size());
    AudioMan::singleton()->playSFXClip(
        _audienceReactClips[engine::services().random.range(0, count)], 0.9f, 1.1f, 1, false);
  }

  void endZoom() {
    if (!std::exchange(_processingZoom, false)) return;
    SimulationTime::removeTimeScaleModifier(_midifierID);
    CameraController::removeZoomModifier(_midifierID);
  }

  engine::Ref<engine::Animator> _animator;
  float _zoomAmount = 1;
  float _slowmoAmount = 1;                                    // of the speed of play
  float _zoomTime = 0;                                        // seconds
  std::vector<const engine::SoundClip*> _audienceReactClips;  // any of them
  float _zoomTimer = 0;
  bool _alreadyAtZero = false;
  std::string _midifierID = "hero_zero_health_helper";
  bool _processingZoom = false;
  bool _isDieAtZeroRuleActive = false;
  Subscriptions _events;
};
const engine::Registered<HeroZeroHealthFeedbackHelper> registered{"HeroZeroHealthFeedbackHelper"};

}  // namespace
}  // namespace N_game
