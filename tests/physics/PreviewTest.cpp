#include "app/events/E_GameEvent.h"
#include "app/flow/board/StatePlaying.h"
#include "board/Game.h"
#include "board/pegs/PegEvents.h"
#include "engine/animation/AnimationPlayer.h"
#include "physics/PreviewBed.h"
#include "physics/preview/PreCalcTrajectoryCache.h"
#include "play/Player.h"
#include "run/definitions/SimParams.h"

using namespace N_game;
using engine::Vec3;
using enum SimVisualizer::E_SimDataType;

namespace {

bool moves(const engine::Ref<EnginePhysicsObject>& body) { return body && body->isKinematic(); }

std::string nameOf(const engine::Ref<EnginePhysicsObject>& body) {
  return body ? body->object().name() : "nothing";
}

bool isRound(const EnginePhysicsObject& body) {
  return dynamic_cast<const engine::SphereCollider*>(body.collider());
}

// Where the two touch, on the other's surface.
Vec3 placeOf(const SimContact& contact) {
  return contact.heroPosition - contact.normal * (SimParams::ballRadius() + contact.distance);
}

// Brushes along the other rather than running into it.
bool isGraze(const SimContact& contact) {
  return glm::dot(glm::normalize(contact.heroPosition - contact.heroBefore), contact.normal) >
         -0.2f;
}

// In a corner the hero is at two walls at once.
bool isSameMoment(const SimContact& shown, const CollisionInfo& met) {
  const Vec3 hero = met.contact.position + met.contact.normal * SimParams::ballRadius();
  return glm::distance(shown.heroPosition, hero) < 1;  // less than a sub-step's way
}

// --- On the practice board

class FirstContact : public engine::Living {
 public:
  explicit FirstContact(EnginePhysicsObject& hero) : _hero(hero) {
    _hero.addOnEnterListener(listener());
  }
  ~FirstContact() override { _hero.removeOnEnterListener(listener()); }
  void onEnter(const CollisionInfo& info) {
    if (!contact) contact = info;
  }
  std::optional<CollisionInfo> contact;

 private:
  EnginePhysicsObject::OnEnterDelegate listener() {
    return EnginePhysicsObject::OnEnterDelegate::to<&FirstContact::onEnter>(this);
  }
  EnginePhysicsObject& _hero;
};

class PreviewOfShots : public testing::Test {
 protected:
  PreviewOfShots() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    preview = player.bed->engine->findAll<SimVisualizer>(true).at(0);
    launcher = player.bed->engine->findAll<BallLauncher>().at(0);
  }

  // Where their clips begin, however long the board took to open.
  void holdPegsStill() {
    for (auto* body : player.bed->engine->findAll<EnginePhysicsObject>()) {
      auto* mover = body->object().getInParents<engine::AnimationPlayer>();
      if (!mover || !body->isKinematic()) continue;
      mover->state(mover->clips().front()->name())->setNormalizedTime(0);
      mover->sample();
      mover->setEnabled(false);
    }
  }

  void aim(float angle) {
    for (PegState* peg : ObjectMan::getPegs()) peg->setHealth(9999);  // nobody falls
    PreviewBed::aim(angle);
    preview->object().setActive(true);
    preview->forceRefresh();
    do {
      player.bed->frames();
    } while (!preview->SD(Online).isComplete() || !preview->SD(Offline).isComplete());
  }

  // At some frame rate or other.
  std::optional<CollisionInfo> shoot() {
    HeroBase& hero = *ObjectMan::getHeroBase();
    FirstContact first(*hero.physics());
    Game::singleton()->fireBall(launcher->getLaunchPosition(),
                                launcher->getLaunchDirection() * launcher->getLaunchSpeed());
    while (hero.isActive() && !first.contact) {
      player.bed->clock.step = random(1 / 144.0f, 1 / 30.0f);
      player.bed->frames();
    }
    if (first.contact) {
      Game::singleton()->removeBall();
    } else {  // it fell between all pegs, and is tossed by the spikes
      const int round = Profile::singleton()->getCurrentRoundIndex();
      EXPECT_TRUE(player.wait([&] {
        return Profile::singleton()->getCurrentRoundIndex() > round && player.isIn<StatePlaying>();
      }));
    }
    return first.contact;
  }

  float random(float least, float most) {
    return std::uniform_real_distribution<float>(least, most)(_random);
  }

  Player player{Player::OnBoard{"Practice"}};
  SimVisualizer* preview = nullptr;
  BallLauncher* launcher = nullptr;

 private:
  std::mt19937 _random{7};
};

}  // namespace

TEST_F(PreviewOfShots, TellTheFirstContactOfEveryOne) {
  holdPegsStill();
  for (int i = 0; i < 1000; ++i) {
    const float angle = random(BallLauncher::MIN_ANGLE, BallLauncher::MAX_ANGLE);
    aim(angle);
    const std::optional<SimContact> shown = preview->SD(Online).end;
    const std::optional<CollisionInfo> met = shoot();
    ASSERT_EQ(shown.has_value(), met.has_value()) << "at " << angle;
    if (!met || (shown->other != met->other && isSameMoment(*shown, *met))) continue;
    ASSERT_EQ(nameOf(shown->other), nameOf(met->other)) << "at " << angle;
    ASSERT_TRUE(shown->other == met->other) << "at " << angle;
    ASSERT_LT(glm::distance(placeOf(*shown), met->contact.position), 0.001f) << "at " << angle;
  }
}

// What moves may have come or gone by the time that the hero is there. All other aims must be true.
TEST_F(PreviewOfShots, AreOnlyMisledByPegsThatMove) {
  int misled = 0, atMovers = 0;
  for (int i = 0; i < 1000; ++i) {
    const float angle = random(BallLauncher::MIN_ANGLE, BallLauncher::MAX_ANGLE);
    aim(angle);
    const std::optional<SimContact> shown = preview->SD(Online).end;
    const std::optional<CollisionInfo> met = shoot();
    const auto shownBody = shown ? shown->other : nullptr;
    const auto metBody = met ? met->other : nullptr;
    atMovers += moves(shownBody) || moves(metBody);
    if (shownBody == metBody || (shown && met && isSameMoment(*shown, *met))) continue;
    ASSERT_TRUE(moves(shownBody) || moves(metBody))
        << "at " << angle << ": " << nameOf(shownBody) << ", then " << nameOf(metBody);
    ++misled;
  }
  EXPECT_LE(misled, atMovers / 4) << "most shots at these are foretold as well";
}

TEST_F(PreviewOfShots, HoldsForAShotLetGoByHand) {
  holdPegsStill();
  aim(-12.5f);
  player.bed->hands.tap(engine::Key::Space);
  FirstContact first(*ObjectMan::getHeroBase()->physics());
  ASSERT_TRUE(player.wait([&] { return first.contact.has_value(); }));
  const std::optional<SimContact>& shown = preview->SD(Online).end;
  ASSERT_TRUE(shown && shown->other == first.contact->other);
  EXPECT_LT(glm::distance(placeOf(*shown), first.contact->contact.position), 0.001f);
}

// It knows round pegs and the side walls, and stops up to half a unit before these.
TEST_F(PreviewOfShots, AreCloseWhenTheyAreCheap) {
  holdPegsStill();
  N_application::PerfMan::singleton()->updatePerfProfile(0);
  PreviewBed::fire(E_GameEvent::EGE_PerfSettingUpdated);
  int compared = 0;
  for (int i = 0; i < 500; ++i) {
    const float angle = random(BallLauncher::MIN_ANGLE, BallLauncher::MAX_ANGLE);
    aim(angle);
    const SimVisualizer::SimData &cheap = preview->SD(Online), &full = preview->SD(Offline);
    if (!full.end || !isRound(*full.end->other) || isGraze(*full.end)) continue;
    ++compared;
    ASSERT_TRUE(cheap.end && cheap.end->other == full.end->other)
        << "at " << angle << ": " << nameOf(full.end->other) << ", cheap "
        << (cheap.end ? nameOf(cheap.end->other) : "nothing");
    ASSERT_LT(glm::distance(cheap.dataPoints[cheap.lastDot], full.dataPoints[full.lastDot]), 0.1f)
        << "at " << angle;
  }
  EXPECT_GT(compared, 50);
}

// Whoever only wants the way needn't pay for the contacts, and has the same way.
TEST_F(PreviewOfShots, GoTheSameWayWhenTheyGlide) {
  holdPegsStill();
  SimBoard worlds[] = {SimBoard("STEPPING"), SimBoard("GLIDING")};
  for (SimBoard& board : worlds) {
    for (const auto& object : Game::getDefaultPhysicsObjects()) board.add(*object);
    for (const PegState* peg : ObjectMan::getPegs()) board.addPeg(0, *peg);
  }
  for (int i = 0; i < 100; ++i) {
    const Vec3 from = {random(-50, 50), random(84, 90), 0};
    const Vec3 impulse = {random(-60, 60), random(-60, 30), 0};
    for (SimBoard& board : worlds)
      board.launchHero(*ObjectMan::getHeroBase()->physics(), from, impulse);
    for (int step = 0; step < 180; ++step) {
      worlds[0].fly(4 * N_physics::PhysicsWorld::substepDuration);
      worlds[1].glide(4);
      ASSERT_EQ(worlds[0].heroPosition(), worlds[1].heroPosition())
          << "flight " << i << " from " << from.x << ' ' << from.y << ", step " << step;
    }
  }
}

// --- On an empty board

namespace {

class Preview : public testing::Test {
 protected:
  Preview() { range.choosePerformance(E_PerfProfileTypes::High); }

  const SimVisualizer::SimData& data() const { return range.preview->SD(Online); }
  std::string end() const { return data().end ? nameOf(data().end->other) : "nothing"; }
  Vec3 cap() const { return data().dataPoints[data().lastDot]; }

  PreviewBed range;
};

}  // namespace

TEST_F(Preview, FollowsPegsThatComeMoveAndGo) {
  range.bed.frames();
  EXPECT_EQ(end(), "nothing");
  engine::SceneObject& peg = range.addPeg("peg", {0, 50});
  range.bed.frames();
  EXPECT_EQ(end(), "Peg");
  EXPECT_NEAR(cap().y, 50 + 3 + 1.5f, 0.01f);
  EXPECT_EQ(range.preview->getFineAimFocalPoint(), cap());

  range.addPeg("moving", {0, 70}).setPosition({0, 60, 0});
  range.bed.frames(10);
  EXPECT_NEAR(cap().y, 60 + 2 + 1.5f, 0.01f);

  PreviewBed::fire(E_GameEvent::EGE_PegRemoved, PegRemovedData{.pegIndex = 1});
  range.bed.frames();
  EXPECT_NEAR(cap().y, 50 + 3 + 1.5f, 0.01f);
  peg.get<engine::SphereCollider>()->setEnabled(false);
  range.bed.frames(10);
  EXPECT_EQ(end(), "nothing");
}

TEST_F(Preview, IsMadeAnewWhenTheBallistaHasTurnedEnough) {
  range.choosePerformance(E_PerfProfileTypes::Mid);
  range.bed.frames();
  const Vec3 before = data().dataPoints[0];
  for (const float angle : {0.04f, 0.08f}) {
    range.aim(angle);
    range.bed.frames();
    EXPECT_EQ(data().dataPoints[0], before) << angle;
  }
  range.aim(0.12f);
  range.bed.frames();
  EXPECT_EQ(data().dataPoints[0], range.launcher->getLaunchPosition());
  EXPECT_NE(data().dataPoints[0], before);
}

TEST_F(Preview, GrowsAndShrinksEvenWhileItIsUnderWay) {
  const auto shownDots = [this] {
    int count = 0;
    for (const engine::SceneObject* dot : range.preview->object().children()) {
      if (dot->name() == "Dot" && dot->position().x < 100) ++count;
    }
    return count;
  };
  range.choosePerformance(E_PerfProfileTypes::Low);
  for (const int count : {28, 20, 26, 2}) {
    range.aim(count);
    range.bed.frames();
    EXPECT_FALSE(range.preview->SD(Offline).isComplete());
    range.preview->modifyDotCountToTarget(count);
    range.bed.frames(8);
    EXPECT_EQ(shownDots(), count - 2) << "the first stays hidden, the cap stands for the last";
  }
}

TEST_F(Preview, OnlyCaresForWhatTouchesTheHero) {
  range.make("brushing", {30, 50});
  range.make("brushing", {31, 50});
  SimBoard board;
  for (auto* body : range.bed.engine->findAll<EnginePhysicsObject>()) board.add(*body);
  board.launchHero(*ObjectMan::getHeroBase()->physics(), {0, 80, 0}, {0, -200, 0});
  for (int i = 0; i < 50; ++i) EXPECT_FALSE(board.fly(1 / 240.0f));
}

// The way goes on after a bounce, so a contact must not count again while it lasts.
TEST_F(Preview, MeetsEachPegOnceABounce) {
  SimBoard board;
  board.add(*range.make("peg-large", {-1, 60}).get<EnginePhysicsObject>());
  board.add(*range.make("peg", {6, 84}).get<EnginePhysicsObject>());
  board.launchHero(*ObjectMan::getHeroBase()->physics(), {0, 80, 0}, {0, -200, 0});
  std::vector<std::string> met;
  for (int i = 0; i < 60; ++i) {
    if (const auto contact = board.fly(1 / 240.0f)) met.push_back(nameOf(contact->other));
  }
  EXPECT_THAT(met, testing::ElementsAre("LargePeg", "Peg"));
}

TEST_F(Preview, MeetsWallsAndTheNearestSphereWhenItIsCheap) {
  SimBoard board;
  const struct {
    float from, to;
    std::optional<float> wall, hero;
  } cases[] = {{-57, -57.9f, {}, {}},
               {-57, -58.1f, -60, -58.1f},
               {-57, -59, -60, -58.5f},
               {57, 57.9f, {}, {}},
               {57, 58.1f, 60, 58.1f}};
  for (const auto& [from, to, wall, hero] : cases) {
    const std::optional<SimContact> contact = board.touch({from, 50, 0}, {to, 50, 0});
    ASSERT_EQ(contact.has_value(), wall.has_value()) << to;
    if (!contact) continue;
    EXPECT_EQ(contact->otherPosition.x, *wall);
    EXPECT_FLOAT_EQ(contact->heroPosition.x, *hero);
  }

  board.add(*range.make("peg-large", {0, 50}).get<EnginePhysicsObject>());
  board.add(*range.make("peg", {7, 50}).get<EnginePhysicsObject>());
  board.add(*range.make("peg-large", {-7, 50}).get<EnginePhysicsObject>());
  EXPECT_EQ(nameOf(board.touch({4, 51, 0}, {4, 50, 0})->other), "Peg");
  EXPECT_FALSE(board.touch({4, 61, 0}, {4, 60, 0}));
}

// Also the ceiling, which only some boards have.
TEST(WallsOfTheBoard, AreKnownToWhoeverForetellsAFlight) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto* walls = player.bed->engine->findRoot("Walls");
  for (EnginePhysicsObject* wall : walls->getAllInChildren<EnginePhysicsObject>(true)) {
    EXPECT_THAT(Game::getDefaultPhysicsObjects(), testing::Contains(wall)) << wall->object().name();
  }
}

TEST(TrajectoryTable, HasAFlightForEveryFiftiethOfADegree) {
  const std::pair<float, int> cases[] = {{-103, 0},     {103, 10300},  {0, 5150},
                                         {0.01f, 5150}, {0.03f, 5152}, {200, 10300}};
  for (const auto& [angle, index] : cases) {
    EXPECT_EQ(PreCalcTrajectoryCache::getDataPointIndexForAngle(angle), index) << angle;
  }
}
