#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// Keeps its object at an edge or a corner of what its camera shows, whatever the window's shape. It
// moves after the camera has taken its size. If the camera travels, make the object its child.
class ScreenAnchor final : public Component {
 public:
  static void describe(Describe<ScreenAnchor>&);

 protected:
  void onStart() override { place(); }
  void onLateFrame(float) override { place(); }

 private:
  void place();

  Vec2 _edge{0};      // -1 is the left or lower edge, 0 the middle, 1 the right or upper edge
  Vec2 _offset{0};    // from there, in world units
  Vec2 _safeArea{0};  // the largest part of the view, about its middle, to keep to; 0: all of it
};

}  // namespace engine
