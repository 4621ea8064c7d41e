#include <set>

#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/Game.h"
#include "engine/sound/SoundClip.h"
#include "heroes/Damage.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "presentation/camera/CameraController.h"

using namespace N_game;

namespace {

// A board on which the hero flies at a monster.
class Drama : public testing::Test {
 protected:
  Drama() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->isDefeatRequiredToExit()) monsters.push_back(peg);
    }
  }

  void fell(PegState& monster, float leave = 0) {
    DamageInfo damage{.amount = leave - monster.health(), .target = monster.boardActor()};
    if (damage.amount < 0) monster.boardActor()->modifyHealth(damage);
    player.bed->frames(2);
  }

  // How slow the play becomes before the hero is there, or somewhere near.
  float slowestOnTheWayTo(const PegState& monster) {
    Game& game = *player.bed->engine->findAll<Game>().front();
    game.removeBall();
    player.bed->frames(90);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
    game.fireBall(monster.object().worldPosition() + engine::Vec3(0, 15, 0), {0, -25, 0});
    const float health = monster.health();
    const float usual = SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed();
    float slowest = 1;
    for (int i = 0; i < 90 && monster.health() == health; ++i) {
      player.bed->frames();
      if (monster.health() != health)
        break;  // what the hit itself does to the play is another thing
      slowest = std::min(slowest, SimulationTime::getSimulationSpeed() / usual);
    }
    return slowest;
  }

  Player player{Player::OnBoard{.node = "Meadow", .scene = "board_meadow"}};
  std::vector<PegState*> monsters;
};

}  // namespace

TEST_F(Drama, OnlyTheLastBlowIsStaged) {
  ASSERT_GE(monsters.size(), 2u);
  PegState& last = *monsters.back();
  fell(last, 1);
  EXPECT_EQ(slowestOnTheWayTo(last), 1) << "others are left";
}

TEST_F(Drama, TheLastBlowIsSeenFromNearAndSlowly) {
  PegState& last = *monsters.back();
  for (PegState* monster : monsters) fell(*monster, monster == &last ? 1 : 0);
  EXPECT_LT(slowestOnTheWayTo(last), 0.3f);
  EXPECT_FALSE(CameraController::isCameraAtDefaultZoom(5));
  player.bed->frames(240);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(),
            SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed());
  EXPECT_TRUE(player.wait([] { return CameraController::isCameraAtDefaultZoom(5); }));
}

TEST_F(Drama, AHeroWhoCannotFellItIsLeftAlone) {
  PegState& last = *monsters.back();
  for (PegState* monster : monsters) fell(*monster, monster == &last ? 30 : 0);
  EXPECT_EQ(slowestOnTheWayTo(last), 1);
}

TEST_F(Drama, TheMusicOfTheLastFallDoesNotStutter) {
  player.exhaustHero();
  Game& game = *player.bed->engine->findAll<Game>().front();
  game.removeBall();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
  game.fireBall({0, 60, 0}, {0, -25, 0});
  std::set<engine::SoundDevice::Voice> heard;
  for (int i = 0; i < 240; ++i) {
    player.bed->frames();
    for (const auto& [voice, playing] : player.bed->sound.playing) {
      if (playing.clip->name().starts_with("music/nearly-lost")) heard.insert(voice);
    }
  }
  EXPECT_EQ(heard.size(), 1);
}
