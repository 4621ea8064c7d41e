#include "heroes/items/BonusProperty.h"

#include "app/texts/DKStringTable.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/actions/Action.h"
#include "heroes/stats/TextAmounts.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

const engine::Registered<BonusProperty> registered{"BonusProperty"};

int levelIn(const BoardEventContext& context) {
  return context.get<int>(ContextNamespace::KEY_LEVEL).value_or(0);
}

void gatherStats(const TriggerBlock& block, std::vector<const Stat*>& stats) {
  for (const Trigger& trigger : block.triggers) {
    for (const Action* action : trigger.actions) action->getStats(stats);
  }
}

}  // namespace

void BonusProperty::describe(engine::Describe<BonusProperty>& type) {
  using Self = BonusProperty;
  type.base<engine::Asset>()
      .field("description", &Self::_description)
      .field("stringVariableID", &Self::stringVariableID)
      .field("legendary", &Self::legendary)
      .field("weight", &Self::weight)
      .field("type", &Self::type)
      .field("minDepth", &Self::minDepth)
      .field("excludeFromPool", &Self::excludeFromPool)
      .field("abilityFilter", &Self::abilityFilter)
      .field("optionalOnEquipCondition", &Self::_optionalOnEquipCondition)
      .field("onEquipImmediateActions", &Self::_onEquipImmediateActions)
      .field("onRemoveImmediateActions", &Self::_onRemoveImmediateActions)
      .field("triggerBlock", &Self::_triggerBlock);
}

void BonusProperty::applyToHero(const List& properties, BoardActor& hero,
                                BoardEventContext& context) {
  for (const BonusProperty* property : properties) {
    const Condition* condition = property->_optionalOnEquipCondition;
    if (!condition || condition->evaluate(context)) {
      for (const Action* action : property->_onEquipImmediateActions) action->trigger(context);
    }
    if (property->legendary) GameAchievements::onLegendaryEquipped();
  }
  for (const BonusProperty* property : properties) {
    const TriggerBlock& block = property->_triggerBlock;
    if (block.isValid()) hero.addTriggerBlock(block, levelIn(context));
  }
}

void BonusProperty::removeFromHero(const List& properties, BoardActor& hero,
                                   BoardEventContext& context) {
  for (const BonusProperty* property : properties) {
    const TriggerBlock& block = property->_triggerBlock;
    if (block.isValid()) hero.removeTriggerBlock(block, levelIn(context));
  }
  for (const BonusProperty* property : properties) {
    for (const Action* action : property->_onRemoveImmediateActions) action->trigger(context);
  }
}

std::string BonusProperty::getDescription(int level,
                                          const std::vector<const Stat*>& carrierStats) const {
  std::vector<const Stat*> stats;
  for (const Action* action : _onEquipImmediateActions) action->getStats(stats);
  for (const Action* action : _onRemoveImmediateActions) action->getStats(stats);
  gatherStats(_triggerBlock, stats);
  TextAmounts own(level);  // a skill that pays mana back has a "mana" of its own
  own.add(stats);
  const std::string text =
      own.fillNames(DKStringTable::getEntry(E_StringTable::Game, _description));
  stats.insert(stats.end(), carrierStats.begin(), carrierStats.end());
  if (const HeroState* hero = ObjectMan::getHeroState()) {
    gatherStats(hero->definition().startingTriggers, stats);
  }
  TextAmounts amounts(level);
  amounts.add(stats);
  return amounts.fill(text, stringVariableID);
}

}  // namespace N_game
