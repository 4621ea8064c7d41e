/*
 * Strikes the run's active relics off a list of required ones when it starts, and switches the
 * target off if any remain. This happens once, so relics gained later change nothing.
 */
#include "engine/objects/SceneObject.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

// Stands there only in runs that have all of its relics.
class GameObjectRequiresRelic final : public engine::Component {
 public:
  static void describe(engine::Describe<GameObjectRequiresRelic>& type) {
    type.base<engine::Component>()
        .required("target", &GameObjectRequiresRelic::_target)
        .required("requiredRelics", &GameObjectRequiresRelic::_requiredRelics);
  }

 protected:
  void onStart() override {
    // A copy, since the search below takes out what it finds.
    std::vector<const RelicDefinition*> missing = _requiredRelics;
    RelicDefinition::forEachActiveRelic([&](const RelicDefinition& relic) {
      const auto found = std::ranges::find(missing, &relic);
      if (found != missing.end()) missing.erase(found);
    });
    // The target is never switched on here; with nothing missing it keeps the state it had.
    if (!missing.empty()) _target->setActive(false);
  }

 private:
  engine::Ref<engine::SceneObject> _target;
  std::vector<const RelicDefinition*> _requiredRelics;
};
const engine::Registered<GameObjectRequiresRelic> registered{"GameObjectRequiresRelic"};

}  // namespace
}  // namespace N_game
