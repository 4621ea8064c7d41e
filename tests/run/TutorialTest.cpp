#include "GameEventDiary.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "play/Player.h"

using namespace N_game;

namespace {

std::vector<std::string> heard() { return Profile::singleton()->seenDialogs(); }
bool hasHeard(const std::string& id) {
  const auto all = heard();
  return std::find(all.begin(), all.end(), id) != all.end();
}

// What the first run explains, in the order in which it comes up.
TEST(Tutorial, ComesOnTheBoardAtItsMomentAndOnlyOnce) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<StateCharacterSelect>());
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  const struct {
    int shot;
    const char* explained;
  } lessons[] = {{1, "TUTORIAL_AIM"}, {2, "TUTORIAL_CUSHION"}};
  for (const auto& [shot, explained] : lessons) {
    EXPECT_EQ(hasHeard(explained), shot == 1) << "not before its shot";
    ASSERT_TRUE(player.goesOnTo(
        [&, shot = shot] { return Profile::singleton()->getCurrentRoundIndex() == shot; }));
    EXPECT_TRUE(hasHeard(explained)) << explained;
  }
  const auto all = heard();
  EXPECT_EQ(std::count(all.begin(), all.end(), "TUTORIAL_AIM"), 1);
}

// Whoever wins with the first shot is told about doors, no longer about the fight.
TEST(Tutorial, TeachesNoFightingAfterTheFight) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.defeatMonsters();
  GameParams::init(&GameParams::definition(), nullptr);  // who helped there silences tutorials
  ASSERT_TRUE(player.goesOnTo([] { return hasHeard("TUTORIAL_DOORS"); }));
  EXPECT_FALSE(hasHeard("TUTORIAL_ZERO"));
}

// What a status is can wait until an elite's fight is over.
TEST(Tutorial, ExplainsNoStatusInAnElitesFight) {
  for (const auto& [node, isExplained] : {std::pair("Meadow", true), {"EliteParade", false}}) {
    Player player(Player::OnBoard{.node = node, .hasTutorials = true});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    engine::SceneObject* tutorials = player.bed->engine->findRoot("Tutorials");
    ASSERT_TRUE(tutorials);
    EXPECT_EQ(tutorials->findPath("Statuses")->isActive(), isExplained) << node;
  }
}

// A tutorial without a dialog, and two that go on with a part that isn't there: one switches itself
// off before, the other would follow itself for ever.
TEST(Tutorial, WithoutWordsHoldsUpNothing) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  folder.add("definitions/dialogs.json", R"({ "_MasterDialogSequenceDatabase": {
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

}  // namespace
