#include "FirstOf.h"
#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/Callout.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/draw/PostProcessing.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/Damage.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// What a player feels of a hit, on a board of the game.
class Feel : public testing::Test {
 protected:
  Feel() { EXPECT_TRUE(player.reaches<StatePlaying>()); }

  static void hurt(float from, float to,
                   E_HealthModificationReason reason = E_HealthModificationReason::Impact) {
    BoardActor* hero = ObjectMan::getHeroActor();
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorHealthModified,
        ActorHealthModifiedData{.reason = reason,
                                .source = (*ObjectMan::getPegs().begin())->boardActor(),
                                .target = hero,
                                .delta = to - from,
                                .prevHealthPercent = from,
                                .finalHealthPercent = to,
                                .damageType = E_DamageType::Physical});
  }
  void pass(float seconds) { player.bed->frames(static_cast<int>(seconds * 60)); }

  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(Feel, AHitHoldsThePlayForAMomentAndAnotherOneBeginsThatMomentAnew) {
  const float speed = SimulationTime::getSimulationSpeed();
  hurt(100, 101);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), speed) << "a heal";
  hurt(100, 90, E_HealthModificationReason::Spikes);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), speed)
      << "the spikes throw the hero, and that is enough";
  hurt(100, 90);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  pass(0.05f);
  hurt(90, 80);
  pass(0.05f);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  pass(0.05f);
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), speed);
}

TEST_F(Feel, TheCameraShakesOnlyIfThePlayerLikesItAndComesBack) {
  const auto farthest = [&] {
    const engine::Vec3 home = engine::Camera::main()->object().worldPosition();
    float distance = 0;
    hurt(100, 90);
    for (int i = 0; i < 30; ++i) {
      player.bed->frames();
      distance =
          std::max(distance, glm::distance(home, engine::Camera::main()->object().worldPosition()));
    }
    EXPECT_NEAR(glm::distance(home, engine::Camera::main()->object().worldPosition()), 0, 0.01f);
    return distance;
  };
  EXPECT_GT(farthest(), 0.8f);
  const engine::SceneObject& camera = engine::Camera::main()->object();
  const engine::Vec3 home = camera.worldPosition();
  hurt(100, 90);
  player.bed->frames();
  Settings::singleton()->updateValue(Settings::E_Setting::ScreenshakeOn, false);
  hurt(90, 80);
  player.bed->frames();
  EXPECT_NE(camera.worldPosition(), home) << "what has begun runs to its end";
  player.bed->frames(30);
  EXPECT_EQ(farthest(), 0);
}

TEST_F(Feel, HitsOnMonstersHoldThePlayAndPushTheCameraTheMoreTheHarderTheyAre) {
  const auto isMonster = [](const PegState* peg) { return peg->isMonster(); };
  BoardActor* monster = firstOf(ObjectMan::getPegs(), isMonster)->boardActor();
  const float speed = SimulationTime::getSimulationSpeed();
  const auto strike = [&](float percent, E_HealthModificationReason reason) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorHealthModified,
                                   ActorHealthModifiedData{.reason = reason,
                                                           .target = monster,
                                                           .delta = -percent,
                                                           .finalHealth = 100 - percent,
                                                           .prevHealthPercent = 100,
                                                           .finalHealthPercent = 100 - percent});
    const engine::Vec3 home = engine::Camera::main()->object().worldPosition();
    int held = 0;
    float push = 0;
    for (int i = 0; i < 30; ++i) {
      if (SimulationTime::getSimulationSpeed() == 0) ++held;
      player.bed->frames();
      push = std::max(push, home.y - engine::Camera::main()->object().worldPosition().y);
    }
    EXPECT_EQ(SimulationTime::getSimulationSpeed(), speed);
    return std::pair(held, push);
  };
  const auto [lightStop, lightPush] = strike(10, E_HealthModificationReason::Impact);
  const auto [heavyStop, heavyPush] = strike(60, E_HealthModificationReason::Ability);
  const auto [lastStop, lastPush] = strike(100, E_HealthModificationReason::Impact);
  EXPECT_GE(lightStop, 3);
  EXPECT_GT(heavyStop, lightStop);
  EXPECT_GT(lastStop, heavyStop);
  EXPECT_GT(lightPush, 0);
  EXPECT_GT(heavyPush, lightPush * 1.5f);
  EXPECT_EQ(strike(60, E_HealthModificationReason::Buff), std::pair(0, 0.0f)) << "poison";
}

TEST_F(Feel, WhoeverFallsBeforeAQuakeArrivesStaysDown) {
  const auto isMonster = [](const PegState* peg) { return peg->isMonster(); };
  PegState* monster = firstOf(ObjectMan::getPegs(), isMonster);
  const engine::Vec3 farAway = monster->object().worldPosition() + engine::Vec3(80, 0, 0);
  player.bed->engine->instantiate(*player.bed->content.find<engine::Template>("effects/quake"),
                                  farAway, engine::noRotation);
  pass(0.1f);
  monster->takeDamage({.amount = -monster->health(), .target = monster->boardActor()});
  pass(1.5f);
  EXPECT_EQ(monster->model()->animationState(), PegModel::AnimationState::AS_Dead);
}

TEST_F(Feel, ManyHitsInOneSecondDontStutter) {
  const auto isMonster = [](const PegState* peg) { return peg->isMonster(); };
  PegState* monster = firstOf(ObjectMan::getPegs(), isMonster);
  const float speed = SimulationTime::getSimulationSpeed();
  int held = 0;
  for (int i = 0; i < 60; ++i) {
    if (i % 6 == 0) {
      monster->takeDamage({.reason = E_HealthModificationReason::Impact,
                           .amount = -0.01f,
                           .target = monster->boardActor()});
    }
    if (SimulationTime::getSimulationSpeed() != speed) ++held;
    player.bed->frames();
  }
  EXPECT_GT(held, 6);
  EXPECT_LE(held, 20);
}

TEST_F(Feel, ManyPegsInOneShotGlowHotterAndAreCalledOut) {
  std::vector<const PegState*> pegs;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->object().findPath("Look/Lit")) pegs.push_back(peg);
  }
  const auto glow = [&](std::size_t i) {
    return pegs[i]->object().findPath("Look/Lit")->get<engine::SpriteRenderer>()->color();
  };
  const auto called = [] { return engine::current().findAll<Callout>().size(); };
  const auto strike = [&](std::size_t i) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorHealthModified,
        ActorHealthModifiedData{.target = pegs[i]->boardActor(), .delta = -1, .finalHealth = 0});
  };
  ASSERT_GT(pegs.size(), 6);
  for (std::size_t i = 0; i < 4; ++i) strike(i);
  EXPECT_EQ(called(), 0);
  strike(4);
  EXPECT_EQ(called(), 1);
  strike(5);
  EXPECT_GT(glow(0).g, glow(5).g);
  EXPECT_EQ(called(), 1);

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  strike(6);
  EXPECT_EQ(glow(6).g, glow(0).g) << "each shot climbs anew";
}

TEST_F(Feel, ThePictureFollowsTheHerosHealth) {
  const auto& look = engine::Camera::main()->object().get<engine::PostProcessing>()->profile;
  const float plain = look.vignette.intensity;
  EXPECT_GT(plain, 0);
  EXPECT_FALSE(look.colorGrading.isEnabled);

  hurt(30, 0);
  pass(2);
  EXPECT_TRUE(look.colorGrading.isEnabled);
  const float danger = look.vignette.intensity;
  EXPECT_GT(danger, plain * 2);
  EXPECT_LT(look.colorGrading.saturation, 0.5f);
  pass(2);
  EXPECT_EQ(look.vignette.intensity, danger) << "it holds";

  hurt(0, 10);  // back by way of the plain look, then the pulse of low health
  pass(2.2f);
  const float low = look.vignette.intensity;
  pass(0.35f);
  EXPECT_NE(look.vignette.intensity, low);
  EXPECT_TRUE(look.colorGrading.isEnabled);

  hurt(10, 60);
  pass(1);
  EXPECT_NEAR(look.vignette.intensity, plain, 0.01f);
  EXPECT_FALSE(look.colorGrading.isEnabled);
}
