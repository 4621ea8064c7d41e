#include "engine/ui/Widget.h"

namespace engine {

void Widget::describe(Describe<Widget>& type) {
  type.base<PointerTarget>()
      .field("interactable", &Widget::_isInteractable)
      .field("onHighlight", &Widget::_onHighlight)
      .field("onUnhighlight", &Widget::_onUnhighlight)
      .field("up", &Widget::_up)
      .field("down", &Widget::_down)
      .field("left", &Widget::_left)
      .field("right", &Widget::_right)
      .method("setInteractable", &Widget::setInteractable);
}

Widget::State Widget::state() const {
  if (!_isInteractable) return State::Disabled;
  if (isHeld() || _isShownPressed) return State::Pressed;
  return _isHighlighted ? State::Highlighted : State::Normal;
}

void Widget::setInteractable(bool isInteractable) {
  _isInteractable = isInteractable;
  refresh();
}

void Widget::setSelected(bool isSelected) {
  _isSelected = isSelected;
  refresh();
}

void Widget::refresh() {
  const bool isHighlighted = canBeChosen() && (isUnderPointer() || _isSelected);
  if (isHighlighted == std::exchange(_isHighlighted, isHighlighted)) return;
  if (isHighlighted) return _onHighlight();
  _onUnhighlight();
}

void Widget::showPressed() {
  _isShownPressed = true;
  callLater(0.1f, Delegate<>::to<&Widget::endPressed>(this));
}

void Widget::onEnabled() {
  PointerTarget::onEnabled();
  refresh();
}

// A menu that closes disables its widgets at once, but is seen a little longer. The one that closed
// it goes on looking pressed.
void Widget::onDisabled() {
  PointerTarget::onDisabled();
  if (!object().isActiveInScene()) _isShownPressed = false;
  refresh();
}

Widget* Widget::neighbour(Direction direction) const {
  const Ref<Widget>* all[] = {&_up, &_down, &_left, &_right};
  return all[static_cast<int>(direction)]->get();
}

void Widget::setNeighbour(Direction direction, Widget* widget) {
  Ref<Widget>* const all[] = {&_up, &_down, &_left, &_right};
  *all[static_cast<int>(direction)] = widget;
}

}  // namespace engine
