#include "app/events/GameEventDispatcher.h"
#include "board/pegs/PegDefinition.h"
#include "heroes/actions/Action.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The player has seen what a monster does.
class SetEnemyAbilityLearnedAction final : public Action {
 public:
  static void describe(engine::Describe<SetEnemyAbilityLearnedAction>& type) {
    type.base<Action>().required("pegDefinition", &SetEnemyAbilityLearnedAction::_pegDefinition);
  }
  void trigger(BoardEventContext&) const override {
    if (Profile* profile = Profile::singleton()) profile->setEnemyAbilityLearned(*_pegDefinition);
  }

 private:
  const PegDefinition* _pegDefinition = nullptr;
};

// The player has tasted what is in a bottle.
class SetRandomPotionLearnedAction final : public Action {
 public:
  static void describe(engine::Describe<SetRandomPotionLearnedAction>& type) {
    type.base<Action>().required("pegDefinition", &SetRandomPotionLearnedAction::_pegDefinition);
  }
  void trigger(BoardEventContext&) const override {
    Profile* profile = Profile::singleton();
    if (profile && profile->setRandomPotionLearned(_pegDefinition)) {
      GameEventDispatcher::fireEvent(E_GameEvent::EGE_RandomPotionLearned);
    }
  }

 private:
  const PegDefinition* _pegDefinition = nullptr;
};

const engine::Registered<SetEnemyAbilityLearnedAction> registered{"SetEnemyAbilityLearnedAction"};
const engine::Registered<SetRandomPotionLearnedAction> registered{"SetRandomPotionLearnedAction"};

}  // namespace
}  // namespace N_game
