#include "GameEventDiary.h"
#include "TestBed.h"
#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/draw/Camera.h"
#include "engine/objects/SceneReader.h"
#include "heroes/HeroBase.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/ShootingRange.h"
#include "physics/launch/BallLauncher.h"
#include "physics/launch/FreeFlight.h"
#include "physics/launch/TouchAimStartPoint.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/SimParams.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/platform/ConsoleHelper.h"

using namespace engine;
using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A ballista with its hero loaded, at the start of a round.
class Launcher : public testing::Test {
 protected:
  explicit Launcher(bool isPhone = false) {
    ConsoleHelper::PlatformSpecificProperties = isPhone ? N_platform::phone : N_platform::desktop;
    SimulationTime::reset();
    for (const char* file : {"definitions/input.json", "templates/touch-controller.json"}) {
      std::ifstream own(std::filesystem::path(CONTENT_FOLDER) / file);
      folder.add(file, {std::istreambuf_iterator(own), {}});
    }
    addShootingRange(folder);
    bed.emplace(folder.path());
    SceneObject& application = SceneObject::make("Application");
    application.keepAcrossScenes();
    application.add<GameEventDispatcher>();
    application.add<UIEventDispatcher>();
    application.add<ObjectMan>();
    application.add<RuleMan>();
    application.add<BuffMan>();
    application.add<Control>().initialize(
        isPhone ? Control::E_Source::ES_IOS : Control::E_Source::ES_Engine,
        bed->content.find<ControlDefinition>("Controls"));
    Control::setActionSet("In-game");
    bed->open("range");
    launcher = bed->engine->findAll<BallLauncher>().front();
    hero = bed->engine->findAll<HeroBase>().front();
    ObjectMan::registerHero(hero);
    ObjectMan::registerHeroActor(hero->object().get<BoardActor>());
    launcher->loadHero(hero->object());
    bed->frames(20);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  }
  ~Launcher() override {
    bed.reset();
    ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
  }

  float angle() const { return launcher->getFrameAngle(); }
  float angleAfter(int frames) {
    bed->frames(frames);
    return angle();
  }
  float missOf(const Vec3& cursor);
  Vec2 pixelsOf(const Vec3& place) const { return Camera::main()->toPixels(place); }
  bool hasBuff(const char* name) const {
    return BuffMan::hasBuffApplied(ObjectMan::getHeroActor(),
                                   bed->content.find<BuffDefinition>(name), name);
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  BallLauncher* launcher = nullptr;
  HeroBase* hero = nullptr;
};

class TouchLauncher : public Launcher {
 protected:
  TouchLauncher() : Launcher(true) {}

  void touch(Vec2 pixels = {300, 360}) {
    _finger = pixels;
    bed->hands.touch(_finger);
    bed->frames();
  }
  // So many pixels a frame.
  void drag(float pixels, int frames) {
    for (int i = 0; i < frames; ++i) {
      _finger.x += pixels;
      bed->hands.dragTouch(_finger);
      bed->frames();
    }
  }

 private:
  Vec2 _finger{0};
};

// The hero's body, fired as the launcher points, in a world without anything else.
class Flight {
 public:
  Flight(const HeroBase& hero, const BallLauncher& launcher, float mass = 1)
      : impulse(launcher.getLaunchSpeed() * launcher.getLaunchDirection()) {
    world().setGravity(SimParams::gravity());
    _ball = hero.physics()->clonePhysicsObject(_world, launcher.getLaunchPosition());
    body().setMass(mass);
    body().applyCentralImpulse(impulse);
  }
  ~Flight() { N_physics::PhysicsWorld::freeWorld(_world); }

  void step(float time) { world().step(time); }
  N_physics::PhysicsObject& body() const { return *N_physics::PhysicsObject::getObject(_ball); }
  Vec3 position() const { return body().getPosition(); }

  const Vec3 impulse;

 private:
  N_physics::PhysicsWorld& world() const { return N_physics::PhysicsWorld::getWorld(_world); }

  N_physics::PhysicsId _world = N_physics::PhysicsWorld::createWorld();
  N_physics::PhysicsId _ball = N_physics::noPhysics;
};

// How far from the cursor the hero would pass.
float Launcher::missOf(const Vec3& cursor) {
  bed->hands.moveMouse(pixelsOf(cursor));
  bed->frames(2);
  Flight flight(*hero, *launcher);
  float nearest = 1000;
  for (int i = 0; i < 400; ++i) {
    flight.step(1 / 240.0f);
    nearest = std::min(nearest, glm::distance(flight.position(), cursor));
  }
  return nearest;
}

constexpr std::initializer_list<E_GameEvent> fineAimEvents = {E_GameEvent::EGE_FineAimActivated,
                                                              E_GameEvent::EGE_FineAimDeactivated};

}  // namespace

// --- Stick and keys

TEST_F(Launcher, ASticksTiltTurnsItAndNeverPastItsEnds) {
  bed->hands.plugInPad();
  bed->hands.tilt(PadAxis::LeftX, 0.5f);
  EXPECT_NEAR(angleAfter(60), 30, 0.01f) << "degrees in a second, at half the tilt";
  EXPECT_GT(launcher->getLaunchDirection().x, 0);
  bed->hands.tilt(PadAxis::LeftX, -1);
  EXPECT_EQ(angleAfter(300), BallLauncher::MIN_ANGLE);
  EXPECT_LT(launcher->getLaunchDirection().x, 0);
}

TEST_F(Launcher, TheBrakeSlowsTheStickAndBringsTheCameraNear) {
  GameEventDiary diary(fineAimEvents);
  bed->hands.plugInPad();
  bed->hands.tilt(PadAxis::LeftTrigger, 1);
  bed->hands.tilt(PadAxis::LeftX, 1);
  EXPECT_NEAR(angleAfter(60), 30, 0.01f);
  EXPECT_THAT(diary.take(), ElementsAre("FineAimActivated"));
  bed->hands.tilt(PadAxis::LeftTrigger, 0);
  bed->frames();
  EXPECT_THAT(diary.take(), ElementsAre("FineAimDeactivated"));
}

TEST_F(Launcher, KeysTurnItSmoothlyOrInSteps) {
  bed->hands.press(Key::D);
  EXPECT_NEAR(angleAfter(60), 60, 0.01f);
  bed->hands.release(Key::D);
  bed->frames();

  const float before = angle();
  bed->hands.tap(Key::Left);
  EXPECT_NEAR(angleAfter(10), before - 1, 0.001f) << "a tap is one step";
  bed->hands.press(Key::Right);
  EXPECT_NEAR(angleAfter(15), before, 0.001f);
  EXPECT_NEAR(angleAfter(30), before + 4, 0.001f) << "held for 0.75 s, it repeats after 0.3 s";
}

// --- The mouse

TEST_F(Launcher, TheHeroFliesThroughTheCursor) {
  for (const Vec3& cursor : std::initializer_list<Vec3>{
           {0, 40, 0}, {35, 50, 0}, {-50, 20, 0}, {55, 95, 0}, {-20, 80, 0}}) {
    EXPECT_LT(missOf(cursor), 1.5f) << cursor.x << ", " << cursor.y << ": at " << angle();
  }
}

TEST_F(Launcher, TheHeroFliesThroughTheCursorInTheWind) {
  RuleMan::singleton()->addActiveRule(bed->content.find<RuleDefinition>("Windy"));
  launcher->setEnabled(false);
  launcher->setEnabled(true);
  for (const Vec3& cursor : std::initializer_list<Vec3>{
           {0, 30, 0}, {3, 40, 0}, {-3, 50, 0}, {35, 50, 0}, {-30, 50, 0}}) {
    EXPECT_LT(missOf(cursor), 1.5f) << cursor.x << ", " << cursor.y << ": at " << angle();
  }
}

// The search tries its flights without a world's work.
TEST_F(Launcher, AFreeFlightIsThatOfAWorldToTheLastBit) {
  hero->physics()->setSpecificGravity({7, -90, 0});
  const std::pair<float, float> shots[] = {
      {-103, 1}, {-40.1f, 1}, {0, 4}, {17.3f, 1}, {77.7f, 0.5f}};
  for (const auto& [angle, mass] : shots) {
    launcher->sampleAnimationAtAngle(angle);
    Flight flight(*hero, *launcher, mass);
    N_physics::FreeFlight free(flight.body(), launcher->getLaunchPosition(), flight.impulse);
    for (int i = 0; i < 100; ++i) {
      flight.step(N_physics::FreeFlight::stepDuration);
      free.step();
      ASSERT_EQ(free.position(), flight.position()) << "at " << angle << ", step " << i;
    }
  }
}

TEST_F(Launcher, ARestingMouseLeavesTheAimToTheKeys) {
  bed->hands.moveMouse(pixelsOf({0, 40, 0}));
  EXPECT_EQ(angleAfter(1), 0) << "straight down is the first flight tried";
  bed->hands.tap(Key::Right);
  EXPECT_FLOAT_EQ(angleAfter(5), 1);
  bed->hands.moveMouse(pixelsOf({2, 40, 0}));
  EXPECT_FLOAT_EQ(angleAfter(1), 1) << "a hand trembles";
  bed->hands.moveMouse(pixelsOf({20, 40, 0}));
  EXPECT_GT(angleAfter(1), 10);
}

TEST_F(Launcher, WithTheBrakeTheMouseAimsFinelyWhereverTheCameraGoes) {
  bed->hands.moveMouse({900, 300});
  const float before = angleAfter(2);
  bed->hands.press(Key::LeftShift);
  EXPECT_EQ(angleAfter(2), before);
  Camera::main()->setZoom(2);
  bed->hands.moveMouse({910, 300});
  const float fine = angleAfter(2);
  EXPECT_NEAR(fine, before + 0.8f, 0.01f);

  Camera::main()->setZoom(1);
  bed->hands.release(Key::LeftShift);
  bed->hands.moveMouse({915, 300});
  EXPECT_EQ(angleAfter(2), fine) << "a hand trembles when it clicks";
}

TEST_F(Launcher, AFlightThatNeverComesDownEndsAllTheSame) {
  RuleMan::singleton()->addActiveRule(bed->content.find<RuleDefinition>("FlyingUp"));
  launcher->setEnabled(false);
  launcher->setEnabled(true);
  bed->hands.moveMouse(pixelsOf({0, 40, 0}));
  bed->frames();
}

// --- Touch

TEST_F(TouchLauncher, ADragTurnsItAlikeAtEveryFrameRateAndOnAnUprightScreen) {
  touch();
  drag(10, 7);  // before that it may be a tap
  const float before = angle();
  drag(10, 20);
  const float turned = angle() - before;
  EXPECT_GT(turned, 10);
  bed->clock.step = 1 / 30.0f;
  drag(20, 10);
  EXPECT_NEAR(angle() - before, 2 * turned, 0.01f);
  bed->display.size = {720, 1280};
  drag(-20, 10);
  EXPECT_NEAR(angle() - before, turned, 0.01f);
}

// A careful finger takes several frames for a pixel.
TEST_F(TouchLauncher, TheSlowestDragTurnsItToo) {
  touch();
  drag(10, 7);
  const float before = angle();
  drag(0.3f, 60);
  EXPECT_GT(angle() - before, 1);
}

TEST_F(TouchLauncher, ASlowDragAimsFinelyUntilItIsFastOrOver) {
  GameEventDiary diary(fineAimEvents);
  touch();
  drag(1.2f, 25);
  EXPECT_THAT(diary.take(), IsEmpty());
  drag(1.2f, 20);
  EXPECT_THAT(diary.take(), ElementsAre("FineAimActivated"));
  drag(20, 2);
  EXPECT_THAT(diary.take(), ElementsAre("FineAimDeactivated"));
  drag(1.2f, 40);
  bed->hands.liftTouch();
  bed->frames(3);
  EXPECT_THAT(diary.take(), ElementsAre("FineAimActivated", "FineAimDeactivated"));
}

TEST_F(TouchLauncher, AFingerThatRestsOnACardReadsItAndAimsOnlyWhenItDrags) {
  const auto isMarked = [] { return TouchAimStartPoint::singleton()->isVisible(); };
  GameEventDiary diary(fineAimEvents);
  touch({960, 360});
  bed->frames(60);
  EXPECT_THAT(diary.take(), IsEmpty());
  EXPECT_FALSE(isMarked());
  drag(10, 8);
  EXPECT_TRUE(isMarked());
  bed->hands.liftTouch();
  bed->frames(2);
  EXPECT_FALSE(isMarked());

  TouchAimStartPoint::singleton()->ShowAt(Vec2(0.5f));
  bed->frames(2);
  EXPECT_TRUE(isMarked()) << "by a skill in flight";
}

// --- Menus

TEST_F(Launcher, StandsStillBehindMenusAndTalks) {
  bed->hands.press(Key::D);
  bed->frames(10);
  OpenMenus::Entry pause, talk;
  pause.open(Menu::Pause);
  talk.open(Menu::Talk);
  const float before = angle();
  EXPECT_EQ(angleAfter(10), before);
  talk.close();
  EXPECT_EQ(angleAfter(10), before) << "one is still open";
  pause.close();
  EXPECT_GT(angleAfter(10), before);
}

// --- The shot

TEST_F(Launcher, AShotComesInItsOrder) {
  GameEventDiary diary{E_GameEvent::EGE_HeroLaunchStarted, E_GameEvent::EGE_FineAimActivated,
                       E_GameEvent::EGE_FineAimDeactivated, E_GameEvent::EGE_HeroLaunchCompleted};
  bed->hands.press(Key::LeftShift);
  bed->hands.press(Key::D);
  bed->frames(10);
  SimulationTime::setSuperModifier(3);
  bed->hands.tap(Key::Space);
  bed->frames();
  EXPECT_THAT(diary.take(),
              ElementsAre("FineAimActivated", "HeroLaunchStarted", "FineAimDeactivated"));
  EXPECT_EQ(SimulationTime::getSimulationSpeed(),
            SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed())
      << "a shot ends the fast-forward";
  EXPECT_TRUE(hero->object().isUnder(launcher->object()));

  const float locked = angle();
  bed->hands.tap(Key::Space);
  EXPECT_EQ(angleAfter(20), locked);
  EXPECT_THAT(diary.take(), ElementsAre("HeroLaunchCompleted"));
  EXPECT_FALSE(hero->object().parent());
  EXPECT_EQ(hero->object().rotation(), noRotation);
}

TEST_F(Launcher, APointerOnAButtonDoesNotLaunch) {
  GameEventDiary diary{E_GameEvent::EGE_HeroLaunchStarted};
  UIEventDispatcher::fireEvent(E_UIEvent::GameScreenButtonHightlighted);
  bed->hands.click({640, 360});
  bed->frames(3);
  EXPECT_THAT(diary.take(), IsEmpty());
  UIEventDispatcher::fireEvent(E_UIEvent::GameScreenButtonNotHightlighted);
  bed->hands.click({640, 360});
  bed->frames(3);
  EXPECT_THAT(diary.take(), ElementsAre("HeroLaunchStarted"));
}

TEST_F(Launcher, RulesRewardQuickShotsAndPunishSlowOnes) {
  RuleMan::singleton()->addActiveRule(bed->content.find<RuleDefinition>("QuickShots"));
  SimulationTime::addTimeScaleModifier("pause", 0);
  bed->frames(300);  // nobody is hurried by a pause
  SimulationTime::removeTimeScaleModifier("pause");
  bed->frames(30);
  launcher->launchBall();
  EXPECT_TRUE(hasBuff("Swift"));
  EXPECT_FALSE(hasBuff("Slow"));

  bed->frames(20);
  launcher->loadHero(hero->object());
  bed->frames(20);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
  bed->frames(90);
  launcher->launchBall();
  EXPECT_TRUE(hasBuff("Slow"));
}

// Without these signals the game would wait for ever.
TEST(LauncherContent, ClipsMustTellOfTheirEnds) {
  const std::pair<const char*, const char*> clips[] = {{"load", "signalHeroLoadComplete"},
                                                       {"launch", "signalLaunchAnimationComplete"}};
  for (const auto& [clip, signal] : clips) {
    std::string mute = shootingRangeDefinitions;
    const std::string call = "BallLauncher." + std::string(signal);
    mute.replace(mute.find(call), call.size(), "AnimationPlayer.stop");
    ContentFolder folder;
    addShootingRange(folder).add("definitions/range.json", mute);
    TestBed bed(folder.path());
    EXPECT_THAT([&] { SceneReader(bed.content).readScene(*bed.content.readScene("range")); },
                testing::ThrowsMessage<std::exception>(testing::HasSubstr("must call " + call)))
        << clip;
  }
}
