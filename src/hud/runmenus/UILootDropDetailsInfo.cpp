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
#include "heroes/items/ItemGain.h"
#include "hud/board/SilentCopy.h"
#include "hud/frame/CardText.h"
#include "hud/frame/SkillCost.h"

namespace N_game {
namespace {

const engine::Registered<UILootDropDetailsInfo> registered{"UILootDropDetailsInfo"};

constexpr float newAbilityScale = 0.75f, heldAbilityScale = 0.6f;

constexpr float footMargin = 3.4f;
constexpr float letterSizes[] = {1, 0.885f, 0.77f, 0.7f};  // the last one for long words
constexpr float leastWithNotes = letterSizes[2];
constexpr float aboveNote = 2.6f;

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
           (worn ? difference(gainOver(item, worn)) : "");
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
      .field("rule", &Self::_rule)
      .field("paper", &Self::_paper)
      .field("mark", &Self::_mark)
      .field("textSize", &Self::_textSize)
      .field("noteSize", &Self::_noteSize)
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
  explainEffects(text, definition.playerFacingFlavorText());
  explainMore(extras, definition.type == ItemDefinition::E_Type::Armor);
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
  explainEffects(text, isEmpty ? "" : definition.playerFacingFlavorText());
  explainMore(extras);
  showNote(isEmpty ? "" : together(definition, isNewAbility));
  showFigure(isEmpty ? "" : costTextOf(ability));
  showLevel(isEmpty || !ability.growsWithLevel() ? nullptr : &ability, momentOf(definition));
  const engine::Template* icon = definition.iconPrefab;
  showPicture(icon ? &engine::current().instantiate(*icon, &*_iconAnchorTransform) : nullptr,
              isNewAbility ? newAbilityScale : heldAbilityScale);
  showPartners(isNewAbility ? &definition : nullptr);
}

void UILootDropDetailsInfo::showText(const std::string& text, std::string extras) {
  while (extras.ends_with('\n')) extras.pop_back();
  _description->setText(withCues(text, "cue") + extras);
}

void UILootDropDetailsInfo::explainEffects(const std::string& text, const std::string& told) {
  _notes = effectsNamedIn(text, told);
  for (std::string& note : _notes) note = withCues(note, "cue");
}

// What armor adds lies on whoever wears it.
void UILootDropDetailsInfo::explainMore(const std::string& text, bool isOnHero) {
  for (const std::string& effect : effectsNamedIn(text, "", isOnHero)) {
    const std::string note = withCues(effect, "cue");
    const std::string start = note.substr(0, note.find('>', note.find("<q=")) + 1);
    const auto isSame = [&](const std::string& one) { return one.starts_with(start); };
    if (std::ranges::none_of(_notes, isSame)) _notes.push_back(note);
  }
}

void UILootDropDetailsInfo::showNote(const std::string& together) {
  ++_changes;
  if (!_note) return;
  explainMore(together);
  if (!together.empty()) _notes.insert(_notes.begin(), together.substr(together.front() == '\n'));
  fit({this}, _height, _height);
}

void UILootDropDetailsInfo::writeNote() {
  std::string text;
  for (const std::string& note : _notes) text += (text.empty() ? "" : "\n") + note;
  _note->setText(text);
}

// --- Its room

void UILootDropDetailsInfo::fit(const Row& cards, float least, float most) {
  for (auto* card : cards) card->writeNote();
  const auto heightIn = [&](float size) {
    float height = least;
    for (auto* card : cards) height = std::max(height, card->heightIn(size * card->_textSize));
    return height;
  };
  for (const float size : letterSizes) {
    const float height = heightIn(size);
    if (height > most) continue;
    for (auto* card : cards) card->setHeight(height);
    return;
  }
  for (auto* card : cards) card->leaveOutNotes(most);
}

// How high the card has to be for letters of this size.
float UILootDropDetailsInfo::heightIn(float textSize) {
  constexpr float tooHigh = 1000;
  _description->setSize(textSize);
  _note->setSize(textSize * _noteSize);
  if (_description->shownSize() < textSize * 0.999f) return tooHigh;  // for a long word
  const float head = top - _description->object().position().y;
  const float note = _note->text().empty() ? 0 : _note->measure().y + aboveNote;
  return head + _description->measure().y + note + footMargin;
}

void UILootDropDetailsInfo::leaveOutNotes(float most) {
  while (heightIn(_textSize * leastWithNotes) > most && !_notes.empty()) {
    _notes.pop_back();
    writeNote();
  }
  setHeight(most);
}

void UILootDropDetailsInfo::setHeight(float height) {
  _height = height;
  const auto stretch = [&](engine::SpriteRenderer& sprite, float more) {
    sprite.setSize({sprite.size().x, height + more});
    sprite.object().setPosition({0, top - height / 2, 0});
  };
  stretch(*_paper, 0);
  stretch(*_mark, 3);
  const auto hang = [&](engine::SceneObject& object, float y) {
    object.setPosition({object.position().x, top - height + y, 0});
  };
  hang(_note->object(), footMargin);
  hang(_partners->object(), -3);
  hang(*_rule, footMargin + _note->measure().y + aboveNote / 2);
  _rule->setActive(!_note->text().empty());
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

void UILootDropDetailsInfo::showLevel(const Owned* owned, const std::string& moment) {
  if (!_level) return;
  std::string text =
      owned ? sceneText("s_gameui_levelprefix") + " " + std::to_string(owned->level() + 1) : "";
  if (!moment.empty()) text += (text.empty() ? "" : " · ") + moment;
  _level->setText(text);
}

void UILootDropDetailsInfo::showPicture(engine::SceneObject* picture, float scale) {
  if (_picture) _picture->destroy();
  _picture = picture;
  if (!picture) return;
  picture->setPosition(engine::Vec3(0));
  picture->setScale({scale, scale, 1});
  const engine::Drawable* card =
      _paper ? &*_paper : _iconAnchorTransform->getInParents<engine::Drawable>();
  showOnPanel(*picture, card);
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
