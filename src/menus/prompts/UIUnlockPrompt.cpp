#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Widget.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemDefinition.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

constexpr int giftCount = 5;
constexpr auto giftEvent = "GiftGiverTrinketsUnlocked";  // and the number of the gift, from 1
constexpr auto lastGiftEvent = "GiftGiverFinalQuestComplete";

// Announces what has just been unlocked. A requested announcement shows at once, in the place of
// any other. Those that belong to a dialog wait for one another.
class UIUnlockPrompt final : public engine::Component {
 public:
  using Self = UIUnlockPrompt;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("clickAwayArea", &Self::_clickAwayArea)
        .required("confirmButton", &Self::_confirmButton)
        .required("textMesh", &Self::_textMesh)
        .required("textMeshScoreDisplay", &Self::_textMeshScoreDisplay)
        .required("rosette", &Self::_rosette)
        .required("relicImage", &Self::_relicImage)
        .required("scarabTextID", &Self::_scarabTextID)
        .required("potionTextID", &Self::_potionTextID)
        .required("chaosTextID", &Self::_chaosTextID)
        .required("bonusPropRareTextIDstart", &Self::_bonusPropRareTextIDstart)
        .required("bonusPropLegendaryTextIDstart", &Self::_bonusPropLegendaryTextIDstart)
        .required("bonusPropTextIDendArmor", &Self::_bonusPropTextIDendArmor)
        .required("bonusPropTextIDendWeapon", &Self::_bonusPropTextIDendWeapon)
        .required("bonusPropTextIDendSkill", &Self::_bonusPropTextIDendSkill)
        .required("bonusPropTextIDendAny", &Self::_bonusPropTextIDendAny)
        .required("relicTextIDstart", &Self::_relicTextIDstart)
        .required("relicTextIDend", &Self::_relicTextIDend)
        .required("giftGiverTrinkets", &Self::_giftGiverTrinkets)
        .field("onOpened", &Self::_onOpened)
        .method("confirmPressed", &Self::confirmPressed)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override {
    _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::exitComplete>(this));
    _clickAwayArea->setActive(false);
  }
  void onEnabled() override {
    _queuedDialogEvents.clear();
    _events.join<&Self::onUnlockPromptRequested>(E_UIEvent::UnlockPromptRequested, this);
    _events.join<&Self::onDialogEntryEvent>(E_GameEvent::EGE_DialogEntryEvent, this);
    _events.join<&Self::onStringTablesLoaded>(E_GameEvent::EGE_StringTablesLoaded, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override {
    // Whoever plays by keys sees what they would press.
    _confirmButton->setSelected(_isUp && !Control::isPointing());
    if (_isUp && Control::getActionStarted("PopUpConfirm")) confirmPressed();
  }

 private:
  void check(const engine::Value& where) const {
    if (_giftGiverTrinkets.size() != giftCount) where.fail("giftGiverTrinkets needs five of them");
  }

  // --- What has been unlocked

  void onUnlockPromptRequested(const UnlockPromptRequestedData& request) {
    _currentItemUnlockRequestData = request;
    // Remembered here and not with the text, which is also written anew when another player takes
    // over: that one has yet to be told.
    if (const Mode* mode = modeOf(request)) {
      (Profile::singleton()->*mode->remember)();
      DuskbannerStorage::saveProfile();
    }
    initializeText();
    openPrompt();
  }

  void onDialogEntryEvent(const DialogEntryEventData& event) {
    _currentDialogEntryEventData = event;
    if (!isUnlock(event.eventID)) return;
    unlockGift(event.eventID);
    if (_isPromptAlreadyOpen) return _queuedDialogEvents.push_back(event.eventID);
    initializeDialogEventText(event.eventID);
    openPrompt();
    _isPromptAlreadyOpen = true;
  }

  void onStringTablesLoaded() {
    const UnlockPromptRequestedData& request = _currentItemUnlockRequestData;
    if (request.bonusPropertyDefinition || request.relicDefinition || modeOf(request)) {
      initializeText();
    } else {
      initializeDialogEventText(_currentDialogEntryEventData.eventID);
    }
  }

  // --- Texts

  struct Mode {
    bool UnlockPromptRequestedData::* isUnlocked;
    const char* textId;
    void (Profile::*remember)();
  };
  static const Mode* modeOf(const UnlockPromptRequestedData& request) {
    using Request = UnlockPromptRequestedData;
    static constexpr Mode modes[] = {{&Request::modesUnlocked_Encore, "UNLOCK_MESSAGE_ENCORE_MODE",
                                      &Profile::setEncoreModeUnlockPromptAlreadyViewed},
                                     {&Request::heroUnlocked_Druid, "UNLOCK_MESSAGE_HERO_DRUID",
                                      &Profile::setHeroDruidUnockPromptAlreadyViewed},
                                     {&Request::modesUnlocked_Daily, "UNLOCK_MESSAGE_PUZZLE_MODE",
                                      &Profile::setDailyUnlockPromptAlreadyViewed},
                                     {&Request::modesUnlocked_Weekly, "UNLOCK_MESSAGE_WEEKLY_MODE",
                                      &Profile::setWeeklyUnockPromptAlreadyViewed}};
    const auto mode =
        std::ranges::find_if(modes, [&](const Mode& one) { return request.*one.isUnlocked; });
    return mode == std::end(modes) ? nullptr : mode;
  }

  void initializeText() {
    const UnlockPromptRequestedData& request = _currentItemUnlockRequestData;
    const bool isRelic = !modeOf(request) && !request.bonusPropertyDefinition;
    decorate(isRelic ? request.relicDefinition : nullptr);
    if (const Mode* mode = modeOf(request)) {
      _textMesh->setText(sceneText(mode->textId));
    } else if (request.bonusPropertyDefinition) {
      _textMesh->setText(textOf(*request.bonusPropertyDefinition));
    } else if (request.relicDefinition) {
      _textMesh->setText(textOf(*request.relicDefinition));
    }
    const int score = request.scoreToDisplay;
    _textMeshScoreDisplay->setText(
        score > 0 ? "<c=loot>" + StringProcessor::fill(sceneText("S_title_Profile_score"),
                                                       StringProcessor::grouped(score))
                  : "");
  }

  // A relic is shown itself. For all else there is a rosette.
  void decorate(const RelicDefinition* relic) {
    _rosette->setActive(!relic);
    _relicImage->object().parent()->setActive(relic);
    if (relic) _relicImage->setText(relic->largeIconString());
  }

  std::string textOf(const BonusProperty& property) const {
    const TextId* end = endOf(property.type);
    return sceneText(property.legendary ? _bonusPropLegendaryTextIDstart
                                        : _bonusPropRareTextIDstart) +
           "<br><br>" + property.getDescription(0, {}) + "<br><br>" + (end ? sceneText(*end) : "");
  }
  const TextId* endOf(E_BonusPropertyType type) const {
    switch (type) {
      case E_BonusPropertyType::EBPT_Any:
        return &_bonusPropTextIDendAny;
      case E_BonusPropertyType::EBPT_Armor:
        return &_bonusPropTextIDendArmor;
      case E_BonusPropertyType::EBPT_Weapon:
        return &_bonusPropTextIDendWeapon;
      case E_BonusPropertyType::EBPT_Ability:
        return &_bonusPropTextIDendSkill;
      default:
        return nullptr;
    }
  }

  std::string textOf(const RelicDefinition& relic) const {
    const std::string name = relic.iconString + " " + relic.playerFacingName();
    return StringProcessor::fill(sceneText(_relicTextIDstart), name) + "<br><br>" +
           relic.playerFacingDescription() + "<br><br>" + sceneText(_relicTextIDend);
  }

  // From 1; 0: the event is about something else.
  static int giftOf(const std::string& event) {
    for (int gift = 1; gift <= giftCount; ++gift) {
      if (event == giftEvent + std::to_string(gift)) return gift;
    }
    return 0;
  }
  const TextId* featureOf(const std::string& event) const {
    if (event == "ScarabUnlockedPromptTime") return &_scarabTextID;
    if (event == "PotionsUnlockedPromptTime") return &_potionTextID;
    return event == "ChaosUnlockedPromptTime" ? &_chaosTextID : nullptr;
  }
  bool isUnlock(const std::string& event) const {
    return featureOf(event) || giftOf(event) || event == lastGiftEvent;
  }

  static void unlockGift(const std::string& event) {
    Profile& profile = *Profile::singleton();
    if (event == lastGiftEvent) profile.unlockGiftGiverEliteFight();
    if (const int gift = giftOf(event)) profile.unlockGiftGiverWOWTrinkets(gift - 1);
  }

  void initializeDialogEventText(const std::string& event) {
    decorate(nullptr);
    if (const TextId* feature = featureOf(event)) {
      _textMesh->setText(sceneText(*feature));
    } else if (event == lastGiftEvent) {
      _textMesh->setText(sceneText("UNLOCK_MESSAGE_ELITE_GIFTGIVER"));
    } else if (const int gift = giftOf(event)) {
      _textMesh->setText(StringProcessor::fill(sceneText("UNLOCK_MESSAGE_WOW_TRINKET"),
                                               _giftGiverTrinkets[gift - 1]->playerFacingName()));
    }
    _textMeshScoreDisplay->setText("");
  }

  // --- Coming and going

  // Every opening is followed by one exit. A text that takes the place of another one opens
  // nothing.
  void openPrompt() {
    if (std::exchange(_isUp, true)) return;
    _entry.open(Menu::News);
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptOpened);
    Control::pushActionSet("PopupMenu");
    if (!_isLeaving) enter();
  }

  void enter() {
    _clickAwayArea->setActive(true);
    _panel->enter();
    _onOpened();
  }

  void confirmPressed() {
    if (!_isUp || _isLeaving || !_panel->isRevealed()) return;
    _isUp = false;
    _isLeaving = true;
    _panel->exit();
  }

  void exitComplete() {
    _isLeaving = false;
    const bool isComingBack = _isUp;
    _clickAwayArea->setActive(false);
    Control::removeActionSet("PopupMenu");
    if (!isComingBack) _entry.close();
    UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptClosed,
                                 static_cast<int>(_queuedDialogEvents.size()));
    _isPromptAlreadyOpen = false;
    if (isComingBack) return enter();
    if (_isUp || _queuedDialogEvents.empty()) return;
    initializeDialogEventText(_queuedDialogEvents.front());
    openPrompt();
    _queuedDialogEvents.erase(_queuedDialogEvents.begin());
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::SceneObject> _clickAwayArea;  // keeps the pointer from all behind the prompt
  engine::Ref<engine::Widget> _confirmButton;
  engine::Ref<engine::TextRenderer> _textMesh;
  engine::Ref<engine::TextRenderer> _textMeshScoreDisplay;
  engine::Ref<engine::SceneObject> _rosette;
  engine::Ref<engine::TextRenderer> _relicImage;  // within all that shows only with it
  TextId _scarabTextID, _potionTextID, _chaosTextID;
  TextId _bonusPropRareTextIDstart, _bonusPropLegendaryTextIDstart;
  TextId _bonusPropTextIDendArmor, _bonusPropTextIDendWeapon;
  TextId _bonusPropTextIDendSkill, _bonusPropTextIDendAny;
  TextId _relicTextIDstart;  // its "^" is the relic
  TextId _relicTextIDend;
  std::vector<const ItemDefinition*> _giftGiverTrinkets;
  engine::Calls<> _onOpened;

  // Running
  UnlockPromptRequestedData _currentItemUnlockRequestData;
  DialogEntryEventData _currentDialogEntryEventData;
  std::vector<std::string> _queuedDialogEvents;
  bool _isPromptAlreadyOpen = false;  // for a dialog
  bool _isUp = false;                 // or about to be, and not confirmed yet
  bool _isLeaving = false;
  OpenMenus::Entry _entry;
  Subscriptions _events;
};
const engine::Registered<UIUnlockPrompt> registered{"UIUnlockPrompt"};

}  // namespace
}  // namespace N_game
