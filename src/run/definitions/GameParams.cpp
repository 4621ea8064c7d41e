#include "run/definitions/GameParams.h"

#include "app/ListEx.h"
#include "board/events/Condition.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/NamedAsset.h"

namespace N_game {
namespace {

constexpr std::size_t finalePlatformCount = 6;

template <class T>
const T* at(const std::vector<const T*>& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size()) ? list[index] : nullptr;
}

template <class T, class Condition>
const T* numbered(E_Hero hero, int assetIndex, Condition isMeant) {
  for (const T* asset : engine::current().content().all<T>()) {
    const bool isTheirs = asset->heroType == hero && asset->assetIndex == assetIndex;
    if (isTheirs && isMeant(*asset)) return asset;
  }
  return nullptr;
}

// The hero's own, or else everybody's.
const ItemDefinition* worn(E_Hero hero, int assetIndex, ItemDefinition::E_Type type) {
  const auto isOfType = [&](const ItemDefinition& item) { return item.type == type; };
  const auto* own = numbered<ItemDefinition>(hero, assetIndex, isOfType);
  return own ? own : numbered<ItemDefinition>(E_Hero::EH_INVALID, assetIndex, isOfType);
}

}  // namespace

const GameDefinition* GameParams::_gameDefinition = nullptr;
const TestDefinition* GameParams::_testDefinition = nullptr;
const TestDefinition* GameParams::_chosenTestDefinition = nullptr;
std::vector<GameParams::Switch> GameParams::_toggled;

void GameParams::init(const GameDefinition* gameDefinition, const TestDefinition* testDefinition) {
  _gameDefinition = gameDefinition;
  _toggled.clear();
  _testDefinition = _chosenTestDefinition ? _chosenTestDefinition : testDefinition;
}

const TestDefinition& GameParams::test() {
  static const TestDefinition allOff;
  return _testDefinition ? *_testDefinition : allOff;
}

bool GameParams::isOn(Switch which) {
  return test().*which != N_extensions::ListEx::Contains(_toggled, which);
}

void GameParams::toggle(Switch which) {
  if (std::erase(_toggled, which) == 0) _toggled.push_back(which);
}

float GameParams::endRoundMonsterEffectPresentationDuration() {
  return _gameDefinition->endRoundMonsterEffectPresentationDuration;
}

const CheatDeathData* GameParams::cheatDeathData() {
  const auto& data = _gameDefinition->cheatDeathData;
  return data ? &*data : nullptr;
}

const engine::Template* GameParams::monsterDeathFeedbackParticle() {
  return _gameDefinition ? _gameDefinition->monsterDeathFeedbackParticle : nullptr;
}

int GameParams::getScarabMultiplier() {
  return _gameDefinition->scarabMultiplier +
         RuleMan::sum(&RuleDefinition::scarabAdditionalMultiplier);
}

int GameParams::getFinalePlatformScore(int platformIndex) {
  const auto& worlds = _gameDefinition->finalePlatformScoresPerWorld;
  const auto world = static_cast<std::size_t>(Profile::singleton()->currentWorldIndexModEndless());
  const auto platform = static_cast<std::size_t>(platformIndex);
  if (world >= worlds.size() || platform >= worlds[world].size()) return 0;
  int score = worlds[world][platform];
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    const std::vector<float>& factors = rule.goldPileValueMultipliers;
    if (factors.size() != finalePlatformCount) return;
    score = static_cast<int>(std::nearbyint(factors[platform] * static_cast<float>(score)));
  });
  return HeroState::multiplyGold(score);
}

// Rooms count from 1. The puzzle of the day is as full as the last of them.
int GameParams::getMonsterPointsForRoom(int roomIndex, E_RunType runType, bool isChaos) {
  if (isChaos) return _gameDefinition->monsterPointsPerChaosRoom;
  const std::vector<int>& points = _gameDefinition->monsterPointsPerRoom;
  const int last = static_cast<int>(points.size()) - 1;
  return points[runType == E_RunType::DailyPuzzle ? last : std::clamp(roomIndex - 1, 0, last)];
}

const HeroDefinition* GameParams::getHeroDefinition(E_Hero hero) {
  return at(_gameDefinition->heroDefinitions, static_cast<int>(hero));
}
const Ability* GameParams::getAbilityDefinition(std::string_view name) {
  return namedAsset<Ability>(name);
}
const ItemDefinition* GameParams::getItemDefinition(std::string_view name) {
  return namedAsset<ItemDefinition>(name);
}
const ItemDefinition* GameParams::getArmorDefinition(E_Hero hero, int assetIndex) {
  return worn(hero, assetIndex, ItemDefinition::E_Type::Armor);
}
const ItemDefinition* GameParams::getWeaponDefinition(E_Hero hero, int assetIndex) {
  return worn(hero, assetIndex, ItemDefinition::E_Type::Weapon);
}
const Ability* GameParams::getAbilityDefinition(E_Hero hero, int assetIndex) {
  const auto isMeant = [](const Ability& skill) {
    return skill.assetIndex > 0 || skill.isEmptySlot();
  };
  return numbered<Ability>(hero, assetIndex, isMeant);
}
const PegDefinition* GameParams::getPegDefinition(std::string_view name) {
  return namedAsset<PegDefinition>(name);
}
const BuffDefinition* GameParams::getBuffDefinition(std::string_view name) {
  return namedAsset<BuffDefinition>(name);
}
const BonusProperty* GameParams::getBonusProperty(std::string_view name) {
  return namedAsset<BonusProperty>(name);
}
const RelicDefinition* GameParams::getRelicDefinition(E_Relic relic) {
  return at(_gameDefinition->relicDefinitions, static_cast<int>(relic));
}
const RuleDefinition* GameParams::getRuleDefinition(std::string_view name) {
  return namedAsset<RuleDefinition>(name);
}
const RunParameters* GameParams::getRunParameters(std::string_view name) {
  return namedAsset<RunParameters>(name);
}

const Challenge* GameParams::getChallengeDefinition(std::string_view name) {
  return namedAsset<Challenge>(name);
}
const std::vector<const Challenge*>& GameParams::getAchievementChallenges() {
  return _gameDefinition->achievementChallengeDefinitions;
}

const Condition* GameParams::getCondition(std::string_view name) {
  return namedAsset<Condition>(name);
}
const Action* GameParams::getAction(std::string_view name) { return namedAsset<Action>(name); }

const NodeDefinition* GameParams::getNodeDefinition(std::string_view name) {
  return namedAsset<NodeDefinition>(name);
}

const NodeDefinition* GameParams::getNodeForBiome(int biomeIndex, int worldIndex) {
  const auto& biomes = _gameDefinition->biomeNodeLists;
  const bool isKnown = biomeIndex >= 0 && biomeIndex < static_cast<int>(biomes.size());
  return isKnown ? at(biomes[biomeIndex], worldIndex) : nullptr;
}

const NodeDefinition* GameParams::getIntroNodeOverrideFor(int roomIndex) {
  return at(_gameDefinition->introNodeOverrides, roomIndex);
}

const ItemDefinition* GameParams::getIntroItemLootOverrideFor(int roomIndex, E_Hero hero) {
  const bool isWarrior = hero == E_Hero::EH_Warrior;
  return at(isWarrior ? _gameDefinition->introWarriorItemLootOverrides
                      : _gameDefinition->introRogueItemLootOverrides,
            roomIndex);
}

const Ability* GameParams::getIntroAbilityLootOverrideFor(int roomIndex, E_Hero hero) {
  const bool isWarrior = hero == E_Hero::EH_Warrior;
  return at(isWarrior ? _gameDefinition->introWarriorAbilityLootOverrides
                      : _gameDefinition->introRogueAbilityLootOverrides,
            roomIndex);
}

// A hero's own tutorial where there is one, once the first of all is done.
const NodeDefinition* GameParams::getTutorialNodeDef() {
  const Profile& profile = *Profile::singleton();
  if (!profile.hasCompletedFirstRunTutorial()) return _gameDefinition->tutorialNodeDef;
  const NodeDefinition* own =
      at(_gameDefinition->newClassTutorialNodeDefs, static_cast<int>(profile.heroType()));
  return own ? own : _gameDefinition->tutorialNodeDef;
}

std::vector<const NodeDefinition*> GameParams::getEliteRoomsAll() {
  std::vector<const NodeDefinition*> rooms = _gameDefinition->eliteRoomsAll;
  if (Profile::singleton()->giftGiverEliteUnlocked() && _gameDefinition->eliteRoomGiftGiver) {
    rooms.push_back(_gameDefinition->eliteRoomGiftGiver);
  }
  return rooms;
}

const std::vector<const NodeDefinition*>& GameParams::getEliteRoomsFallback() {
  return _gameDefinition->eliteRoomsFallback;
}

}  // namespace N_game
