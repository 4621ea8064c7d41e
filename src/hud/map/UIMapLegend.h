#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// What the places on the map give: half of it on each side of the map, or in two rows below it
// where the window is narrow.
class UIMapLegend final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMapLegend>&);

  float height() const;   // of the map's view that it covers from below
  bool isBeside() const;  // or below

 protected:
  void onEnabled() override { layOut(); }
  void onLateFrame(float) override { layOut(); }

 private:
  engine::Vec2 viewSize() const;

  void layOut();

  // Authored
  engine::Ref<engine::SpriteRenderer> _board;
  std::vector<engine::Ref<engine::SceneObject>> _entries;

  // Running
  engine::Vec2 _laidOutFor{0};
};

}  // namespace N_game
