#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace N_game {
namespace {

// Begins with any of its sprite's pictures, so that many of a kind don't look the same.
class SVGFrameRandomizer final : public engine::Component {
 protected:
  void onStart() override { Randomize(); }

 private:
  void Randomize() {
    auto* sprite = object().get<engine::SpriteRenderer>();
    if (sprite) sprite->setFrame(engine::services().random.range(0, sprite->frameCount()));
  }
};
const engine::Registered<SVGFrameRandomizer> registered{"SVGFrameRandomizer"};

}  // namespace
}  // namespace N_game
