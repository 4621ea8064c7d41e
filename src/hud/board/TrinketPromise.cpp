#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/LootTableDefinition.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Stands beside "Weapon + $", at a door or on the map: where a rule puts trinkets into the chests
// there, it says so.
class TrinketPromise final : public engine::Component {
 public:
  static void describe(engine::Describe<TrinketPromise>& type) {
    type.base<engine::Component>()
        .required("node", &TrinketPromise::_node)
        .required("trinkets", &TrinketPromise::_trinkets);
  }

 protected:
  void onEnabled() override {
    _events.join<&TrinketPromise::correct>(E_GameEvent::EGE_StringTablesLoaded, this);
    correct();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void correct() {
    const auto* loot = RuleMan::replacementFor(*_node, &NodeDefinitionOverrides::newLootTableDef);
    if (!loot || *loot != _trinkets) return;
    auto* text = object().get<engine::TextRenderer>();
    const std::string usual = text->text();
    const std::size_t extra = usual.find(" + ");
    text->setText("<q=items/biscuit-tin>" +
                  (extra == std::string::npos ? "" : usual.substr(extra)));
  }

  const NodeDefinition* _node = nullptr;
  const LootTableDefinition* _trinkets = nullptr;
  Subscriptions _events;
};
const engine::Registered<TrinketPromise> registered{"TrinketPromise"};

}  // namespace
}  // namespace N_game
