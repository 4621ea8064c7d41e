#include "app/Curve.h"
#include "board/LittleBoard.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/helpers/CurveFollowController.h"

using namespace N_game;
using engine::SceneObject;
using N_application::Curve;

namespace {

// A rider at 10 units a second.
class CurveFollow : public LittleBoard {
 protected:
  void SetUp() override {
    folder.add(
        "templates/rider.json",
        R"({ "components": [{ "CurveFollowController": { "followSpeed": 10, "pauseTimerOnHit": 1,
          "stopUnlessFFIfHeroHasThisBuff": "Spell" } }] })");
    folder.add("definitions/buffs.json", R"({
      "Stone": { "BuffDefinition": { "types": ["Petrified"], "durationInRounds": { "baseValue": 1 } } },
      "Spell": { "BuffDefinition": { "durationInRounds": { "baseValue": 1 } } },
      "Rider": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "canHaveBuffsApplied": true } } })");
    open();
    SceneObject::make("Buffs").add<BuffMan>();
    bed->clock.step = 0.5f;
  }

  CurveFollowController& ride(Curve::E_Type type, float from) {
    Curve& curve = engine::SceneObject::make("Path").add<Curve>();
    curve.setType(type);
    curve.setRadius(100 / (2 * 3.14159265f));
    curve.setOrder(1);
    curve.setControlPoint(0, {0, 0, 0});
    curve.setControlPoint(1, {100, 0, 0});
    engine::SceneObject& object =
        bed->engine->instantiate(*bed->content.find<engine::Template>("rider"));
    ::makePeg(object, ++_riders, *bed->content.find<PegDefinition>("Rider"));
    auto& rider = *object.get<CurveFollowController>();
    rider.setCurve(&curve);
    rider.setStartingOffset(from);
    return rider;
  }

 private:
  int _riders = 0;
};

}  // namespace

TEST_F(CurveFollow, TurnsBackAtTheEndsOfALineAndNeverOnACircle) {
  CurveFollowController& line = ride(Curve::E_Type::Bezier, 0.98f);
  CurveFollowController& circle = ride(Curve::E_Type::Circle, 0.98f);
  bed->frames();
  EXPECT_NEAR(line.currentT(), 0.97f, 0.0001f);
  EXPECT_EQ(line.currentSign(), -1);
  EXPECT_NEAR(line.object().worldPosition().x, 97, 0.01f);
  EXPECT_NEAR(circle.currentT(), 0.03f, 0.0001f);
  EXPECT_EQ(circle.currentSign(), 1);
}

TEST_F(CurveFollow, WaitsForItsLead) {
  CurveFollowController& lead = ride(Curve::E_Type::Bezier, 0);
  CurveFollowController& follower = ride(Curve::E_Type::Bezier, 0);
  follower.setLead(&lead);
  bed->frames(2);
  const float t = follower.currentT();
  EXPECT_GT(t, 0);
  lead.setEnabled(false);
  bed->frames(3);
  EXPECT_NEAR(follower.currentT(), t, 0.051f) << "it may see the last step a frame late";
}

TEST_F(CurveFollow, PausesWhenItsHealthChangesAndStaysWhereItFalls) {
  CurveFollowController& rider = ride(Curve::E_Type::Bezier, 0);
  PegState& peg = *rider.object().get<PegState>();
  const auto hurt = [&](float amount) {
    peg.takeDamage({.amount = -amount, .target = peg.boardActor()});
  };
  hurt(1);
  bed->frames();
  EXPECT_EQ(rider.currentT(), 0);
  bed->frames(2);
  EXPECT_GT(rider.currentT(), 0);
  hurt(100);
  bed->frames(3);
  const float t = rider.currentT();
  bed->frames(10);
  EXPECT_EQ(rider.currentT(), t);
}

TEST_F(CurveFollow, StandsStillAsStoneAndWhileTheHeroIsUnderASpell) {
  CurveFollowController& rider = ride(Curve::E_Type::Bezier, 0);
  const auto moves = [&] {
    const float before = rider.currentT();
    bed->frames(2);
    return rider.currentT() != before;
  };
  BoardActor* actor = rider.object().get<BoardActor>();
  const auto* stone = bed->content.find<BuffDefinition>("Stone");
  BuffMan::applyBuff(stone, "", actor, actor, actor, 0, 1);
  EXPECT_FALSE(moves());
  BuffMan::removeBuff({.definition = stone, .shouldRemoveAllStacks = true, .target = actor});
  EXPECT_TRUE(moves());

  BuffMan::applyBuff(bed->content.find<BuffDefinition>("Spell"), "", heroActor, heroActor,
                     heroActor, 0, 1);
  EXPECT_TRUE(moves()) << "not before the round begins";
  const auto tell = [](E_GameEvent event) { GameEventDispatcher::fireEvent(event); };
  tell(E_GameEvent::EGE_RoundBeginning);
  EXPECT_FALSE(moves());
  tell(E_GameEvent::EGE_FastForwardStarted);
  EXPECT_TRUE(moves());
  tell(E_GameEvent::EGE_FastForwardEnded);
  EXPECT_FALSE(moves());
}
