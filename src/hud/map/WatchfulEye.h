#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// The eyes of a boss, which are shut until the hero sets out for it. Then they open, blink now and
// then, and follow him.
class WatchfulEye final : public engine::Component {
 public:
  static void describe(engine::Describe<WatchfulEye>&);

  void watch(engine::SceneObject* somebody) { _watched = somebody; }  // none: it falls shut

 protected:
  void onFrame(float time) override;

 private:
  // Authored
  engine::Ref<engine::SpriteRenderer> _eyes;  // below this; their first frame is shut
  engine::Vec2 _reach{1};                     // how far they turn

  // Running
  engine::Ref<engine::SceneObject> _watched;
  float _openness = 0;
  float _awake = 0;  // seconds
};

}  // namespace N_game
