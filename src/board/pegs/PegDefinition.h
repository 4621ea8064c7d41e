#pragma once

#include "app/texts/TextId.h"
#include "board/events/ContextEntry.h"
#include "board/events/Trigger.h"
#include "board/pegs/E_PegSize.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

class Ability;
class Action;

// One kind of peg or monster.
class PegDefinition final : public engine::Asset {
 public:
  // How far it keeps from other kinds. They keep as far from it.
  struct SpacingRequirement {
    static void describe(engine::Describe<SpacingRequirement>&);

    float minDistance = 0;
    std::vector<const PegDefinition*> pegDefinitions;
  };
  ENGINE_MEMBER_ENUM(E_RandomPotionGrade, int, Good, Bad)

  static void describe(engine::Describe<PegDefinition>&);

  std::string displayName() const;
  std::string abilityText(int level) const;  // with the figures that it has at this level
  std::string withFigures(std::string text, int level) const;
  const std::string& uiDefinitionId() const {
    return uiDefintionOverride ? uiDefintionOverride->name() : name();
  }
  float radius() const;  // of its template's collider
  static float getRadiusForSize(E_PegSize size);
  static int getLevelForDepth(int currentDepth, int levelUpDepth);  // one for so many floors
  bool meetsSpacingRequirements(const PegDefinition& other, const engine::Vec3& myPosition,
                                const engine::Vec3& otherPosition) const;

  // Looks
  const engine::Template* prefab = nullptr;  // the whole object on the board
  const engine::Template* modelPrefab = nullptr;
  const engine::Template* modelPrefabUIOverride = nullptr;  // beside the board, when it differs
  const PegDefinition* uiDefintionOverride = nullptr;       // passes for this kind there
  int uiColorIndex = 0;
  bool requiresUIEnemyPanel = false;
  bool speaksOfMonsters = false;  // its caption is of no use once all monsters have fallen
  bool needsCalloutOnHealthModified = true;
  bool dontDisplayBuffImmuneCallouts = false;
  bool shouldOverrideHealthDisplay = false;
  Stat overrideHealthDisplayValue;

  // Where it may stand
  E_PegSize size = {};
  bool requiresPath = false;
  std::vector<SpacingRequirement> spacingRequirements;
  const PegDefinition* pegRequiredMonsterInLevel = nullptr;  // comes along, and counts as a kind

  // What it is
  bool isMonster = false;
  bool isDefeatRequiredToExit = false;
  bool isBoss = false;
  int bossIndex = 0;
  bool canHaveBuffsApplied = false;
  bool isScarabPerch = false;
  bool isDamageable = true;
  bool canBeRemoved = true;  // a board only counts as cleared without these
  bool isRemovableBeforeRoundEnd = true;
  bool blocksSimVisualizer = true;  // the trajectory preview ends there
  bool shouldUseDisablePhysicsSafeguard = false;
  bool shouldNotTriggerProjectiles = false;
  bool needsSimIndividualTracking = true;
  float collisionCooldown = 0;
  const PegDefinition* pegToSpawnOnRemoval = nullptr;
  E_RandomPotionGrade randomPotionGrade = E_RandomPotionGrade::Good;
  bool needsRandomPotionModelPrefab = false;  // a run chooses the bottle, not `prefab`

  // Its numbers, by level
  Stat maxHealth{Stat::E_Type::MaxHealth};
  Stat attackPower{Stat::E_Type::AttackPower};
  Stat defense{Stat::E_Type::Defense, 100};  // 100 leaves damage as it is
  Stat poisonResist{Stat::E_Type::PoisonResistance, 100};
  Stat bleedResist{Stat::E_Type::BleedResistance, 100};
  Stat shockResist{Stat::E_Type::ShockResistance, 100};
  Stat defeatValue;  // gold
  Stat defeatXPValue;

  // What it does
  std::vector<BuffDefinition::E_Type> startingImmunities;
  std::vector<ContextEntryDefinition> startingContextEntries;
  TriggerBlock startingTriggers;
  std::vector<const BuffDefinition*> startingBuffs;
  std::vector<const Ability*> abilities;
  std::vector<const Action*> otherActionsInText;  // by its scene; the text shows their amounts
  bool isInterruptedByDamage = true;
  bool isInterruptedByHealthModificationPassThrough = false;

 private:
  void check(const engine::Value& where) const;
  bool meetsSpacingRequirementsImpl(const PegDefinition& other, float distance) const;

  TextId _displayName;  // in the table Game
  TextId _abilityText;
  mutable float _radius = 0;  // 0: not measured yet
};

}  // namespace N_game
