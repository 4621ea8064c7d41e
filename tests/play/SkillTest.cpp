#include "app/flow/board/StatePlaying.h"
#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"

using namespace N_game;
using Type = BuffDefinition::E_Type;

namespace {

// A hero in the air right above a monster, with these skills.
class Skills : public testing::Test {
 protected:
  Skills() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    for (PegState* peg : ObjectMan::getPegs()) {
      if (!monster && peg->isMonster()) monster = peg;
    }
    monster->setHealth(monster->maxHealth());
  }
  HeroState& hero() { return *ObjectMan::getHeroState(); }
  BoardActor* heroActor() { return ObjectMan::getHeroActor(); }
  void learn(const char* name) {
    const Ability* skill = GameParams::getAbilityDefinition(name);
    ASSERT_TRUE(skill) << name;
    hero().setAbility(
        0, std::make_shared<HeroAbilityInstance>(skill, AbilityInstance::BonusProperties(), 0, 0));
    heroActor()->modifyMana({.amount = 99, .target = heroActor()});
  }
  Game& game() { return *player.bed->engine->findAll<Game>().front(); }
  void fly() {
    game().fireBall(monster->object().worldPosition() + engine::Vec3(0, 11, 0), {0, 20, 0});
    player.bed->frames(2);
  }
  void use() { player.tap(engine::Key::Q); }

  Player player{Player::OnBoard{"Meadow"}};
  PegState* monster = nullptr;
};

}  // namespace

TEST_F(Skills, OfTheBallistaAndOfTheFlight) {
  learn("WarCry");
  const float mana = hero().mana(), attack = hero().getStatValue(Stat::E_Type::AttackPower);
  use();
  EXPECT_EQ(hero().mana(), mana - 6);
  EXPECT_EQ(hero().getStatValue(Stat::E_Type::AttackPower), attack + 5);
  EXPECT_TRUE(BuffMan::hasBuffApplied(heroActor(), Type::Vulnerable));

  learn("ShieldWall");
  use();
  EXPECT_FALSE(BuffMan::hasBuffApplied(heroActor(), Type::Deflect)) << "not before the flight";
  fly();
  use();
  EXPECT_TRUE(BuffMan::hasBuffApplied(heroActor(), Type::Deflect));
  game().removeBall();
  player.bed->frames(240);
  EXPECT_FALSE(BuffMan::hasBuffApplied(heroActor(), Type::Deflect));
}

TEST_F(Skills, ReachMonstersNearby) {
  learn("FrostRing");
  fly();
  use();
  player.bed->frames(10);
  EXPECT_TRUE(BuffMan::hasBuffApplied(monster->boardActor(), Type::Petrified));
}

TEST_F(Skills, FallOnMonstersBelow) {
  learn("KnifeRain");
  fly();
  use();
  player.bed->frames(60);
  EXPECT_LE(monster->health(), monster->maxHealth() - 5) << "more than the hero's own bump";
}

TEST_F(Skills, AreAimedWhileTheirButtonIsHeld) {
  learn("Sparks");
  fly();
  const float mana = hero().mana();
  player.bed->hands.press(engine::Key::Q);
  player.bed->frames(10);
  EXPECT_LT(SimulationTime::getSimulationSpeed(), 0.5f);
  EXPECT_EQ(hero().mana(), mana) << "it is paid when it is let go";
  player.bed->hands.release(engine::Key::Q);
  player.bed->frames(3);
  EXPECT_EQ(hero().mana(), mana - 6);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0.5f);
}
