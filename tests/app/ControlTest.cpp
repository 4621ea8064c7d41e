#include "TestBed.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/input/FireAction.h"
#include "app/input/ReceiveControl.h"
#include "services/platform/ConsoleHelper.h"

using namespace engine;
using namespace N_game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

constexpr const char* actions = R"({
  "Launch": { "ControlActionDefinition": { "deviceMappings": [
    { "device": "KeyboardMouse", "defaultKeyCode": "MouseButton0", "signalType": "Digital1D" },
    { "device": "KeyboardMouse", "defaultKeyCode": "Space", "signalType": "Digital1D" },
    { "device": "Controller", "defaultKeyCode": "ControllerButton0", "signalType": "Digital1D" } ] } },
  "Aim": { "ControlActionDefinition": { "deviceMappings": [
    { "device": "KeyboardMouse", "defaultKeyCode": "W", "additionalKeyCodes": [ "D", "S", "A" ],
      "signalType": "Digital2D" },
    { "device": "Controller", "defaultKeyCode": "Thumbstick0", "signalType": "Analog2D",
      "deadZone": 0.25, "deadZoneOverrideId": "StickDeadzone" },
    { "device": "Controller", "defaultKeyCode": "Dpad", "signalType": "Analog2D" } ] } },
  "Pointer": { "ControlActionDefinition": { "deviceMappings": [
    { "device": "KeyboardMouse", "defaultKeyCode": "MousePosition",
      "signalType": "ScreenRelativeOffset" } ] } },
  "Scroll": { "ControlActionDefinition": { "deviceMappings": [
    { "device": "KeyboardMouse", "defaultKeyCode": "MouseWheel", "signalType": "Analog1D" },
    { "device": "Controller", "defaultKeyCode": "RightTrigger", "signalType": "Analog1D" },
    { "device": "Controller", "defaultKeyCode": "LeftTrigger", "signalType": "Analog1D" } ] } },
  "Confirm": { "ControlActionDefinition": { "deviceMappings": [
    { "device": "KeyboardMouse", "defaultKeyCode": "Space", "signalType": "Digital1D" } ] } },
  "Controls": { "ControlDefinition": {
    "actionDefinitions": [ "Launch", "Aim", "Pointer", "Scroll", "Confirm" ],
    "actionSets": [ { "id": "Game", "actionIds": [ "Launch", "Aim", "Pointer", "Scroll" ] },
                    { "id": "Menu", "actionIds": [ "Confirm" ] },
                    { "id": "Nothing" } ] } }
})";

// A desktop player before the game.
class ControlTest : public testing::Test {
 protected:
  ControlTest() {
    ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    folder.add("definitions/input.json", actions);
    bed.emplace(folder.path());
    control = &SceneObject::make("Application").add<Control>();
    control->initialize(Control::E_Source::ES_Windows,
                        bed->content.find<ControlDefinition>("Controls"));
    Control::setActionSet("Game");
  }
  ~ControlTest() { ConsoleHelper::PlatformSpecificProperties = N_platform::phone; }

  ContentFolder folder;
  std::optional<TestBed> bed;
  Control* control = nullptr;
};

// Counts the changes of device.
struct Counter : Living {
  void count() {
    ++changes;
    if (isOnce) Control::removeActiveDeviceChangedListener(listener());
  }
  Delegate<> listener() { return Delegate<>::to<&Counter::count>(this); }
  int changes = 0;
  bool isOnce = false;
};

}  // namespace

TEST_F(ControlTest, AnActionStartsOnceIsHeldAndEnds) {
  bed->hands.click({10, 10});
  bed->frames();
  EXPECT_TRUE(Control::getActionStarted("Launch") && Control::getAction("Launch"));
  bed->frames();
  EXPECT_TRUE(Control::getActionEnded("Launch"));
  EXPECT_FALSE(Control::getAction("Launch") || Control::getActionStarted("Launch"));

  // The second key starts it too, though only the first one counts as holding it.
  bed->hands.press(Key::Space);
  bed->frames();
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  EXPECT_FALSE(Control::getAction("Launch"));
  EXPECT_EQ(Control::get1DAction("Launch"), 1);

  EXPECT_FALSE(Control::getAction("Fly") || Control::getActionStarted("Fly"));
  EXPECT_EQ(Control::get2DAction("Fly"), Vec2(0));
}

TEST_F(ControlTest, AClickShorterThanAFrameIsSeen) {
  bed->hands.press(MouseButton::Left);
  bed->hands.release(MouseButton::Left);
  bed->frames();
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  bed->frames();
  EXPECT_TRUE(Control::getActionEnded("Launch"));
}

TEST_F(ControlTest, TheStrongestReadingOfTheDeviceInHandsCounts) {
  bed->hands.plugInPad();
  bed->hands.tilt(PadAxis::LeftX, 0.02f);
  bed->frames(2);
  EXPECT_EQ(Control::getLastActiveControllerType(), ControllerType::Undefined);  // it only drifts
  bed->hands.tilt(PadAxis::LeftX, 0.2f);
  bed->frames();
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(0));  // within the dead zone
  bed->hands.tilt(PadAxis::LeftX, -0.5f);
  bed->hands.tilt(PadAxis::LeftTrigger, 0.6f);
  bed->hands.tilt(PadAxis::RightTrigger, 0.6f);
  bed->frames();
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(-0.5f, 0));
  EXPECT_EQ(Control::get1DAction("Scroll"), 0.6f);
  Control::setDeadzoneOverride("StickDeadzone", 0.7f);
  bed->frames();
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(0));
  bed->hands.press(PadButton::Up);
  bed->frames();
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(0, 1));

  bed->hands.press(Key::W);
  bed->hands.press(Key::S);
  bed->hands.press(Key::A);
  bed->frames();
  EXPECT_EQ(Control::get2DAction("Aim"), Vec2(-1, 1));
}

TEST_F(ControlTest, TheDeviceFollowsTheHands) {
  Counter counter, once;
  once.isOnce = true;
  Control::addActiveDeviceChangedListener(counter.listener());
  Control::addActiveDeviceChangedListener(counter.listener());
  Control::addActiveDeviceChangedListener(once.listener());

  bed->hands.plugInPad("Xbox Series X Controller");
  bed->hands.tap(PadButton::South);
  bed->frames();
  EXPECT_EQ(Control::getLastActiveDevice(), E_Device::Controller);
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  EXPECT_EQ(counter.changes, 1);
  EXPECT_FALSE(bed->display.cursorVisible);

  bed->hands.moveMouse({640, 360});
  bed->frames();
  EXPECT_EQ(Control::getLastActiveDevice(), E_Device::KeyboardMouse);
  EXPECT_EQ(Control::get2DAction("Pointer"), Vec2(0.5f));
  EXPECT_TRUE(bed->display.cursorVisible);
  EXPECT_EQ(once.changes, 1);
}

TEST_F(ControlTest, AScreenThatOpensNeitherStartsNorEndsWhatIsHeld) {
  bed->hands.moveMouse({640, 360});
  bed->hands.press(Key::Space);
  bed->frames(2);
  Control::pushActionSet("Menu");
  EXPECT_FALSE(Control::getActionStarted("Confirm") || Control::getActionEnded("Launch"));
  bed->frames();
  EXPECT_FALSE(Control::getActionStarted("Confirm"));
  EXPECT_TRUE(Control::getAction("Confirm"));
  bed->hands.release(Key::Space);
  bed->frames();
  EXPECT_TRUE(Control::getActionEnded("Confirm"));

  Control::popActionSet();
  bed->hands.press(Key::Space);
  bed->frames();
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  Control::popActionSet();
  Control::popActionSet();
  bed->frames();
  EXPECT_EQ(Control::get1DAction("Launch"), 0);
}

TEST_F(ControlTest, AScreenThatOpensLeavesTheControllerInHands) {
  bed->hands.moveMouse({640, 360});
  bed->frames();
  bed->hands.plugInPad();
  bed->hands.tap(PadButton::South);
  bed->frames(2);
  for (const char* set : {"Menu", "Game", "Nothing", "Unknown", "Game"}) {
    Control::setActionSet(set);
    bed->frames(2);
    EXPECT_EQ(Control::getLastActiveDevice(), E_Device::Controller) << set;
  }
}

TEST_F(ControlTest, ASimulatedActionIsPressedForOneFrame) {
  bed->frames();
  Control::simulateAction("Confirm");  // not open
  Control::simulateAction("Launch");
  EXPECT_FALSE(Control::getActionStarted("Confirm"));
  EXPECT_TRUE(Control::getActionStarted("Launch"));
  bed->frames();
  EXPECT_TRUE(Control::getActionEnded("Launch"));
}

TEST_F(ControlTest, ThereIsOneAndWithoutItNothingIsPressed) {
  SceneObject& second = SceneObject::make("Second");
  second.add<Control>();
  EXPECT_EQ(second.get<Control>(), nullptr);
  EXPECT_EQ(Control::singleton(), control);
  EXPECT_THAT(bed->messages, testing::Contains("Detected multiple Control singletones!"));
  Control::reset();
  Control::pushActionSet("Menu");
  Control::simulateAction("Launch");
  EXPECT_FALSE(Control::getActionStarted("Launch"));
}

TEST_F(ControlTest, ScenesFireActionsAndHearThem) {
  folder.add("scenes/prompt.json", R"({ "objects": [
    { "name": "Prompt", "components": [
      { "FireAction": { "actionId": "Launch" } },
      { "ReceiveControl": { "controlActions": [ { "controlID": "Launch", "engineEvent": [
          { "do": "SceneObject.setActive", "with": true, "to": "/Hero" } ] } ] } } ] },
    { "name": "Hero", "active": false },
    { "name": "Hints", "components": [
        { "ActiveDeviceToggler": { "targets": [ "Mouse", "Pad", null ] } },
        { "ActiveDeviceToggler": { "targets": [ "Either", "Either" ] } } ],
      "children": [ { "name": "Mouse" }, { "name": "Pad" }, { "name": "Either" } ] }
  ] })");
  control->object().keepAcrossScenes();
  bed->open("prompt");
  SceneObject& prompt = *bed->engine->findRoot("Prompt");
  SceneObject& hero = *bed->engine->findRoot("Hero");
  SceneObject& hints = *bed->engine->findRoot("Hints");

  prompt.get<ReceiveControl>()->setRCEnabledAnimHelper(0);
  prompt.get<FireAction>()->FireOnUpdate();
  bed->frames(2);
  EXPECT_FALSE(hero.isActive());
  prompt.get<ReceiveControl>()->setRCEnabledAnimHelper(1);
  prompt.get<FireAction>()->FireOnUpdate();
  bed->frames(2);
  EXPECT_TRUE(hero.isActive());

  EXPECT_TRUE(hints.findChild("Mouse")->isActive());
  EXPECT_TRUE(hints.findChild("Either")->isActive());
  bed->hands.plugInPad();
  bed->hands.tap(PadButton::South);
  bed->frames();
  EXPECT_TRUE(hints.findChild("Pad")->isActive());
  EXPECT_FALSE(hints.findChild("Mouse")->isActive());
  EXPECT_TRUE(hints.findChild("Either")->isActive());
}

TEST(ControlContent, AMistakeInAMappingNamesTheAction) {
  const std::pair<std::string, std::string> cases[] = {
      {R"("device": "KeyboardMouse", "defaultKeyCode": "LeftTrigger", "signalType": "Analog1D")",
       "LeftTrigger does not belong to KeyboardMouse"},
      {R"("device": "Controller", "defaultKeyCode": "LeftTrigger", "signalType": "Digital1D")",
       "LeftTrigger gives no Digital1D"},
      {R"("device": "KeyboardMouse", "defaultKeyCode": "W", "signalType": "Digital2D")",
       "needs four keys"},
  };
  for (const auto& [mapping, mistake] : cases) {
    ContentFolder folder;
    folder.add("definitions/input.json",
               R"({ "Leap": { "ControlActionDefinition": { "deviceMappings": [ { )" + mapping +
                   "} ] } } }");
    Content content(folder.path());
    try {
      content.load();
      ADD_FAILURE() << mistake;
    } catch (const ContentError& error) {
      EXPECT_THAT(error.what(), testing::AllOf(HasSubstr("input.json:1"), HasSubstr("\"Leap\""),
                                               HasSubstr(mistake)));
    }
  }
}
