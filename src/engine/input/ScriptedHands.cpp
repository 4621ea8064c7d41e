#include "engine/input/InputSource.h"

namespace engine {

void ScriptedHands::soon(std::size_t frame, std::function<void()> action) {
  if (_frames.size() <= frame) _frames.resize(frame + 1);
  _frames[frame].push_back(std::move(action));
}

void ScriptedHands::nextFrame() {
  forgetChanges();
  // A finger rests until it is moved, and is gone one frame after it was lifted.
  std::erase_if(_touches, [](const Touch& t) { return t.phase >= Touch::Phase::Ended; });
  for (Touch& touch : _touches) {
    touch.phase = Touch::Phase::Stationary;
    touch.movement = Vec2(0);
  }
  if (_frames.empty()) return;
  const auto actions = std::move(_frames.front());
  _frames.erase(_frames.begin());
  for (const auto& action : actions) action();
}

void ScriptedHands::press(Key key) {
  soon(0, [=, this] { _keys[static_cast<int>(key)].set(true); });
}
void ScriptedHands::release(Key key) {
  soon(0, [=, this] { _keys[static_cast<int>(key)].set(false); });
}
void ScriptedHands::tap(Key key) {
  press(key);
  soon(1, [=, this] { _keys[static_cast<int>(key)].set(false); });
}

void ScriptedHands::moveMouse(Vec2 pixels) {
  soon(0, [=, this] { _mousePosition = pixels; });
}
void ScriptedHands::press(MouseButton button) {
  soon(0, [=, this] { _mouse[static_cast<int>(button)].set(true); });
}
void ScriptedHands::release(MouseButton button) {
  soon(0, [=, this] { _mouse[static_cast<int>(button)].set(false); });
}
void ScriptedHands::click(Vec2 pixels) {
  moveMouse(pixels);
  press(MouseButton::Left);
  soon(1, [this] { _mouse[0].set(false); });
}
void ScriptedHands::turnWheel(float amount) {
  soon(0, [=, this] { _wheel += amount; });
}

void ScriptedHands::touch(Vec2 pixels) {
  soon(0, [=, this] { _touches.push_back({1, Touch::Phase::Began, pixels, Vec2(0)}); });
}
void ScriptedHands::dragTouch(Vec2 pixels) {
  soon(0, [=, this] {
    for (Touch& touch : _touches) {
      touch = {touch.finger, Touch::Phase::Moved, pixels, pixels - touch.position};
    }
  });
}
void ScriptedHands::liftTouch() {
  soon(0, [this] {
    for (Touch& touch : _touches) touch.phase = Touch::Phase::Ended;
  });
}
void ScriptedHands::tapTouch(Vec2 pixels) {
  touch(pixels);
  soon(1, [this] {
    for (Touch& touch : _touches) touch.phase = Touch::Phase::Ended;
  });
}

void ScriptedHands::plugInPad(std::string name) {
  soon(0, [=, this] {
    Pad pad;
    pad.id = static_cast<int>(_pads.size()) + 1;
    pad.name = name;
    _pads.push_back(pad);
  });
}
void ScriptedHands::unplugPads() {
  soon(0, [this] { _pads.clear(); });
}
void ScriptedHands::press(PadButton button) {
  soon(0, [=, this] {
    if (_pads.empty()) return;
    const std::uint32_t bit = 1u << static_cast<int>(button);
    _pads.front().pressed |= bit & ~_pads.front().held;
    _pads.front().held |= bit;
  });
}
void ScriptedHands::release(PadButton button) {
  soon(0, [=, this] {
    if (_pads.empty()) return;
    const std::uint32_t bit = 1u << static_cast<int>(button);
    _pads.front().released |= bit & _pads.front().held;
    _pads.front().held &= ~bit;
  });
}
void ScriptedHands::tap(PadButton button) {
  press(button);
  soon(1, [=, this] {
    if (_pads.empty()) return;
    const std::uint32_t bit = 1u << static_cast<int>(button);
    _pads.front().released |= bit;
    _pads.front().held &= ~bit;
  });
}
void ScriptedHands::tilt(PadAxis axis, float amount) {
  soon(0, [=, this] {
    if (!_pads.empty()) _pads.front().axes[static_cast<int>(axis)] = amount;
  });
}
void ScriptedHands::type(std::string text) {
  soon(0, [=, this] { _typedText += text; });
}

}  // namespace engine
