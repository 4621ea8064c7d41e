#include "app/flow/start/StateTitle.h"
#include "app/random/XORShift.h"
#include "board/LittleBoard.h"
#include "board/pegs/PegState.h"
#include "board_generated.h"
#include "play/Player.h"
#include "run/map/NodeDefinition.h"
#include "save/DuskbannerStorage.h"
#include "save/FilledSave.h"
#include "save/SavedAsText.h"

using namespace N_game;
using Parts = std::map<std::string, std::string>;

namespace {

constexpr auto slotTable = "N_saveData.DuskbannerSaveData";

std::string normalized(const std::string& text, const std::string& table) {
  return savedAsText(textAsSave(text, table), table);
}

// The game's own content, and what it lacks of the things that a save names.
ContentFolder& completeContent() {
  static ContentFolder folder;
  std::filesystem::copy(
      CONTENT_FOLDER, folder.path(),
      std::filesystem::copy_options::recursive | std::filesystem::copy_options::overwrite_existing);
  const std::filesystem::path file = folder.path() / "definitions/game.json";
  std::ostringstream text;
  text << std::ifstream(file).rdbuf();
  std::string game = text.str();
  const std::string place = R"("achievementChallengeDefinitions": [)";
  const std::size_t deeds = game.find(place) + place.size();
  game.replace(deeds, game.find(']', deeds) - deeds, R"("Feat")");
  folder.add("definitions/game.json", game)
      .add("definitions/saved.json", R"({ "Sharp": { "BonusProperty": {} },
        "Quest": { "DefaultChallenge": { "playerFacingDescription": "" } },
        "Feat": { "DefaultChallenge": { "playerFacingDescription": "", "challengeAchievement": "SkillPerRoom" } } })");
  return folder;
}

// What the garden of a run's room begins with.
std::string bloomRandom(std::uint64_t seed, int roomIndex) {
  N_application::XORShift random;
  random.Init(N_application::SplitMix::mixed(seed + roomIndex));
  return R"({ "State": )" + std::to_string(random.ExamineState()) + " }";
}

}  // namespace

// Whatever is in a slot's file is there again when another game has loaded and saved it.
TEST(SavedFields, AllOfAProfileAndItsRunComeBack) {
  Player player(completeContent().path());
  ASSERT_TRUE(player.reaches<StateTitle>());
  player.bed->frames(30);
  const auto& game = GameParams::definition();
  const auto quoted = [](const auto* asset) { return '"' + asset->name() + '"'; };
  const std::string item = quoted(game.itemDefinitions.front());
  const std::string node = quoted(game.eliteRoomsFallback.front());

  Parts parts = {
      {"PlayerGuid", R"("0b7e3d52-6a1c-4f0e-9d27-51c8a4e6f390")"},
      {"SessionId", "7"},
      {"HasKilledWorldBoss", "*3"},
      {"HasReachedWorldMidRunReview", "*3"},
      {"ClassAttempts", "*4"},
      {"HasCompletedFirstRunAsClass", "*4"},
      {"RelicUnlockStates", "*24"},
      {"RelicActiveStates", "*24"},
      {"MasteredRelics", "*24"},
      {"RelicsMasteredPerHero", "*4"},
      {"GiftGiverWOWTrinketsUnlocked", "*5"},
      {"EncoreRankDataPerHero", "*4"},
      {"RanksCompleted", "*7"},
      {"RankTopScores", "*7"},
      {"ProfileDialogFilters", R"([{ "Key": "a", "OptionalValue": "b" },
          { "Key": "activecontroldevice", "OptionalValue": "keyboardmouse" }])"},
      {"EndOfRunTrinketDefinition", item},
      {"AchievementChallenges", R"([{ "Id": "Feat", "Data": [{ "Key": "a", "Value": 3 }] }])"},
      {"Challenges", R"([{ "Id": "Quest", "Data": [{ "Key": "b", "Value": 4 }] }])"},
      {"MapState", R"({ "Map": { "RowCount": 2, "ColumnCount": 1, "BiomeGrid": [1, 2],
          "RoomGrid": [{ "Position": { "X": 0, "Y": 0 }, "Destinations": [{ "X": 1, "Y": 0 }],
            "SpecialRoomDef": { "RoomType": "Elite", "NodeDef": )" +
                       node + R"( }, "IsWorldEndRoom": true }] },
          "Path": [{ "X": 0, "Y": 0 }], "Depth": 5, "RoomIndex": 6 })"},
      {"Seed", "41"},
      {"EncoreRank", "6"},
      {"RunReviewPanelQualities", "*" + std::to_string(game.runReviewPanelCount)},
      {"DialogCategoryBag", R"({ "Values": [2, 0, 1], "CurrentIndex": 2 })"},
      {"ElitePriorityRooms", "[" + node + "]"},
      {"EliteRoomsFallbacksNotUsed", "[" + node + "]"},
      {"RunParameters", quoted(ApplicationStateMachine::singleton()->normalRunParameters())},
      {"HeroSaveData.Type", "1"},
      {"ItemSaveData.Definition", item},
      {"AbilitySaveData.Definition", quoted(game.abilities.front())},
      {"LastArmorDrop", item},
      {"LastWeaponDrop", item},
      {"LastAbilityDrop", quoted(game.abilities.front())},
      {"LootSaveData.ItemDefinition", item},
      {"LootSaveData.AbilityDefinition", quoted(game.abilities.front())},
      {"RandomPotionDefinitions", R"(["Peg"])"},
      {"RandomPotionsLearned", R"(["Peg"])"},
      {"BonusProperties", R"(["Sharp"])"},
      {"Buffs", ""},  // these come back with the board
      {"Board", ""},
      {"Events", ""},
      {"Version", "4"}};
  const auto slotOf = [](const Parts& parts) {
    std::string text = filledTable("DuskbannerSaveData", parts);
    text.back() = ',';
    return text + R"("Board": { "BoardActors": [{ "Type": "Hero" }], "Hero": )" +
           filledTable("HeroSaveData", parts) + R"(, "BloomRandom": )" + bloomRandom(41, 6) + "}}";
  };
  player.bed->files.files["test/slot0_save.dk"] = textAsSave(slotOf(parts), slotTable);
  ASSERT_TRUE(DuskbannerStorage::loadProfile(0));
  ASSERT_TRUE(DuskbannerStorage::loadActiveRun(0)) << player.bed->messages.back();
  DuskbannerStorage::saveGame(0);

  parts["SessionId"] = "8";
  EXPECT_EQ(savedAsText(player.bed->files.files["test/slot0_save.dk"], slotTable),
            normalized(slotOf(parts), slotTable));
}

using SavedPeg = LittleBoard;

TEST_F(SavedPeg, ComesBackWithAllOfItsFields) {
  folder.add("definitions/witch.json",
             R"({ "Spell": { "Ability": {} }, "Sharp": { "BonusProperty": {} },
    "Witch": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true, "abilities": ["Spell", "Spell"] } } })");
  open();
  PegState& peg = *makePeg("Witch").peg();
  constexpr auto table = "N_saveData.PegSaveData";
  const Parts parts = {{"PegSaveData.Definition", R"("Witch")"},
                       {"AbilitySaveData.Definition", R"("Spell")"},
                       {"BonusProperties", R"(["Sharp"])"},
                       {"ReplacementOverrideDefinition", R"("Peg")"}};
  const engine::Bytes saved = textAsSave(filledTable("PegSaveData", parts), table);
  peg.deserialize(*flatbuffers::GetRoot<N_saveData::PegSaveData>(saved.data()));

  flatbuffers::FlatBufferBuilder builder;
  builder.Finish(peg.serialize(builder));
  const std::uint8_t* start = builder.GetBufferPointer();
  EXPECT_EQ(savedAsText({start, start + builder.GetSize()}, table),
            normalized(filledTable("PegSaveData", parts), table));
}
