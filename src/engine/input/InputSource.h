#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "engine/data/Enum.h"
#include "engine/data/Math.h"

namespace engine {

// Keys by what they are, not by where they lie.
ENGINE_ENUM(Key, int, None, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X,
            Y, Z, Digit0, Digit1, Digit2, Digit3, Digit4, Digit5, Digit6, Digit7, Digit8, Digit9,
            Escape, Space, Enter, Backspace, Tab, Delete, Period, Backslash, Up, Down, Left, Right,
            LeftShift, RightShift, LeftControl, RightControl, LeftCommand, RightCommand, Count)

ENGINE_ENUM(PadButton, int, South, East, West, North, LeftBumper, RightBumper, LeftStick,
            RightStick, Menu, View, Up, Down, Left, Right, Count)
ENGINE_ENUM(PadAxis, int, LeftX, LeftY, RightX, RightY, LeftTrigger, RightTrigger, Count)

enum class MouseButton { Left, Right, Middle, Count };

struct Touch {
  enum class Phase { Began, Moved, Stationary, Ended, Cancelled };
  std::int64_t finger = 0;
  Phase phase = Phase::Began;
  Vec2 position{0};  // pixels, y up
  Vec2 movement{0};  // since the last frame
};

// What the player's hands do in this frame, as the devices tell it.
class InputSource {
 public:
  // One controller. Sticks point right and up; triggers go from 0 to 1.
  struct Pad {
    int id = 0;
    std::string name;
    std::uint32_t held = 0, pressed = 0, released = 0;  // a bit for each PadButton
    float axes[static_cast<int>(PadAxis::Count)] = {};

    bool isHeld(PadButton button) const { return held >> static_cast<int>(button) & 1; }
    bool wasPressed(PadButton button) const { return pressed >> static_cast<int>(button) & 1; }
    float axis(PadAxis axis) const { return axes[static_cast<int>(axis)]; }
  };

  virtual ~InputSource() = default;
  virtual void nextFrame() = 0;  // takes in what has happened since the last one

  bool isHeld(Key key) const { return _keys[static_cast<int>(key)].held; }
  bool wasPressed(Key key) const { return _keys[static_cast<int>(key)].pressed; }
  bool wasReleased(Key key) const { return _keys[static_cast<int>(key)].released; }
  bool wasAnyKeyPressed() const;

  bool isHeld(MouseButton button) const { return _mouse[static_cast<int>(button)].held; }
  bool wasPressed(MouseButton button) const { return _mouse[static_cast<int>(button)].pressed; }
  bool wasReleased(MouseButton button) const { return _mouse[static_cast<int>(button)].released; }
  Vec2 mousePosition() const { return _mousePosition; }  // pixels, y up
  float wheel() const { return _wheel; }

  const std::vector<Touch>& touches() const { return _touches; }
  const std::vector<Pad>& pads() const { return _pads; }
  const std::string& typedText() const { return _typedText; }  // for input fields
  virtual void expectText(bool) {}  // brings up a keyboard on the screen where there is no real one

  // The controller used last shakes so until told otherwise: its heavy and its light motor, 0 to 1.
  virtual void rumble(float, float) {}

 protected:
  struct Switch {
    bool held = false, pressed = false, released = false;

    void set(bool isHeld) {  // a press and a release within one frame are both seen
      pressed |= isHeld && !held;
      released |= !isHeld && held;
      held = isHeld;
    }
  };
  void forgetChanges();  // at the start of a frame

  Switch _keys[static_cast<int>(Key::Count)];
  Switch _mouse[static_cast<int>(MouseButton::Count)];
  Vec2 _mousePosition{0};
  float _wheel = 0;
  std::vector<Touch> _touches;
  std::vector<Pad> _pads;
  std::string _typedText;
};

// A player's hands for tests. What is done between two frames is seen in the next one.
class ScriptedHands final : public InputSource {
 public:
  void nextFrame() override;

  void press(Key key);
  void release(Key key);
  void tap(Key key);  // pressed in the next frame, released in the one after

  void moveMouse(Vec2 pixels);
  void press(MouseButton button);
  void release(MouseButton button);
  void click(Vec2 pixels);
  void turnWheel(float amount);

  void touch(Vec2 pixels);
  void dragTouch(Vec2 pixels);
  void liftTouch();
  void tapTouch(Vec2 pixels);

  void plugInPad(std::string name = "Test Pad");
  void unplugPads();
  void press(PadButton button);
  void release(PadButton button);
  void tap(PadButton button);
  void tilt(PadAxis axis, float amount);
  void type(std::string text);

 private:
  std::vector<std::vector<std::function<void()>>> _frames;  // still to come, the next one first
  void soon(std::size_t frame, std::function<void()> action);
};

}  // namespace engine
