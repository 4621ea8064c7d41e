#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"

namespace N_game {
namespace {

// Nobody who is hurt goes past a heart jar to the doors: those that still stand burst as the set
// leaves, and what is in them comes to him. He gets more of one that he breaks himself.
class JarsLeftOver final : public engine::Component {
 public:
  static void describe(engine::Describe<JarsLeftOver>& type) {
    type.base<engine::Component>()
        .required("healing", &JarsLeftOver::_healing)
        .required("share", &JarsLeftOver::_share);
  }

 protected:
  void onEnabled() override {
    _events.join<&JarsLeftOver::onExitsRequested>(E_GameEvent::EGE_ExitsRequested, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    if (_wait > 0 && (_wait -= time) <= 0) bring();
  }

 private:
  void onExitsRequested() { _wait = untilHeroSits; }

  void bring() {
    HeroState* hero = ObjectMan::getHeroState();
    for (PegState* jar : ObjectMan::getPegs()) {
      if (!hero || hero->health() >= hero->maxHealth()) return;
      if (jar->definition() != _healing || jar->health() <= 0) continue;
      jar->setHealth(0);
      if (jar->model()) jar->model()->playHit(nullptr);
      hero->takeHeal({.reason = E_HealthModificationReason::Impact,
                      .amount = std::ceil(_share * healingOf(*jar)),
                      .instigator = jar->boardActor(),
                      .source = jar->boardActor(),
                      .target = ObjectMan::getHeroActor()});
    }
  }

  static float healingOf(const PegState& jar) {
    std::vector<const Stat*> stats;
    for (const Trigger& trigger : jar.definition()->startingTriggers.triggers) {
      for (const Action* action : trigger.actions) action->getStats(stats);
    }
    float sum = 0;
    for (const Stat* stat : stats) sum += stat->getValue(jar.level());
    return sum;
  }

  static constexpr float untilHeroSits = 0.15f;  // in the ballista, where his gain is told

  // Authored
  const PegDefinition* _healing = nullptr;
  float _share = 0;  // of what such a jar holds

  // Running
  float _wait = 0;  // seconds; 0: for nothing
  Subscriptions _events;
};
const engine::Registered<JarsLeftOver> registered{"JarsLeftOver"};

}  // namespace
}  // namespace N_game
