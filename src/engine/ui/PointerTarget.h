#pragma once

#include "engine/data/Calls.h"
#include "engine/draw/Drawable.h"

namespace engine {

// The mouse or the first finger, at the moment of an event.
struct PointerEvent {
  Vec2 pixels{0};    // from the lower left
  Vec2 movement{0};  // since the last frame
  bool isTouch = false;

  bool isMoving() const { return movement != Vec2(0); }
};

// Notices the pointer. Its area is that of the drawables on and under its object, without those of
// targets further down, or an authored rectangle. Where targets overlap, the one that is drawn last
// takes the pointer; to keep it from what lies behind, a plain panel needs one of these as well.
//
// A finger enters and presses where it lands. Sliding off releases and leaves; sliding back enters
// and presses again. While the pointer is held, only what it was pressed on notices it. A click is
// a release that did not slide off.
class PointerTarget : public Component {
 public:
  static void describe(Describe<PointerTarget>&);

  bool isUnderPointer() const { return _isUnder; }
  bool isHeld() const { return _isHeld; }
  bool letsThrough() const { return _letsThrough; }
  bool holdsResting() const { return _isUnder && _holdsResting; }
  const Vec2& areaSize() const { return _areaSize; }
  const Vec2& areaMiddle() const { return _areaMiddle; }

 protected:
  Vec2 placeOf(const PointerEvent& event) const;  // in the space of its object

  virtual void onPointerEnter(const PointerEvent&) {}
  virtual void onPointerLeave(const PointerEvent&) {}
  virtual void onPointerPress(const PointerEvent&) {}
  virtual void onPointerRelease(const PointerEvent&) {}
  virtual void onPointerClick(const PointerEvent&) {}

  // A class with such hooks of its own calls these too.
  void onEnabled() override;
  void onDisabled() override;  // releases and leaves

 private:
  friend class Pointers;
  void enter(const PointerEvent& event);
  void leave(const PointerEvent& event);
  void press(const PointerEvent& event);
  void release(const PointerEvent& event);
  void click(const PointerEvent& event);

  // Authored
  Vec2 _areaSize{0};  // 0: that of the drawables
  Vec2 _areaMiddle{0};
  bool _letsThrough = false;   // what lies behind it notices the pointer too
  bool _holdsResting = false;  // a pointer that rests stays on it, though it slides away or shrinks
  Calls<> _onPointerEnter;
  Calls<> _onPointerLeave;
  Calls<> _onPointerPress;
  Calls<> _onPointerRelease;
  Calls<> _onPointerClick;

  // Running
  bool _isUnder = false;
  bool _isHeld = false;
};

}  // namespace engine
