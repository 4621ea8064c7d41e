#include "engine/data/Describe.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// The board has a ceiling only where a rule asks for it.
class CeilingHider final : public engine::Component {
 public:
  static void describe(engine::Describe<CeilingHider>& type) {
    type.base<engine::Component>().required("target", &CeilingHider::_target);
  }

 protected:
  void onCreated() override {
    if (!RuleMan::any(&RuleDefinition::shouldUnhideCeiling)) _target->setActive(false);
  }

 private:
  engine::Ref<engine::SceneObject> _target;
};
const engine::Registered<CeilingHider> registered{"CeilingHider"};

}  // namespace
}  // namespace N_game
