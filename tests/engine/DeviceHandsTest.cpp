#include <SDL.h>
#include <gmock/gmock.h>

#include "engine/input/DeviceHands.h"
#include "engine/system/Window.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class DeviceHandsTest : public testing::Test {
 protected:
  Window window{"Test", {800, 600}};
  DeviceHands hands{window};

  template <class Fill>
  static void happen(Uint32 type, Fill fill) {
    SDL_Event event{};
    event.type = type;
    fill(event);
    SDL_PushEvent(&event);
  }
  static void key(Uint32 type, int symbol, SDL_Scancode place = SDL_SCANCODE_UNKNOWN) {
    happen(type, [&](SDL_Event& event) { event.key.keysym = {place, symbol, 0, 0}; });
  }
  static void finger(Uint32 type, float x, float y) {
    happen(type, [&](SDL_Event& event) {
      event.tfinger.fingerId = 7;
      event.tfinger.x = x;
      event.tfinger.y = y;
    });
  }
  Touch::Phase phase() const { return hands.touches().at(0).phase; }
};

}  // namespace

TEST_F(DeviceHandsTest, AKeyTappedWithinAFrameIsSeenOnce) {
  key(SDL_KEYDOWN, SDLK_RETURN);
  key(SDL_KEYUP, SDLK_RETURN);
  hands.nextFrame();
  EXPECT_TRUE(hands.wasPressed(Key::Enter) && hands.wasReleased(Key::Enter));
  EXPECT_FALSE(hands.isHeld(Key::Enter));
  hands.nextFrame();
  EXPECT_FALSE(hands.wasPressed(Key::Enter) || hands.wasAnyKeyPressed());
}

TEST_F(DeviceHandsTest, KeysAreWhatIsPrintedOnThemOnEveryLayout) {
  const struct {
    int symbol;
    SDL_Scancode place;
    Key key;
  } cases[] = {
      {SDLK_a, SDL_SCANCODE_Q, Key::A},    // French
      {'&', SDL_SCANCODE_1, Key::Digit1},  // French, digits with shift
      {',', SDL_SCANCODE_M, Key::None},    // French, where M lies elsewhere
      {0x444, SDL_SCANCODE_A, Key::A},     // Russian
      {SDLK_LGUI, SDL_SCANCODE_LGUI, Key::LeftCommand},
  };
  for (const auto& c : cases) {
    key(SDL_KEYDOWN, c.symbol, c.place);
    hands.nextFrame();
    EXPECT_EQ(hands.wasAnyKeyPressed(), c.key != Key::None) << c.symbol;
    EXPECT_TRUE(c.key == Key::None || hands.isHeld(c.key)) << c.symbol;
    key(SDL_KEYUP, c.symbol, c.place);
    hands.nextFrame();
  }
}

TEST_F(DeviceHandsTest, TheMouseIsMeasuredFromTheLowerLeft) {
  happen(SDL_MOUSEBUTTONDOWN, [](SDL_Event& event) {
    event.button.button = SDL_BUTTON_RIGHT;
    event.button.x = 100;
    event.button.y = 50;
  });
  hands.nextFrame();
  EXPECT_EQ(hands.mousePosition(), Vec2(100, 550));
  EXPECT_TRUE(hands.wasPressed(MouseButton::Right));
  EXPECT_FALSE(hands.isHeld(MouseButton::Left));
}

TEST_F(DeviceHandsTest, AFingerBeginsMovesRestsAndEnds) {
  finger(SDL_FINGERDOWN, 0.5f, 0.25f);
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Began);
  EXPECT_EQ(hands.touches()[0].position, Vec2(400, 450));
  finger(SDL_FINGERMOTION, 0.5f, 0.5f);
  finger(SDL_FINGERMOTION, 0.75f, 0.5f);
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Moved);
  EXPECT_EQ(hands.touches()[0].movement, Vec2(200, -150));
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Stationary);
  finger(SDL_FINGERUP, 0.75f, 0.5f);
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Ended);
  hands.nextFrame();
  EXPECT_THAT(hands.touches(), IsEmpty());

  finger(SDL_FINGERDOWN, 0, 0);  // a tap too short for two frames still begins and ends
  finger(SDL_FINGERUP, 0, 0);
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Began);
  hands.nextFrame();
  EXPECT_EQ(phase(), Touch::Phase::Ended);
}

TEST_F(DeviceHandsTest, TwoTapsWithinOneLongFrameFollowOneAnother) {
  for (int tap = 0; tap < 2; ++tap) {
    finger(SDL_FINGERDOWN, 0, 0);
    finger(SDL_FINGERUP, 0, 0);
  }
  for (int tap = 0; tap < 2; ++tap) {
    hands.nextFrame();
    EXPECT_EQ(phase(), Touch::Phase::Began);
    hands.nextFrame();
    EXPECT_EQ(phase(), Touch::Phase::Ended);
  }
  hands.nextFrame();
  EXPECT_THAT(hands.touches(), IsEmpty());
}

TEST_F(DeviceHandsTest, AFingerThatTremblesWhereItLandedRests) {
  finger(SDL_FINGERDOWN, 0.5f, 0.5f);
  hands.nextFrame();
  for (const auto& [x, is] : {std::pair{0.502f, Touch::Phase::Stationary},
                              {0.504f, Touch::Phase::Stationary},
                              {0.52f, Touch::Phase::Moved},
                              {0.521f, Touch::Phase::Moved}}) {
    finger(SDL_FINGERMOTION, x, 0.5f);
    hands.nextFrame();
    EXPECT_EQ(phase(), is) << x;
    EXPECT_FLOAT_EQ(hands.touches()[0].position.x, x * 800);
  }
}

TEST_F(DeviceHandsTest, AControllerCanBePulledOutWhileItIsHeld) {
  SDL_SetHint(SDL_HINT_JOYSTICK_ALLOW_BACKGROUND_EVENTS, "1");  // this window never has the focus
  const int index = SDL_JoystickAttachVirtual(
      SDL_JOYSTICK_TYPE_GAMECONTROLLER, SDL_CONTROLLER_AXIS_MAX, SDL_CONTROLLER_BUTTON_MAX, 0);
  ASSERT_GE(index, 0) << SDL_GetError();
  hands.nextFrame();
  ASSERT_EQ(hands.pads().size(), 1);

  SDL_Joystick* stick = SDL_JoystickFromInstanceID(hands.pads()[0].id);
  SDL_JoystickSetVirtualButton(stick, SDL_CONTROLLER_BUTTON_A, 1);
  SDL_JoystickSetVirtualAxis(stick, SDL_CONTROLLER_AXIS_LEFTY, -32768);
  hands.nextFrame();
  EXPECT_TRUE(hands.pads()[0].wasPressed(PadButton::South));
  EXPECT_EQ(hands.pads()[0].axis(PadAxis::LeftY), 1);

  SDL_JoystickDetachVirtual(index);
  hands.nextFrame();
  EXPECT_THAT(hands.pads(), IsEmpty());
  hands.rumble(1, 1);  // nothing left to shake
}
