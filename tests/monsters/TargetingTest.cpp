#include "board/LittleBoard.h"
#include "board/pegs/PegModel.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/targeting/DrowConductorController.h"
#include "monsters/targeting/EyeTracker.h"

using namespace N_game;
using engine::Vec3;

namespace {

class Targeting : public LittleBoard {
 protected:
  template <class T = engine::SceneObject>
  T& make(const std::string& name, const Vec3& position = {}) {
    engine::SceneObject& object = bed->engine->instantiate(
        *bed->content.find<engine::Template>(name), position, engine::noRotation);
    if constexpr (std::is_same_v<T, engine::SceneObject>) {
      return object;
    } else {
      return *object.get<T>();
    }
  }
};

}  // namespace

// --- Eyes

TEST_F(Targeting, APupilRollsToTheEdgeOfItsEye) {
  folder.add("templates/pupil.json", R"({ "components": [{ "EyeTracker": {
    "type": "ET_CustomTarget", "bounds": { "center": [0, 0.5, 0], "extents": [2, 1, 0] } } }] })");
  open();
  struct Case {
    Vec3 target, pupil;
  };
  for (const Case& look : {Case{{50, 0, 0}, {2, 0.5f, 0}}, Case{{-50, 0, 0}, {-2, 0.5f, 0}},
                           Case{{50, 50, 0}, {1, 1.5f, 0}}, Case{{0, -50, 0}, {0, -0.5f, 0}},
                           Case{{-40, 10, 0}, {-2, 1, 0}}, Case{{0, 0, 0}, {0, 0, 0}}}) {
    auto& eye = make<EyeTracker>("pupil");
    auto& target = engine::SceneObject::make("Target");
    target.setPosition(look.target);
    eye.setCustomTarget(&target);
    bed->frames();
    EXPECT_NEAR(glm::distance(eye.object().position(), look.pupil), 0, 0.001f)
        << look.target.x << " " << look.target.y;
  }
}

TEST_F(Targeting, EyesKeepToWhatTheySawLastAndToWhatTheOtherEyeSees) {
  folder
      .add("templates/seeks.json", R"({ "components": [{ "EyeTracker": {
        "type": "ET_NearestMonster", "bounds": { "extents": [1, 1, 0] } } }] })")
      .add("templates/solid.json", R"({ "components": [
        { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": { "collisionGroup": "Monster" } }] })")
      .add("templates/pair.json", R"({ "components": [{ "EyeTracker": {
        "type": "ET_CustomTarget", "bounds": { "extents": [1, 1, 0] } } }], "children": [
        { "name": "Other", "components": [{ "EyeTracker": {
          "bounds": { "extents": [1, 1, 0] }, "eyeTrackerToMimic": ".." } }] }] })");
  open();
  auto& eye = make<EyeTracker>("seeks");
  auto& pair = make<EyeTracker>("pair");
  const auto stand = [&](int index, float x) -> BoardActor& {
    return *::makePeg(make("solid", {x, 0, 0}), index, *bed->content.find<PegDefinition>("Monster"))
                .boardActor();
  };
  BoardActor& far = stand(51, 50);
  BoardActor& near = stand(52, -20);
  pair.setCustomTarget(&far.object());
  bed->frames(2);
  EXPECT_EQ(eye.getTarget(), &near.object());
  EXPECT_EQ(pair.object().findChild("Other")->get<EyeTracker>()->getTarget(), &far.object());
  for (BoardActor* monster : {&near, &far}) monster->peg()->setHealth(0);
  bed->frames(2);
  EXPECT_EQ(eye.getTarget(), &near.object());
}

TEST_F(Targeting, AMonsterFacesTheHeroUntilItFalls) {
  folder.add("templates/turns.json", R"({ "components": [
    { "AnimationPlayer": {} }, { "PegModel": { "animation": "." } },
    { "FlipToFaceHeroHelper": { "pegModelToCheckIsAlive": "." } }] })");
  open();
  engine::SceneObject& monster = make("turns");
  PegState& peg = ::makePeg(monster, 50, *bed->content.find<PegDefinition>("Monster"));
  monster.get<PegModel>()->init(50);
  const auto facingWith = [&](float heroX) {
    hero->object().setPosition({heroX, 0, 0});
    bed->frames(2);
    return monster.scale().x;
  };
  EXPECT_EQ(facingWith(-10), 1);
  EXPECT_EQ(facingWith(10), -1);
  peg.takeDamage({.amount = -99, .target = peg.boardActor()});
  EXPECT_EQ(facingWith(-10), -1);
}

// --- Lines between two

namespace {

// Monsters in a row, each with its end of a line.
class Conductors : public Targeting {
 protected:
  void SetUp() override {
    folder
        .add("definitions/talk.json", R"({
          "Talks": { "Ability": { "activationWindow": "Anytime", "shouldContinuouslyRequestUse": true, "performanceTime": 9 } },
          "Talker": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true, "abilities": ["Talks"] } } })")
        .add("templates/line.json", R"({ "components": [{ "BoardActor": {} }], "children": [
          { "name": "beam", "components": [{ "DrowConductorController": {
            "conductorDefinitions": ["Talker"], "offset": "Middle", "beam": "Middle/Line" } }],
            "children": [{ "name": "Middle", "children": [{ "name": "Line", "active": false }] }] }] })");
    open();
    engine::SceneObject::make("Buffs").add<BuffMan>();
    for (const float x : {0.0f, 10.0f, 30.0f}) {
      BoardActor& talker = makePeg("Talker", {x, 0, 0});
      BoardActor& line = make<BoardActor>("line", {x, 0, 0});
      line.setBoardActorContextEntry("INSTIGATOR", &talker);
      talker.setBoardActorContextEntry("BEAMACTOR", &line);
      talkers.push_back(&talker);
      ends.push_back(line.object().findChild("beam")->get<DrowConductorController>());
    }
  }
  void letTalk(int talker) {
    talkers[talker]->abilityCaster()->getAbility(0)->process(0, 0);
    bed->frames(2);
  }
  int countLines() const {
    return static_cast<int>(
        std::count_if(ends.begin(), ends.end(), [](auto* end) { return end->hasActiveBeam(); }));
  }

  std::vector<BoardActor*> talkers;
  std::vector<DrowConductorController*> ends;
};

}  // namespace

TEST_F(Conductors, TheNearestPartnerThatCastsIsJoinedByOneLine) {
  bed->frames(2);
  EXPECT_EQ(countLines(), 0);
  letTalk(0);
  letTalk(2);
  EXPECT_EQ(ends[0]->target(), ends[2]) << "the nearer one is silent";
  EXPECT_EQ(ends[2]->target(), ends[0]);
}

TEST_F(Conductors, ALineGoesWithEitherOfItsEnds) {
  letTalk(2);
  EXPECT_EQ(countLines(), 2) << "both of the silent ones listen";
  for (const int fallen : {0, 2}) {
    BoardActor* talker = talkers[fallen];
    talker->peg()->takeDamage({.amount = -talker->peg()->health(), .target = talker});
    bed->frames(2);
    EXPECT_FALSE(ends[fallen]->hasActiveBeam());
    EXPECT_EQ(countLines(), fallen == 0 ? 1 : 0);
  }
}
