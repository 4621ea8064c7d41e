#pragma once

#include "engine/ui/PointerTarget.h"

namespace N_game {

// How the player moves a page that is longer than its place: by stick, wheel or dragging.
class PageScroll {
 public:
  static void describe(engine::Describe<PageScroll>&);

  float read(float time);  // how far up the page goes in this frame
  bool isDragging() const { return _isDragging; }

 private:
  // Authored
  engine::Ref<engine::PointerTarget> _dragArea;
  float _scrollSpeed = 60;  // a second
  float _scrollSpeedMousewheel = 8;

  // Running
  std::optional<engine::Vec2> _lastPointer;  // while it is held
  bool _isDragging = false;
};

}  // namespace N_game
