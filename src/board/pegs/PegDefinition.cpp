#include "board/pegs/PegDefinition.h"

#include "app/ListEx.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/Collider.h"
#include "engine/objects/SceneObject.h"
#include "engine/objects/Template.h"
#include "heroes/abilities/Ability.h"
#include "heroes/actions/Action.h"
#include "heroes/stats/TextAmounts.h"
#include "physics/world/ConvexCollider.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<PegDefinition> registered{"PegDefinition"};

float measure(const engine::SceneObject& object) {
  if (const auto* box = object.get<engine::BoxCollider>()) return box->size().x / 2;
  if (const auto* hull = object.get<ConvexCollider>()) {
    const auto [left, right] =
        std::minmax_element(hull->points().begin(), hull->points().end(),
                            [](const engine::Vec3& a, const engine::Vec3& b) { return a.x < b.x; });
    return (right->x - left->x) / 2;
  }
  const auto* sphere = object.getInChildren<engine::SphereCollider>(true);
  return sphere ? sphere->radius() : 0;
}

}  // namespace

void PegDefinition::SpacingRequirement::describe(engine::Describe<SpacingRequirement>& type) {
  type.required("minDistance", &SpacingRequirement::minDistance)
      .required("pegDefinitions", &SpacingRequirement::pegDefinitions);
}

void PegDefinition::describe(engine::Describe<PegDefinition>& type) {
  using Self = PegDefinition;
  type.base<engine::Asset>()
      .field("displayName", &Self::_displayName)
      .field("abilityText", &Self::_abilityText)
      .field("prefab", &Self::prefab)
      .field("modelPrefab", &Self::modelPrefab)
      .field("modelPrefabUIOverride", &Self::modelPrefabUIOverride)
      .field("uiDefintionOverride", &Self::uiDefintionOverride)
      .field("uiColorIndex", &Self::uiColorIndex)
      .field("requiresUIEnemyPanel", &Self::requiresUIEnemyPanel)
      .field("speaksOfMonsters", &Self::speaksOfMonsters)
      .field("needsCalloutOnHealthModified", &Self::needsCalloutOnHealthModified)
      .field("dontDisplayBuffImmuneCallouts", &Self::dontDisplayBuffImmuneCallouts)
      .field("shouldOverrideHealthDisplay", &Self::shouldOverrideHealthDisplay)
      .field("overrideHealthDisplayValue", &Self::overrideHealthDisplayValue)
      .field("size", &Self::size)
      .field("requiresPath", &Self::requiresPath)
      .field("spacingRequirements", &Self::spacingRequirements)
      .field("pegRequiredMonsterInLevel", &Self::pegRequiredMonsterInLevel)
      .field("isMonster", &Self::isMonster)
      .field("isDefeatRequiredToExit", &Self::isDefeatRequiredToExit)
      .field("isBoss", &Self::isBoss)
      .field("bossIndex", &Self::bossIndex)
      .field("canHaveBuffsApplied", &Self::canHaveBuffsApplied)
      .field("isScarabPerch", &Self::isScarabPerch)
      .field("isDamageable", &Self::isDamageable)
      .field("canBeRemoved", &Self::canBeRemoved)
      .field("isRemovableBeforeRoundEnd", &Self::isRemovableBeforeRoundEnd)
      .field("blocksSimVisualizer", &Self::blocksSimVisualizer)
      .field("shouldUseDisablePhysicsSafeguard", &Self::shouldUseDisablePhysicsSafeguard)
      .field("shouldNotTriggerProjectiles", &Self::shouldNotTriggerProjectiles)
      .field("needsSimIndividualTracking", &Self::needsSimIndividualTracking)
      .field("collisionCooldown", &Self::collisionCooldown)
      .field("pegToSpawnOnRemoval", &Self::pegToSpawnOnRemoval)
      .field("randomPotionGrade", &Self::randomPotionGrade)
      .field("needsRandomPotionModelPrefab", &Self::needsRandomPotionModelPrefab)
      .required("maxHealth", &Self::maxHealth)
      .field("attackPower", &Self::attackPower)
      .field("defense", &Self::defense)
      .field("poisonResist", &Self::poisonResist)
      .field("bleedResist", &Self::bleedResist)
      .field("shockResist", &Self::shockResist)
      .field("defeatValue", &Self::defeatValue)
      .field("defeatXPValue", &Self::defeatXPValue)
      .field("startingImmunities", &Self::startingImmunities)
      .field("startingContextEntries", &Self::startingContextEntries)
      .field("startingTriggers", &Self::startingTriggers)
      .field("startingBuffs", &Self::startingBuffs)
      .field("abilities", &Self::abilities)
      .field("otherActionsInText", &Self::otherActionsInText)
      .field("isInterruptedByDamage", &Self::isInterruptedByDamage)
      .field("isInterruptedByHealthModificationPassThrough",
             &Self::isInterruptedByHealthModificationPassThrough)
      .check<&Self::check>();
}

void PegDefinition::check(const engine::Value& where) const {
  const engine::Value health = where.find("maxHealth");
  const engine::Value base = health ? health.find("baseValue") : health;
  if (base && base.asNumber() < 0) base.fail("nobody's health is below 0");
  if (size != E_PegSize{} && !prefab && !needsRandomPotionModelPrefab) {
    where.fail("what has a size can come onto a board, and needs a prefab");
  }
}

std::string PegDefinition::displayName() const {
  return DKStringTable::getEntry(E_StringTable::Game, _displayName);
}
std::string PegDefinition::abilityText(int level) const {
  return withFigures(DKStringTable::getEntry(E_StringTable::Game, _abilityText), level);
}

std::string PegDefinition::withFigures(std::string text, int level) const {
  std::vector<const Stat*> stats;
  for (const Trigger& trigger : startingTriggers.triggers) {
    for (const Action* action : trigger.actions) action->getStats(stats);
  }
  for (const Ability* ability : abilities) ability->getStats(stats);
  for (const Action* action : otherActionsInText) action->getStats(stats);
  TextAmounts amounts(level);
  amounts.add(stats);
  return amounts.fillNames(std::move(text));
}

float PegDefinition::radius() const {
  if (_radius == 0 && prefab) _radius = measure(prefab->prototype());
  return _radius;
}

float PegDefinition::getRadiusForSize(E_PegSize size) {
  switch (size) {
    case E_PegSize::Small:
      return 2;
    case E_PegSize::Medium:
      return 3;
    case E_PegSize::Large:
      return 5;
    case E_PegSize::ExtraLarge:
      return 7;
    default:
      return 1;
  }
}

// Rules can make monsters grow sooner, but never later.
int PegDefinition::getLevelForDepth(int currentDepth, int levelUpDepth) {
  if (levelUpDepth <= 0) return 0;
  const float sooner = RuleMan::smallest(&RuleDefinition::enemyFloorsPerLevelOverride);
  const float usual = static_cast<float>(levelUpDepth);
  const float floorsPerLevel = sooner > 0 ? std::min(usual, sooner) : usual;
  return static_cast<int>(std::floor(static_cast<float>(currentDepth) / floorsPerLevel));
}

bool PegDefinition::meetsSpacingRequirements(const PegDefinition& other,
                                             const engine::Vec3& myPosition,
                                             const engine::Vec3& otherPosition) const {
  if (spacingRequirements.empty() && other.spacingRequirements.empty()) return true;
  const float distance = glm::distance(myPosition, otherPosition);
  return meetsSpacingRequirementsImpl(other, distance) &&
         other.meetsSpacingRequirementsImpl(*this, distance);
}

bool PegDefinition::meetsSpacingRequirementsImpl(const PegDefinition& other, float distance) const {
  return std::none_of(spacingRequirements.begin(), spacingRequirements.end(),
                      [&](const auto& requirement) {
                        return distance < requirement.minDistance &&
                               N_extensions::ListEx::Contains(requirement.pegDefinitions, &other);
                      });
}

}  // namespace N_game
