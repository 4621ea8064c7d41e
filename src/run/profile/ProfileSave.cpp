// What the profile and its run leave in the slot's save, and how they come back.
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/random/MRandom.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/ChallengeMan.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapParams.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "save_generated.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;
namespace saved = N_saveData;

using Texts = flatbuffers::Vector<Offset<flatbuffers::String>>;

std::string textOf(const flatbuffers::String* text) { return text ? text->str() : ""; }

std::vector<std::string> textsOf(const Texts* list) {
  std::vector<std::string> texts;
  if (!list) return texts;
  for (const flatbuffers::String* text : *list) texts.push_back(text->str());
  return texts;
}

template <std::size_t Count>
auto makeFlags(FlatBufferBuilder& builder, const std::array<bool, Count>& flags) {
  return builder.CreateVector(std::vector<bool>(flags.begin(), flags.end()));
}

template <class T, std::size_t Count>
auto makeNumbers(FlatBufferBuilder& builder, const std::array<T, Count>& numbers) {
  return builder.CreateVector(numbers.data(), Count);
}

// A list that is longer than its place can't come from this game.
template <class Stored, class T, std::size_t Count>
void restore(const Stored* list, std::array<T, Count>& into) {
  if (!list) return;
  if (list->size() > Count) throw std::out_of_range("a saved list is too long");
  for (flatbuffers::uoffset_t i = 0; i < list->size(); ++i) into[i] = static_cast<T>(list->Get(i));
}

std::vector<int> numbersOf(const flatbuffers::Vector<std::int32_t>* list) {
  return list ? std::vector<int>(list->begin(), list->end()) : std::vector<int>();
}

auto makeFilters(FlatBufferBuilder& builder, const std::vector<DialogFilter>& filters) {
  std::vector<Offset<saved::DialogFilterSaveData>> stored;
  for (const DialogFilter& filter : filters) {
    stored.push_back(saved::CreateDialogFilterSaveDataDirect(builder, filter.key.c_str(),
                                                             filter.optionalValue.c_str()));
  }
  return builder.CreateVector(stored);
}

template <class Stored>
std::vector<DialogFilter> filtersOf(const Stored* list) {
  std::vector<DialogFilter> filters;
  if (!list) return filters;
  for (const auto* filter : *list) {
    filters.push_back({textOf(filter->Key()), textOf(filter->OptionalValue())});
  }
  return filters;
}

auto makeNames(FlatBufferBuilder& builder, const std::vector<const NodeDefinition*>& nodes) {
  std::vector<std::string> names;
  for (const NodeDefinition* node : nodes) names.push_back(node->name());
  return builder.CreateVectorOfStrings(names);
}

std::vector<const NodeDefinition*> nodesOf(const Texts* names) {
  std::vector<const NodeDefinition*> nodes;
  for (const std::string& name : textsOf(names)) {
    if (const NodeDefinition* node = GameParams::getNodeDefinition(name)) nodes.push_back(node);
  }
  return nodes;
}

Offset<saved::StatefulRandomData> makeRandom(FlatBufferBuilder& builder,
                                             const std::shared_ptr<StatefulRandom>& random) {
  const auto* seeded = dynamic_cast<const MRandom*>(random.get());
  return seeded ? seeded->serialize(builder) : 0;
}

// A state of 0 would yield nothing but zeros: such a generator is seeded afresh.
std::shared_ptr<MRandom> restoreRandom(const saved::StatefulRandomData* stored, std::string id,
                                       std::uint64_t otherwise) {
  auto random = std::make_shared<MRandom>(otherwise);
  random->SetDebugId(std::move(id));
  if (stored && stored->State()) random->deserialize(stored);
  return random;
}

}  // namespace

Offset<saved::ProfileSaveData> Profile::serializeProfileData(FlatBufferBuilder& builder) const {
  const auto guid = builder.CreateString(_playerGuid);
  const auto tutorials = builder.CreateVectorOfStrings(_witnessedTutorialIds);
  const auto bosses = makeFlags(builder, _hasKilledWorldBoss);
  const auto reviews = makeFlags(builder, _hasReachedWorldMidRunReview);
  const auto attempts = makeNumbers(builder, _classAttempts);
  const auto abilities = builder.CreateVectorOfStrings(_enemyAbilitiesLearned);
  const auto filters = makeFilters(builder, _profileDialogFilters);
  const auto trinket = _endOfRunTrinket ? builder.CreateString(_endOfRunTrinket->name())
                                        : Offset<flatbuffers::String>();
  const auto displayName = builder.CreateString(_playerDisplayName);
  std::vector<Offset<saved::DialogRecentlySeenData>> recent;
  for (const DialogRecentlySeen& entry : _dialogsOnProfileCooldown) {
    recent.push_back(saved::CreateDialogRecentlySeenDataDirect(builder, entry.id.c_str(),
                                                               entry.runsSinceLastSeen));
  }
  const auto cooldowns = builder.CreateVector(recent);
  std::array<std::uint32_t, relicCount> relicStates;
  std::transform(_relicUnlockStates.begin(), _relicUnlockStates.end(), relicStates.begin(),
                 [](E_RelicState state) { return static_cast<std::uint32_t>(state); });
  const auto relics = makeNumbers(builder, relicStates);
  const auto activeRelics = makeFlags(builder, _relicActiveStates);
  const auto firstRuns = makeFlags(builder, _hasCompletedFirstRunAsClass);
  const auto challenges =
      builder.CreateVector(ChallengeMan::singleton()->serializeAchievementChallenges(builder));
  std::vector<Offset<saved::RelicMasteryData>> mastered;
  std::vector<Offset<saved::EncoreRankData>> ranks;
  for (int hero = 0; hero < heroCount; ++hero) {
    mastered.push_back(
        saved::CreateRelicMasteryData(builder, makeFlags(builder, _relicsMasteredPerHero[hero])));
    const auto completed = makeFlags(builder, _encoreRanksCompletedPerHero[hero]);
    const auto scores = makeNumbers(builder, _encoreRankTopScoresPerHero[hero]);
    ranks.push_back(saved::CreateEncoreRankData(builder, completed, scores));
  }
  const auto masteries = builder.CreateVector(mastered);
  const auto encoreRanks = builder.CreateVector(ranks);
  const auto dailyCompleted = builder.CreateVector(_dailyCompletedIDs);
  const auto weeklyDied = builder.CreateVector(_weeklyDiedIDs);
  const auto weeklyCompleted = builder.CreateVector(_weeklyCompletedIDs);
  const auto properties = builder.CreateVectorOfStrings(_unlockedBonusProperties);
  const auto gifts = makeFlags(builder, _giftGiverWOWTrinketsUnlocked);

  saved::ProfileSaveDataBuilder table(builder);
  table.add_PlayerGuid(guid);
  table.add_GameId(_gameId);
  table.add_SessionId(_sessionId);
  table.add_HasActiveRun(_hasActiveRun);
  table.add_WitnessedTutorialIds(tutorials);
  table.add_HasUnlockedScarab(_hasUnlockedScarab);
  table.add_HasUnlockedRandomPotions(_hasUnlockedRandomPotions);
  table.add_HasUnlockedChaosRooms(_hasUnlockedChaosRooms);
  table.add_HasCompletedFTUELevel(_hasCompletedFTUELevel);
  table.add_HasKilledWorldBoss(bosses);
  table.add_HasReachedWorldMidRunReview(reviews);
  table.add_ClassAttempts(attempts);
  table.add_EnemyAbilitiesLearned(abilities);
  table.add_ProfileDialogFilters(filters);
  table.add_EndOfRunTrinketDefinition(trinket);
  table.add_PlayerDisplayName(displayName);
  table.add_HasCompletedFirstRunTutorial(_hasCompletedFirstRunTutorial);
  table.add_TotalShotsFired(_totalShotsFired);
  table.add_DialogsOnProfileCooldown(cooldowns);
  table.add_RelicUnlockStates(relics);
  table.add_RelicActiveStates(activeRelics);
  table.add_HasSeenRelicTutorial(_hasSeenRelicTutorial);
  table.add_HasCompletedFirstRunAsClass(firstRuns);
  table.add_AchievementChallenges(challenges);
  table.add_TotalPuzzlePoints(_totalPuzzlePoints);
  table.add_TotalPuzzlePointsDisplayed(_totalPuzzlePointsDisplayed);
  table.add_AlreadyDisplayedUpdateNotesUI(_alreadyDisplayedUpdateNotesUI);
  table.add_HasDisplayedDailyModeUnlockPrompt(_hasDisplayedDailyModeUnlockPrompt);
  table.add_HasDisplayedWeeklyModeUnlockPrompt(_hasDisplayedWeeklyModeUnlockPrompt);
  table.add_RelicsMasteredPerHero(masteries);
  table.add_DailyLastStartedID(_dailyLastStartedID);
  table.add_DailyCompletedIDs(dailyCompleted);
  table.add_WeeklyLastStartedID(_weeklyLastStartedID);
  table.add_WeeklyDiedIDs(weeklyDied);
  table.add_WeeklyCompletedIDs(weeklyCompleted);
  table.add_UnlockedBonusProperties(properties);
  table.add_HasTriedDailyPuzzle(_hasTriedDailyPuzzle);
  table.add_HasTriedWeeklyChallenge(_hasTriedWeeklyChallenge);
  table.add_DailyLastViewedID(_dailyLastViewedID);
  table.add_WeeklyLastViewedID(_weeklyLastViewedID);
  table.add_AlreadyDisplayedUpdateNotesUI12(_alreadyDisplayedUpdateNotesUI_1_2);
  table.add_GiftGiverEliteUnlocked(_giftGiverEliteUnlocked);
  table.add_GiftGiverWOWTrinketsUnlocked(gifts);
  table.add_AlreadyDisplayedNotesUI13(_alreadyDisplayedUpdateNotesUI_1_3);
  table.add_HasDisplayedHeroDruidUnlockPrompt(_hasDisplayedHeroDruidUnlockPrompt);
  table.add_EncoreRankDataPerHero(encoreRanks);
  table.add_HasDisplayedEncoreModeUnlockPrompt(_hasDisplayedEncoreModeUnlockPrompt);
  table.add_AlreadyDisplayedNotesUIEncore(_alreadyDisplayedUpdateNotesUI_Encore);
  return table.Finish();
}

void Profile::deserializeProfileData(const saved::ProfileSaveData* data) {
  if (!data || GameParams::isDemoMode()) return;
  resetProfileData();
  resetRunData();
  _playerGuid = textOf(data->PlayerGuid());
  const std::string name = textOf(data->PlayerDisplayName());
  if (!name.empty() && !ConsoleHelper::PlatformSpecificProperties.MustUseActiveUserName) {
    _playerDisplayName = name;
  }
  _gameId = data->GameId();
  _sessionId = data->SessionId() + 1;
  _hasActiveRun = data->HasActiveRun();
  _witnessedTutorialIds = textsOf(data->WitnessedTutorialIds());
  _hasUnlockedScarab = data->HasUnlockedScarab();
  _hasUnlockedRandomPotions = data->HasUnlockedRandomPotions();
  _hasUnlockedChaosRooms = data->HasUnlockedChaosRooms();
  _hasCompletedFTUELevel = data->HasCompletedFTUELevel();
  _hasCompletedFirstRunTutorial = data->HasCompletedFirstRunTutorial();
  restore(data->HasCompletedFirstRunAsClass(), _hasCompletedFirstRunAsClass);
  restore(data->HasKilledWorldBoss(), _hasKilledWorldBoss);
  restore(data->HasReachedWorldMidRunReview(), _hasReachedWorldMidRunReview);
  restore(data->ClassAttempts(), _classAttempts);
  _enemyAbilitiesLearned = textsOf(data->EnemyAbilitiesLearned());
  _profileDialogFilters = filtersOf(data->ProfileDialogFilters());
  onActiveDeviceChanged();
  _endOfRunTrinket = GameParams::getItemDefinition(textOf(data->EndOfRunTrinketDefinition()));
  _totalShotsFired = data->TotalShotsFired();
  _dialogsOnProfileCooldown.clear();
  if (const auto* recent = data->DialogsOnProfileCooldown()) {
    for (const auto* entry : *recent) {
      _dialogsOnProfileCooldown.push_back(
          {textOf(entry->DialogSequenceData()), entry->RunsSinceLastSeen()});
    }
  }
  restore(data->RelicUnlockStates(), _relicUnlockStates);
  restore(data->RelicActiveStates(), _relicActiveStates);
  _hasSeenRelicTutorial = data->HasSeenRelicTutorial();
  if (const auto* stored = data->AchievementChallenges(); stored && stored->size()) {
    ChallengeMan::singleton()->deserializeAchievementChallenges(stored);
  }
  ChallengeMan::singleton()->trackMissingAchievementChallenges();
  _totalPuzzlePoints = data->TotalPuzzlePoints();
  _totalPuzzlePointsDisplayed = data->TotalPuzzlePointsDisplayed();
  _alreadyDisplayedUpdateNotesUI = data->AlreadyDisplayedUpdateNotesUI();
  _hasDisplayedDailyModeUnlockPrompt = data->HasDisplayedDailyModeUnlockPrompt();
  _hasDisplayedWeeklyModeUnlockPrompt = data->HasDisplayedWeeklyModeUnlockPrompt();
  if (const auto* heroes = data->RelicsMasteredPerHero()) {
    for (flatbuffers::uoffset_t hero = 0; hero < heroes->size() && hero < heroCount; ++hero) {
      restore(heroes->Get(hero)->MasteredRelics(), _relicsMasteredPerHero[hero]);
    }
  }
  _dailyLastStartedID = data->DailyLastStartedID();
  _dailyCompletedIDs = numbersOf(data->DailyCompletedIDs());
  _weeklyLastStartedID = data->WeeklyLastStartedID();
  _weeklyDiedIDs = numbersOf(data->WeeklyDiedIDs());
  _weeklyCompletedIDs = numbersOf(data->WeeklyCompletedIDs());
  _unlockedBonusProperties = textsOf(data->UnlockedBonusProperties());
  _hasTriedDailyPuzzle = data->HasTriedDailyPuzzle();
  _hasTriedWeeklyChallenge = data->HasTriedWeeklyChallenge();
  _dailyLastViewedID = data->DailyLastViewedID();
  _weeklyLastViewedID = data->WeeklyLastViewedID();
  _alreadyDisplayedUpdateNotesUI_1_2 = data->AlreadyDisplayedUpdateNotesUI12();
  _giftGiverEliteUnlocked = data->GiftGiverEliteUnlocked();
  restore(data->GiftGiverWOWTrinketsUnlocked(), _giftGiverWOWTrinketsUnlocked);
  _alreadyDisplayedUpdateNotesUI_1_3 = data->AlreadyDisplayedNotesUI13();
  _hasDisplayedHeroDruidUnlockPrompt = data->HasDisplayedHeroDruidUnlockPrompt();
  if (const auto* heroes = data->EncoreRankDataPerHero()) {
    for (flatbuffers::uoffset_t hero = 0; hero < heroes->size() && hero < heroCount; ++hero) {
      restore(heroes->Get(hero)->RanksCompleted(), _encoreRanksCompletedPerHero[hero]);
      restore(heroes->Get(hero)->RankTopScores(), _encoreRankTopScoresPerHero[hero]);
    }
  }
  _hasDisplayedEncoreModeUnlockPrompt = data->HasDisplayedEncoreModeUnlockPrompt();
  _alreadyDisplayedUpdateNotesUI_Encore = data->AlreadyDisplayedNotesUIEncore();
}

Offset<saved::RunSaveData> Profile::serializeRunData(FlatBufferBuilder& builder) const {
  const auto optionalText = [&](const std::string& text) {
    return text.empty() ? Offset<flatbuffers::String>() : builder.CreateString(text);
  };
  const std::vector<std::string> none;
  const auto lastNode = builder.CreateString(_lastNodeId);
  const auto cachedPegs = builder.CreateVectorOfStrings(none);
  const auto map = _mapState ? _mapState->serialize(builder) : 0;
  const auto qualities = builder.CreateVector(_runReviewPanelQualities);
  const auto potions = builder.CreateVectorOfStrings(none);
  const auto boardFilters = _boardDialogFilterKeys.empty()
                                ? Offset<Texts>()
                                : builder.CreateVectorOfStrings(_boardDialogFilterKeys);
  const auto runFilters = makeFilters(builder, _runDialogFilters);
  const auto bag = _dialogCategoryBag->serialize(builder);
  const auto seen = builder.CreateVectorOfStrings(_seenDialogs);
  const auto priorityRooms = makeNames(builder, _elitePriorityRooms);
  const auto fallbackRooms = makeNames(builder, _eliteFallbacksLeft);
  const auto challenges = builder.CreateVector(ChallengeMan::singleton()->serializeRun(builder));
  const auto buffs = BuffMan::singleton()->hasActiveBuffs()
                         ? builder.CreateVector(BuffMan::serialize(builder))
                         : 0;
  const auto learned = builder.CreateVectorOfStrings(none);
  const auto lastBoard = optionalText(_lastBoardID);
  const auto usedBoards = builder.CreateVectorOfStrings(_usedBoardScenes);
  const auto details = _activeRunDetails ? _activeRunDetails->serialize(builder) : 0;
  const auto roomRandom = makeRandom(builder, _roomRandom);
  const auto scarabRandom = makeRandom(builder, _scarabRandom);
  const auto tags = builder.CreateVectorOfStrings(_seasonalEventTags);
  const auto scarabPerches = builder.CreateVector(_scarabPerches);
  const auto impPerches = builder.CreateVector(_impPerches);
  const auto impDrinks = builder.CreateVector(_impDrinks);

  saved::RunSaveDataBuilder table(builder);
  table.add_HeroType(static_cast<saved::HeroType>(_heroType));
  table.add_Loot(static_cast<std::uint32_t>(_loot));
  table.add_AbilityButtonsSwapped(_abilityButtonsSwapped);
  table.add_LastNodeId(lastNode);
  table.add_LastBoardIndex(static_cast<std::uint32_t>(_lastBoardIndex));
  table.add_LastBackgroundIndex(static_cast<std::uint32_t>(_lastBackgroundIndex));
  table.add_CachedPegDefinitions(cachedPegs);
  table.add_MapState(map);
  table.add_CurrentRoundIndex(_currentRoundIndex);
  table.add_RunReviewSeen(_runReviewSeen);
  table.add_RunReviewPanelQualities(qualities);
  table.add_RunReviewLastScore(_runReviewLastScore);
  table.add_RandomPotionDefinitions(potions);
  table.add_ChanceForDialogue(_chanceForDialogue);
  table.add_BoardDialogFilterKeys(boardFilters);
  table.add_RunDialogFilters(runFilters);
  table.add_DialogCategoryBag(bag);
  table.add_SeenDialogs(seen);
  table.add_CurrentWorldIndex(_currentWorldIndex);
  table.add_ElitePriorityRooms(priorityRooms);
  table.add_EliteRoomsFallbacksNotUsed(fallbackRooms);
  table.add_Challenges(challenges);
  table.add_Buffs(buffs);
  table.add_DropWeightAbility(_dropWeightAbility);
  table.add_DropWeightArmor(_dropWeightArmor);
  table.add_DropWeightWeapon(_dropWeightWeapon);
  table.add_RandomPotionsLearned(learned);
  table.add_ShotsFired(_shotsFired);
  table.add_Duration(_duration);
  table.add_LastBoardId(lastBoard);
  table.add_UsedBoardScenes(usedBoards);
  table.add_SavedScarabPerchIndex(_savedScarabPerchIndex);
  table.add_ActiveRunDetails(details);
  table.add_ItemSoldStreak(_itemSoldStreak);
  table.add_RoomRandom(roomRandom);
  table.add_ScarabRandom(scarabRandom);
  table.add_SeasonalEventTags(tags);
  table.add_SavedAdditionalScarabPerchIndexes(scarabPerches);
  table.add_SavedPotionImpPerchIndexes(impPerches);
  table.add_SavedPotionImpDrinkCounters(impDrinks);
  table.add_BombTimer(_superbombTimer);
  return table.Finish();
}

void Profile::deserializeRunData(const saved::RunSaveData* data) {
  if (!data || GameParams::isDemoMode()) return;
  const int hero = static_cast<int>(data->HeroType());
  if (hero < 0 || hero >= heroCount) throw std::out_of_range("the saved run has no known hero");
  if (!data->MapState()) throw std::runtime_error("the saved run has no map");

  const bool hadActiveRun = _hasActiveRun;
  resetRunData();
  _hasActiveRun = hadActiveRun;
  _heroType = static_cast<E_Hero>(hero);
  _loot = static_cast<int>(data->Loot());
  _abilityButtonsSwapped = data->AbilityButtonsSwapped();
  _lastNodeId = textOf(data->LastNodeId());
  _lastBoardIndex = static_cast<int>(data->LastBoardIndex());
  _lastBoardID = textOf(data->LastBoardId());
  _usedBoardScenes = textsOf(data->UsedBoardScenes());
  _lastBackgroundIndex = static_cast<int>(data->LastBackgroundIndex());

  if (const auto* details = data->ActiveRunDetails()) {
    _activeRunDetails = RunDetails::deserialize(*details);
  } else {
    const auto now = engine::ticksSinceYearOne(engine::services().clock.localNow());
    _activeRunDetails = RunDetails::createNormalRunDetails(
        _heroType, static_cast<std::uint64_t>(now),
        ApplicationStateMachine::singleton()->normalRunParameters(), false, false, 0);
  }
  MapParams::setParameters(_activeRunDetails->parameters().mapGenParams);
  _mapState = MapState::deserialize(*data->MapState());
  _currentRoundIndex = data->CurrentRoundIndex();
  _runReviewSeen = data->RunReviewSeen();
  const std::vector<int> qualities = numbersOf(data->RunReviewPanelQualities());
  if (qualities.size() > _runReviewPanelQualities.size()) {
    throw std::out_of_range("a saved list is too long");
  }
  std::copy(qualities.begin(), qualities.end(), _runReviewPanelQualities.begin());
  _runReviewLastScore = data->RunReviewLastScore();
  _dropWeightAbility = data->DropWeightAbility();
  _dropWeightArmor = data->DropWeightArmor();
  _dropWeightWeapon = data->DropWeightWeapon();
  _chanceForDialogue = data->ChanceForDialogue();
  _boardDialogFilterKeys = textsOf(data->BoardDialogFilterKeys());
  _runDialogFilters = filtersOf(data->RunDialogFilters());
  if (!data->DialogCategoryBag()) throw std::runtime_error("the saved run has no dialog bag");
  _dialogCategoryBag = WeightedRandomBag::deserialize(*data->DialogCategoryBag());
  _currentWorldIndex = data->CurrentWorldIndex();
  updateWorldCycle();
  _elitePriorityRooms = nodesOf(data->ElitePriorityRooms());
  if (const auto* left = data->EliteRoomsFallbacksNotUsed(); left && left->size()) {
    _eliteFallbacksLeft = nodesOf(left);
  }
  if (const auto* challenges = data->Challenges(); challenges && challenges->size()) {
    ChallengeMan::singleton()->deserializeRun(challenges);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ChallengesDeserialized);
  }
  _shotsFired = data->ShotsFired();
  _duration = data->Duration();
  _savedScarabPerchIndex = data->SavedScarabPerchIndex();
  _scarabPerches = numbersOf(data->SavedAdditionalScarabPerchIndexes());
  _impPerches = numbersOf(data->SavedPotionImpPerchIndexes());
  _impDrinks = numbersOf(data->SavedPotionImpDrinkCounters());
  _seenDialogs = textsOf(data->SeenDialogs());
  _itemSoldStreak = data->ItemSoldStreak();

  const std::uint64_t roomSeed = getRoomSeed(
      getMapSeed(_activeRunDetails->seed(), _currentWorldIndex), _mapState->currentPosition());
  const auto room = restoreRandom(data->RoomRandom(), "Room", roomSeed);
  const bool hasScarab = data->ScarabRandom() && data->ScarabRandom()->State();
  _scarabRandom = restoreRandom(data->ScarabRandom(), "Scarab", hasScarab ? 0 : room->Next());
  _roomRandom = room;
  _seasonalEventTags = textsOf(data->SeasonalEventTags());
  _superbombTimer = data->BombTimer();
}

}  // namespace N_game
