#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

// Moves its object a little toward the pointer, as one leans over to see more. Made for cameras.
class PointerLean final : public Component {
 public:
  static void describe(Describe<PointerLean>&);

  void setAside(Vec2 aside) { _aside = aside; }  // from its own place, before it leans

 protected:
  void onStart() override { _home = object().position(); }
  void onFrame(float time) override;

 private:
  // Authored
  Vec2 _reach{2, 1};      // with the pointer at the window's edge
  float _seconds = 0.6f;  // until most of the way is done

  // Running
  Vec3 _home{0};
  Vec2 _aside{0};
  Vec2 _lean{0};
};

}  // namespace engine
