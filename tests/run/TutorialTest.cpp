#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "board/ObjectMan.h"
#include "board/floor/CushionController.h"
#include "engine/objects/SceneObject.h"
#include "play/Player.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/map/MapGenerationParameters.h"

using namespace N_game;

namespace {

std::vector<std::string> heard() { return Profile::singleton()->seenDialogs(); }
bool hasHeard(const std::string& id) { return std::ranges::count(heard(), id) > 0; }

// What the first run explains, in the order in which it comes up.
TEST(Tutorial, ComesOnTheBoardAtItsMomentAndOnlyOnce) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<StateCharacterSelect>());
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_THAT(heard(), testing::Contains("TUTORIAL_AIM"));
  EXPECT_FALSE(hasHeard("TUTORIAL_CUSHION")) << "not before its shot";
  const auto& cushion = *ObjectMan::getCushion()->get<CushionController>();
  EXPECT_FALSE(cushion.isCushionActive());
  ASSERT_TRUE(player.goesOnTo([] { return Profile::singleton()->getCurrentRoundIndex() == 2; }));
  EXPECT_THAT(heard(), testing::Contains("TUTORIAL_CUSHION"));
  EXPECT_TRUE(cushion.isCushionActive()) << "from when it is told of";
  EXPECT_THAT(heard(), testing::Contains("TUTORIAL_AIM").Times(1));
}

// Nobody has to press anything for it.
TEST(Tutorial, GoesOnByItself) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.wait([] { return DialogSequencer::singleton()->isPlaying(); }));
  EXPECT_TRUE(player.wait([&] { return player.isIn<StatePlaying>(); }));
  EXPECT_TRUE(hasHeard("TUTORIAL_BUMPS"));
}

// Its rule is news enough.
TEST(Tutorial, InterruptsNoPuzzle) {
  Player player(Player::OnBoard{
      .node = "Puzzle_HousePlants_1", .hasTutorials = true, .runType = E_RunType::DailyPuzzle});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_THAT(heard(), testing::IsEmpty());
}

// Whoever wins with the first shot is told about doors, no longer about the fight.
TEST(Tutorial, TeachesNoFightingAfterTheFight) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.defeatMonsters();
  GameParams::init(&GameParams::definition(), nullptr);  // who helped there silences tutorials
  ASSERT_TRUE(player.goesOnTo([] { return hasHeard("TUTORIAL_DOORS"); }));
  EXPECT_FALSE(hasHeard("TUTORIAL_JARS"));
}

// Bottles come once the first act is over, wrong plays once the second is.
TEST(Tutorial, AnnouncesNothingThatIsNotThereYet) {
  const int rooms =
      Player().bed->content.find<MapGenerationParameters>("Map_Normal")->floorsPerWorld + 1;
  const auto hearsAt = [](int depth, const char* id, const char* heardBefore = "") {
    Player player(Player::OnBoard{.node = "Meadow", .depth = depth, .hasTutorials = true});
    Profile::singleton()->witnessTutorial(heardBefore);
    return player.goesOnTo<StatePlaying>() && hasHeard(id);
  };
  EXPECT_FALSE(hearsAt(rooms, "TUTORIAL_BOTTLES"));
  EXPECT_TRUE(hearsAt(rooms + 1, "TUTORIAL_BOTTLES"));
  EXPECT_FALSE(hearsAt(2 * rooms, "TUTORIAL_WRONG_PLAY", "Bottles"));
  EXPECT_TRUE(hearsAt(2 * rooms + 1, "TUTORIAL_WRONG_PLAY", "Bottles"));
}

// A tutorial without a dialog, and two that go on with a part that isn't there: one switches itself
// off before, the other would follow itself for ever.
TEST(Tutorial, WithoutWordsHoldsUpNothing) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  folder.add("definitions/talks/dialogs.json", R"({ "_MasterDialogSequenceDatabase": {
    "DialogSequenceDatabase": { "dialogSequences": [{ "Id": "OFF", "dialogEntries": [
      { "speakerIndex": 1, "dialog": "button_1", "eventString": "off" }] },
      { "Id": "STAYS", "dialogEntries": [{ "speakerIndex": 1, "dialog": "button_1" }] }] } } })");
  for (const char* fields :
       {R"("dialogID": "ON")", R"("dialogID": "OFF", "checkForContinuation": true)",
        R"("dialogID": "STAYS", "checkForContinuation": true)"}) {
    folder.add("templates/tutorials.json", std::string(R"({
                 "components": [{ "TutorialController": { "tutorials": ["Tutorial"] } }],
                 "children": [{ "name": "Tutorial", "components": [
                   { "TutorialGOToggler": { "gameObjects": ["."], "toggleOffEventID": "off" } },
                   { "Tutorial": { "type": "LevelStart", "roundIndex": 0, )") +
                                               fields + " } }] }] }");
    Player player(
        Player::OnBoard{.node = "Meadow", .content = folder.path(), .hasTutorials = true});
    EXPECT_TRUE(player.reaches<StatePlaying>()) << fields;
  }
}

// Its words may be forbidden now, as those about a cushion that isn't there.
TEST(Tutorial, WithNothingToSayLeavesTheTurnToOthers) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  folder.add("templates/tutorials.json", R"({
    "components": [{ "TutorialController": { "tutorials": ["Silent", "Speaks"] } }],
    "children": [
      { "name": "Silent", "components": [{ "Tutorial": { "type": "LevelStart", "dialogID": "TUTORIAL_ZERO" } }] },
      { "name": "Speaks", "components": [{ "Tutorial": { "type": "RoundStart", "dialogID": "TUTORIAL_BUMPS" } }] }
    ] })");
  Player player(Player::OnBoard{.node = "Meadow",
                                .content = folder.path(),
                                .relics = {E_Relic::Update1_01},
                                .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_THAT(heard(), testing::ElementsAre("TUTORIAL_BUMPS"));
}

}  // namespace
