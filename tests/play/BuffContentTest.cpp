#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "board/population/PegPlaceholder.h"
#include "engine/text/TextRenderer.h"
#include "heroes/Damage.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "hud/board/UIBuffIndicator.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RelicDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

// The game's own buffs, on a monster of 100 health and on the hero.
class BuffsOfTheGame : public testing::Test {
 protected:
  BuffsOfTheGame() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->isMonster()) monster = peg;
    }
    monster->getStat(Stat::E_Type::MaxHealth)->setBaseValue(100);
    monster->getStat(Stat::E_Type::AttackPower)->setBaseValue(10);
    monster->setHealth(100);
  }
  void apply(const char* name, int stacks, BoardActor* target) {
    const BuffDefinition* buff = GameParams::getBuffDefinition(name);
    ASSERT_TRUE(buff) << name;
    BuffMan::applyBuff(buff, name, hero, hero, target, 0, stacks);
  }
  int stacks(const char* name, const BoardActor* target) {
    return BuffMan::getStacksOnTarget(target, GameParams::getBuffDefinition(name), "");
  }
  // As a damage action does it.
  void hurt(float amount) {
    BoardActor* target = monster->boardActor();
    if (Damage::isBlocked(*target)) return;
    amount = Damage::afterProtection(*target, amount, E_DamageType::Physical);
    amount = Damage::afterDodge(*target, amount);
    if (amount > 0) monster->takeDamage({.amount = -amount, .target = target});
  }
  void runIntoMonster() {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorCollisionPreOnEnter,
        ActorCollisionOnEnterData{.actor0 = hero,
                                  .actor1 = monster->boardActor(),
                                  .epo0 = hero->physics(),
                                  .epo1 = monster->boardActor()->physics()});
  }
  static void fire(E_GameEvent event) { GameEventDispatcher::fireEvent(event); }
  static void endRound() {
    fire(E_GameEvent::EGE_RoundEnding_MonsterBuffEffectApplication);
    fire(E_GameEvent::EGE_RoundEnding_BuffApplicationCompleted);
  }

  Player player{Player::OnBoard{"Meadow"}};
  PegState* monster = nullptr;
  BoardActor* hero = ObjectMan::getHeroActor();
};

}  // namespace

TEST_F(BuffsOfTheGame, AreCaughtByWhoeverMustFall) {
  for (const PegDefinition* kind : player.bed->content.all<PegDefinition>()) {
    if (!kind->isDefeatRequiredToExit || kind->isBoss) continue;
    EXPECT_TRUE(kind->canHaveBuffsApplied) << kind->name();
  }
}

TEST_F(BuffsOfTheGame, ChangeWhatAHitDoes) {
  struct Case {
    const char* buff;
    int stacks;
    float healthAfterTen;
  };
  for (const Case& c : {Case{"Torn", 1, 85},
                        {"General_Dodge", 4, 94},
                        {"Dozing", 1, 80},
                        {"StarTurn", 1, 100},
                        {"Turnip", 1, 95},
                        {"Prickled", 3, 87}}) {
    SCOPED_TRACE(c.buff);
    monster->setHealth(100);
    apply(c.buff, c.stacks, monster->boardActor());
    hurt(10);
    EXPECT_EQ(monster->health(), c.healthAfterTen);
    BuffMan::removeBuff({.definition = GameParams::getBuffDefinition(c.buff),
                         .uniqueId = c.buff,
                         .target = monster->boardActor()});
    monster->setHealth(100);
    hurt(10);
    EXPECT_EQ(monster->health(), 90) << "it left nothing behind";
  }
}

TEST_F(BuffsOfTheGame, AreUsedUp) {
  apply("General_Dodge", 4, monster->boardActor());
  hurt(3);
  EXPECT_EQ(stacks("General_Dodge", monster->boardActor()), 1);
  apply("Dozing", 1, monster->boardActor());
  hurt(10);
  EXPECT_EQ(stacks("Dozing", monster->boardActor()), 0) << "that woke it";
}

TEST_F(BuffsOfTheGame, ActWithTheRounds) {
  apply("General_Poisoned", 3, monster->boardActor());
  for (const float health : {97, 95, 94, 94}) {
    endRound();
    EXPECT_EQ(monster->health(), health);
  }
  hero->modifyOwnHealth(E_HealthModificationReason::Debug, -50);
  const float hurtHealth = hero->health();
  apply("Mending", 5, hero);
  for (int i = 0; i < 4; ++i) {
    endRound();
    fire(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
  }
  EXPECT_EQ(hero->health(), hurtHealth + 15) << "for three shots";
}

TEST_F(BuffsOfTheGame, LeaveNobodyQueasierThanTheyShow) {
  for (int i = 0; i < 4; ++i) apply("General_Poisoned", 8, monster->boardActor());
  EXPECT_EQ(stacks("General_Poisoned", monster->boardActor()), 20);
  endRound();
  EXPECT_EQ(monster->health(), 80);
  EXPECT_EQ(stacks("General_Poisoned", monster->boardActor()), 19);
}

TEST_F(BuffsOfTheGame, MindWhoBumpsWhom) {
  apply("Spotted", 1, monster->boardActor());
  monster->boardActor()->performHit(*hero);
  EXPECT_EQ(stacks("General_Poisoned", hero), 2);

  apply("Mirror", 2, hero);
  monster->boardActor()->performHit(*hero);
  const float itsOwn = monster->getStatValue(Stat::E_Type::AttackPower);
  EXPECT_NEAR(monster->health(), 100 - itsOwn, 1);
  EXPECT_EQ(stacks("Mirror", hero), 1);

  const auto lostByABump = [&] {
    monster->setHealth(100);
    hero->performHit(*monster->boardActor());
    return 100 - monster->health();
  };
  apply("HatDown", 1, monster->boardActor());
  const float usual = lostByABump();
  apply("Frayed", 20, monster->boardActor());
  EXPECT_GT(lostByABump(), usual + 10) << "also when it can't bump back";
}

// He falls onto it, and trembles there until the glue lets go.
TEST_F(BuffsOfTheGame, LetAGluedHeroLieOnAMonster) {
  player.bed->frames(10);
  apply("Glued", 3, hero);
  hero->setIntContextEntry("FLIES_STRAIGHT", 0);  // or nobody would hurt him
  const float health = hero->health();
  hero->object().setWorldPosition(monster->object().worldPosition() + engine::Vec3(0.3, 9, 0));
  hero->physics()->setEnabled(false);
  hero->physics()->setEnabled(true);
  hero->physics()->setLinearVelocity({0, -60, 0});
  ASSERT_TRUE(player.wait([&] { return stacks("Glued", hero) == 0; }));
  EXPECT_GE(hero->health(), health - 20);
}

// The bottle that it came from is none of the three.
TEST_F(BuffsOfTheGame, GlueFromABottleLastsForThreeTouches) {
  player.bed->frames(10);
  for (PegState* peg : ObjectMan::getPegs()) peg->object().setActive(false);
  const auto* bottle = player.bed->content.find<PegDefinition>("PotionGlue");
  PegPlaceholder::createPegHelper(*bottle, 1000, nullptr, {-50, 95, 0}, "", {}, {});
  player.bed->frames(2);
  Game::singleton()->fireBall({-50, 104, 0}, {0, -30, 0});
  ASSERT_TRUE(player.wait([&] { return stacks("Glued", hero) > 0; }));
  hero->physics()->setSpecificGravity(engine::Vec3(0));
  player.bed->frames(75);  // a touch that counts is gone after a second
  EXPECT_EQ(stacks("Glued", hero), 3);
}

// The warrior's plate: what a shot has left of it goes, and doesn't take the new one along.
TEST_F(BuffsOfTheGame, CardboardComesWithTheFirstBumpOfEveryShot) {
  for (int shot = 1; shot <= 3; ++shot) {
    for (auto event :
         {E_GameEvent::EGE_RoundBeginning, E_GameEvent::EGE_RoundBeginning_BuffEffectApplication,
          E_GameEvent::EGE_PostBuffApplication}) {
      fire(event);
    }
    EXPECT_EQ(stacks("General_Dodge", hero), 0) << shot;
    for (int bump = 1; bump <= 2; ++bump) {
      runIntoMonster();
      EXPECT_EQ(stacks("General_Dodge", hero), 2) << shot;
    }
    endRound();
  }
}

// It itches in every shot. Where Frayed never ends, no hero would survive that for long.
TEST_F(BuffsOfTheGame, TheItchyWigFraysTheHeroNoMoreAndMore) {
  const auto* wig = GameParams::getItemDefinition("ItchyWig");
  hero->hero()->setItem(std::make_shared<ItemInstance>(wig, ItemInstance::BonusProperties(), 0),
                        true, -1);
  for (const char* rule : {"Rule_StraightHits", "Rule_Solo_Dryad"}) {
    RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>(rule));
    for (int shot = 1; shot <= 5; ++shot) {
      endRound();
      fire(E_GameEvent::EGE_RoundBeginning);
      fire(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
    }
    EXPECT_EQ(stacks("Frayed", hero), 2) << rule;
  }
}

// Four seconds are soon over. Where Limp never ends, one such shot would halve a whole run's.
TEST_F(BuffsOfTheGame, WhoShootsTooLateIsLimpForThatShotOnly) {
  const RuleDefinition* hurry =
      GameParams::getRelicDefinition(E_Relic::QuickShot)->ruleDefinitions.front();
  RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Rule_Solo_Dryad"));
  const float attack = hero->hero()->getStatValue(Stat::E_Type::AttackPower);
  BuffMan::applyBuff(hurry->quickShotFailureBuff, "", hero, hero, hero, 0, 1);
  EXPECT_EQ(stacks("Limp", hero), 1);
  EXPECT_LT(hero->hero()->getStatValue(Stat::E_Type::AttackPower), attack);
  endRound();
  fire(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
  EXPECT_EQ(stacks("Limp", hero), 0);
  EXPECT_EQ(hero->hero()->getStatValue(Stat::E_Type::AttackPower), attack);
}

// What a relic multiplies must not stay behind where only one is counted.
TEST_F(BuffsOfTheGame, LeaveWholeWithEveryRelic) {
  for (int i = 0; i < static_cast<int>(E_Relic::COUNT); ++i) {
    const auto relic = static_cast<E_Relic>(i);
    RuleMan::singleton()->resetActiveRules();
    for (const RuleDefinition* rule : GameParams::getRelicDefinition(relic)->ruleDefinitions) {
      RuleMan::singleton()->addActiveRule(rule);
    }
    for (const BuffDefinition* buff : player.bed->content.all<BuffDefinition>()) {
      for (BoardActor* target : {hero, monster->boardActor()}) {
        BuffMan::applyBuff(buff, "test", hero, hero, target, 0, 1);
        BuffMan::removeBuff({.definition = buff,
                             .uniqueId = "test",
                             .shouldRemoveAllStacks = true,
                             .target = target});
        EXPECT_FALSE(BuffMan::hasBuffApplied(target, buff, "test"))
            << buff->name() << " with " << engine::enumName(relic);
      }
    }
  }
}

// A finger doesn't stay on a button to read.
// A name beside another sign would cover it.
TEST_F(BuffsOfTheGame, AreNamedWhereTheyStandAlone) {
  const auto named = [&] {
    std::vector<std::string> names;
    for (const auto* sign : player.bed->engine->findAll<UIBuffIndicator>()) {
      const engine::SceneObject& name = *sign->object().findChild("Name");
      if (name.isActive()) names.push_back(name.get<engine::TextRenderer>()->text());
    }
    return names;
  };
  apply("Spotted", 1, monster->boardActor());
  player.bed->frames(2);
  EXPECT_THAT(named(), testing::Contains("Spotted"));
  apply("Leaky", 1, monster->boardActor());
  player.bed->frames(2);
  EXPECT_THAT(named(), testing::Not(testing::Contains("Leaky")));
  EXPECT_THAT(named(), testing::Not(testing::Contains("Spotted")));
}
