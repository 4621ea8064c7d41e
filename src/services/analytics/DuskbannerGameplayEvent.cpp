#include "services/analytics/DuskbannerGameplayEvent.h"

#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunDetails.h"
#include "run_generated.h"
#include "services/analytics/GameVersion.h"

namespace N_game {
namespace {

ENGINE_ENUM(E_DropChoice, int, Take, Leave)
ENGINE_ENUM(E_SkillChoice, int, Replace1, Replace2, Leave)
ENGINE_ENUM(E_ChallengeResult, int, Success, Failure)

template <class Enum>
std::string named(int value) {
  return engine::enumName(static_cast<Enum>(value));
}

// In a form, "$1" stands for the second text, "#0" for the first number and "<0" for one less.
struct Form {
  std::string_view text;
  std::string_view webId;
  std::vector<std::pair<std::string_view, std::string_view>> properties;
  std::string (*nameOf)(int) = nullptr;  // what the numbers mean, if they are no figures
};

const Form& formOf(E_TrackerEvent type) {
  static const std::vector<Form> forms{
      {"StartRun", "StartRun", {}},
      {"VisitRoom : #0",
       "VisitRoom",
       {{"RoomType", "#0"}},
       named<DuskbannerGameplayEvent::E_RoomType>},
      {"WeaponDrop : Was($0) #0($1)",
       "WeaponDrop",
       {{"CurrentWeapon", "$0"}, {"DropWeapon", "$1"}, {"Choice", "#0"}},
       named<E_DropChoice>},
      {"ArmorDrop : Was($0) #0($1)",
       "ArmorDrop",
       {{"CurrentArmor", "$0"}, {"DropArmor", "$1"}, {"Choice", "#0"}},
       named<E_DropChoice>},
      {"SkillDrop : Was($0, $1) #0($2)",
       "SkillDrop",
       {{"CurrentSkill1", "$0"}, {"CurrentSkill2", "$1"}, {"DropSkill", "$2"}, {"Choice", "#0"}},
       named<E_SkillChoice>},
      {"TrinketDrop : $0",
       "TrinketDrop",
       {{"TrinketId", "$0"}, {"ReplacedTrinket", "$1"}, {"Choice", "#0"}},
       named<E_DropChoice>},
      {"Dialogue : $0", "Dialogue", {{"DialogueId", "$0"}}},
      {"ChallengeReceived : $0", "ChallengeReceived", {{"ChallengeId", "$0"}}},
      {"ChallengeCompleted : $0 -> #0",
       "ChallengeCompleted",
       {{"ChallengeId", "$0"}, {"Result", "#0"}},
       named<E_ChallengeResult>},
      {"LevelUp : <0 -> #0", "LevelUp", {{"NewLevel", "#0"}}},
      {"RunReview : Tier: #1(#0 gold)", "RunReview", {{"Gold", "#0"}, {"Tier", "#1"}}},
      {"DefeatedBoss : #0", "BossDefeated", {{"BossIndex", "#0"}}},
      {"Death : #0 Pegs:\n",
       "Death",
       {{"RoomType", "#0"}},
       named<DuskbannerGameplayEvent::E_RoomType>},
      {"CompletedFTUE Event", "CompletedFTUE", {}},
      {"FirstWorld1BossKill Event", "FirstWorld1BossKill", {}},
      {"FirstWorld2BossKill Event", "FirstWorld2BossKill", {}},
      {"FirstWorld3BossKill Event", "FirstWorld3BossKill", {}},
      {"FirstWorld1MidRunReview Event", "FirstWorld1MidRunReview", {}},
      {"FirstWorld2MidRunReview Event", "FirstWorld2MidRunReview", {}},
      {"FirstWorld3MidRunReview Event", "FirstWorld3MidRunReview", {}},
      {"RelicUnlocked : $0", "RelicUnlocked", {{"RelicName", "$0"}}},
      {"RelicMastered : $0", "RelicMastered", {{"RelicName", "$0"}}}};
  return forms.at(static_cast<std::size_t>(type));
}

// A damaged save may hold less than a kind needs.
template <class T>
T valueAt(const std::vector<T>& values, char digit) {
  const auto index = static_cast<std::size_t>(digit - '0');
  return index < values.size() ? values[index] : T{};
}

}  // namespace

DuskbannerGameplayEvent::E_RoomType DuskbannerGameplayEvent::currentRoomType() {
  const Profile* profile = Profile::singleton();
  const MapState* map = profile ? profile->mapState() : nullptr;
  if (!map) return E_RoomType::INVALID;
  const MapRoom* room = map->currentRoom();
  if (room && room->specialRoomDef) {
    switch (room->specialRoomDef->roomType) {
      case E_SpecialRoomType::Armor:
        return E_RoomType::Armor;
      case E_SpecialRoomType::Weapon:
        return E_RoomType::Weapon;
      case E_SpecialRoomType::Skill:
        return E_RoomType::Skill;
      case E_SpecialRoomType::Chaos:
        return E_RoomType::Chaos;
      case E_SpecialRoomType::Elite:
        return profile->isInBossRoom() ? E_RoomType::Boss : E_RoomType::Elite;
      case E_SpecialRoomType::INVALID:
        break;
      default:
        return E_RoomType::INVALID;
    }
  }
  const int biome = map->currentBiome();  // the first three kinds of room, in that order
  return biome >= 0 && biome < 3 ? static_cast<E_RoomType>(biome) : E_RoomType::INVALID;
}

DuskbannerGameplayEvent::DuskbannerGameplayEvent(GameplayNote note,
                                                 std::vector<std::string> woeTrinkets)
    : _note(std::move(note)), _woeTrinkets(std::move(woeTrinkets)) {
  const Profile& profile = *Profile::singleton();
  _playerGuid = profile.playerGuid();
  _sessionId = profile.sessionId();
  _gameId = profile.gameId();
  _heroType = profile.heroType();
  _world = profile.currentWorldIndex();
  if (const RunDetails* run = profile.activeRunDetails()) {
    _encoreRank = run->encoreRank();
    _runType = run->type();
  }
  if (const MapState* map = profile.mapState()) {
    _floor = map->depth();
    _roomIndex = map->roomIndex();
  }
  RelicDefinition::forEachActiveRelic(
      [&](const RelicDefinition& relic) { _activeRelicIds.push_back(relic.name()); });

  const HeroState* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroState() : nullptr;
  if (!hero) return;
  if (const ItemInstance* armor = hero->getCurrentArmor()) _armorId = armor->definition()->name();
  if (const ItemInstance* weapon = hero->getCurrentWeapon())
    _weaponId = weapon->definition()->name();
  for (int i = 0; i < 2; ++i) {
    if (const AbilityInstance* skill = hero->getAbility(i))
      _skillIds[i] = skill->definition()->name();
  }
}

std::string DuskbannerGameplayEvent::withValues(std::string_view form) const {
  const auto nameOf = formOf(_note.type).nameOf;
  std::string text;
  for (std::size_t i = 0; i < form.size(); ++i) {
    const char sign = form[i];
    const char digit = i + 1 < form.size() ? form[i + 1] : ' ';
    if (std::string_view("$#<").find(sign) == std::string_view::npos || digit < '0' ||
        digit > '9') {
      text += sign;
      continue;
    }
    ++i;
    if (sign == '$') {
      text += valueAt(_note.stringValues, digit);
    } else {
      const int value = valueAt(_note.intValues, digit) - (sign == '<' ? 1 : 0);
      text += nameOf ? nameOf(value) : std::to_string(value);
    }
  }
  return text;
}

std::string DuskbannerGameplayEvent::ToString() const {
  std::string text = withValues(formOf(_note.type).text);
  if (_note.type == E_TrackerEvent::Death) {
    for (const std::string& peg : _note.stringValues) text += peg + "\n";
  }
  return text;
}

flatbuffers::Offset<N_saveData::TrackerEventSaveData> DuskbannerGameplayEvent::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  const auto ints = _note.intValues.empty() ? 0 : builder.CreateVector(_note.intValues);
  const auto texts =
      _note.stringValues.empty() ? 0 : builder.CreateVectorOfStrings(_note.stringValues);
  return N_saveData::CreateTrackerEventSaveData(builder, static_cast<int>(_note.type), ints, texts);
}

void DuskbannerGameplayEvent::serializeDataForPlayfab(WebEvent& webEvent) const {
  webEvent.addStringProperty("DuskbannerPlayerId", _playerGuid);
  webEvent.addUintProperty("DuskbannerSessionId", _sessionId);
  webEvent.addUintProperty("DuskbannerVersion", GameVersion::Main);
  webEvent.addUintProperty("DuskbannerBuildId", GameVersion::BuildId);
  webEvent.addUintProperty("DuskbannerGameId", _gameId);
  webEvent.addStringProperty("HeroType", engine::enumName(_heroType));
  webEvent.addUintProperty("World", _world);
  webEvent.addUintProperty("Floor", _floor);
  webEvent.addUintProperty("RoomIndex", _roomIndex);
  webEvent.addStringProperty("ActiveArmor", _armorId);
  webEvent.addStringProperty("ActiveWeapon", _weaponId);
  webEvent.addStringProperty("ActiveSkill1", _skillIds[0]);
  webEvent.addStringProperty("ActiveSkill2", _skillIds[1]);
  for (const std::string& relic : _activeRelicIds) {
    webEvent.addStringProperty("ActiveRelic" + relic, "true");
  }
  webEvent.addUintProperty("EncoreRank", _encoreRank);
  webEvent.addStringProperty("RunType", engine::enumName(_runType));

  const Form& form = formOf(_note.type);
  webEvent.id = form.webId;
  for (const auto& [key, value] : form.properties) {
    if (value.starts_with('#') && !form.nameOf) {
      webEvent.addUintProperty(std::string(key), valueAt(_note.intValues, value[1]));
    } else {
      webEvent.addStringProperty(std::string(key), withValues(value));
    }
  }
  if (_note.type != E_TrackerEvent::Death) return;
  for (const std::string& peg : _note.stringValues) {
    webEvent.addStringProperty("StartPeg" + peg, "true");
  }
  for (std::size_t i = 0; i < _woeTrinkets.size(); ++i) {
    webEvent.addStringProperty("WoeTrinket_" + std::to_string(i), _woeTrinkets[i]);
  }
}

}  // namespace N_game
