#pragma once

#include "engine/ui/HeldStick.h"
#include "engine/ui/Widget.h"

namespace engine {

// Lets keys and controllers choose among the widgets under its object: arrows, d-pad or left stick
// to step, Enter, Space or the lower button to press, Escape or the right button to cancel. Who
// moves the mouse chooses by it from then on. A game with named actions derives from it.
class WidgetSelection : public Component {
 public:
  static void describe(Describe<WidgetSelection>&);

  Widget* selected() const;
  void select(Widget* widget);     // none: nothing is selected
  void next(Direction direction);  // where there is none that way, it stays or begins again

 protected:
  struct Hands {
    Vec2 push{0};  // the direction that is held, up to 1
    bool confirms = false;
    bool cancels = false;
  };
  virtual Hands readHands() const;
  bool canCancel() const { return !_onCancel.isEmpty(); }
  virtual void cancel() { _onCancel(); }

  void onStart() override;
  void onFrame(float time) override;
  void onDisabled() override { select(nullptr); }

 private:
  std::vector<Widget*> choices() const;
  void followPointer();
  void followStick(Vec2 push, float time);
  bool isAwake();
  Widget* nearest(const Widget& from, Direction direction) const;
  Widget* farthest(Widget& from, Direction direction) const;

  // Authored
  Ref<Widget> _first;   // selected at the start
  bool _wraps = false;  // past the last one comes the first
  HeldStick _stick;
  HeldStick _turning;  // while left and right change a value
  float _deadZone = 0.5f;
  Calls<> _onCancel;

  // Running
  Ref<Widget> _selected;
  Ref<Widget> _last;  // where keys go on after the pointer was used
  std::optional<Direction> _held;
};

}  // namespace engine
