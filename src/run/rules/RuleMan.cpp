#include "run/rules/RuleMan.h"

#include "app/ListEx.h"
#include "engine/system/Log.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {

engine::Ref<RuleMan> RuleMan::_singleton;

void RuleMan::onCreated() {
  if (_singleton) {
    engine::log().error("Duplicate RuleMan!");
    return destroyNow();
  }
  _singleton = this;
}

void RuleMan::addActiveRule(const RuleDefinition* rule) {
  N_extensions::ListEx::AddUnique(_activeRules, rule);
}

void RuleMan::removeRule(const RuleDefinition* rule) { std::erase(_activeRules, rule); }

bool RuleMan::isWheelOfWoesEnabled() { return any(&RuleDefinition::enableWheelOfWoes); }

bool RuleMan::isHeroHealthSet() {
  return any([](const RuleDefinition& rule) {
    return rule.heroMaxHealthOverride && rule.heroMaxHealthOverride->getValue(0) > 0;
  });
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
