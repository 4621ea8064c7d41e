// What a slot's save holds, and the order in which it comes back.
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/SproutManager.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "save/ConsoleSaveUtilities.h"
#include "save/DuskbannerStorage.h"
#include "save/Each.h"
#include "save/Meta.h"
#include "save/OlderSave.h"
#include "save/SaveCheck.h"
#include "services/analytics/DuskbannerTracker.h"
#include "slot_file_generated.h"

namespace N_game {
namespace {

using namespace N_saveData;
using flatbuffers::Offset;

constexpr int demoSlot = 777;

// More than a full board takes. Growing from a small buffer would take ten times as long as the
// rest of saving.
constexpr std::size_t capacity = 512 * 1024;

// The game stands still while a file is written, so what hasn't changed isn't written again.
void noteInMeta(int slot) {
  if (slot < 0 || slot >= ConsoleSaveUtilities::NumberOfSaveSlots) return;
  auto& meta = *N_application::Meta::singleton();
  const auto now = engine::ticksSinceYearOne(engine::services().clock.localNow());
  meta.updateLastPlayedTime(slot, static_cast<std::uint64_t>(now));
  const std::string unlocks = Profile::singleton()->getProgressionUnlocksDisplayString();
  if (unlocks != meta.getProfileUnlocksString(slot)) meta.updateProfileUnlockString(slot, unlocks);
}

void restoreBoardState(const BoardSaveData& board) {
  Profile::singleton()->updateCurrentBoardState(
      static_cast<Profile::E_BoardState>(board.CurrentBoardState()));
}

void restoreRun(const DuskbannerSaveData& saved) {
  checkRun(saved.Run());
  checkBoard(saved.Board());
  std::unique_ptr<HeroState> hero = HeroBase::readHero(*saved.Board()->Hero());
  Profile& profile = *Profile::singleton();
  profile.deserializeRunData(saved.Run());
  restoreBoardState(*saved.Board());  // sets the stage, onto which the pegs come later
  if (GameParams::enableDataTrackingEventSaves()) {
    DuskbannerTracker::deserializeEventsData(saved.Events());
  }
  HeroBase::createHero(std::move(hero)).object().setParent(&profile.object());
}

// The older save may still hold the run before this one. The game's id tells, since it counts runs.
void restoreSameRun(const DuskbannerSaveData& saved) {
  const ProfileSaveData* profile = saved.Profile();
  if (!profile->HasActiveRun() || profile->GameId() != Profile::singleton()->gameId()) {
    throw SaveError("the save before it is of another run");
  }
  restoreRun(saved);
}

void restoreBuffs(const DuskbannerSaveData& saved) {
  if (saved.Run() && flatbuffers::VectorLength(saved.Run()->Buffs()))
    BuffMan::deserialize(saved.Run());
}

// A peg that the board no longer has, or of another kind by now, is passed over.
void restorePegActors(const BoardSaveData& board) {
  for (std::size_t i = 0; i < flatbuffers::VectorLength(board.Pegs()); ++i) {
    const PegSaveData& saved = *board.Pegs()->Get(i);
    const PegState* peg = ObjectMan::getPeg(static_cast<int>(saved.Index()));
    if (!peg || peg->definitionId() != flatbuffers::GetString(saved.Definition())) continue;
    peg->boardActor()->deserialize(board.BoardActors()->Get(i + 1));
  }
}

void restoreGarden(const BoardSaveData& board) {
  SproutManager* garden = ObjectMan::getHeroBase()->sproutManager();
  if (!garden) return;
  for (const SproutSaveData* sprout : each(board.Sprouts())) garden->deserializeSprout(*sprout);
  for (const BloomSaveData* bloom : each(board.Blooms())) garden->deserializeBloom(*bloom);
  garden->deserializeBloomRandom(board.BloomRandom());
}

}  // namespace

void DuskbannerStorage::saveGame(int slot) {
  Profile& profile = *Profile::singleton();
  const bool isRunLoaded = profile.mapState() && ObjectMan::getHeroState();
  if (profile.hasActiveRun() && !isRunLoaded) {
    engine::log().error("Not saved: the stored run is not loaded, and would be lost");
    return;
  }
  if (!profile.isTesting() && !profile.isSaveOwner() && hasSaveGame(slot)) {
    engine::log().error("Not saved: the stored profile is not loaded, and would be lost");
    return;
  }
  flatbuffers::FlatBufferBuilder builder(capacity);
  const Offset<ProfileSaveData> profileTable = profile.serializeProfileData(builder);
  Offset<RunSaveData> run;
  Offset<BoardSaveData> board;
  Offset<TrackerEventsSaveData> events;
  if (profile.hasActiveRun()) {
    run = profile.serializeRunData(builder);
    board = serializeBoardSaveData(builder);
    if (GameParams::enableDataTrackingEventSaves()) events = DuskbannerTracker::serialize(builder);
  }
  FinishDuskbannerSaveDataBuffer(
      builder, CreateDuskbannerSaveData(builder, profileTable, run, board, events, C_VERSION));

  const int target = GameParams::isDemoMode() ? demoSlot : slot;
  if (saveData(E_Data::SaveGame, target, builder)) profile.setRunSaved();
  profile.setSaveOwner();
  noteInMeta(target);
}

void DuskbannerStorage::saveProfile() {
  const Profile& profile = *Profile::singleton();
  if (!profile.hasActiveRun()) saveGame(profile.getProfileSlot());
}

Offset<BoardSaveData> DuskbannerStorage::serializeBoardSaveData(
    flatbuffers::FlatBufferBuilder& builder) {
  const auto hero = ObjectMan::getHeroState()->serialize(builder);
  std::vector<Offset<PegSaveData>> pegs;
  std::vector<Offset<BoardActorSaveData>> actors{ObjectMan::getHeroActor()->serialize(builder)};
  for (const PegState* peg : ObjectMan::getPegs()) {
    pegs.push_back(peg->serialize(builder));
    actors.push_back(peg->boardActor()->serialize(builder));
  }
  const bool hasPegs = Profile::singleton()->hasActiveBoard() && !pegs.empty();
  const auto state = static_cast<std::uint32_t>(Profile::singleton()->currentBoardState());
  std::vector<Offset<SproutSaveData>> sprouts;
  std::vector<Offset<BloomSaveData>> blooms;
  Offset<StatefulRandomData> bloomRandom;
  if (const SproutManager* garden = ObjectMan::getHeroBase()->sproutManager()) {
    if (Profile::singleton()->hasActiveBoard()) {
      sprouts = garden->serializeSprouts(builder);
      blooms = garden->serializeBlooms(builder);
    }
    bloomRandom = garden->serializeBloomRandom(builder);
  }
  return CreateBoardSaveDataDirect(builder, hero, hasPegs ? &pegs : nullptr, &actors, state,
                                   sprouts.empty() ? nullptr : &sprouts,
                                   blooms.empty() ? nullptr : &blooms, bloomRandom);
}

bool DuskbannerStorage::loadProfile(int slot) {
  const auto step = [](const DuskbannerSaveData& saved) {
    Profile::singleton()->deserializeProfileData(saved.Profile());
  };
  const bool isLoaded = restore(slot, true, step) || restoreOlderSave(slot, step);
  Profile::singleton()->setSaveOwner();  // also of damaged saves, which were set aside
  return isLoaded;
}

bool DuskbannerStorage::loadActiveRun(int slot) {
  return restore(slot, false, restoreRun) || restoreOlderSave(slot, restoreSameRun);
}

// The pegs are made and registered while the second event is delivered. Only when all actors exist
// can what they remember of one another be found again, and the buffs between them.
bool DuskbannerStorage::loadActiveBoard(int slot) {
  return restore(slot, false, [](const DuskbannerSaveData& saved) {
    checkBoard(saved.Board());
    const BoardSaveData& board = *saved.Board();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_BeginLoadingActiveBoard);
    ObjectMan::initPegMap();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PopulatePegsRequested,
                                   PopulatePegsRequestedData{.boardSaveData = &board});
    restoreGarden(board);
    BoardActor& hero = *ObjectMan::getHeroActor();
    hero.deserialize(board.BoardActors()->Get(0));
    restorePegActors(board);
    hero.finalizeDeserialization();
    for (PegState* peg : ObjectMan::getPegs()) peg->finalizeDeserialization();
    restoreBuffs(saved);
    restoreBoardState(board);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinishedLoadingActiveBoard);
  });
}

// For a saved board that the game no longer has. The hero goes on to another board, which is still
// empty, and forgets what was remembered of the old pegs.
bool DuskbannerStorage::loadHeroOfBoard(int slot) {
  return restore(slot, false, [](const DuskbannerSaveData& saved) {
    checkBoard(saved.Board());
    BoardActor& hero = *ObjectMan::getHeroActor();
    hero.deserialize(saved.Board()->BoardActors()->Get(0));
    hero.finalizeDeserialization();
    restoreBuffs(saved);
  });
}

}  // namespace N_game
