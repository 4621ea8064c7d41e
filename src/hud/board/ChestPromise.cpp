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
// the chests there, or takes the heart jars away, it says so.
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
    auto* text = object().get<engine::TextRenderer>();
    const std::string gift = giftIn(text->text());
    std::string extra = text->text().substr(gift.size());
    const float hearts = RuleMan::product(&RuleDefinition::globalHealingPotPointsMultiplier);
    if (hearts == 0 && extra.ends_with("<q=health>")) extra.clear();
    text->setText(giftByRule().value_or(gift) + extra);
  }

  std::optional<std::string> giftByRule() const {
    const auto* loot = RuleMan::replacementFor(*_node, &NodeDefinitionOverrides::newLootTableDef);
    if (loot && *loot == _trinkets) return "<q=items/biscuit-tin>";
    if (!loot || *loot != _weapons) return std::nullopt;
    return giftIn(sceneText("s_map_gives_ruins"));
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
