#pragma once

#include "engine/ui/HeldStick.h"
#include "engine/ui/Widget.h"

namespace engine {

class InputSource;

// Lets keys and controllers choose among the widgets under its object: arrows, d-pad or left stick
// to step, Enter, Space or the lower button to press, Escape or the right button to cancel. Who
// moves the mouse chooses by it from then on. Screens that read named actions do without this.
class WidgetSelection final : public Component {
 public:
  static void describe(Describe<WidgetSelection>&);

  Widget* selected() const;
  void select(Widget* widget);     // none: nothing is selected
  void next(Direction direction);  // where there is none that way, the selection stays

 protected:
  void onStart() override;
  void onFrame(float time) override;
  void onDisabled() override { select(nullptr); }

 private:
  std::vector<Widget*> choices() const;
  void followPointer();
  void followStick(const InputSource& hands, float time);
  bool isAwake();
  Widget* nearest(const Widget& from, Direction direction) const;

  // Authored
  Ref<Widget> _first;  // selected at the start
  HeldStick _stick;
  Calls<> _onCancel;

  // Running
  Ref<Widget> _selected;
  Ref<Widget> _last;  // where keys go on after the pointer was used
  std::optional<Direction> _held;
};

}  // namespace engine
