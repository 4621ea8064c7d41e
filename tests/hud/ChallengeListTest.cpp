#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/flow/board/StatePlaying.h"
#include "board/events/ActorEvents.h"
#include "engine/draw/Camera.h"
#include "hud/challenges/UIChallenges.h"
#include "play/Player.h"
#include "run/challenges/ChallengeMan.h"

using namespace N_game;

namespace {

class ChallengeList : public testing::Test {
 protected:
  ChallengeList() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    list = player.bed->engine->findAll<UIChallenges>().front();
  }

  const Challenge* named(const char* name) { return GameParams::getChallengeDefinition(name); }
  void receive(const char* name) {
    ChallengeMan::singleton()->trackChallenge(named(name));
    player.bed->frames(2);
  }
  engine::SceneObject& card(int index) const {
    return *list->object().findChild(std::vector{"First", "Second", "Third"}[index]);
  }
  const engine::TextRenderer& line(int index) const {
    return *card(index).findChild("Text")->get<engine::TextRenderer>();
  }
  std::vector<std::string> lines() const {
    std::vector<std::string> texts;
    for (int i = 0; i < 3; ++i) {
      if (card(i).isActive()) texts.push_back(line(i).text());
    }
    return texts;
  }

  Player player{Player::OnBoard{"Meadow"}};
  UIChallenges* list = nullptr;
};

using testing::ElementsAre;

}  // namespace

TEST_F(ChallengeList, CountsAsThePlayerGoes) {
  EXPECT_THAT(lines(), ElementsAre());
  receive("HandsOff");
  receive("DrumSolo");
  EXPECT_THAT(lines(), ElementsAre("WIN THIS BOARD WITHOUT SKILLS",
                                   "HURT MONSTERS 6 TIMES IN A SHOT (0/6)"));
  EXPECT_FALSE(line(0).isReading());
  EXPECT_FALSE(list->tryDoneReading(1)) << "it is just being written";
  EXPECT_TRUE(list->tryDoneReading(1));
  EXPECT_FALSE(list->tryDoneReading(3));

  BoardActor* monster = ObjectMan::getNearestMonsterPeg({0, 90, 0})->object().get<BoardActor>();
  BoardActor* hero = ObjectMan::getHeroActor();
  monster->modifyHealth({.amount = -7, .instigator = hero, .source = hero, .target = monster});
  player.bed->frames(2);
  EXPECT_EQ(lines().back(), "HURT MONSTERS 6 TIMES IN A SHOT (1/6)");
}

TEST_F(ChallengeList, KeepsWhatHasEndedUntilItsStampWasSeen) {
  receive("OneBreath");
  receive("DrumSolo");
  ChallengeMan& challenges = *ChallengeMan::singleton();
  challenges.completeChallenge(*named("OneBreath"), true);
  ASSERT_TRUE(player.wait([&] { return challenges.challengeInstances().size() == 1; }));
  player.bed->frames(60);
  EXPECT_EQ(lines().size(), 2u);
  EXPECT_TRUE(card(0).findChild("Done")->isActive());
  player.bed->frames(120);
  EXPECT_THAT(lines(), ElementsAre("HURT MONSTERS 6 TIMES IN A SHOT (0/6)"));
  EXPECT_FALSE(card(0).findChild("Done")->isActive());
}

TEST_F(ChallengeList, ShrinksToSignsOnceItWasRead) {
  receive("DrumSolo");
  const engine::SceneObject& words = line(0).object();
  EXPECT_TRUE(words.isActive());
  player.bed->frames(60 * 8);
  EXPECT_FALSE(words.isActive());
  card(0).get<UIChallengeElement>()->setLabel("Hurt monsters (1/6)");
  player.bed->frames(30);
  EXPECT_TRUE(words.isActive()) << "there is news";
}

// English is set in capitals. The first tag says what it always said.
TEST_F(ChallengeList, SetsEnglishInCapitals) {
  receive("DrumSolo");
  UIChallengeElement& element = *card(0).get<UIChallengeElement>();
  const std::string label = "Fell <c=lamp>two</c> at once";
  element.setLabel(label);
  EXPECT_EQ(line(0).text(), "FELL <c=lamp>TWO</C> AT ONCE");
  Settings::singleton()->updateValue(Settings::E_Setting::Language,
                                     static_cast<int>(E_AppLanguage::German));
  element.setLabel(label);
  EXPECT_EQ(line(0).text(), label);
}

TEST_F(ChallengeList, LeavesTheMapsLegendFree) {
  receive("DrumSolo");
  const auto isOnTheLeft = [&] { return card(0).position().x < 0; };
  EXPECT_TRUE(isOnTheLeft());
  OpenMenus::Entry map;
  map.open(Menu::Map);
  player.bed->frames(60);
  EXPECT_FALSE(isOnTheLeft());
  map.close();
  player.bed->frames(60);
  EXPECT_TRUE(isOnTheLeft());
}

TEST_F(ChallengeList, LeavesATallWindowForTheFlight) {
  player.bed->display.size = {1080, 2400};
  receive("DrumSolo");
  player.bed->frames(60 * 8);
  const auto isInWindow = [&] {
    return card(0).worldPosition().y > engine::Camera::showing(card(0))->view().least.y;
  };
  EXPECT_TRUE(isInWindow());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  player.bed->frames(60);
  EXPECT_FALSE(isInWindow());
}
