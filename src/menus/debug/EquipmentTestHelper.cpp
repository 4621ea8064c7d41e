#include "menus/debug/EquipmentTestHelper.h"

#include "app/events/GameEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "board/ObjectMan.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "run/definitions/GameDefinition.h"

namespace N_game {
namespace {

const engine::Registered<EquipmentTestHelper> registered{"EquipmentTestHelper"};

// The next that fits, round and round; -1: none does.
template <class T, class Fits>
int indexOfNext(const std::vector<const T*>& all, int from, int direction, const Fits& fits) {
  const int count = static_cast<int>(all.size());
  if (from < 0 && direction < 0) from = 0;
  for (int i = 1; i <= count; ++i) {
    const int index = ((from + i * direction) % count + count) % count;
    if (fits(*all[index])) return index;
  }
  return -1;
}

}  // namespace

void EquipmentTestHelper::describe(engine::Describe<EquipmentTestHelper>& type) {
  type.base<engine::Component>()
      .required("gameDefinition", &EquipmentTestHelper::_gameDefinition)
      .required("overview", &EquipmentTestHelper::_overview);
}

void EquipmentTestHelper::onFrame(float) {
  if (!_menuOpen || !ObjectMan::getHeroState()) return;
  using engine::Key;
  using enum E_BonusPropertyType;
  const auto isPressed = [](Key key) { return engine::services().input.wasPressed(key); };
  if (isPressed(Key::Q)) equipNextArmor();
  if (isPressed(Key::W)) applyBonusProperty(EBPT_Armor, 0);
  if (isPressed(Key::A)) equipNextWeapon();
  if (isPressed(Key::S)) applyBonusProperty(EBPT_Weapon, 0);
  if (isPressed(Key::R)) equipNextSkill(0);
  if (isPressed(Key::T)) applyBonusProperty(EBPT_Ability, 0);
  if (isPressed(Key::F)) equipNextSkill(1);
  if (isPressed(Key::G)) applyBonusProperty(EBPT_Ability, 1);
  if (isPressed(Key::Z)) cycleTrinket(-1);
  if (isPressed(Key::X)) cycleTrinket(1);
  if (isPressed(Key::Space)) equipSelectedTrinket();
}

// --- What the hero has on

void EquipmentTestHelper::equipNextItem(ItemDefinition::E_Type type, Slot& slot) {
  const E_Hero hero = ObjectMan::getHeroState()->getType();
  const int next =
      indexOfNext(_gameDefinition->itemDefinitions, slot.index, 1, [&](const ItemDefinition& item) {
        return item.type == type && item.heroType == hero && item.assetIndex > 0;
      });
  if (next < 0) return;
  slot.index = next;
  equipAgain(slot);
}

void EquipmentTestHelper::equipAgain(const Slot& slot) const {
  equipItem(std::make_shared<ItemInstance>(_gameDefinition->itemDefinitions[slot.index],
                                           slot.bonusProperties,
                                           ObjectMan::getHeroState()->level()));
}

void EquipmentTestHelper::equipItem(const std::shared_ptr<ItemInstance>& item) const {
  HeroState& hero = *ObjectMan::getHeroState();
  hero.setItem(item, false, -1);
  if (item->definition()->type != ItemDefinition::E_Type::Trinket) {
    if (HeroModel* model = ObjectMan::getHeroModel()) hero.initializeHeroModel(*model);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{item});
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEBUG_EquipmentUpdated);
  refresh();
}

void EquipmentTestHelper::equipNextSkill(int slotIndex) {
  const E_Hero hero = ObjectMan::getHeroState()->getType();
  Slot& slot = _skills[slotIndex];
  const int next = indexOfNext(
      _gameDefinition->abilities, slot.index, 1,
      [&](const Ability& skill) { return skill.heroType == hero && skill.assetIndex > 0; });
  if (next < 0) return;
  slot.index = next;
  equipSkill(slotIndex);
}

void EquipmentTestHelper::equipSkill(int slotIndex) const {
  HeroState& hero = *ObjectMan::getHeroState();
  const Slot& slot = _skills[slotIndex];
  const auto skill = std::make_shared<HeroAbilityInstance>(
      _gameDefinition->abilities[slot.index], slot.bonusProperties, hero.level(), slotIndex);
  hero.setAbility(slotIndex, skill);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilitySlotted,
                                 AbilitySlottedData{skill.get(), slotIndex});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEBUG_EquipmentUpdated);
  refresh();
}

// A bonus property belongs to a piece of gear or a skill. If there is none yet, the hero gets one.
void EquipmentTestHelper::applyBonusProperty(E_BonusPropertyType type, int skillSlot) {
  const bool isForSkill = type == E_BonusPropertyType::EBPT_Ability;
  const bool isForArmor = type == E_BonusPropertyType::EBPT_Armor;
  Slot& slot = isForSkill ? _skills[skillSlot] : isForArmor ? _armor : _weapon;
  if (slot.index < 0) {
    if (isForSkill) {
      equipNextSkill(skillSlot);
    } else if (isForArmor) {
      equipNextArmor();
    } else {
      equipNextWeapon();
    }
  }
  if (slot.index < 0) return;
  const Ability* skill = isForSkill ? _gameDefinition->abilities[slot.index] : nullptr;
  const int next = indexOfNext(
      _gameDefinition->bonusProperties, slot.bonusPropertyIndex, 1,
      [&](const BonusProperty& extra) {
        const bool isOfType = extra.type == E_BonusPropertyType::EBPT_Any || extra.type == type;
        const bool isForThis = !isForSkill || !extra.abilityFilter || extra.abilityFilter == skill;
        return !extra.excludeFromPool && isOfType && isForThis;
      });
  if (next < 0) return;
  slot.bonusPropertyIndex = next;
  slot.bonusProperties = {_gameDefinition->bonusProperties[next]};
  if (isForSkill) return equipSkill(skillSlot);
  equipAgain(slot);
}

// --- Trinkets

void EquipmentTestHelper::cycleTrinket(int direction) {
  const int next = indexOfNext(
      _gameDefinition->itemDefinitions, _indexOfLastHighlightedTrinket, direction > 0 ? 1 : -1,
      [](const ItemDefinition& item) { return item.type == ItemDefinition::E_Type::Trinket; });
  if (next >= 0) _indexOfLastHighlightedTrinket = next;
  refresh();
}

void EquipmentTestHelper::equipSelectedTrinket() {
  if (_indexOfLastHighlightedTrinket < 0) return;
  equipItem(std::make_shared<ItemInstance>(
      _gameDefinition->itemDefinitions[_indexOfLastHighlightedTrinket], Owned::BonusProperties(),
      0));
}

void EquipmentTestHelper::refresh() const {
  const auto line = [](const char* keys, const auto& all, int index, const Slot* slot) {
    std::string text = std::string(keys) + ": ";
    if (index >= 0) text += all[index]->playerFacingName();
    if (slot && !slot->bonusProperties.empty()) {
      text += " + " +
              DKStringTable::getEntry(E_StringTable::Game, slot->bonusProperties.front()->name());
    }
    return text + "\n";
  };
  const auto& items = _gameDefinition->itemDefinitions;
  const auto& skills = _gameDefinition->abilities;
  _overview->setText(line("Q W armour", items, _armor.index, &_armor) +
                     line("A S weapon", items, _weapon.index, &_weapon) +
                     line("R T skill 1", skills, _skills[0].index, &_skills[0]) +
                     line("F G skill 2", skills, _skills[1].index, &_skills[1]) +
                     line("Z X Space trinket", items, _indexOfLastHighlightedTrinket, nullptr));
}

}  // namespace N_game
