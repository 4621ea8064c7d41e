#include "engine/objects/SceneObject.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

// For pictures of the game without explanations.
class DisableObjectWhenHoverTextDisabledHelper final : public engine::Component {
 protected:
  void onStart() override {
    if (GameParams::disableHoverText()) object().setActive(false);
  }
};
const engine::Registered<DisableObjectWhenHoverTextDisabledHelper> registered{
    "DisableObjectWhenHoverTextDisabledHelper"};

}  // namespace
}  // namespace N_game
