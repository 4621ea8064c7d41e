#include "engine/ui/Toggle.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"

namespace engine {

static const Registered<Toggle> registered{"Toggle"};

void Toggle::describe(Describe<Toggle>& type) {
  type.base<Widget>()
      .required("mark", &Toggle::_mark)
      .required("onPicture", &Toggle::_onPicture)
      .required("offPicture", &Toggle::_offPicture)
      .field("isOn", &Toggle::_isOn)
      .field("onChange", &Toggle::_onChange)
      .method("flip", &Toggle::flip);
}

void Toggle::show(bool isOn) {
  _isOn = isOn;
  _mark->setPicture(isOn ? _onPicture : _offPicture);
}

void Toggle::flip() {
  if (!canBeChosen()) return;
  showPressed();
  show(!_isOn);
  _onChange(_isOn);
}

}  // namespace engine
