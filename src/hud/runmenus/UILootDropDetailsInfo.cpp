#include "hud/runmenus/UILootDropDetailsInfo.h"

#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemGain.h"
#include "hud/cards/SilentCopy.h"
#include "hud/frame/CardText.h"
#include "hud/frame/SkillCost.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<UILootDropDetailsInfo> registered{"UILootDropDetailsInfo"};

constexpr const char* coreStat = "<s=1.3>";
constexpr const char* plainText = "<s=.9>";
constexpr const char* smallText = "<s=.8>";
constexpr std::size_t mostExplained = 3;  // more would leave no room for the description
constexpr float newAbilityScale = 0.75f, heldAbilityScale = 0.6f;

std::string markOf(const Owned& owned) {
  return owned.hasLegendaryBonusProperty() ? "legendary" : "rare";
}

std::string marked(const Owned& owned, const std::string& extras) {
  if (extras.empty()) return "";
  const std::string mark = markOf(owned);
  return "\n" + (smallText + ("<quad=" + mark + "> <c=" + mark + "> ")) + extras + "</c></s>";
}

// What words in the description and the extras mean.
std::string explained(const std::string& text, const std::string& flavorText,
                      const std::string& extras, bool areExtrasOnHero = false) {
  std::vector<std::string> effects = effectsNamedIn(text, flavorText);
  for (const std::string& effect : effectsNamedIn(extras, "", areExtrasOnHero)) {
    if (std::ranges::count(effects, effect) == 0) effects.push_back(effect);
  }
  if (effects.empty()) return "";
  effects.resize(std::min(effects.size(), mostExplained));
  std::string notes;
  for (const std::string& effect : effects) notes += "\n" + withCues(effect, "cue");
  return "\n<s=.3> </s>" + (smallText + ("<c=dusk>" + notes)) + "</c></s>";
}

std::string difference(int figure, const std::string& less) {
  if (figure == 0) return "";
  const std::string number = std::to_string(figure);
  return figure > 0 ? " <s=1><c=better>(+" + number + ")</c></s>"
                    : " <s=1><c=worse>(" + StringProcessor::fill(less, number) + ")</c></s>";
}

// The figure that every piece of its kind has, so that two can be compared at a glance. Where a
// rule sets the hero's greatest health, no armor adds to it.
std::string coreStatOf(const ItemInstance& item, const ItemInstance* worn) {
  const bool isInVain =
      item.definition()->type == ItemDefinition::E_Type::Armor && RuleMan::isHeroHealthSet();
  const auto line = [&](const char* text, const char* icon, const std::string& less) {
    return coreStat + sceneText(text) + std::to_string(isInVain ? 0 : item.figure()) + icon +
           (worn && !isInVain ? difference(gainOver(item, worn), less) : "") + "</s>\n";
  };
  switch (item.definition()->type) {
    case ItemDefinition::E_Type::Armor:
      return line("s_gameui_equip_item_armor_health", "<q=health>",
                  sceneText("s_gameui_equip_item_armor_less"));
    case ItemDefinition::E_Type::Weapon:
      return line("s_gameui_equip_item_weapon_attack", "<q=attack>", "^");
    default:
      return "";
  }
}

}  // namespace

void UILootDropDetailsInfo::describe(engine::Describe<UILootDropDetailsInfo>& type) {
  using Self = UILootDropDetailsInfo;
  type.base<engine::Component>()
      .required("name", &Self::_name)
      .required("description", &Self::_description)
      .field("level", &Self::_level)
      .field("cost", &Self::_cost)
      .required("iconAnchorTransform", &Self::_iconAnchorTransform)
      .field("debugItem", &Self::_debugItem)
      .field("debugAbility", &Self::_debugAbility)
      .field("debugBonusProperties", &Self::_debugBonusProperties)
      .field("debugIsNewThing", &Self::_debugIsNewThing)
      .method("requestMagnify", &Self::requestMagnify)
      .method("DEBUGSetItemDrop", &Self::DEBUGSetItemDrop)
      .method("DEBUGSetAbilityDrop", &Self::DEBUGSetAbilityDrop);
}

void UILootDropDetailsInfo::initializeItem(std::shared_ptr<const ItemInstance> item, bool isNewItem,
                                           const ItemInstance* worn) {
  if (!item) return;
  _item = std::move(item);
  _ability = nullptr;
  const ItemDefinition& definition = *_item->definition();
  const bool isTrinket = definition.type == ItemDefinition::E_Type::Trinket;
  const bool isArmor = definition.type == ItemDefinition::E_Type::Armor;
  const std::string extras = _item->getBonusPropertyDescriptions();
  const std::string text = _item->getDescription();
  const bool isBetterCopy = worn && worn->definition() == &definition;
  const bool hasRoom = isNewItem || !isTrinket;  // cards of trinkets that the hero wears are small
  showName(definition.playerFacingName(), *_item, extras);
  showText(
      coreStatOf(*_item, worn), isBetterCopy ? withChanges(worn->getDescription(), text) : text,
      marked(*_item, extras) +
          (hasRoom ? explained(text, definition.playerFacingFlavorText(), extras, isArmor) : ""));
  if (_cost) _cost->setText("");
  showLevel(isTrinket ? nullptr : _item.get());
  showPicture(definition.makePicture(*_iconAnchorTransform),
              isNewItem ? definition.UIPrefabScaleNew : definition.UIPrefabScaleSlot);
}

void UILootDropDetailsInfo::initializeAbility(AbilityInstance& ability, bool isNewAbility,
                                              const AbilityInstance* held) {
  _ability = &ability;
  _item = nullptr;
  const Ability& definition = *ability.definition();
  const bool isEmpty = definition.isEmptySlot();
  const std::string extras = ability.getBonusPropertyDescriptions();
  const std::string text = isEmpty ? "" : ability.getDescription();
  const bool isBetterCopy = held && held->definition() == &definition;
  showName(definition.playerFacingName(), ability, extras);
  showText("", isBetterCopy ? withChanges(held->getDescription(), text) : text,
           marked(ability, extras) +
               explained(text, isEmpty ? "" : definition.playerFacingFlavorText(), extras));
  if (_cost) _cost->setText(isEmpty ? "" : costTextOf(ability));
  showLevel(isEmpty ? nullptr : &ability);
  const engine::Template* icon = definition.iconPrefab;
  showPicture(icon ? &engine::current().instantiate(*icon, &*_iconAnchorTransform) : nullptr,
              isNewAbility ? newAbilityScale : heldAbilityScale);
}

void UILootDropDetailsInfo::showText(const std::string& figure, const std::string& text,
                                     const std::string& more) {
  _description->setText(figure + plainText + withCues(text, "cue") + "</s>" + more);
}

void UILootDropDetailsInfo::showName(const std::string& name, const Owned& owned,
                                     const std::string& extras) {
  if (extras.empty()) return _name->setText(name);
  const std::string mark = markOf(owned);
  _name->setText("<quad=" + mark + "><c=" + mark + "> " + name + " <quad=" + mark + ">");
}

void UILootDropDetailsInfo::showLevel(const Owned* owned) {
  if (!_level) return;
  _level->setText(
      owned ? sceneText("s_gameui_levelprefix") + " " + std::to_string(owned->level() + 1) : "");
}

void UILootDropDetailsInfo::showPicture(engine::SceneObject* picture, float scale) {
  if (_picture) _picture->destroy();
  _picture = picture;
  if (!picture) return;
  picture->setPosition(engine::Vec3(0));
  picture->setScale({scale, scale, 1});
  const auto* card = _iconAnchorTransform->getInParents<engine::Drawable>();
  showOnPanel(*picture, card);
  for (auto* part : picture->getAllInChildren<engine::Drawable>(true)) {
    part->setOrder(part->order() + (card ? card->order() + 1 : 0));
  }
}

void UILootDropDetailsInfo::DEBUGSetItemDrop() {
  if (!_debugItem) return;
  initializeItem(std::make_shared<ItemInstance>(_debugItem, _debugBonusProperties, 0),
                 _debugIsNewThing);
}

void UILootDropDetailsInfo::DEBUGSetAbilityDrop() {
  if (!_debugAbility) return;
  _debugSkill = std::make_shared<HeroAbilityInstance>(_debugAbility, _debugBonusProperties, 0, -1);
  initializeAbility(*_debugSkill, _debugIsNewThing);
}

void UILootDropDetailsInfo::requestMagnify() {
  UIEventDispatcher::fireEvent(E_UIEvent::EquipmentMagnifyRequested,
                               EquipmentMagnifyData{_item, _ability});
}

}  // namespace N_game
