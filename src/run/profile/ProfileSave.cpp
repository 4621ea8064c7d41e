// What the profile and its run leave in the slot's save, and how they come back.
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/random/MRandom.h"
#include "board/pegs/PegDefinition.h"
#include "engine/system/Clock.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "profile_generated.h"
#include "run/challenges/ChallengeMan.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapParams.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/ProfileRecords.h"
#include "save/SavedFields.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {

namespace saved = N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

// --- The profile

auto DialogFilter::savedFields() {
  return saved::fields<saved::DialogFilterSaveData>(SAVED(Key, key),
                                                    SAVED(OptionalValue, optionalValue));
}

auto DialogRecentlySeen::savedFields() {
  return saved::fields<saved::DialogRecentlySeenData>(SAVED(DialogSequenceData, id),
                                                      SAVED(RunsSinceLastSeen, runsSinceLastSeen));
}

auto MasteredRelics::savedFields() {
  return saved::fields<saved::RelicMasteryData>(SAVED(MasteredRelics, relics));
}

auto EncoreRecord::savedFields() {
  return saved::fields<saved::EncoreRankData>(SAVED(RanksCompleted, areCompleted),
                                              SAVED(RankTopScores, topScores));
}

namespace {

struct ProfileRecords {
  PlayerRecord player;
  ProgressRecord progress;

  static auto savedFields() {
    // clang-format off
    return saved::fields<saved::ProfileSaveData>(
        SAVED(PlayerGuid, player.guid),
        SAVED(PlayerDisplayName, player.displayName),
        SAVED(GameId, player.gameId),
        SAVED(SessionId, player.sessionId),
        SAVED(HasKilledWorldBoss, player.hasKilledWorldBoss),
        SAVED(HasReachedWorldMidRunReview, player.hasReachedMidRunReview),
        SAVED(DialogsOnProfileCooldown, player.dialogsOnCooldown),
        SAVED(TotalPuzzlePoints, player.puzzlePoints),
        SAVED(TotalPuzzlePointsDisplayed, player.puzzlePointsDisplayed),
        SAVED(GiftGiverEliteUnlocked, player.giftGiverEliteUnlocked),

        SAVED(AlreadyDisplayedUpdateNotesUI, player.displayed.updateNotes),
        SAVED(AlreadyDisplayedUpdateNotesUI12, player.displayed.updateNotes12),
        SAVED(AlreadyDisplayedNotesUI13, player.displayed.updateNotes13),
        SAVED(AlreadyDisplayedNotesUIEncore, player.displayed.updateNotesEncore),
        SAVED(HasDisplayedDailyModeUnlockPrompt, player.displayed.dailyModeUnlock),
        SAVED(HasDisplayedWeeklyModeUnlockPrompt, player.displayed.weeklyModeUnlock),
        SAVED(HasDisplayedHeroDruidUnlockPrompt, player.displayed.heroDruidUnlock),
        SAVED(HasDisplayedEncoreModeUnlockPrompt, player.displayed.encoreModeUnlock),

        SAVED(HasActiveRun, progress.hasActiveRun),
        SAVED(WitnessedTutorialIds, progress.tutorials.witnessedIds),
        SAVED(HasCompletedFirstRunTutorial, progress.tutorials.hasCompletedFirstRun),
        SAVED(HasCompletedFirstRunAsClass, progress.tutorials.hasCompletedFirstRunAs)
            .ignoresSurplus(),
        SAVED(HasSeenRelicTutorial, progress.tutorials.hasSeenRelics),
        SAVED(HasCompletedFTUELevel, progress.hasCompletedFTUELevel),
        SAVED(ClassAttempts, progress.classAttempts).ignoresSurplus(),
        SAVED(TotalShotsFired, progress.totalShotsFired),
        SAVED(HasUnlockedScarab, progress.unlocks.scarab),
        SAVED(HasUnlockedRandomPotions, progress.unlocks.randomPotions),
        SAVED(HasUnlockedChaosRooms, progress.unlocks.chaosRooms),
        SAVED(UnlockedBonusProperties, progress.unlocks.bonusProperties),
        SAVED(GiftGiverWOWTrinketsUnlocked, progress.unlocks.giftGiverTrinkets),
        SAVED(EnemyAbilitiesLearned, progress.enemyAbilitiesLearned),
        SAVED(RelicUnlockStates, progress.relics.states),
        SAVED(RelicActiveStates, progress.relics.areActive),
        SAVED(RelicsMasteredPerHero, progress.relics.masteredPerHero).ignoresSurplus(),
        SAVED(EncoreRankDataPerHero, progress.encore),
        SAVED(HasTriedDailyPuzzle, progress.daily.hasTried),
        SAVED(DailyLastStartedID, progress.daily.lastStartedID),
        SAVED(DailyLastViewedID, progress.daily.lastViewedID),
        SAVED(DailyCompletedIDs, progress.daily.completedIDs),
        SAVED(HasTriedWeeklyChallenge, progress.weekly.hasTried),
        SAVED(WeeklyLastStartedID, progress.weekly.lastStartedID),
        SAVED(WeeklyLastViewedID, progress.weekly.lastViewedID),
        SAVED(WeeklyCompletedIDs, progress.weekly.completedIDs),
        SAVED(WeeklyDiedIDs, progress.weekly.diedIDs),
        SAVED(ProfileDialogFilters, progress.dialogFilters),
        SAVED(EndOfRunTrinketDefinition, progress.endOfRunTrinket));
    // clang-format on
  }
};

}  // namespace

Offset<saved::ProfileSaveData> Profile::serializeProfileData(FlatBufferBuilder& builder) const {
  const auto challenges =
      builder.CreateVector(ChallengeMan::singleton()->serializeAchievementChallenges(builder));
  auto table = ProfileRecords::savedFields().begin(builder, ProfileRecords{_player, _progress});
  table.add_AchievementChallenges(challenges);
  return table.Finish();
}

void Profile::deserializeProfileData(const saved::ProfileSaveData* data) {
  if (!data || GameParams::isDemoMode()) return;
  ProfileRecords read;
  ProfileRecords::savedFields().read(*data, read);
  if (read.player.displayName.empty() ||
      ConsoleHelper::PlatformSpecificProperties.MustUseActiveUserName) {
    read.player.displayName = _player.displayName;
  }
  ++read.player.sessionId;

  resetProfileData();
  resetRunData();
  _player = std::move(read.player);
  _progress = std::move(read.progress);
  _isRunSaved = _progress.hasActiveRun;
  onActiveDeviceChanged();
  if (flatbuffers::VectorLength(data->AchievementChallenges())) {
    ChallengeMan::singleton()->deserializeAchievementChallenges(data->AchievementChallenges());
  }
  ChallengeMan::singleton()->trackMissingAchievementChallenges();
}

// --- The run

auto LootData::savedFields() {
  return saved::fields<saved::LootSaveData>(
      SAVED(ItemDefinition, itemDefinition), SAVED(AbilityDefinition, abilityDefinition),
      SAVED(Level, level), SAVED(BonusProperties, bonusProperties).leftOutWhenEmpty(),
      SAVED(IsDailyPuzzleReward, isDailyPuzzleReward));
}

namespace {

struct RunRecords {
  RunRecord run;
  PlaceRecord place;

  static auto savedFields() {
    // clang-format off
    return saved::fields<saved::RunSaveData>(
        SAVED(ActiveRunDetails, run.details),
        SAVED(HeroType, run.heroType),
        SAVED(Loot, run.loot),
        SAVED(ShotsFired, run.shotsFired),
        SAVED(Duration, run.duration),
        SAVED(AbilityButtonsSwapped, run.abilityButtonsSwapped),
        SAVED(SeasonalEventTags, run.seasonalEventTags),
        SAVED(RandomPotionDefinitions, run.randomPotions),
        SAVED(RandomPotionsLearned, run.randomPotionsLearned),

        SAVED(MapState, run.mapState).required(),
        SAVED(UsedBoardScenes, run.usedBoardScenes),
        SAVED(LastBoardId, run.lastBoardID).leftOutWhenEmpty(),
        SAVED(ElitePriorityRooms, run.elitePriorityRooms),
        SAVED(EliteRoomsFallbacksNotUsed, run.eliteFallbacksLeft),

        SAVED(CurrentRoundIndex, run.roundIndex),
        SAVED(CachedPegDefinitions, run.startingPegs),
        SAVED(SavedScarabPerchIndex, run.scarabPerch),
        SAVED(SavedAdditionalScarabPerchIndexes, run.additionalScarabPerches),
        SAVED(SavedPotionImpPerchIndexes, run.potionImps.perches),
        SAVED(SavedPotionImpDrinkCounters, run.potionImps.drinks),
        SAVED(BombTimer, run.superbombTimer),

        SAVED(RunReviewSeen, run.reviewSeen),
        SAVED(RunReviewPanelQualities, run.reviewPanelQualities),
        SAVED(RunReviewLastScore, run.reviewLastScore),

        SAVED(DialogCategoryBag, run.dialogCategoryBag).required(),
        SAVED(RunDialogFilters, run.dialogFilters),
        SAVED(BoardDialogFilterKeys, run.boardDialogFilterKeys).leftOutWhenEmpty(),
        SAVED(SeenDialogs, run.seenDialogs),

        SAVED(DropWeightArmor, run.dropWeights.armor),
        SAVED(DropWeightWeapon, run.dropWeights.weapon),
        SAVED(DropWeightAbility, run.dropWeights.ability),
        SAVED(ItemSoldStreak, run.itemSoldStreak),
        SAVED(LastArmorDrop, run.lastDrops.armor),
        SAVED(LastWeaponDrop, run.lastDrops.weapon),
        SAVED(LastAbilityDrop, run.lastDrops.ability),
        SAVED(SavedLoot, run.savedLoot).leftOutWhenEmpty(),

        SAVED(RoomRandom, place.roomRandom),
        SAVED(ScarabRandom, place.scarabRandom),
        SAVED(CurrentWorldIndex, place.worldIndex),
        SAVED(LastNodeId, place.lastNodeId),
        SAVED(LastBoardIndex, place.lastBoardIndex),
        SAVED(LastBackgroundIndex, place.lastBackgroundIndex),
        SAVED(ChanceForDialogue, place.chanceForDialogue));
    // clang-format on
  }
};

RunDetails::Made detailsFor(E_Hero hero) {
  const auto now = engine::ticksSinceYearOne(engine::services().clock.localNow());
  return RunDetails::createNormalRunDetails(
      hero, static_cast<std::uint64_t>(now),
      ApplicationStateMachine::singleton()->normalRunParameters(), false, false, 0);
}

// Fills in what an old save may lack. A list of elite rooms that is used up begins anew.
void complete(RunRecord& run) {
  if (run.heroType <= E_Hero::EH_INVALID || run.heroType >= E_Hero::EH_COUNT) {
    throw SaveError("nobody knows the run's hero");
  }
  if (!run.details) run.details = detailsFor(run.heroType);
  if (run.details->encoreRank() < 0 ||
      run.details->encoreRank() >= std::ssize(EncoreRecord().topScores)) {
    throw SaveError("nobody knows the run's rank");
  }
  const RunRecord empty = RunRecord::empty();
  const std::size_t panels = empty.reviewPanelQualities.size();
  if (run.reviewPanelQualities.size() > panels) throw SaveError("there are too many panels");
  run.reviewPanelQualities.resize(panels);
  if (run.eliteFallbacksLeft.empty()) run.eliteFallbacksLeft = empty.eliteFallbacksLeft;
}

// A state of 0 would yield nothing but zeros: such a generator is seeded afresh.
bool hasState(const saved::StatefulRandomData* random) { return random && random->State(); }

}  // namespace

Offset<saved::RunSaveData> Profile::serializeRunData(FlatBufferBuilder& builder) const {
  const auto challenges = builder.CreateVector(ChallengeMan::singleton()->serializeRun(builder));
  const auto buffs = BuffMan::singleton()->hasActiveBuffs()
                         ? builder.CreateVector(BuffMan::serialize(builder))
                         : 0;
  auto table = RunRecords::savedFields().begin(builder, RunRecords{_run, _place});
  table.add_Challenges(challenges);
  table.add_Buffs(buffs);
  return table.Finish();
}

void Profile::deserializeRunData(const saved::RunSaveData* data) {
  if (!data || GameParams::isDemoMode()) return;
  RunRecords read;
  RunRecords::savedFields().read(*data, read);
  complete(read.run);
  if (read.place.worldIndex < 0) throw SaveError("nobody knows the run's world");

  _run = std::move(read.run);
  _place = std::move(read.place);
  _place.gameSeed = _run.details->seed();
  MapParams::setParameters(_run.details->parameters().mapGenParams);
  updateWorldCycle();
  initializeAvailableDialogs();
  forgetSeenDialogs();
  restoreRngForRoom(hasState(data->RoomRandom()), hasState(data->ScarabRandom()));
  if (flatbuffers::VectorLength(data->Challenges())) {
    ChallengeMan::singleton()->deserializeRun(data->Challenges());
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ChallengesDeserialized);
  }
}

}  // namespace N_game
