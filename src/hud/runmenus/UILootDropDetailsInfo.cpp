#include "hud/runmenus/UILootDropDetailsInfo.h"

#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/Ensemble.h"
#include "hud/board/SilentCopy.h"
#include "hud/frame/SkillCost.h"

namespace N_game {
namespace {

const engine::Registered<UILootDropDetailsInfo> registered{"UILootDropDetailsInfo"};

constexpr const char* coreStat = "<s=1.3>";
constexpr float newAbilityScale = 0.75f, heldAbilityScale = 0.6f;

std::string sceneText(const char* id) { return DKStringTable::getEntry(E_StringTable::Scene, id); }

std::string markOf(const Owned& owned) {
  return owned.hasLegendaryBonusProperty() ? "legendary" : "rare";
}

std::string marked(const Owned& owned, const std::string& extras) {
  if (extras.empty()) return "";
  const std::string mark = markOf(owned);
  return "<quad=" + mark + "> <c=" + mark + "> " + extras;
}

// What a word in the description means. The small cards of trinkets that one has don't tell again.
std::string explained(const std::string& meaning, bool hasRoom = true) {
  return meaning.empty() || !hasRoom ? "" : "\n<c=dusk>" + meaning + "</c>";
}

std::string together(const engine::Asset& find, bool isNew, bool hasRoom = true) {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero && hasRoom ? Ensemble::effectsOf(find, *hero, isNew) : "";
}

std::string difference(int figure) {
  if (figure == 0) return "";
  return figure > 0 ? " <c=better>(+" + std::to_string(figure) + ")</c>"
                    : " <c=worse>(" + std::to_string(figure) + ")</c>";
}

// The figure that every piece of its kind has, so that two can be compared at a glance.
std::string coreStatOf(const ItemInstance& item, const ItemInstance* worn) {
  const auto line = [&](const char* text, Stat::E_Type stat, const char* icon) {
    const auto figureOf = [&](const ItemInstance& one) {
      const int change = static_cast<int>(one.getStatModification(stat));
      return stat == Stat::E_Type::AttackPower ? std::max(0, change) : change;
    };
    return coreStat + sceneText(text) + std::to_string(figureOf(item)) + icon +
           (worn ? difference(figureOf(item) - figureOf(*worn)) : "") + "</s>\n";
  };
  switch (item.definition()->type) {
    case ItemDefinition::E_Type::Armor:
      return line("s_gameui_equip_item_armor_health", Stat::E_Type::MaxHealth, "<q=health>");
    case ItemDefinition::E_Type::Weapon:
      return line("s_gameui_equip_item_weapon_attack", Stat::E_Type::AttackPower, "<q=attack>");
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
      .field("textSize", &Self::_textSize)
      .field("largestTextSize", &Self::_largestTextSize)
      .field("flavorText", &Self::_flavorText)
      .field("level", &Self::_level)
      .field("cost", &Self::_cost)
      .field("partners", &Self::_partners)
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
  const std::string extras = _item->getBonusPropertyDescriptions();
  showName(definition.playerFacingName(), *_item, extras);
  showText(coreStatOf(*_item, worn) + _item->getDescription() +
           explained(definition.playerFacingFlavorText(), isNewItem || !isTrinket) +
           together(definition, isNewItem, isNewItem || !isTrinket) + "\n" +
           marked(*_item, extras));
  if (_flavorText) _flavorText->setText(definition.playerFacingFlavorText());
  if (_cost) _cost->setText("");
  showLevel(isTrinket ? nullptr : _item.get());
  showPicture(definition.makePicture(*_iconAnchorTransform),
              isNewItem ? definition.UIPrefabScaleNew : definition.UIPrefabScaleSlot);
  showPartners(isNewItem ? &definition : nullptr);
}

void UILootDropDetailsInfo::initializeAbility(AbilityInstance& ability, bool isNewAbility) {
  _ability = &ability;
  _item = nullptr;
  const Ability& definition = *ability.definition();
  const std::string extras = ability.getBonusPropertyDescriptions();
  showName(definition.playerFacingName(), ability, extras);
  const std::string text = ability.definition()->isEmptySlot() ? "" : ability.getDescription();
  const std::string meaning = explained(definition.playerFacingFlavorText());
  showText((text.empty() ? "" : text + meaning + together(definition, isNewAbility) + "\n") +
           marked(ability, extras));
  if (_flavorText) _flavorText->setText(definition.playerFacingFlavorText());
  if (_cost) _cost->setText(ability.definition()->isEmptySlot() ? "" : costTextOf(ability));
  showLevel(ability.definition()->isEmptySlot() ? nullptr : &ability);
  const engine::Template* icon = definition.iconPrefab;
  showPicture(icon ? &engine::current().instantiate(*icon, &*_iconAnchorTransform) : nullptr,
              isNewAbility ? newAbilityScale : heldAbilityScale);
  showPartners(isNewAbility ? &definition : nullptr);
}

// Few words fill the card with larger letters.
void UILootDropDetailsInfo::showText(std::string text) {
  while (text.ends_with('\n')) text.pop_back();
  _description->setText(std::move(text));
  if (_largestTextSize <= 0) return;
  _description->setSize(_largestTextSize);
  const float fitting = _description->shownSize();
  const float air = fitting < _largestTextSize ? 0.92f : 1;
  _description->setSize(std::max(_textSize, fitting * air));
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
  showOnPanel(*picture);
  const auto* card = _iconAnchorTransform->getInParents<engine::Drawable>();
  for (auto* part : picture->getAllInChildren<engine::Drawable>(true)) {
    part->setOrder(part->order() + (card ? card->order() + 1 : 0));
  }
}

// What the hero carries is lit.
void UILootDropDetailsInfo::showPartners(const engine::Asset* find) {
  if (!_partners) return;
  const HeroState* hero = ObjectMan::getHeroState();
  std::string names;
  if (find && hero) {
    for (const auto& [name, isCarried] : Ensemble::partnersOf(*find, *hero)) {
      if (!names.empty()) names += ", ";
      names += isCarried ? "<c=lamp>" + name + "</c>" : name;
    }
  }
  _partners->object().setActive(!names.empty());
  _partners->setText(StringProcessor::fill(sceneText("s_gameui_find_partners"), names));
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
