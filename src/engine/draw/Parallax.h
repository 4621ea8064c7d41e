#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {

// Lets its object lie deeper in the scene: it follows the main camera by a part of its way from the
// scene's middle. At 0 it stands still, at 1 it is as far off as the sky; below 0 it is in front.
class Parallax final : public Component {
 public:
  static void describe(Describe<Parallax>&);

 protected:
  void onStart() override { _home = object().position(); }
  void onLateFrame(float) override;

 private:
  float _depth = 0;
  Vec3 _home{0};
};

}  // namespace engine
