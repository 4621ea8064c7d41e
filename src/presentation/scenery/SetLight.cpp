#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// The light of this land and act. It tints the pieces of the board's set.
class SetLight final : public engine::Component {
 public:
  static void describe(engine::Describe<SetLight>& type) {
    type.base<engine::Component>()
        .field("color", &SetLight::_color)
        .field("strength", &SetLight::_strength)
        .field("desaturation", &SetLight::_desaturation)
        .field("edge", &SetLight::_edge);
  }

  void fallOn(engine::SpriteRenderer& piece) const {
    piece.setReplaceColor(_color);
    piece.setReplacePercent(_strength);
    piece.setDesaturation(_desaturation);
    if (_edge.a > 0) lightEdgeOf(piece);
  }

 private:
  // The same shape in plain light, a little higher: it shows along the upper edges only.
  void lightEdgeOf(const engine::SpriteRenderer& piece) const {
    auto& edge = engine::SceneObject::make("Edge", &piece.object());
    edge.setPosition({0, edgeWidth, 0});
    auto& light = edge.add<engine::SpriteRenderer>();
    light.setPicture(piece.picture());
    light.setSortingLayer(piece.sortingLayer());
    light.setOrder(piece.order() - 1);
    light.setColor(_edge);
    light.setReplaceColor(_edge);
    light.setReplacePercent(1);
  }

  static constexpr float edgeWidth = 0.5f;  // units of light along the upper edge

  engine::Color _color;
  float _strength = 0;  // 1: nothing of its own colours is left
  float _desaturation = 0;
  engine::Color _edge{0, 0, 0, 0};  // of a light behind the set, so that it stands out in the haze
};

// A piece of the set. It takes its tint from the land where the board stands.
class StandsInSetLight final : public engine::Component {
 public:
  static void describe(engine::Describe<StandsInSetLight>& type) { type.base<engine::Component>(); }

 protected:
  void onStart() override {
    auto* piece = object().get<engine::SpriteRenderer>();
    for (const auto* light : engine::current().findAll<SetLight>()) light->fallOn(*piece);
  }
};

const engine::Registered<SetLight> registered{"SetLight"};
const engine::Registered<StandsInSetLight> registered{"StandsInSetLight"};

}  // namespace
}  // namespace N_game
