#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/input/touch/TouchInputController.h"
#include "services/platform/ConsoleHelper.h"

using namespace engine;
using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

using Event = TouchInputController::Mapping::E_TouchEventType;

std::vector<std::string> diary;

struct Witness : Component {
  void note(std::string what) { diary.push_back(what); }
  static void describe(Describe<Witness>& type) {
    type.base<Component>().method("note", &Witness::note);
  }
};
const Registered<Witness> registered{"TouchWitness"};

// The view is 160 x 90 world units on 1280 x 720 pixels.
constexpr const char* screen = R"({ "objects": [
  { "name": "Camera", "components": [ { "Camera": {} } ] },
  { "name": "Aim", "components": [ { "TouchRect": { "Id": "Aim", "size": [ 40, 40 ] } } ] },
  { "name": "Card", "position": [ 15, 0 ], "components": [ { "PointerTarget": { "areaSize": [ 8, 8 ] } } ] },
  { "name": "GoOn", "position": [ -50, 0 ], "components": [ { "PointerTarget": { "areaSize": [ 8, 8 ] } } ] },
  { "name": "Left", "position": [ -40, 0 ],
    "components": [ { "TouchRect": { "Id": "Left", "size": [ 40, 90 ] } } ] },
  { "name": "Button", "position": [ 0, -30 ], "components": [ { "TouchWitness": {} },
    { "TouchButtonDK": { "areaSize": [ 10, 10 ], "DisableDuringShot": true,
      "OnTouchStart": [ { "do": "TouchWitness.note", "with": "start" } ],
      "OnTouchEndTap": [ { "do": "TouchWitness.note", "with": "tap" } ],
      "OnTouchEndHold": [ { "do": "TouchWitness.note", "with": "hold" } ] } } ] }
] })";
const Vec2 onAim(640, 360), onCard(760, 360), onGoOn(240, 360), onLeft(320, 360),
    onButton(640, 120), nowhere(1200, 360);

// A phone that shows a board, with the hero in the launcher. The actions are the game's own.
class TouchInput : public testing::Test {
 protected:
  TouchInput() {
    diary.clear();
    ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
    for (const char* file : {"definitions/input.json", "templates/touch-controller.json"}) {
      std::ifstream own(std::filesystem::path(CONTENT_FOLDER) / file);
      folder.add(file, {std::istreambuf_iterator(own), {}});
    }
    folder.add("scenes/board.json", screen);
    bed.emplace(folder.path());
    SceneObject& application = SceneObject::make("Application");
    application.keepAcrossScenes();
    application.add<GameEventDispatcher>();
    application.add<Control>().initialize(Control::E_Source::ES_IOS,
                                          bed->content.find<ControlDefinition>("Controls"));
    Control::setActionSet("In-game");
    bed->open("board");
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLoadedInLauncher);
  }

  // The events that the frames bring, without repetitions.
  std::vector<Event> watch(int frames) {
    std::vector<Event> seen;
    for (int i = 0; i < frames; ++i) {
      bed->frames();
      const Event event = TouchInputController::Singleton()->LatestFrame().TouchEventType;
      if (event != Event::None && (seen.empty() || seen.back() != event)) seen.push_back(event);
    }
    return seen;
  }
  std::vector<Event> dragFor(int frames) {
    std::vector<Event> seen;
    for (int i = 0; i < frames; ++i) {
      bed->hands.dragTouch(onAim + Vec2(i + 1, 0));
      for (const Event event : watch(1)) {
        if (seen.empty() || seen.back() != event) seen.push_back(event);
      }
    }
    return seen;
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
};

}  // namespace

TEST_F(TouchInput, ATapLaunches) {
  bed->hands.tapTouch(onAim);
  EXPECT_THAT(watch(1), ElementsAre(Event::TouchStart));
  EXPECT_EQ(Control::getLastActiveDevice(), E_Device::Touch);
  EXPECT_FALSE(Control::getActionStarted("Launch"));
  EXPECT_THAT(watch(1), ElementsAre(Event::TapRelease));
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  EXPECT_THAT(watch(5), IsEmpty());
}

TEST_F(TouchInput, ATapOnACardOrASkillShootsNobody) {
  bed->hands.tapTouch(onCard);
  EXPECT_THAT(watch(5), ElementsAre(Event::TouchStart));
}

TEST_F(TouchInput, ADragAimsAndDoesNotLaunch) {
  bed->hands.touch(onAim);
  watch(1);
  EXPECT_THAT(dragFor(12), ElementsAre(Event::Drag));
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(1, 0));
  bed->hands.liftTouch();
  EXPECT_THAT(watch(1), ElementsAre(Event::DragRelease));
  EXPECT_FALSE(Control::getActionStarted("Launch"));
}

TEST_F(TouchInput, AShortDragDoesNotLaunchWhereFramesAreQuickerThanTouches) {
  bed->clock.step = 1 / 240.0f;
  bed->hands.touch(onAim);
  watch(1);
  for (int i = 1; i <= 9; ++i) {
    bed->hands.dragTouch(onAim + Vec2(10 * i, 0));
    watch(4);
  }
  bed->hands.liftTouch();
  EXPECT_THAT(watch(1), ElementsAre(Event::DragRelease));
}

TEST_F(TouchInput, RestingIsALongPressUntilTheFingerMoves) {
  bed->hands.touch(onAim);
  EXPECT_THAT(watch(30), ElementsAre(Event::TouchStart, Event::LongPress));
  EXPECT_THAT(dragFor(10), ElementsAre(Event::Drag));
  EXPECT_THAT(watch(30), IsEmpty());
  bed->hands.liftTouch();
  EXPECT_THAT(watch(1), ElementsAre(Event::DragRelease));

  bed->hands.touch(onAim);
  watch(30);
  bed->hands.liftTouch();
  EXPECT_THAT(watch(1), ElementsAre(Event::LongPressRelease));
}

TEST_F(TouchInput, AGestureBelongsToTheAreaWhereItBegan) {
  bed->hands.touch(nowhere);
  watch(1);
  EXPECT_THAT(dragFor(12), IsEmpty());
  bed->hands.liftTouch();
  EXPECT_THAT(watch(2), IsEmpty());

  bed->hands.touch(onAim);
  watch(1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  bed->hands.dragTouch(onLeft);
  watch(1);
  EXPECT_EQ(TouchInputController::Singleton()->LatestFrame().Id, E_TouchArea::Aim);
  EXPECT_FALSE(Control::getAction("Ability1"));
}

TEST_F(TouchInput, AnAbilityIsHeldForTheWholeTouch) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  bed->hands.touch(onLeft);
  bed->frames();
  EXPECT_TRUE(Control::getActionStarted("Ability1"));
  for (int i = 0; i < 30; ++i) {
    bed->frames();
    ASSERT_TRUE(Control::getAction("Ability1")) << i;
  }
  bed->hands.liftTouch();
  bed->frames(2);
  EXPECT_TRUE(Control::getActionEnded("Ability1"));
}

TEST_F(TouchInput, AFingerOnAButtonMakesNoGesture) {
  bed->hands.touch(onButton);
  EXPECT_THAT(watch(3), IsEmpty());
  bed->hands.liftTouch();
  EXPECT_THAT(watch(1), IsEmpty());
  EXPECT_THAT(std::exchange(diary, {}), ElementsAre("start", "hold", "tap"));

  bed->hands.touch(onButton);
  bed->frames(8);
  bed->hands.liftTouch();
  bed->frames();
  EXPECT_THAT(std::exchange(diary, {}), ElementsAre("start", "hold"));

  // The shot takes the button from under the finger, and it hears nothing until the next one.
  bed->hands.touch(onButton);
  bed->frames();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  EXPECT_THAT(std::exchange(diary, {}), ElementsAre("start", "hold"));
  bed->hands.liftTouch();
  bed->frames(2);
  bed->hands.tapTouch(onButton);
  bed->frames(3);
  EXPECT_THAT(diary, IsEmpty());
}

TEST_F(TouchInput, AFingerThatClosesAMenuPressesNoSkillButTheNextOneDoes) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  OpenMenus::Entry menu;
  menu.open(Menu::Pause);
  for (int taps = 0; taps < 2; ++taps) {
    bed->hands.tapTouch(onGoOn);
    EXPECT_THAT(watch(3), IsEmpty());
    bed->engine->findRoot("GoOn")->setActive(false);  // it leaves at the first one
  }
  bed->hands.touch(onLeft);  // meanwhile
  watch(1);
  menu.close();
  bed->hands.liftTouch();
  EXPECT_THAT(watch(2), ElementsAre(Event::TapRelease));
}

TEST_F(TouchInput, AFingerMayAimWhileAMenuStillLeaves) {
  OpenMenus::Entry menu;
  menu.open(Menu::Map);
  bed->hands.touch(onCard);  // of the menu
  watch(1);
  menu.close();
  EXPECT_THAT(dragFor(12), ElementsAre(Event::Drag));
}

TEST_F(TouchInput, AFingerOnAnyScreenIsThePlayersDevice) {
  Control::singleton()->setLastActiveDeviceManually(E_Device::KeyboardMouse);
  bed->hands.tapTouch(nowhere);
  bed->frames(2);
  EXPECT_EQ(Control::getLastActiveDevice(), E_Device::Touch);
}
