#include "GameEventDiary.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/AbilityInstance.h"
#include "play/Player.h"
#include "run/dialogs/LessonStrip.h"

using namespace N_game;

namespace {

bool isTaught(const char* lesson) { return Profile::singleton()->hasWitnessedTutorial(lesson); }

// Nobody has to press anything for it.
TEST(Tutorial, ComesWhilePlayGoesOnAndLeavesWithTheShot) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const LessonStrip& strip = *LessonStrip::singleton();
  EXPECT_TRUE(strip.isShown() && isTaught("Bumps"));
  EXPECT_FALSE(isTaught("Cushion")) << "one at a time";
  player.shootAtMonster();
  EXPECT_FALSE(strip.isShown());
  ASSERT_TRUE(player.reaches<StatePlaying>());
  ASSERT_TRUE(player.wait([&] { return strip.isShown(); })) << "the next one";
}

// Monsters use their abilities, too.
TEST(Tutorial, IsNoNewsToWhoeverHasDoneIt) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const Ability* skill = ObjectMan::getHeroState()->getAbility(0)->definition();
  const auto use = [&](BoardActor* user) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityUsed,
                                   AbilityUsedData{.user = user, .ability = skill});
    return isTaught("FirstSkill");
  };
  EXPECT_FALSE(use(ObjectMan::getNearestMonsterPeg({0, 90, 0})->boardActor()));
  EXPECT_TRUE(use(ObjectMan::getHeroActor()));
  EXPECT_FALSE(isTaught("Mana")) << "that one is for whoever forgets them";
}

// Its face follows the play there, and its rule is news enough.
TEST(Tutorial, CoversNoPuzzle) {
  Player player(Player::OnBoard{
      .node = "Puzzle_HousePlants_1", .hasTutorials = true, .runType = E_RunType::DailyPuzzle});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_FALSE(LessonStrip::singleton()->isShown());
}

// Whoever wins with the first shot is told about doors, no longer about the fight.
TEST(Tutorial, TeachesNoFightingAfterTheFight) {
  Player player(Player::OnBoard{.node = "Meadow", .hasTutorials = true});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.defeatMonsters();
  GameParams::init(&GameParams::definition(), nullptr);  // who helped there silences tutorials
  ASSERT_TRUE(player.goesOnTo([] { return isTaught("Doors"); }));
  EXPECT_FALSE(isTaught("Jars"));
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
