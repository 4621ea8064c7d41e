// What hero select tells about the run that would begin now.
#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemDefinition.h"
#include "heroes/items/ItemInstance.h"
#include "hud/cards/SilentCopy.h"
#include "hud/frame/SkillCost.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// The first skill, which the seed decides, and what it and the weapon do.
class UICharacterSelectSkillHelper final : public engine::Component {
 public:
  using Self = UICharacterSelectSkillHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("nameLabel", &Self::_nameLabel)
        .required("meaningLabel", &Self::_meaningLabel)
        .required("weaponLabel", &Self::_weaponLabel)
        .required("iconRoot", &Self::_iconRoot);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onRunDetailsUpdated>(E_GameEvent::EGE_RunDetailsUpdated, this);
    _events.join<&Self::refreshSkill>(E_GameEvent::EGE_StringTablesLoaded, this);
    refreshSkill();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onRunDetailsUpdated(const RunDetailsUpdatedData& update) {
    _latestRunDetails = update.details;
    refreshSkill();
  }

  void refreshSkill() {
    const StartingHeroLoadout loadout =
        _latestRunDetails ? _latestRunDetails->startingHeroLoadout() : StartingHeroLoadout{};
    const Ability* skill = loadout.ability1;
    _nameLabel->setText(skill ? skill->playerFacingName() : "");
    _meaningLabel->setText(meaningOf(skill));
    _weaponLabel->setText(meaningOf(loadout.weapon, loadout.weaponLevel));
    for (engine::SceneObject* old : _iconRoot->children()) old->destroyNow();
    if (skill && skill->iconPrefab) {
      showOnPanel(engine::current().instantiate(*skill->iconPrefab, &*_iconRoot));
    }
  }

  static std::string meaningOf(const Ability* skill) {
    if (!skill) return "";
    const std::string moment = momentOf(*skill);
    return (moment.empty() ? "" : "<c=lamp>" + StringProcessor::withColon(moment) + "</c> ") +
           AbilityInstance(skill, {}, 0, 0).getDescription();
  }
  static std::string meaningOf(const ItemDefinition* weapon, int level) {
    if (!weapon) return "";
    return "<c=lamp>" + StringProcessor::withColon(weapon->playerFacingName()) + "</c> " +
           ItemInstance(weapon, {}, level).getDescription();
  }

  // Authored
  engine::Ref<engine::TextRenderer> _nameLabel, _meaningLabel, _weaponLabel;
  engine::Ref<engine::SceneObject> _iconRoot;

  // Running
  std::shared_ptr<const RunDetails> _latestRunDetails;
  Subscriptions _events;
};
const engine::Registered<UICharacterSelectSkillHelper> registered{"UICharacterSelectSkillHelper"};

struct CharacterSelectRelicStatTransform {
  static void describe(engine::Describe<CharacterSelectRelicStatTransform>& type) {
    using Self = CharacterSelectRelicStatTransform;
    type.required("relicDef", &Self::relicDef)
        .required("amountToAdd", &Self::amountToAdd)
        .field("multiplyInsteadOfAdd", &Self::multiplyInsteadOfAdd);
  }

  int applyTo(int value) const {
    return multiplyInsteadOfAdd ? value * amountToAdd : value + amountToAdd;
  }

  const RelicDefinition* relicDef = nullptr;
  int amountToAdd = 0;
  bool multiplyInsteadOfAdd = false;
};

// One of the figures that a hero begins with, as the worn relics have it.
class UICharacterSelectStartingStatStringHelper final : public engine::Component {
 public:
  using Self = UICharacterSelectStartingStatStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("textMesh", &Self::_textMesh)
        .required("defaultValue", &Self::_defaultValue)
        .field("relicStatTransforms", &Self::_relicStatTransforms)
        .field("changedColor", &Self::_changedColor);
  }

 protected:
  void onCreated() override {
    _originalText = _textMesh->text();
    _originalColor = _textMesh->color();
  }
  void onEnabled() override {
    _events.join<&Self::onRelicActivated>(E_UIEvent::RelicActivationUpdated, this);
    onRelicActivated();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onRelicActivated() {
    int value = _defaultValue;
    RelicDefinition::forEachActiveRelic([&](const RelicDefinition& relic) {
      for (const CharacterSelectRelicStatTransform& transform : _relicStatTransforms) {
        if (transform.relicDef == &relic) value = transform.applyTo(value);
      }
    });
    _textMesh->setText(StringProcessor::fill(_originalText, std::to_string(value)));
    _textMesh->setColor(value == _defaultValue ? _originalColor : _changedColor);
  }

  // Authored
  engine::Ref<engine::TextRenderer> _textMesh;  // its "^" is the figure
  int _defaultValue = 0;                        // without a relic
  std::vector<CharacterSelectRelicStatTransform> _relicStatTransforms;
  engine::Color _changedColor{1};  // by a relic

  // Running
  std::string _originalText;
  engine::Color _originalColor;
  Subscriptions _events;
};
const engine::Registered<UICharacterSelectStartingStatStringHelper> registered{
    "UICharacterSelectStartingStatStringHelper"};

ENGINE_ENUM(E_StringReplaceType, int, StartingTrinket, ActiveRelics)

// Names the trinket kept from the last run, or shows the relics that are worn.
class UICharacterSelectStringReplaceHelper final : public engine::Component {
 public:
  using Self = UICharacterSelectStringReplaceHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("type", &Self::_type)
        .required("textMesh", &Self::_textMesh)
        .field("optionalPrefixString", &Self::_optionalPrefixString)
        .field("noneStringID", &Self::_noneStringID);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    if (_type == E_StringReplaceType::ActiveRelics) {
      _events.join<&Self::refresh>(E_UIEvent::RelicActivationUpdated, this);
      _events.join<&Self::refresh>(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete, this);
      _events.join<&Self::refresh>(E_UIEvent::CharacterSelectMenuEnterRequested, this);
    }
    refresh();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    _textMesh->setText(_type == E_StringReplaceType::ActiveRelics ? relicText() : trinketText());
  }

  std::string trinketText() const {
    const ItemDefinition* trinket = Profile::singleton()->endOfRunTrinket();
    return trinket ? trinket->playerFacingName() : optionalText(_noneStringID);
  }

  std::string relicText() const {
    std::string text = optionalText(_optionalPrefixString);
    RelicDefinition::forEachActiveRelic(
        [&](const RelicDefinition& relic) { text += relic.iconString; });
    return text.empty() ? "<s=.7>" + optionalText(_noneStringID) : text;
  }

  static std::string optionalText(const std::string& id) { return id.empty() ? "" : sceneText(id); }

  // Authored
  E_StringReplaceType _type = E_StringReplaceType::StartingTrinket;
  engine::Ref<engine::TextRenderer> _textMesh;
  TextId _optionalPrefixString;
  TextId _noneStringID;

  Subscriptions _events;
};
const engine::Registered<UICharacterSelectStringReplaceHelper> registered{
    "UICharacterSelectStringReplaceHelper"};

}  // namespace
}  // namespace N_game
