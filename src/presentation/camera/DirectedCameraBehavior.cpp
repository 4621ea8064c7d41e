#include "engine/objects/Component.h"

namespace N_game {
namespace {

// Marks a camera that clips lead: it does nothing by itself.
class DirectedCameraBehavior final : public engine::Component {
 public:
  static void describe(engine::Describe<DirectedCameraBehavior>& type) {
    type.base<engine::Component>();
  }
};
const engine::Registered<DirectedCameraBehavior> registered{"DirectedCameraBehavior"};

}  // namespace
}  // namespace N_game
