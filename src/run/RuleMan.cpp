#include "run/RuleMan.h"

#include "app/ListEx.h"
#include "engine/system/Log.h"
#include "run/GameParams.h"
#include "run/Profile.h"
#include "run/RuleDefinition.h"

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

void RuleMan::forEachActiveRule(const RuleVisitor& visitor) const {
  for (std::size_t i = 0; i < _activeRules.size(); ++i) visitor(*_activeRules[i]);
}

bool RuleMan::anyActiveRule(const std::function<bool(const RuleDefinition&)>& test) const {
  return std::any_of(_activeRules.begin(), _activeRules.end(),
                     [&](const RuleDefinition* rule) { return test(*rule); });
}

bool RuleMan::isWheelOfWoesEnabled() {
  return _singleton && _singleton->anyActiveRule(
                           [](const RuleDefinition& rule) { return rule.enableWheelOfWoes; });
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
