#include "GameEventDiary.h"
#include "app/Settings.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/start/StateTitle.h"
#include "app/texts/DKStringTable.h"
#include "board/events/StageEvents.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"
#include "menus/front/UIListMenu.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

class Counters : public testing::Test {
 protected:
  Counters() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  engine::SceneObject& counter(const std::string& name) {
    for (engine::SceneObject* root : player.bed->engine->roots()) {
      if (root->name() != "Counters" && root->name() != "ShotBlock") continue;
      if (engine::SceneObject* found = root->findChild(name)) return *found;
    }
    throw std::runtime_error("there are no counters");
  }
  std::string textOf(const std::string& name) {
    return counter(name).get<engine::TextRenderer>()->text();
  }
  void beginRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    player.bed->frames(2);
  }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(Counters, TimeFliesWhileThePlayerAimsAndWantsItTo) {
  const float usual = SimulationTime::getSimulationSpeed();
  player.bed->hands.press(engine::Key::F);
  player.bed->frames(3);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), usual);
  player.tap(engine::Key::Space);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), usual) << "a shot is seen as it is";
  player.bed->hands.release(engine::Key::F);
  player.bed->frames(3);
  player.bed->hands.press(engine::Key::F);
  player.bed->frames(3);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), usual);
}

TEST_F(Counters, TimeStandsStillBehindAMenuWhoeverWasInAHurry) {
  const float usual = SimulationTime::getSimulationSpeed();
  using engine::Key;
  for (const auto& [first, second] : {std::pair(Key::F, Key::R), std::pair(Key::Escape, Key::F)}) {
    player.bed->hands.press(first);
    player.bed->frames(3);
    player.bed->hands.press(second);
    player.bed->frames(60);
    EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
    player.bed->hands.release(first);
    player.bed->hands.release(second);
    player.bed->frames(3);
    player.tap(Key::Escape);
    player.bed->frames(60);
    EXPECT_EQ(SimulationTime::getSimulationSpeed(), usual);
  }
}

TEST_F(Counters, ShowTheTimeToThoseWhoWantIt) {
  player.bed->frames(2);
  EXPECT_FALSE(counter("Time").isActive());
  Settings::singleton()->updateValue(Settings::E_Setting::ShowPlayTimer, true);
  Profile& profile = *Profile::singleton();
  profile.updateDuration(25 * 3600 + 3 * 60 + 4.5f - static_cast<float>(profile.duration()) / 1000);
  player.bed->frames(2);
  EXPECT_TRUE(counter("Time").isActive());
  EXPECT_EQ(textOf("Time"), "01:03:04");
}

TEST_F(Counters, TellTheTimeAlikeAtEveryFrameRate) {
  for (const int rate : {60, 144, 360}) {
    const std::uint32_t before = Profile::singleton()->duration();
    player.bed->clock.step = 1.0f / static_cast<float>(rate);
    player.bed->frames(10 * rate);
    EXPECT_NEAR(Profile::singleton()->duration() - before, 10'000, 10) << rate;
  }
}

TEST_F(Counters, CountRoundsAndSecondsWhereARuleLimitsThem) {
  RuleDefinition strict, lenient;
  strict.turnLimitToWin = 3;
  strict.quickShotThreshold = 0.5f;
  lenient.turnLimitToWin = 5;
  lenient.quickShotThreshold = 2;
  beginRound();
  EXPECT_FALSE(counter("Round").isActive());
  for (const RuleDefinition* rule : {&lenient, &strict}) RuleMan::singleton()->addActiveRule(rule);
  beginRound();  // the third one of this board
  EXPECT_TRUE(counter("Round").isActive());
  EXPECT_EQ(textOf("Round"), "<j><c=negative>Round 3");
  EXPECT_EQ(textOf("ShotsLeft"), "<c=blood>1");
  player.bed->frames(60);
  EXPECT_EQ(textOf("QuickShot"), "Too late: 0.00");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  EXPECT_EQ(textOf("ShotsLeft"), "<c=blood>0");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{});
  EXPECT_FALSE(counter("Round").isActive());
  DKStringTable::load(E_StringTable::Scene, E_AppLanguage::German);
  beginRound();
  EXPECT_THAT(textOf("QuickShot"), testing::HasSubstr(" 0,4"));
  RuleMan::singleton()->resetActiveRules();
}

TEST_F(Counters, AreLargeEnoughInUprightWindows) {
  player.bed->display.size = {480, 800};
  player.bed->frames(2);
  EXPECT_GT(counter("Round").parent()->scale().x, 0.8f);
}

// No scene has one.
TEST(ScoreCard, TellsHowTheBoardEndedAndCountsWhatItBrought) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  folder.add("templates/score-card.json", R"({ "name": "ScoreCard", "components": [
    { "UIScoreCard": { "victoryBanner": "Won", "defeatBanner": "Lost" } },
    { "UISetLevelEndButtonStates": { "nextButton": "Next" } },
    { "UIScoreCardGold": { "goldText": "Gold", "countUpCurve": [[0, 0], [0.5, 1]] } },
    { "UIScoreCardXp": { "backFill": "Back", "fill": "Fill", "xpLabel": "Xp", "classLabel": "Class", "countUpCurve": [[0, 0], [0.5, 1]] } },
    { "ReceiveGameEvent": { "uiEventActions": [{ "gameEvent": "EGE_SessionCompleted", "calls": [
      { "do": "UIScoreCardGold.startCountUp" }, { "do": "UIScoreCardXp.startFill" }] }] } }
  ], "children": [
    { "name": "Won" }, { "name": "Lost" }, { "name": "Next" }, { "name": "Back" }, { "name": "Fill" },
    { "name": "Gold", "components": [{ "TextRenderer": {} }] }, { "name": "Xp", "components": [{ "TextRenderer": {} }] },
    { "name": "Class", "components": [{ "TextRenderer": {} }] }] })");
  Player player(Player::OnBoard{"Meadow", "", folder.path()});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  engine::SceneObject& card =
      player.bed->engine->instantiate(*player.bed->content.find<engine::Template>("score-card"));
  player.bed->frames(2);
  const auto textOf = [&](const char* name) {
    return card.findChild(name)->get<engine::TextRenderer>()->text();
  };
  EXPECT_EQ(textOf("Class"), "Warrior");

  HeroState& hero = *ObjectMan::getHeroState();
  Profile::singleton()->modifyLoot(125 - Profile::singleton()->loot());
  hero.modifyXp(hero.requiredXpForNextLevel() / 2, E_Source::ES_Peg, 0);
  EXPECT_GT(card.findChild("Back")->scale().x, 0.4f);
  EXPECT_EQ(card.findChild("Fill")->scale().x, 0);
  GameEventDiary diary({E_GameEvent::EGE_XpPresentationCompleted});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_SessionCompleted, SessionCompletedData{true});
  player.bed->frames(60);
  EXPECT_TRUE(card.findChild("Won")->isActive() && card.findChild("Next")->isActive());
  EXPECT_FALSE(card.findChild("Lost")->isActive());
  EXPECT_EQ(textOf("Gold"), "<c=gold-victory>$125");
  EXPECT_EQ(card.findChild("Fill")->scale().x, card.findChild("Back")->scale().x);
  EXPECT_EQ(diary.take().size(), 1u);
}

// Nobody else gets one, and the show goes on behind it.
TEST(ReportCard, IsHandedToTheGuestsOfAFair) {
  TestDefinition fair;
  fair.isDemoMode = true;
  for (const bool isFair : {false, true}) {
    Player player(Player::OnBoard{"Meadow"});
    if (isFair) GameParams::init(&GameParams::definition(), &fair);
    ASSERT_TRUE(player.reaches<StatePlaying>());
    Profile::singleton()->modifyLoot(125 - Profile::singleton()->loot());
    const_cast<N_application::StateMachine&>(ApplicationStateMachine::singleton()->states())
        .goToState<StateDemoEndFlow>(false);
    std::map<std::string, std::string> card;
    ASSERT_TRUE(player.goesOnTo([&] {
      for (const auto* menu : player.bed->engine->findAll<UIListMenu>()) {
        if (menu->object().name() != "ReportCard" || !menu->isOpen()) continue;
        player.bed->hands.plugInPad();
        player.bed->hands.tap(engine::PadButton::LeftBumper);
        player.bed->frames();
        for (const auto* text :
             menu->object().findChild("Card")->getAllInChildren<engine::TextRenderer>()) {
          card[text->object().name()] = text->text();
        }
      }
      return player.isIn<StateTitle>();
    }));
    EXPECT_EQ(card["Name"], isFair ? "Tonight: Flagon" : "");
    EXPECT_EQ(card["Score"], isFair ? "$125" : "");
    EXPECT_EQ(card["Comments"], isFair ? "Outstandingly Spherical!" : "");
  }
}
