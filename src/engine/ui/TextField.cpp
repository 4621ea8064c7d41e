#include "engine/ui/TextField.h"

#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/text/Letters.h"
#include "engine/text/TextRenderer.h"

namespace engine {
namespace {

const Registered<TextField> registered{"TextField"};

bool isControl(char byte) { return static_cast<unsigned char>(byte) < ' ' || byte == '\x7f'; }

void cutLastLetter(std::string& text) {
  const auto isFollowing = [](char byte) { return (byte & 0xC0) == 0x80; };
  while (!text.empty() && isFollowing(text.back())) text.pop_back();
  if (!text.empty()) text.pop_back();
}

}  // namespace

void TextField::describe(Describe<TextField>& type) {
  type.base<Widget>()
      .required("label", &TextField::_label)
      .field("emptyLabel", &TextField::_emptyLabel)
      .field("longest", &TextField::_longest)
      .field("onChange", &TextField::_onChange)
      .field("onEndEdit", &TextField::_onEndEdit)
      .method("activate", &TextField::activate)
      .method("deactivate", &TextField::deactivate);
}

void TextField::setText(const std::string& text) {
  _isSelected = false;
  _text = text;
  std::erase_if(_text, isControl);
  while (std::ssize(readUtf8(_text)) > _longest) cutLastLetter(_text);
  show();
}

void TextField::activate() {
  if (_isEditing || !canBeChosen()) return;
  _isEditing = _isFresh = true;
  services().input.expectText(true);
  show();
}

void TextField::deactivate() {
  if (!std::exchange(_isEditing, false)) return;
  _isSelected = false;
  services().input.expectText(false);
  show();
  _onEndEdit();
}

void TextField::selectAll() {
  _isSelected = _isEditing && !_text.empty();
  show();
}

void TextField::onDisabled() {
  Widget::onDisabled();
  deactivate();
}

void TextField::onFrame(float time) {
  if (!_isEditing || std::exchange(_isFresh, false)) return;
  const std::string before = _text;
  takeTyped();
  erase(time);
  if (_text != before) _onChange();
  if (isLeft()) deactivate();
}

void TextField::takeTyped() {
  const std::string& typed = services().input.typedText();
  if (!typed.empty()) setText(_isSelected ? typed : _text + typed);
}

void TextField::erase(float time) {
  const InputSource& hands = services().input;
  const bool isHeld = hands.isHeld(Key::Backspace) || hands.wasPressed(Key::Backspace);
  if (!_backspace.step(isHeld, time)) return;
  if (_isSelected) return setText("");
  cutLastLetter(_text);
  show();
}

bool TextField::isLeft() const {
  const InputSource& hands = services().input;
  const bool isPressed = hands.wasPressed(MouseButton::Left) ||
                         std::ranges::any_of(hands.touches(), [](const auto& touch) {
                           return touch.phase == Touch::Phase::Began;
                         });
  return hands.wasPressed(Key::Enter) || hands.wasPressed(Key::Escape) ||
         (isPressed && !isUnderPointer());
}

void TextField::show() {
  _label->setPlain(true);
  _label->setText(_isEditing ? _text + "|" : _text);
  Color color = _label->color();
  color.a = _isSelected ? 0.45f : 1;
  _label->setColor(color);
  if (_emptyLabel) _emptyLabel->setActive(_text.empty() && !_isEditing);
}

}  // namespace engine
