#pragma once

#include "run/profile/CheatDeathData.h"

namespace N_game {

class Ability;
class Action;
class BonusProperty;
class BuffDefinition;
class Challenge;
class Condition;
class HeroDefinition;
class NodeDefinition;
class PegDefinition;
class RelicDefinition;
class RuleDefinition;
class RunParameters;

// Woes of one kind, for the wheel to choose from.
struct WoeTrinketCategory {
  static void describe(engine::Describe<WoeTrinketCategory>&);

  std::vector<const ItemDefinition*> woeTrinkets;
};

// The game's tuning, and the definitions that it draws from or counts through. What exists besides
// is found by its name: see GameParams.
class GameDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<GameDefinition>&);

  template <class T>
  using List = std::vector<const T*>;

  List<HeroDefinition> heroDefinitions;  // by E_Hero
  List<Ability> abilities;               // those that loot is drawn from
  List<BonusProperty> bonusProperties;
  List<ItemDefinition> itemDefinitions;
  List<RelicDefinition> relicDefinitions;           // by E_Relic
  List<Challenge> achievementChallengeDefinitions;  // followed in every run

  const NodeDefinition* tutorialNodeDef = nullptr;
  List<NodeDefinition> newClassTutorialNodeDefs;     // by hero
  std::vector<List<NodeDefinition>> biomeNodeLists;  // by biome, then by world
  List<NodeDefinition> eliteRoomsAll;
  List<NodeDefinition> eliteRoomsFallback;
  const NodeDefinition* eliteRoomGiftGiver = nullptr;
  List<NodeDefinition> introNodeOverrides;  // the first rooms of every run
  // What the finales of the first rooms hold, by room: for the warrior, and for all others
  List<ItemDefinition> introWarriorItemLootOverrides;
  List<Ability> introWarriorAbilityLootOverrides;
  List<ItemDefinition> introRogueItemLootOverrides;
  List<Ability> introRogueAbilityLootOverrides;

  std::vector<int> XPRequiredPerLevel_ListVersion;  // to leave each level; the last for all others
  const engine::Template* noHealthCallout = nullptr;  // for a skill that the hero can't pay
  const engine::Template* noManaCallout = nullptr;
  List<PegDefinition> randomPotionDefinitions;  // of which each run knows a few
  List<engine::Template> randomPotionModelPrefabs;
  int randomPotionsPerGame = 0;
  const engine::Template* monsterDeathFeedbackParticle = nullptr;

  std::vector<int> monsterPointsPerRoom;  // rooms beyond it have as many as the last
  int monsterPointsPerChaosRoom = 0;
  int healthPointsPerBoard = 0;
  int manaPointsPerBoard = 0;
  int scarabMultiplier = 5;                                    // of gold, once one took off
  std::vector<std::vector<int>> finalePlatformScoresPerWorld;  // gold, by platform
  std::vector<WoeTrinketCategory> woeTrinketsByCategory;       // from mild to bad: 3, 0, 1, 2
  int exitHeal = 10;  // for a hero that leaves the board without health
  int dropWeightItem = 100;
  int dropWeightAbility = 100;
  float dropWeightMultiplier = 1;  // of a kind, each time that another one comes
  int lootGoldValuePerLevel = 0;
  float lootGoldValueMultiplierRare = 1;
  float lootGoldValueMultiplierLegendary = 1;
  int runReviewPanelCount = 3;
  std::vector<std::string> dialogsToIgnoreProfileCooldown;  // heard again in the next run
  float heroLevelStatMultiplier = 0;  // a stat's growth with each level, as a part of it
  float heroSkillStatMultiplier = 0;
  int enemyLevelUpDepth = 0;  // floors until monsters are a level higher; 0: they stay
  float enemyLevelStatMultiplier = 0;
  float endRoundMonsterEffectPresentationDuration = 1;
  std::optional<CheatDeathData> cheatDeathData;
  const BuffDefinition* uiFritzBuff = nullptr;  // while the hero has it, the HUD's texts go wild
  std::string uiFritzTag;
  std::vector<std::string> buffsForHero;  // cards explain these as the hero's, others as monsters'

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
