#pragma once

#include <optional>

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// The boss at the road's end, or the hill that it stands on. On a wide map both stay in sight all
// the way, beside the light, and the boss grows as the hero comes nearer.
class WaitingBoss final : public engine::Component {
 public:
  static void describe(engine::Describe<WaitingBoss>&);

  void waitAt(float aside, int world);  // from the map's middle

 protected:
  void onCreated() override;
  void onLateFrame(float time) override;

 private:
  // Authored
  float _aboveEdge = 23;  // of the view, at least
  float _aboveHome = 4;   // its door
  float _scaleAside = 1;
  engine::Vec2 _placeAside{0};  // where several stand there
  float _farScale = 0.8f;       // of that, where the road begins
  float _farAway = 130;
  engine::Ref<engine::SpriteRenderer> _ground;  // a frame a world

  // Running
  engine::Vec3 _home{0};
  engine::Vec3 _homeScale{1};
  std::optional<float> _aside;
};

}  // namespace N_game
