#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// At 0 the hero flies on: the spikes below have no part in its fall, whatever they still cost.
TEST(Killer, IsWhoTookTheLastHealth) {
  Player player(Player::OnBoard{.node = "Meadow"});
  BoardActor& hero = *ObjectMan::getHeroActor();
  const auto felledBy = [](const std::string& name) {
    return Profile::singleton()->hasDialogFilter({"FELLEDBY", name});
  };
  const PegState* monster = nullptr;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster()) monster = peg;
  }
  ASSERT_TRUE(monster);
  const auto hit = [&](E_DamageType type) {
    hero.modifyOwnHealth(E_HealthModificationReason::Cushion, hero.maxHealth());
    hero.modifyHealth({.reason = E_HealthModificationReason::Impact,
                       .amount = -hero.health(),
                       .type = type,
                       .instigator = monster->boardActor(),
                       .source = monster->boardActor(),
                       .target = &hero});
    hero.modifyOwnHealth(E_HealthModificationReason::Spikes, -5);
  };
  hit(E_DamageType::Physical);
  EXPECT_TRUE(felledBy(monster->definition()->name()));
  hit(E_DamageType::Poison);
  EXPECT_TRUE(felledBy("Queasy"));
  hero.modifyOwnHealth(E_HealthModificationReason::Cushion, 5);
  hero.modifyOwnHealth(E_HealthModificationReason::Spikes, -5);
  EXPECT_TRUE(felledBy("Spikes"));
}

}  // namespace
