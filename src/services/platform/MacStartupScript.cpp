#include "engine/objects/Component.h"

namespace N_platform {
namespace {

// Stands in a first scene for a Mac, which needs nothing done.
class MacStartupScript final : public engine::Component {
 public:
  static void describe(engine::Describe<MacStartupScript>& type) { type.base<engine::Component>(); }
};
const engine::Registered<MacStartupScript> registered{"MacStartupScript"};

}  // namespace
}  // namespace N_platform
