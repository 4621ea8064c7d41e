#include <regex>

#include "GameEventDiary.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StateDialogInterlude.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/SceneReader.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/items/ItemInstance.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

engine::Vec2 pixelsOf(const engine::SceneObject& target) {
  for (const engine::Camera* camera : engine::Camera::all()) {
    if (camera->sees(target)) return camera->toPixels(target.worldPosition());
  }
  throw std::runtime_error("nobody sees " + target.name());
}

void click(Player& player, const engine::SceneObject& target) {
  player.bed->hands.click(pixelsOf(target));
  player.bed->frames(60);
}

engine::SceneObject& find(Player& player, const std::string& root, const std::string& path) {
  for (engine::SceneObject* object : player.bed->engine->roots()) {
    if (object->name() == root) return *object->findPath(path);
  }
  throw std::runtime_error("there is no " + root);
}

// Without what happens to pegs, monsters and the hero on the way.
std::vector<std::string> flowOf(GameEventDiary& diary) {
  std::vector<std::string> events = diary.take();
  std::erase_if(events, [](const std::string& event) {
    static const std::regex onTheWay(
        "Actor.*|.*HitPair|Peg(Initialized|Created|Defeated|Removed)|FinalMonsterDefeated|Cushion.*"
        "|BroadcastSpikeDamage|Register.*|PopulatePegsCompleted|"
        "PegScored|UpdateEnemyUIAttackDisplay|ScoreModified|ExclusivePresentation.*|"
        "Hero(LevelModified|XpModified|Exited|StuckBoostTriggered|Collision)|FastForward.*|"
        "ExitCushionHit|StartExitAttraction|CoinSprayed");
    return std::regex_match(event, onTheWay);
  });
  return events;
}

}  // namespace

TEST(Round, EventsComeInTheirOrderFromTheIntroToTheExit) {
  Player player(Player::OnBoard{.node = "Meadow", .scene = "board_meadow"});  // where no moths are
  GameEventDiary diary;
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Player::undressHero();
  ObjectMan::getHeroActor()->removeTriggerBlock("bumps", 0);  // whomever it meets on its way
  EXPECT_THAT(
      flowOf(diary),
      ElementsAre("HeroCreated", "GameInitialized", "FinishLongLoad", "PegRegistrationRequested",
                  "PopulatePegsRequested", "DialogSequenceStartRequested", "DialogInterludeStarted",
                  "RoundIntroBeginning", "RoundIntroPresentationRequested", "HeroLoadedInLauncher",
                  "BoardStart", "TutorialRequested", "TutorialRequested", "TutorialRequested",
                  "TutorialRequested"));  // the last two of the buff that saves the hero

  player.goOn();
  ASSERT_TRUE(player.wait([] { return Profile::singleton()->getCurrentRoundIndex() == 2; }));
  EXPECT_THAT(
      flowOf(diary),
      ElementsAre("RoundBeginning", "RoundBeginning_BuffEffectApplication", "PostBuffApplication",
                  "HeroLaunchStarted", "HeroLaunchCompleted", "HeroReachedFloor", "RoundEnding",
                  "RoundEnding_BuffApplicationCompleted", "PegTallyRequested", "PegTallyPublished",
                  "PegTallyComplete", "RoundIntroBeginning", "RoundIntroPresentationRequested",
                  "HeroLoadedInLauncher", "TutorialRequested", "RoundBeginning",
                  "RoundBeginning_BuffEffectApplication", "PostBuffApplication"));

  player.defeatMonsters();
  player.goOn();
  ASSERT_TRUE(player.choose("Leave")) << "what the chest offers";
  ASSERT_TRUE(player.reaches<StatePresentExits>());
  EXPECT_THAT(
      flowOf(diary),
      ElementsAre("FinaleStarted", "HeroLaunchStarted", "HeroLaunchCompleted", "SessionCompleted",
                  "HeroReachedFinalePlatform", "RoundEnding",
                  "RoundEnding_BuffApplicationCompleted", "PegTallyRequested", "PegTallyPublished",
                  "PegTallyComplete", "LootChestPresentationRequested", "LootRecieved",
                  "TutorialRequested", "RoundIntroBeginning", "RoundIntroPresentationRequested",
                  "HeroLoadedInLauncher", "TutorialRequested", "ExitsRequested"));

  ASSERT_TRUE(player.goesOnTo<StateMap>());
  EXPECT_THAT(flowOf(diary),
              ElementsAre("ExitsRevealed", "TutorialRequested", "RoundBeginning",
                          "RoundBeginning_BuffEffectApplication", "PostBuffApplication",
                          "HeroLaunchStarted", "HeroLaunchCompleted", "PreHeroReachedExit",
                          "HeroReachedExit", "RoundEnding", "RoundEnding_BuffApplicationCompleted",
                          "PegTallyRequested", "PegTallyPublished", "PegTallyComplete"));
}

TEST(Round, IsPrecededByTheGiftsOfItsDialog) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  folder.add("definitions/talks/dialogs.json", R"({
    "_MasterDialogSequenceDatabase": { "DialogSequenceDatabase": { "dialogSequences": [
      { "Id": "GIFTS", "dialogEntries": [{ "speakerIndex": 1, "dialog": "button_1" }],
        "itemReward": "LuckyButton", "challenge": "Spotless" } ] } },
    "Spotless": { "DefaultChallenge": { "playerFacingDescription": "s_common_ok" } } })");
  Player player(Player::OnBoard{"Meadow", "GIFTS", folder.path()});
  ASSERT_TRUE(player.goesOnTo<StateReceiveTrinketPresentation>());
  ASSERT_TRUE(player.choose("Ok")) << "takes the trinket";
  ASSERT_TRUE(player.goesOnTo<StatePlaying>()) << "has read the challenge";
  ASSERT_EQ(ObjectMan::getHeroState()->getTrinkets().size(), 1u);
}

TEST(Round, IsPausedAndGivenUpByMouse) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  const engine::SceneObject& pause = find(player, "RightWall", "Panel/Pause");
  click(player, pause);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  click(player, find(player, "PauseMenu", "Resume"));
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
  EXPECT_TRUE(ObjectMan::getHeroModel()->isInBallista()) << "these clicks were not shots";

  player.goOn();
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroBase()->isActive(); }));
  click(player, pause);
  click(player, find(player, "PauseMenu", "Quit"));
  EXPECT_TRUE(player.reaches<StateTitle>());
  EXPECT_FALSE(RuleMan::any([](const RuleDefinition&) { return true; }))
      << "the next run has others";
}

// However slowly he falls, nobody sees him before them.
TEST(Round, EndsBehindSpikesAndCushion) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const HeroBase& hero = *ObjectMan::getHeroBase();
  HeroModel& model = *ObjectMan::getHeroModel();
  Game& game = *player.bed->engine->findAll<Game>().front();
  game.removeBall();
  model.finishLaunchFromBallista();
  game.fireBall({-57, 18, 0}, {0, -10, 0});
  const auto* body = model.object().getInChildren<engine::Drawable>();
  EXPECT_EQ(body->sortingLayer(), "hero");
  ASSERT_TRUE(player.wait([&] { return hero.object().worldPosition().y < 10; }));
  EXPECT_TRUE(hero.isActive()) << "still falling";
  EXPECT_EQ(body->sortingLayer(), "spiked-hero");
}

// As when two keys are pressed at once.
TEST(Round, StaysPausedWhenAnotherMenuOpensAndClosesAtOnce) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  click(player, find(player, "RightWall", "Panel/Pause"));
  UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuOpen);
  UIEventDispatcher::fireEvent(E_UIEvent::SettingsMenuCloseRequested);
  player.bed->frames(120);
  click(player, find(player, "PauseMenu", "Resume"));
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
  EXPECT_EQ(Control::actionSets().back(), "In-game");
}

// Without these signals the game would wait for ever.
TEST(Round, ContentWithoutItsSignalsIsRefused) {
  const std::pair<const char*, const char*> cases[] = {
      {R"("ExitRoomSetupController": { "exitFloorController": ".", "exitAnchors": [".", ".", "."],
            "biomeSpecificExitPrefabs": ["exit", "exit", "exit"], "worldEndExitPrefabs": ["exit", "exit", "exit"],
            "specialRoomExitPrefabs": ["exit", "exit", "exit", "exit", "exit"], "tutorialExitPrefab": "exit",
            "dailyPuzzleExitPrefab": "exit", "exitAttractorPrefab": "exit",
                                       "animation": ".", "revealClip": "mute" })",
       "must call ExitRoomSetupController.bringInExitBucket"}};
  ContentFolder folder;
  folder.add("templates/exit.json", R"({ "name": "Exit" })");
  folder.add("definitions/clips.json", R"({
    "mute": { "AnimationClip": { "length": 1 } }
  })");
  for (const auto& [component, mistake] : cases) {
    folder.add("scenes/board.json", R"({ "objects": [{ "name": "A", "components": [
      { "AnimationPlayer": {} }, { "ExitFloorController": { "floorCushions": [] } }, { )" +
                                        std::string(component) + " } ] }] }");
    TestBed bed(folder.path());
    EXPECT_THAT(
        [&] { engine::SceneReader(bed.content).readScene(*bed.content.readScene("board")); },
        testing::ThrowsMessage<std::exception>(HasSubstr(mistake)));
  }
}

TEST(Round, AHeroFelledWhileBeingTossedUpHasOneMoreShot) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto landOnSpikes = [] {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ResolvingSpikeOrCushion);
    ObjectMan::getHeroState()->modifyHealth({.amount = -1000});
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DoneResolvingSpikesOrCushion);
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
  };
  landOnSpikes();
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  landOnSpikes();
  EXPECT_TRUE(player.reaches<StateDemoEndFlow>());
}
