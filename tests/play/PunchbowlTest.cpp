#include "app/flow/board/StatePlaying.h"
#include "board/Game.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/buffs/BuffMan.h"
#include "play/BossBoard.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;

namespace {

struct Punchbowl : testing::Test {
  Punchbowl() : player(Player::OnBoard{"LongBuffet"}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }

  static PegState* at(const std::string& place) {
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->placeholderId() == place) return peg;
    }
    return nullptr;
  }
  // What lies on somebody. The run's four bottles all leave something.
  static bool hasDrunk(const BoardActor& actor) {
    return !BuffMan::getBuffInstancesOnTarget(&actor).empty();
  }
  void playRound() {
    player.bed->engine->findAll<Game>().front()->fireBall({-57, 18, 0}, {0, -10, 0});
    ASSERT_TRUE(player.wait([this] { return !player.isIn<StatePlaying>(); }));
    BuffMan::reset();
    ASSERT_TRUE(player.reaches<StatePlaying>());
  }

  Player player;
};

struct SavedPunchbowl : BossBoard {
  SavedPunchbowl() : BossBoard("board_boss_buffet", "LongBuffet") {}
  engine::Color colour() {
    return the("Punchbowl")
        .object()
        .findChild("alchemist-syringe-fill")
        ->get<engine::SpriteRenderer>()
        ->color();
  }
};

}  // namespace

TEST_F(Punchbowl, ServesEveryGroupThatStillStands) {
  for (const char* guest : {"MouseLeft", "MouseRight", "GuestLeft", "GuestRight"}) {
    EXPECT_TRUE(hasDrunk(*at(guest)->boardActor())) << guest;
  }
  PegState& mouse = *at("MouseLeft");
  mouse.takeDamage({.amount = -mouse.health(), .target = mouse.boardActor()});
  PegState& guest = *at("GuestLeft");
  guest.takeDamage({.amount = -guest.health(), .target = guest.boardActor()});
  playRound();
  EXPECT_TRUE(hasDrunk(*at("MouseRight")->boardActor())) << "one of them is enough";
  EXPECT_TRUE(hasDrunk(*at("GuestRight")->boardActor()));
  EXPECT_EQ(player.bed->engine->findRoot("Splash"), nullptr) << "what was spilt is gone";
}

TEST_F(SavedPunchbowl, ComesBackGrownAndInTheColourOfItsAttack) {
  const auto& potions = Profile::singleton()->randomPotionDefinitions();
  const auto& all = GameParams::definition().randomPotionDefinitions;
  const char* attacks[] = {"POISON", "ENRAGE", "HEAL", "SHIELD", "VULNERABLE", "WEAKEN"};
  std::size_t drink = 0;  // one that stands for an attack
  const auto place = [&] {
    return std::find(all.begin(), all.end(), potions[drink]) - all.begin();
  };
  while (place() >= std::ssize(attacks)) ++drink;
  the("Punchbowl").setStringContextEntry("ALCHEMIST_ATTACK_TYPE", attacks[place()]);
  saveAndLoad();
  const float reds[] = {215, 206, 33, 243};
  EXPECT_NEAR(colour().r * 255, reds[drink], 0.5f);
  player.bed->frames(90);
  for (const char* kind : {"Punchbowl", "SugarMouse"}) {
    EXPECT_GT(the(kind).object().findChild("Front")->scale().x, 1.2f) << kind;
  }
}

// Where Limp never ends, a hero would take it along into the last act.
TEST_F(SavedPunchbowl, LeavesNobodyLimpForLongerThanAShot) {
  RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Rule_Solo_Dryad"));
  const BoardActor* hero = ObjectMan::getHeroActor();
  the("Punchbowl").setStringContextEntry("ALCHEMIST_ATTACK_TYPE", "WEAKEN");
  touch(the("Punchbowl"));
  const BuffDefinition* limp = GameParams::getBuffDefinition("Limp");
  EXPECT_EQ(BuffMan::getStacksOnTarget(hero, limp, ""), 1);
  beginNextRound();
  fire(Event::EGE_RoundBeginning_BuffEffectApplication);
  EXPECT_EQ(BuffMan::getStacksOnTarget(hero, limp, ""), 0);
}

TEST_F(Punchbowl, ItsGuestsFallWithIt) {
  ASSERT_FALSE(ObjectMan::hasDefeatedRequiredEnemies());
  for (PegState* peg : ObjectMan::getPegs()) {
    if (peg->isBoss()) peg->takeDamage({.amount = -9999, .target = peg->boardActor()});
  }
  player.bed->frames(2);
  EXPECT_TRUE(ObjectMan::hasDefeatedRequiredEnemies());
}
