#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

// Marks a monster that is weak enough to be felled at once by one of the warrior's skills.
class ExecuteIconToggleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ExecuteIconToggleHelper>& type) {
    using Self = ExecuteIconToggleHelper;
    type.base<engine::Component>()
        .required("executeIconGO", &Self::_executeIconGO)
        .field("variableID", &Self::_variableID);
  }

  void setIconState(float health) {
    _executeThreshold =
        std::max(getExecutionThresholdInAbility(0), getExecutionThresholdInAbility(1));
    _executeIconGO->setActive(health > 0.0001f && health <= _executeThreshold);
  }

  float getExecutionThresholdInAbility(int abilityIndex) const {
    const HeroState* hero = ObjectMan::getHeroState();
    const AbilityInstance* ability = hero ? hero->getAbility(abilityIndex) : nullptr;
    if (!ability) return -1;
    std::vector<const Stat*> stats;
    ability->definition()->getStats(stats);
    const auto found = std::find_if(stats.begin(), stats.end(), [&](const Stat* stat) {
      return stat->IDstring() == _variableID;
    });
    return found == stats.end() ? -1 : std::trunc((*found)->getValue(ability->level()));
  }

 protected:
  void onEnabled() override {
    using Self = ExecuteIconToggleHelper;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
    const BoardActor* monster = object().getInParents<BoardActor>();
    if (monster && isHeroConcerned()) setIconState(monster->health());
  }
  void onDisabled() override { _events.leave(); }

 private:
  bool isHeroConcerned() const {
    const HeroState* hero = ObjectMan::getHeroState();
    return hero && hero->getType() == E_Hero::EH_Warrior;
  }
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const bool isMine = change.target && change.target == object().getInParents<BoardActor>();
    if (isMine && isHeroConcerned()) setIconState(change.finalHealth);
  }
  void onPegCreated(const PegCreatedData& creation) {
    const BoardActor* created = creation.pegState ? creation.pegState->boardActor() : nullptr;
    if (created && created == object().getInParents<BoardActor>()) setIconState(created->health());
  }

  // Authored
  engine::Ref<engine::SceneObject> _executeIconGO;
  std::string _variableID = "Ability_WarriorRidicule_Execute_String";  // of the skill's threshold

  // Running
  float _executeThreshold = -1;
  Subscriptions _events;
};

const engine::Registered<ExecuteIconToggleHelper> registered{"ExecuteIconToggleHelper"};

}  // namespace
}  // namespace N_game
