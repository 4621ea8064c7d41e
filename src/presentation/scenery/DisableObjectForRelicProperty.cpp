#include "board/finale/FinalePlatform.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// A part of the finale's platform that is hidden when the rules allow no loot there.
class DisableObjectForRelicProperty final : public engine::Component {
 public:
  static void describe(engine::Describe<DisableObjectForRelicProperty>& type) {
    type.base<engine::Component>()
        .field("finalePlatformIndex", &DisableObjectForRelicProperty::_finalePlatformIndex)
        .check<&DisableObjectForRelicProperty::check>();
  }

 protected:
  void onStart() override {
    if (_finalePlatformIndex < 0) return;
    if (!FinalePlatform::isLootAllowedAt(_finalePlatformIndex)) object().setActive(false);
  }

 private:
  void check(const engine::Value& where) const {
    if (_finalePlatformIndex >= -1 && _finalePlatformIndex < FinalePlatform::PLATFORM_COUNT) return;
    where.fail("there is no such platform");
  }

  int _finalePlatformIndex = -1;  // none
};
const engine::Registered<DisableObjectForRelicProperty> registered{"DisableObjectForRelicProperty"};

}  // namespace
}  // namespace N_game
