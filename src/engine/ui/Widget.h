#pragma once

#include "engine/ui/PointerTarget.h"

namespace engine {

ENGINE_ENUM(Direction, int, Up, Down, Left, Right)

// Something that the player chooses by pointer, keys or controller. It has two switches: a disabled
// component notices nothing and looks normal; one that is not interactable looks disabled, and
// still keeps the pointer from what lies behind it.
class Widget : public PointerTarget {
 public:
  static void describe(Describe<Widget>&);

  ENGINE_MEMBER_ENUM(State, int, Normal, Highlighted, Pressed, Disabled)
  State state() const;

  bool isInteractable() const { return _isInteractable; }
  void setInteractable(bool isInteractable);
  bool canBeChosen() const { return isRunning() && _isInteractable; }

  // Under the pointer, or selected by keys or a controller.
  bool isHighlighted() const { return _isHighlighted; }
  bool isSelected() const { return _isSelected; }
  void setSelected(bool isSelected);  // by WidgetSelection

  // What keys and controllers do to the selected one.
  virtual void confirm() {}
  // Whether left and right change its value, instead of leading elsewhere.
  virtual bool isTurnable() const { return false; }
  virtual void turn(int) {}  // by -1 or 1
  virtual void endTurn() {}  // they were let go

  // Where a step leads; none: to the nearest widget that way.
  Widget* neighbour(Direction direction) const;
  void setNeighbour(Direction direction, Widget* widget);

 protected:
  void showPressed();  // for a moment

  void onPointerEnter(const PointerEvent&) override { refresh(); }
  void onPointerLeave(const PointerEvent&) override { refresh(); }
  void onEnabled() override;
  void onDisabled() override;

 private:
  void refresh();
  void endPressed() { _isShownPressed = false; }

  // Authored
  bool _isInteractable = true;
  Calls<> _onHighlight;
  Calls<> _onUnhighlight;
  Ref<Widget> _up, _down, _left, _right;

  // Running
  bool _isHighlighted = false;
  bool _isSelected = false;
  bool _isShownPressed = false;
};

}  // namespace engine
