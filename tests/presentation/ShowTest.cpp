#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/input/Control.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroEvents.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "play/Player.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/challenges/ChallengeMan.h"

using namespace N_game;

namespace {

class Shows : public testing::Test {
 protected:
  Shows() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(30);
  }

  static ChallengeMan& challenges() { return *ChallengeMan::singleton(); }
  static const Challenge* named(const char* name) {
    return GameParams::getChallengeDefinition(name);
  }
  static void end(const char* name, bool succeeded = true) {
    challenges().trackChallenge(named(name));
    challenges().completeChallenge(*named(name), succeeded);
  }
  // The other one where the first is still being told about.
  static void endOneOf(const char* name, const char* other, bool succeeded) {
    end(challenges().getIndexOfChallenge(named(name)) < 0 ? name : other, succeeded);
  }
  static void levelUp() {
    HeroState& hero = *ObjectMan::getHeroState();
    hero.modifyXp(hero.requiredXpForNextLevel() - hero.xpTowardNextLevel(), E_Source::ES_Peg, 0);
  }
  static void grant(const char* name) {
    const auto item = std::make_shared<ItemInstance>(GameParams::getItemDefinition(name),
                                                     Owned::BonusProperties(), 0);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_LootRecieved,
        LootRecievedData{.item = item, .source = E_LootReceivedSources::GrantItemAction});
  }
  static std::size_t trinkets() { return ObjectMan::getHeroState()->getTrinkets().size(); }

  struct Show {
    const char* name;
    void (*begins)();
    std::size_t trinkets;
  };
  static inline const Show shows[] = {
      {"level", [] { levelUp(); }, 0},
      {"challenge", [] { endOneOf("WearItIn", "OneBreath", true); }, 0},
      {"lost challenge", [] { endOneOf("HandsOff", "Static", false); }, 0},
      {"challenge with a trinket", [] { endOneOf("BriefNotice", "NotAScratch", true); }, 1},
      {"trinket", [] { grant("Thimble"); }, 1}};

  // Takes all that is offered, until play goes on.
  bool isOver() {
    return player.goesOnTo([] {
      return !GamePresentationCoordinator::singleton()->isPresenting() &&
             SimulationTime::getSimulationSpeed() > 0;
    });
  }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(Shows, PayTwoChallengesOnceAndOneTrinketAtATime) {
  HeroState& hero = *ObjectMan::getHeroState();
  const int xp = hero.xp();
  end("BriefNotice");  // a trinket
  end("WearItIn");
  EXPECT_EQ(trinkets(), 0u);
  // Menus come and go meanwhile, as far as the list of challenges can tell.
  player.bed->frames(90);
  for (const E_UIEvent event : {E_UIEvent::PauseMenuOpened, E_UIEvent::PauseMenuClosed,
                                E_UIEvent::EquipmentMenuOpened, E_UIEvent::EquipmentMenuClosed}) {
    UIEventDispatcher::fireEvent(event);
  }
  EXPECT_TRUE(isOver());
  EXPECT_EQ(trinkets(), 1u);
  EXPECT_EQ(hero.xp() - xp, named("WearItIn")->xpReward());
  EXPECT_TRUE(challenges().challengeInstances().empty());
}

TEST_F(Shows, ALostChallengePaysNothing) {
  const float xp = ObjectMan::getHeroState()->xpTowardNextLevel();
  end("BriefNotice", false);
  EXPECT_TRUE(isOver());
  EXPECT_EQ(trinkets(), 0u);
  EXPECT_EQ(ObjectMan::getHeroState()->xpTowardNextLevel(), xp);
  EXPECT_TRUE(challenges().challengeInstances().empty());
}

// Whatever comes with or after whatever else, the player can shoot again.
TEST_F(Shows, GiveControlBackAfterEachPair) {
  const std::vector<std::string> sets = Control::actionSets();
  for (const Show& first : shows) {
    for (const Show& second : shows) {
      for (const int pause : {0, 10, 70, 110}) {
        SCOPED_TRACE(std::string(second.name) + " " + std::to_string(pause) + " frames after " +
                     first.name);
        // The key that takes what is offered also shoots, and the board must not end by that.
        for (PegState* peg : ObjectMan::getPegs()) peg->setHealth(1'000'000);
        const std::size_t before = trinkets();
        first.begins();
        player.bed->frames(pause);
        second.begins();
        ASSERT_TRUE(isOver());
        player.bed->frames(60);
        ASSERT_TRUE(isOver());
        EXPECT_EQ(trinkets() - before, first.trinkets + second.trinkets);
        EXPECT_TRUE(challenges().challengeInstances().empty());
        EXPECT_TRUE(player.wait(
            [&] { return !player.isIn<StatePlaying>() || Control::actionSets() == sets; }));
      }
    }
  }
}

// The last one has fallen while the hero flies.
TEST_F(Shows, LetTheFinaleGoOnBesideThem) {
  for (const Show& show : shows) {
    SCOPED_TRACE(show.name);
    Game::singleton()->fireBall({0, 60, 0}, {0, 60, 0});
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
    player.defeatMonsters();
    player.bed->frames(5);
    show.begins();
    ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
    ASSERT_TRUE(isOver());
    ASSERT_TRUE(player.goesOnTo<StatePlaying>()) << "the next board";
  }
}

TEST_F(Shows, SlowTheFinaleDownForWhoeverFlies) {
  const auto slowest = [&] {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
    float speed = SimulationTime::getSimulationSpeed();
    for (int frame = 0; frame < 180; ++frame) {
      player.bed->frames();
      speed = std::min(speed, SimulationTime::getSimulationSpeed());
    }
    return speed;
  };
  const float usual = SimulationTime::getSimulationSpeed();
  EXPECT_EQ(slowest(), usual) << "in the ballista";
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
  EXPECT_LT(slowest(), usual / 2);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), usual);
}
