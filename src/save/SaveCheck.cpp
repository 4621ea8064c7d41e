#include "save/SaveCheck.h"

#include "leaderboards_file_generated.h"
#include "run/map/MapState.h"
#include "run/profile/RunDetails.h"
#include "save/Each.h"
#include "slot_file_generated.h"

namespace N_game {
namespace {

using namespace N_saveData;
using flatbuffers::VectorLength;

void require(bool isSound, const char* otherwise) {
  if (!isSound) throw SaveError(otherwise);
}

bool isHero(int number) { return number >= 0 && number < 4; }

// Lower-case groups of 8, 4, 4, 4 and 12 digits as we write them, or their upper-case form.
bool isGuid(const std::string& text) {
  if (text.size() != 36) return false;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const bool isHyphen = i == 8 || i == 13 || i == 18 || i == 23;
    if (isHyphen ? text[i] != '-' : !std::isxdigit(static_cast<unsigned char>(text[i])))
      return false;
  }
  return true;
}

// The rooms of a map, which its points must hit.
struct Grid {
  std::uint32_t rows, columns;

  bool has(const Vector2SaveData* cell) const {  // false for what isn't a number, too
    return cell && cell->X() > -1 && cell->X() < static_cast<float>(rows) && cell->Y() > -1 &&
           cell->Y() < static_cast<float>(columns);
  }
};

void checkMap(const MapStateSaveData& state) {
  require(state.Map(), "the run has no map");
  const MapSaveData& map = *state.Map();
  const Grid grid{map.RowCount(), map.ColumnCount()};
  require(std::uint64_t{grid.rows} * grid.columns <= VectorLength(map.BiomeGrid()),
          "the map is larger than its biomes");
  for (const MapRoomSaveData* room : each(map.RoomGrid())) {
    require(grid.has(room->Position()), "a room lies outside the map");
    for (const Vector2SaveData* cell : each(room->Destinations()))
      require(grid.has(cell), "a room leads out of the map");
  }
  require(VectorLength(state.Path()) > 0, "the way over the map is empty");
  for (const Vector2SaveData* cell : each(state.Path()))
    require(grid.has(cell), "the way leaves the map");
}

void checkActor(const BoardActorSaveData& actor) {
  for (const ContextEntrySaveData* entry : each(actor.ContextEntries()))
    require(entry->Value(), "a remembered value is missing");
}

void checkPeg(const PegSaveData& peg) {
  require(peg.MaxHealth() && peg.AttackPower() && peg.Defense() && peg.Dodge() &&
              peg.Invulnerability() && peg.DefeatValue() && peg.DefeatXpValue(),
          "a peg lacks a stat");
}

}  // namespace

void check(const DuskbannerSaveData& slot) {
  const ProfileSaveData* profile = slot.Profile();
  require(profile, "there is no profile");
  require(isGuid(flatbuffers::GetString(profile->PlayerGuid())), "the player's id is none");
}

void checkRun(const RunSaveData* run) {
  require(run, "there is no run");
  const RunDetailsData* details = run->ActiveRunDetails();
  require(isHero(static_cast<int>(run->HeroType())), "nobody knows the run's hero");
  require(!details || isHero(static_cast<int>(details->Hero())), "nobody knows the run's hero");
  require(run->MapState(), "the run has no map");
  checkMap(*run->MapState());
  const WeightedRandomBagSaveData* bag = run->DialogCategoryBag();
  require(bag, "there is no bag of dialogs");
  require(bag->CurrentIndex() == 0 || bag->CurrentIndex() < VectorLength(bag->Values()),
          "the bag of dialogs stands past its end");
}

void checkHero(const HeroSaveData* hero) {
  require(hero, "there is no hero");
  require(hero->Type() < 4, "nobody knows the hero");
  require(hero->MaxHealth() && hero->MaxMana() && hero->AttackPower() && hero->Defense() &&
              hero->LifeStealPercentage() && hero->EvasionPercentage() && hero->Dodge() &&
              hero->Invulnerability(),
          "the hero lacks a stat");
  require(VectorLength(hero->Items()) >= 2, "the hero lacks armor or weapon");
  require(hero->AbilityCaster(), "the hero lacks the abilities");
}

void checkBoard(const BoardSaveData* board) {
  require(board, "there is no board");
  checkHero(board->Hero());
  require(VectorLength(board->BoardActors()) > VectorLength(board->Pegs()),
          "the board lacks actors of its pegs");
  for (const PegSaveData* peg : each(board->Pegs())) checkPeg(*peg);
  for (const BoardActorSaveData* actor : each(board->BoardActors())) checkActor(*actor);
  for (const SproutSaveData* sprout : each(board->Sprouts()))
    require(sprout->Position(), "a sprout has no place");
  for (const BloomSaveData* bloom : each(board->Blooms()))
    require(bloom->Position(), "a bloom has no place");
}

void check(const LeaderboardSaveData& leaderboards) {
  for (const EntrySaveData* entry : each(leaderboards.Entries()))
    require(entry->Key(), "an entry has no key");
}

}  // namespace N_game
