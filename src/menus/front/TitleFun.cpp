#include "engine/objects/Component.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

// Sets how the world of the board behaves, from the title on.
class TitleFun final : public engine::Component {
 public:
  static void describe(engine::Describe<TitleFun>& type) {
    type.base<engine::Component>().required("simDefinition", &TitleFun::_simDefinition);
  }

 protected:
  void onCreated() override { SimParams::setDefinition(_simDefinition); }

 private:
  const SimDefinition* _simDefinition = nullptr;
};
const engine::Registered<TitleFun> registered{"TitleFun"};

}  // namespace
}  // namespace N_game
