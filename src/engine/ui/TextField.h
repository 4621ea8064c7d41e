#pragma once

#include "engine/ui/HeldStick.h"
#include "engine/ui/Widget.h"

namespace engine {

class TextRenderer;

// A line that the player writes in. Pressed, it takes the keyboard until Enter, Escape or a press
// elsewhere; what is typed meanwhile goes into it. Menus must ignore their keys until then.
class TextField final : public Widget {
 public:
  TextField() { _backspace.tickDelay = 0.05f; }
  static void describe(Describe<TextField>&);

  const std::string& text() const { return _text; }
  void setText(const std::string& text);  // tells nobody

  bool isEditing() const { return _isEditing; }
  void activate();
  void deactivate();
  void selectAll();  // while editing: what is typed next replaces it

  void confirm() override { activate(); }

 protected:
  void onFrame(float time) override;
  void onDisabled() override;
  void onPointerClick(const PointerEvent&) override { activate(); }

 private:
  void takeTyped();
  void erase(float time);
  bool isLeft() const;
  void show();

  // Authored
  Ref<TextRenderer> _label;      // shows it as it stands, without tags
  Ref<SceneObject> _emptyLabel;  // seen while there is nothing else
  int _longest = 24;             // letters
  Calls<> _onChange;
  Calls<> _onEndEdit;

  // Running
  std::string _text;
  bool _isEditing = false;
  bool _isFresh = false;  // the key that began it is none of the text
  bool _isSelected = false;
  HeldStick _backspace;
};

}  // namespace engine
