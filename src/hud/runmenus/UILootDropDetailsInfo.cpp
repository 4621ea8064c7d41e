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
#include "hud/frame/CardText.h"
#include "hud/frame/SkillCost.h"

namespace N_game {
namespace {

const engine::Registered<UILootDropDetailsInfo> registered{"UILootDropDetailsInfo"};

constexpr float newAbilityScale = 0.75f, heldAbilityScale = 0.6f;

std::string sceneText(const char* id) { return DKStringTable::getEntry(E_StringTable::Scene, id); }

std::string markOf(const Owned& owned) {
  return owned.hasLegendaryBonusProperty() ? "legendary" : "rare";
}

std::string marked(const Owned& owned, const std::string& extras) {
  if (extras.empty()) return "";
  const std::string mark = markOf(owned);
  return "\n<quad=" + mark + "> <c=" + mark + "> " + extras;
}

std::string together(const engine::Asset& find, bool isNew, bool hasRoom = true) {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero && hasRoom ? Ensemble::effectsOf(find, *hero, isNew) : "";
}

std::string difference(int figure) {
  if (figure == 0) return "";
  return figure > 0 ? "\n<s=0.7><c=better>(+" + std::to_string(figure) + ")</c></s>"
                    : "\n<s=0.7><c=worse>(" + std::to_string(figure) + ")</c></s>";
}

// So that two can be compared at a glance
std::string coreStatOf(const ItemInstance& item, const ItemInstance* worn) {
  const auto figure = [&](const char* text, const char* icon) {
    return sceneText(text) + std::to_string(item.figure()) + icon +
           (worn ? difference(item.figure() - worn->figure()) : "");
  };
  switch (item.definition()->type) {
    case ItemDefinition::E_Type::Armor:
      return figure("s_gameui_equip_item_armor_health", "<q=health>");
    case ItemDefinition::E_Type::Weapon:
      return figure("s_gameui_equip_item_weapon_attack", "<q=attack>");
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
      .field("note", &Self::_note)
      .field("textSize", &Self::_textSize)
      .field("noteSize", &Self::_noteSize)
      .field("isExplainedBeside", &Self::_isExplainedBeside)
      .field("iconBesideFigure", &Self::_iconBesideFigure)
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
  const bool isBetterCopy = worn && worn->definition() == &definition;
  const std::string text = _item->getDescription();
  showText(isBetterCopy ? withChanges(worn->getDescription(), text) : text, marked(*_item, extras));
  const bool hasRoom = isNewItem || !isTrinket;  // the small cards of trinkets don't tell again
  explainEffects(text, extras, definition.playerFacingFlavorText());
  showNote(together(definition, isNewItem, hasRoom));
  showFigure(coreStatOf(*_item, worn));
  showLevel(isTrinket ? nullptr : _item.get());
  showPicture(definition.makePicture(*_iconAnchorTransform),
              isNewItem ? definition.UIPrefabScaleNew : definition.UIPrefabScaleSlot);
  showPartners(isNewItem ? &definition : nullptr);
}

void UILootDropDetailsInfo::initializeAbility(AbilityInstance& ability, bool isNewAbility,
                                              const AbilityInstance* held) {
  _ability = &ability;
  _item = nullptr;
  const Ability& definition = *ability.definition();
  const std::string extras = ability.getBonusPropertyDescriptions();
  showName(definition.playerFacingName(), ability, extras);
  const bool isEmpty = definition.isEmptySlot();
  const std::string text = isEmpty ? "" : ability.getDescription();
  const bool isBetterCopy = held && held->definition() == &definition;
  showText(isBetterCopy ? withChanges(held->getDescription(), text) : text,
           marked(ability, extras));
  explainEffects(text, extras, isEmpty ? "" : definition.playerFacingFlavorText());
  showNote(isEmpty ? "" : together(definition, isNewAbility));
  showFigure(isEmpty ? "" : costTextOf(ability));
  showLevel(isEmpty || !ability.growsWithLevel() ? nullptr : &ability);
  const engine::Template* icon = definition.iconPrefab;
  showPicture(icon ? &engine::current().instantiate(*icon, &*_iconAnchorTransform) : nullptr,
              isNewAbility ? newAbilityScale : heldAbilityScale);
  showPartners(isNewAbility ? &definition : nullptr);
}

void UILootDropDetailsInfo::showText(const std::string& text, std::string extras) {
  while (extras.ends_with('\n')) extras.pop_back();
  _description->setText(withCues(text, "cue") + extras);
}

void UILootDropDetailsInfo::explainEffects(const std::string& text, const std::string& extras,
                                           const std::string& told) {
  _effects = effectsNamedIn(text, told);
  for (std::string& effect : effectsNamedIn(extras)) {
    const std::string sign = effect.substr(0, effect.find('>') + 1);
    const auto isSame = [&](const std::string& one) { return one.starts_with(sign); };
    if (std::ranges::none_of(_effects, isSame)) _effects.push_back(std::move(effect));
  }
}

// At the card's foot: what the effects in the text do, as many as there is room for, and what the
// find does with others.
void UILootDropDetailsInfo::showNote(const std::string& together) {
  if (!_note) return;
  _description->setSize(_textSize);
  std::string note = together.starts_with('\n') ? together.substr(1) : together;
  if (!_isExplainedBeside && !_effects.empty()) {
    note = _effects.front() + together;
    for (std::size_t i = 1; i < _effects.size(); ++i) {
      _note->setText(_effects[i] + "\n" + note);
      if (hasRoomForNote()) note = _note->text();
    }
  }
  _note->setText(note);
  makeRoomForNote();
}

bool UILootDropDetailsInfo::hasRoomForNote() const {
  constexpr float gap = 0.5f;
  const float room = _description->object().position().y - _note->object().position().y - gap;
  return _description->measure().y + _note->measure().y <= room;
}

// In languages with long words, first what the find does gets as small as the note, then the note
// gives way.
void UILootDropDetailsInfo::makeRoomForNote() {
  constexpr float step = 0.1f;
  if (_note->text().empty()) return;
  for (float size = _textSize; !hasRoomForNote() && size > _noteSize;) {
    _description->setSize(size = std::max(size - step, _noteSize));
  }
  if (hasRoomForNote()) return;
  _note->setText("");
  _description->setSize(_textSize);
}

// Beside the picture, which moves aside for it.
void UILootDropDetailsInfo::showFigure(const std::string& figure) {
  if (!_cost) return;
  _cost->setText(figure);
  if (!_iconPlace) _iconPlace = _iconAnchorTransform->position();
  const float aside = figure.empty() ? 0 : _iconBesideFigure;
  _iconAnchorTransform->setPosition(*_iconPlace + engine::Vec3(aside, 0, 0));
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

void UILootDropDetailsInfo::showPartners(const engine::Asset* find) {
  if (!_partners) return;
  const HeroState* hero = ObjectMan::getHeroState();
  std::string names;
  const bool tellsMore = find && hero && !Ensemble::effectsOf(*find, *hero, true).empty();
  if (find && hero && !tellsMore) names = Ensemble::carriedWith(*find, *hero);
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
