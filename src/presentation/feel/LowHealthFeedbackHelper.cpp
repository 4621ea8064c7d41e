#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

// Tells an animator how the hero fares, and hides it while no round is played.
class LowHealthFeedbackHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<LowHealthFeedbackHelper>& type) {
    type.base<engine::Component>()
        .required("lowHealthPercent", &LowHealthFeedbackHelper::_lowHealthPercent)
        .required("animator", &LowHealthFeedbackHelper::_animator);
  }

 protected:
  void onEnabled() override {
    using Self = LowHealthFeedbackHelper;
    if (const HeroState* hero = ObjectMan::getHeroState(); hero && hero->maxHealth() > 0) {
      _currentHealthPercent = hero->health() / hero->maxHealth() * 100;
    }
    processState();
    hide();
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&Self::hide>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void processState() {
    constexpr float nothing = 0.0001f;
    _animator->setBool("Dead", _currentHealthPercent < nothing);
    _animator->setBool("LowHealth", _currentHealthPercent <= _lowHealthPercent);
  }
  void hide() { _animator->setBool("Hiding", true); }

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (!change.target || !change.target->hero()) return;
    _currentHealthPercent = change.finalHealthPercent;
    processState();
  }
  void onRoundBeginning() {
    _animator->setBool("Hiding", false);
    processState();
  }

  // Authored
  float _lowHealthPercent = 0;
  engine::Ref<engine::Animator> _animator;

  // Running
  float _currentHealthPercent = 100;
  Subscriptions _events;
};
const engine::Registered<LowHealthFeedbackHelper> registered{"LowHealthFeedbackHelper"};

}  // namespace
}  // namespace N_game
