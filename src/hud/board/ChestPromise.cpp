#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/LootTableDefinition.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Stands beside "Skill + mana", at a door or on the map: where a rule puts trinkets or weapons into
// the chests there, it says so.
class ChestPromise final : public engine::Component {
 public:
  static void describe(engine::Describe<ChestPromise>& type) {
    type.base<engine::Component>()
        .required("node", &ChestPromise::_node)
        .required("trinkets", &ChestPromise::_trinkets)
        .field("weapons", &ChestPromise::_weapons);
  }

 protected:
  void onEnabled() override {
    _events.join<&ChestPromise::correct>(E_GameEvent::EGE_StringTablesLoaded, this);
    correct();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void correct() {
    const auto* loot = RuleMan::replacementFor(*_node, &NodeDefinitionOverrides::newLootTableDef);
    if (!loot || (*loot != _trinkets && *loot != _weapons)) return;
    const std::string weapon = DKStringTable::getEntry(E_StringTable::Scene, "s_map_gives_ruins");
    auto* text = object().get<engine::TextRenderer>();
    const std::string usual = text->text();
    text->setText((*loot == _trinkets ? "<q=items/biscuit-tin>" : giftIn(weapon)) +
                  usual.substr(giftIn(usual).size()));
  }

  // "Weapon" of "Weapon + $"
  static std::string giftIn(const std::string& promise) {
    return promise.substr(0, promise.find(" + "));
  }

  const NodeDefinition* _node = nullptr;
  const LootTableDefinition* _trinkets = nullptr;
  const LootTableDefinition* _weapons = nullptr;
  Subscriptions _events;
};
const engine::Registered<ChestPromise> registered{"ChestPromise"};

}  // namespace
}  // namespace N_game
