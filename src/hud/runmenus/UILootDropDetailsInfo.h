#pragma once

#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {

class AbilityInstance;

struct EquipmentMagnifyData {
  std::shared_ptr<const ItemInstance> item;  // one of the two
  engine::Ref<AbilityInstance> ability;
};

// The card of a find: its name, picture, level, figures and extras. All menus show finds on it, so
// that the same figure always stands in the same place.
class UILootDropDetailsInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UILootDropDetailsInfo>&);

  // Beside what is worn, the card says how much better or worse its figure is.
  void initializeItem(std::shared_ptr<const ItemInstance> item, bool isNewItem,
                      const ItemInstance* worn = nullptr);
  // Beside the same skill of a lower level, it says what gets better.
  void initializeAbility(AbilityInstance& ability, bool isNewAbility,
                         const AbilityInstance* held = nullptr);
  void requestMagnify();

  // What the scene names, to look at it.
  void DEBUGSetItemDrop();
  void DEBUGSetAbilityDrop();

 private:
  void showText(const std::string& figure, const std::string& text, const std::string& more);
  void showName(const std::string& name, const Owned& owned, const std::string& extras);
  void showLevel(const Owned* owned);  // none: it has no level
  void showPicture(engine::SceneObject* picture, float scale);

  // Authored
  engine::Ref<engine::TextRenderer> _name;
  engine::Ref<engine::TextRenderer> _description;
  engine::Ref<engine::TextRenderer> _level;
  engine::Ref<engine::TextRenderer> _cost;  // of a skill
  engine::Ref<engine::SceneObject> _iconAnchorTransform;
  const ItemDefinition* _debugItem = nullptr;
  const Ability* _debugAbility = nullptr;
  Owned::BonusProperties _debugBonusProperties;
  bool _debugIsNewThing = false;

  // Running
  std::shared_ptr<const ItemInstance> _item;
  engine::Ref<AbilityInstance> _ability;
  std::shared_ptr<AbilityInstance> _debugSkill;  // nobody else has it
  engine::Ref<engine::SceneObject> _picture;
};

}  // namespace N_game
