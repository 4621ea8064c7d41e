#include "run/rules/RuleMan.h"

#include "app/ListEx.h"
#include "engine/system/Log.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {

engine::Ref<RuleMan> RuleMan::_singleton;

void RuleMan::onCreated() {
  if (_singleton) {
    engine::log().warning("Duplicate RuleMan!");
    return destroyNow();
  }
  _singleton = this;
}

void RuleMan::addActiveRule(const RuleDefinition* rule) {
  N_extensions::ListEx::AddUnique(_activeRules, rule);
}

void RuleMan::removeRule(const RuleDefinition* rule) { std::erase(_activeRules, rule); }

void RuleMan::forEachActiveRule(const RuleVisitor& visitor) {
  if (!_singleton) return;
  const auto& rules = _singleton->_activeRules;
  for (std::size_t i = 0; i < rules.size(); ++i) visitor(*rules[i]);
}

bool RuleMan::anyActiveRule(const std::function<bool(const RuleDefinition&)>& test) {
  if (!_singleton) return false;
  const auto& rules = _singleton->_activeRules;
  return std::any_of(rules.begin(), rules.end(),
                     [&](const RuleDefinition* rule) { return test(*rule); });
}

bool RuleMan::isWheelOfWoesEnabled() {
  return anyActiveRule([](const RuleDefinition& rule) { return rule.enableWheelOfWoes; });
}

bool RuleMan::appliesToCurrentRoom(const RuleDefinition& rule) {
  if (!rule.constrainedNodeForRuleToApplyTo) return true;
  const Profile& profile = *Profile::singleton();
  const MapState* map = profile.mapState();
  return map && map->currentRoom() && !map->currentRoom()->specialRoomDef &&
         rule.constrainedNodeForRuleToApplyTo ==
             GameParams::getNodeForBiome(map->currentBiome(),
                                         profile.currentWorldIndexModEndless());
}

}  // namespace N_game
