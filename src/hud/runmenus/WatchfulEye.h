#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// Sleeps until somebody sets out for it; then it opens, blinks now and then, and follows them.
class WatchfulEye final : public engine::Component {
 public:
  static void describe(engine::Describe<WatchfulEye>&);

  void watch(engine::SceneObject* somebody) { _watched = somebody; }  // none: it falls shut

 protected:
  void onFrame(float time) override;

 private:
  // Authored
  engine::Ref<engine::SpriteRenderer> _lid;  // its first frame is shut, its last wide open
  engine::Ref<engine::SceneObject> _pupil;
  engine::Vec2 _reach{1};  // of the pupil, from the eye's middle

  // Running
  engine::Ref<engine::SceneObject> _watched;
  float _openness = 0;
  float _awake = 0;  // seconds
};

}  // namespace N_game
