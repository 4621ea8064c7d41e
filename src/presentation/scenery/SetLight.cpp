#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// What colour the light of this land and act lays on the set that a board brings along.
class SetLight final : public engine::Component {
 public:
  static void describe(engine::Describe<SetLight>& type) {
    type.base<engine::Component>()
        .field("color", &SetLight::_color)
        .field("strength", &SetLight::_strength)
        .field("desaturation", &SetLight::_desaturation);
  }

  void fallOn(engine::SpriteRenderer& piece) const {
    piece.setReplaceColor(_color);
    piece.setReplacePercent(_strength);
    piece.setDesaturation(_desaturation);
  }

 private:
  engine::Color _color;
  float _strength = 0;  // 1: nothing of its own colours is left
  float _desaturation = 0;
};

// A piece of the set, which looks another wherever it is put up.
class StandsInSetLight final : public engine::Component {
 public:
  static void describe(engine::Describe<StandsInSetLight>& type) { type.base<engine::Component>(); }

 protected:
  void onStart() override {
    auto* piece = object().get<engine::SpriteRenderer>();
    for (const auto* light : engine::current().findAll<SetLight>()) light->fallOn(*piece);
  }
};

const engine::Registered<SetLight> light{"SetLight"};
const engine::Registered<StandsInSetLight> stands{"StandsInSetLight"};

}  // namespace
}  // namespace N_game
