#pragma once

#include "engine/ui/PointerTarget.h"

namespace engine {

struct Touch;

// Follows the mouse and the first finger, and tells the pointer targets what they do. Reached by
// `current().part<Pointers>()`.
class Pointers final : public Living {
 public:
  Pointers();

  const PointerEvent& event() const { return _event; }
  bool isShown() const { return _isShown; }  // not so while keys or a controller are used
  bool isHeld() const { return _pressedOn.has_value(); }

  // Keys or a controller take over: the mouse is over nothing until it is used again.
  void rest();

  void add(PointerTarget& target) { _targets.push_back(&target); }
  void remove(PointerTarget& target) { std::erase(_targets, &target); }

  // What a pointer there would notice, the topmost first.
  using Targets = std::vector<Ref<PointerTarget>>;
  Targets targetsAt(Vec2 pixels) const;

 private:
  void onFrame(float);
  void followMouse();
  void followFinger(const Touch& touch);
  void slideTo(const PointerEvent& event);
  void press();
  void lift(bool isClick);

  std::vector<PointerTarget*> _targets;  // all that are enabled
  PointerEvent _event;
  bool _isUsed = false;  // moved, pressed or lifted in this frame
  bool _isShown = false;
  Vec2 _mouse{0};
  std::optional<std::int64_t> _finger;
  std::optional<Targets> _pressedOn;  // while it is held
};

}  // namespace engine
