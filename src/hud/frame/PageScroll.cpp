#include "hud/frame/PageScroll.h"

#include "app/input/Control.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

engine::Vec2 heldPlace() {
  const engine::InputSource& input = engine::services().input;
  return input.touches().empty() ? input.mousePosition() : input.touches().front().position;
}

}  // namespace

void PageScroll::describe(engine::Describe<PageScroll>& type) {
  type.required("dragArea", &PageScroll::_dragArea)
      .field("scrollSpeed", &PageScroll::_scrollSpeed)
      .field("scrollSpeedMousewheel", &PageScroll::_scrollSpeedMousewheel);
}

// A finger or the mouse that drags decides over stick and wheel.
float PageScroll::read(float time) {
  const engine::Camera* camera = engine::Camera::showing(_dragArea->object());
  if (_dragArea->isHeld() && camera) {
    const engine::Vec2 pointer = heldPlace();
    const engine::Vec2 last = std::exchange(_lastPointer, pointer).value_or(pointer);
    const float way = camera->toWorld(pointer).y - camera->toWorld(last).y;
    _isDragging |= way != 0;
    return way;
  }
  _lastPointer.reset();
  _isDragging = false;
  const float stick = Control::get2DAction("MenuNavigate").y;
  if (stick != 0) return -stick * _scrollSpeed * time;
  return -Control::get1DAction("MapMouseScroll") * _scrollSpeedMousewheel;
}

}  // namespace N_game
