#include <algorithm>
#include <cmath>
#include <set>

#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "board/population/PathPlaceholder.h"
#include "engine/draw/LineRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/board/UIBuffIndicator.h"
#include "monsters/elites/GutWormBitSpawner.h"
#include "physics/world/SimulationTime.h"
#include "play/BossBoard.h"
#include "play/OnlyBoard.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/map/NodeDefinition.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

// In the room of an elite, with the hero in the ballista.
class Elites : public testing::Test {
 protected:
  void enter(const char* room, const char* kind) {
    player.emplace(Player::OnBoard{room});
    ASSERT_TRUE(player->reaches<StatePlaying>());
    elite = find(kind);
    ASSERT_TRUE(elite) << kind;
  }
  // In a run whose every board is this one, as a save brings it back.
  void enterInARun(const char* board, const char* kind) {
    player.emplace(playOnlyOn(board, folder));
    ASSERT_TRUE(reachesSavedBoard(*player));
    elite = find(kind);
    ASSERT_TRUE(elite) << kind;
  }
  void saveAndLoad() {
    const std::string kind = elite->definitionId();
    endRound();
    ASSERT_TRUE(comesBack(*player));
    elite = find(kind);
    ASSERT_TRUE(elite);
  }

  static PegState* find(const std::string& kind) {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) return peg;
    }
    return nullptr;
  }

  // The hero touches it, in the air.
  void touch(BoardActor& actor) {
    ObjectMan::getHeroActor()->performHit(actor);
    player->bed->frames(2);
  }
  bool isGuarded() const { return elite->getStatValue(Stat::E_Type::Invulnerability) > 0; }
  float defense() const { return elite->getStatValue(Stat::E_Type::Defense); }
  bool isLoaded() {
    player->readOn();
    return player->isIn<StatePlaying>() && ObjectMan::getHeroModel()->isInBallista();
  }
  // Down to the spikes, and up again to the ballista.
  void endRound() {
    player->wait([&] { return isLoaded(); });
    player->bed->engine->findAll<Game>().front()->fireBall({54, 14, 0}, {0, -20, 0});
    waitForNextRound();
  }
  void waitForNextRound() {
    const int round = Profile::singleton()->getCurrentRoundIndex();
    ASSERT_TRUE(player->wait(
        [&] { return isLoaded() && Profile::singleton()->getCurrentRoundIndex() > round; }));
  }

  std::vector<int> segments() const {
    std::vector<int> indices;
    for (auto* segment : player->bed->engine->findAll<GutWormBitSpawner>()) {
      if (segment->index() >= 0) indices.push_back(segment->index());
    }
    std::sort(indices.begin(), indices.end());
    return indices;
  }
  void strikeSegment(int index) {
    for (auto* segment : player->bed->engine->findAll<GutWormBitSpawner>()) {
      if (segment->index() == index) touch(*segment->object().get<BoardActor>());
    }
    player->bed->frames(40);
  }

  ContentFolder folder;
  std::optional<Player> player;
  PegState* elite = nullptr;
};

struct HallOfMirrors : BossBoard {
  HallOfMirrors() : BossBoard("board_elite_mirrors", "EliteMirrors") {}
  int ribbons() const {
    engine::SceneObject& board = *player.bed->engine->findRoot("Board");
    int shown = 0;
    for (const char* name : {"RibbonLeft", "RibbonMiddle", "RibbonRight"}) {
      shown += board.findChild(name)->isActive();
    }
    return shown;
  }
};

}  // namespace

TEST_F(Elites, TheDragonLosesTheHoopsBehindTheOneThatIsStruck) {
  enter("EliteParade", "ParadeDragon");
  EXPECT_THAT(segments(), ElementsAre(0, 1, 2, 3, 4));
  strikeSegment(2);
  EXPECT_THAT(segments(), ElementsAre(0, 1));
  EXPECT_EQ(defense(), 100);
  strikeSegment(0);
  EXPECT_THAT(segments(), ElementsAre());
  EXPECT_EQ(defense(), 50) << "its head is bare";
  for (int i = 0; i < 3; ++i) endRound();
  EXPECT_THAT(segments(), ElementsAre());
  EXPECT_EQ(defense(), 50) << "for good";
}

TEST_F(Elites, TheDragonTakesItsHoopsAlong) {
  enter("EliteParade", "ParadeDragon");
  ASSERT_FALSE(segments().empty());
  elite->takeDamage({.amount = -999, .target = elite->boardActor()});
  player->bed->frames(60);
  EXPECT_THAT(segments(), ElementsAre());
}

// Its body goes while the hero still touches it.
TEST_F(Elites, AHoopBurstsUnderTheHeroWhoFliesOn) {
  enter("EliteParade", "ParadeDragon");
  player->wait([&] { return isLoaded(); });
  engine::Vec3 place;
  for (auto* segment : player->bed->engine->findAll<GutWormBitSpawner>()) {
    if (segment->index() == 1) place = segment->object().worldPosition();
  }
  player->bed->engine->findAll<Game>().front()->fireBall(place + engine::Vec3(0, 8, 0),
                                                         {0, -40, 0});
  ASSERT_TRUE(player->wait([&] { return segments().size() < 5; }));
  const std::vector<int> left = segments();
  const engine::Vec3 hero = ObjectMan::getHeroBase()->object().worldPosition();
  EXPECT_LT(std::abs(hero.x), 60);
  waitForNextRound();
  EXPECT_TRUE(std::ranges::includes(left, segments())) << "none comes back; more may have burst";
}

TEST_F(Elites, ASavedDragonHasTheHoopsThatItHad) {
  enterInARun("board_elite_parade", "ParadeDragon");
  strikeSegment(2);
  saveAndLoad();
  EXPECT_THAT(segments(), ElementsAre(0, 1));
  EXPECT_EQ(defense(), 100);
  strikeSegment(0);
  saveAndLoad();
  EXPECT_THAT(segments(), ElementsAre());
  EXPECT_EQ(defense(), 50);
}

TEST_F(Elites, ThePegsWithKnivesCostHealthForOneShot) {
  enter("EliteKnives", "KnifeWheel");
  player->bed->frames(200);
  const auto withKnives = [] {
    std::vector<BoardActor*> pegs;
    for (const PegState* peg : ObjectMan::getPegs()) {
      for (const TriggerBlock& block : peg->boardActor()->triggerBlocks()) {
        if (block.id == "knife") pegs.push_back(peg->boardActor());
      }
    }
    return pegs;
  };
  const std::vector<BoardActor*> pegs = withKnives();
  ASSERT_EQ(pegs.size(), 3u);
  EXPECT_GT(pegs[0]->health(), 0) << "a knife rings nothing";
  Player::undressHero();
  const float health = ObjectMan::getHeroState()->health();
  touch(*pegs[0]);
  EXPECT_EQ(pegs[0]->health(), 0);
  EXPECT_LT(ObjectMan::getHeroState()->health(), health);
  endRound();
  EXPECT_TRUE(withKnives().empty()) << "until it throws again";
}

TEST_F(Elites, TheDivaIsBareForTwoRoundsOnceHerMirrorsAreBroken) {
  enter("EliteMirrors", "Diva");
  const auto strike = [&](const char* mirror) { touch(*find(mirror)->boardActor()); };
  strike("MirrorLeft");
  strike("MirrorLeft");
  strike("MirrorMiddle");
  EXPECT_TRUE(isGuarded()) << "a broken mirror shows nobody";
  endRound();
  strike("MirrorRight");
  EXPECT_FALSE(isGuarded()) << "the others are still broken";
  endRound();
  EXPECT_FALSE(isGuarded());
  endRound();
  EXPECT_TRUE(isGuarded());
  for (const char* mirror : {"MirrorLeft", "MirrorMiddle", "MirrorRight"}) strike(mirror);
  EXPECT_FALSE(isGuarded()) << "they were mended";
}

TEST_F(Elites, TheDivaLosesNoThreadsWhileSheIsGuarded) {
  enter("EliteMirrors", "Diva");
  BoardActor& diva = *elite->boardActor();
  BuffMan::applyBuff(GameParams::getBuffDefinition("Frayed"), "Frayed", &diva, &diva, &diva, 0, 5);
  const auto lostByBumping = [&] {
    const float before = diva.health();
    ObjectMan::getHeroActor()->performHit(diva);
    player->bed->frames(2);
    return before - diva.health();
  };
  EXPECT_EQ(lostByBumping(), 0);
  for (const char* mirror : {"MirrorLeft", "MirrorMiddle", "MirrorRight"}) {
    touch(*find(mirror)->boardActor());
  }
  EXPECT_GT(lostByBumping(), 0);
}

TEST_F(Elites, ASavedDivaIsGuardedAgainAndHerMirrorsAreWhole) {
  enterInARun("board_elite_mirrors", "Diva");
  const auto strike = [&](int count) {
    const char* mirrors[] = {"MirrorLeft", "MirrorMiddle", "MirrorRight"};
    for (int i = 0; i < count; ++i) touch(*find(mirrors[i])->boardActor());
  };
  for (const int struck : {3, 2}) {
    strike(struck);
    EXPECT_EQ(isGuarded(), struck < 3);
    saveAndLoad();
    EXPECT_EQ(elite->getStatValue(Stat::E_Type::Invulnerability), 1) << "once, not twice";
  }
  strike(3);
  EXPECT_FALSE(isGuarded());
}

// Signs far away, or a rail without a rider, look like something to bounce off.
TEST_F(Elites, TakeSignsAndRailAlong) {
  enter("EliteParade", "ParadeDragon");
  const auto isRailSeen = [&] {
    const auto rails = player->bed->engine->findAll<PathPlaceholder>();
    return std::ranges::any_of(rails, [](const PathPlaceholder* rail) {
      return rail->object().get<engine::LineRenderer>()->isEnabled();
    });
  };
  const auto* hat = player->bed->content.find<BuffDefinition>("HatDown");
  BoardActor* hero = ObjectMan::getHeroActor();
  BuffMan::applyBuff(hat, "test", hero, hero, elite->boardActor(), 0, 1);
  player->bed->frames(60);
  const auto signs = elite->object().getAllInChildren<UIBuffIndicator>();
  ASSERT_EQ(signs.size(), 1u);
  const engine::Vec3 bar = elite->object().findChild("Status")->worldPosition();
  EXPECT_LT(glm::distance(signs.front()->object().worldPosition(), bar), 10);
  EXPECT_TRUE(isRailSeen());
  elite->takeDamage({.amount = -999, .target = elite->boardActor()});
  player->bed->frames(3);
  EXPECT_FALSE(isRailSeen());
}

// They come down from above, and whoever aims has to see where they stand.
TEST_F(Elites, AreInTheirPlacesWhenTheFirstTurnBegins) {
  for (const auto& [room, kind] :
       {std::pair{"EliteMirrors", "Diva"}, {"EliteDesk", "Ghostwriter"}}) {
    enter(room, kind);
    EXPECT_LT(std::abs(elite->object().findChild("Look")->position().y), 8) << kind;
  }
}

TEST_F(HallOfMirrors, HangsUpNoRibbonsToADivaWhoIsGone) {
  EXPECT_EQ(ribbons(), 3);
  the("Diva").peg()->takeDamage({.amount = -999, .target = &the("Diva")});
  player.bed->frames(3);
  EXPECT_EQ(ribbons(), 0);
  GameEventDispatcher::fireEvent(Event::EGE_PegRemoved,
                                 PegRemovedData{.pegIndex = the("Diva").peg()->index()});
  player.bed->frames(3);
  saveAndLoad();
  EXPECT_TRUE(all("Diva").empty());
  EXPECT_EQ(ribbons(), 0);
}

TEST_F(Elites, TheMetronomeIsHurtMoreOnItsSlowBeatAndLetsGoOfTimeWithTheRound) {
  enter("EliteClock", "Metronome");
  const auto speedIs = [](float speed) {
    return [speed] {
      const float usual = SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed();
      return std::abs(SimulationTime::getSimulationSpeed() / usual - speed) < 0.01f;
    };
  };
  const float normal = defense();
  ASSERT_TRUE(player->wait([&] { return isLoaded(); }));
  player->bed->engine->findAll<Game>().front()->fireBall({54, 95, 0}, {0, 60, 0});
  ASSERT_TRUE(player->wait(speedIs(0.6f)));
  EXPECT_NEAR(defense(), normal / 3, 1);
  ASSERT_TRUE(player->wait(speedIs(1.3f)));
  EXPECT_EQ(defense(), normal);
  waitForNextRound();
  EXPECT_TRUE(speedIs(1)());
}

TEST_F(Elites, TheGhostwriterBringsBackWhoeverHasAMarkOfChalkForTwoRounds) {
  enter("EliteDesk", "Ghostwriter");
  const auto fell = [&](const char* kind) {
    PegState* peg = find(kind);
    ASSERT_TRUE(peg) << kind;
    peg->takeDamage({.amount = -999, .target = peg->boardActor()});
    player->bed->frames(2);
  };
  const auto count = [](const std::string& kind) {
    const auto pegs = ObjectMan::getPegs();
    return std::count_if(pegs.begin(), pegs.end(),
                         [&](const PegState* peg) { return peg->definitionId() == kind; });
  };
  fell("Inkwell");
  endRound();
  EXPECT_EQ(count("ChalkMark"), 1);
  endRound();
  EXPECT_EQ(count("Inkwell"), 1) << "half written";
  endRound();
  EXPECT_EQ(count("ChalkMark"), 0);
  EXPECT_EQ(count("Inkwell"), 2);

  fell("Inkwell");
  endRound();
  touch(*find("ChalkMark")->boardActor());
  for (int round = 0; round < 3; ++round) endRound();
  EXPECT_EQ(count("ChalkMark") + count("Inkwell"), 1) << "a wiped mark brings back nobody";
}

TEST_F(Elites, HealTheHeroWhereTheyStandInForABoss) {
  enter("DressRehearsal", "KnifeWheel");
  HeroState& hero = *ObjectMan::getHeroState();
  const auto fell = [&](const char* kind) {
    BoardActor* actor = find(kind)->boardActor();
    actor->peg()->takeDamage(
        {.reason = E_HealthModificationReason::Debug, .amount = -999, .target = actor});
    player->bed->frames(10);
  };
  hero.modifyHealth({.amount = -110});
  const float health = hero.health();
  fell("KnifeWheel");
  EXPECT_LT(hero.health(), health + 30) << "somebody still stands; a new level gives a little";
  const float left = hero.health();
  fell("ParadeDragon");
  EXPECT_GE(hero.health(), left + 45);
}

TEST_F(Elites, TheTrunkWearsAnotherCostumeEachRound) {
  enterInARun("board_elite_wardrobe", "QuickChangeTrunk");
  const auto costume = [&] {
    for (const char* name : {"Drum", "Umbrella", "Grin", "Frown"}) {
      const auto* worn = elite->object().findPath(std::string("Look/Front/Costumes/") + name);
      if (worn->isActive()) return std::string(name);
    }
    return std::string();
  };
  EXPECT_EQ(costume(), "Drum");
  endRound();
  EXPECT_EQ(costume(), "Umbrella");
  saveAndLoad();
  EXPECT_EQ(costume(), "Grin");
  touch(*elite->boardActor());
  EXPECT_EQ(costume(), "Frown");
  EXPECT_TRUE(isGuarded());
  touch(*elite->boardActor());
  EXPECT_FALSE(isGuarded());
  touch(*elite->boardActor());
  endRound();
  EXPECT_EQ(costume(), "Drum");
  EXPECT_FALSE(isGuarded());
}

TEST_F(Elites, TheHighStrikerIsHurtOnceForEachPegThatWasHitBefore) {
  enterInARun("board_elite_striker", "HighStriker");
  const auto bumpsThatCount = [&](int pegs) {
    for (int i = 0; i < pegs; ++i) touch(*find("SmallPeg")->boardActor());
    const float attack =
        ObjectMan::getHeroActor()->statCollection()->getStatValue(Stat::E_Type::AttackPower);
    const float before = elite->health();
    touch(*elite->boardActor());
    return std::lround((before - elite->health()) / attack);
  };
  EXPECT_EQ(bumpsThatCount(0), 0);
  EXPECT_EQ(bumpsThatCount(3), 3);
  touch(*find("Bumper")->boardActor());
  EXPECT_EQ(bumpsThatCount(0), 0) << "the bell is silent again, and a bumper is no peg";
  EXPECT_EQ(bumpsThatCount(1), 1);
  saveAndLoad();
  EXPECT_EQ(elite->getStatValue(Stat::E_Type::Invulnerability), 1) << "once, not twice";
}

TEST_F(Elites, TheHighStrikerNeverRunsOutOfPegsToHitBefore) {
  enter("EliteStriker", "HighStriker");
  PegState* peg = find("PegForTheBell");
  ASSERT_TRUE(peg);
  const int place = peg->index();
  touch(*peg->boardActor());
  ASSERT_EQ(peg->health(), 0);
  endRound();
  ASSERT_TRUE(ObjectMan::getPeg(place));
  EXPECT_GT(ObjectMan::getPeg(place)->health(), 0);
}

TEST_F(Elites, TheMittensParcelBurstsOnWhoeverHasItLast) {
  enter("EliteMitten", "LeftMitten");
  Player::undressHero();
  struct Lost {
    float hero, mitten, basket;
  };
  const auto play = [&](std::initializer_list<const char*> touched) {
    for (const char* kind : touched) touch(*find(kind)->boardActor());
    const BoardActor& hero = *ObjectMan::getHeroActor();
    const engine::Ref<BoardActor> basket = find("KnittingBasket")->boardActor();
    const Lost before{hero.health(), elite->health(), basket->health()};
    endRound();
    return Lost{before.hero - hero.health(), before.mitten - elite->health(),
                before.basket - (basket ? basket->health() : 0)};
  };
  const Lost nothing = play({});
  EXPECT_EQ(nothing.mitten + nothing.basket, 0);
  const Lost kept = play({"LeftMitten"});
  EXPECT_EQ(kept.mitten + kept.basket, 0);
  const PegDefinition& mitten = *find("LeftMitten")->definition();
  EXPECT_TRUE(Profile::singleton()->getEnemyAbilityLearned(mitten)) << "or its card never tells";
  const Lost posted = play({"LeftMitten", "LetterBox"});
  EXPECT_GT(kept.hero, posted.hero);
  EXPECT_GE(posted.mitten, 40);
  const Lost passedOn = play({"LeftMitten", "KnittingBasket"});
  EXPECT_EQ(passedOn.mitten, 0);
  EXPECT_GT(passedOn.basket, 0);
}
