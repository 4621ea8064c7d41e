#include "engine/input/InputSource.h"

namespace engine {

bool InputSource::wasAnyKeyPressed() const {
  return std::any_of(std::begin(_keys), std::end(_keys), [](const Switch& k) { return k.pressed; });
}

void InputSource::forgetChanges() {
  for (Switch& key : _keys) key.pressed = key.released = false;
  for (Switch& button : _mouse) button.pressed = button.released = false;
  for (Pad& pad : _pads) pad.pressed = pad.released = 0;
  _wheel = 0;
  _typedText.clear();
}

}  // namespace engine
