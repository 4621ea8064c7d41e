#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/frame/BigUI.h"
#include "hud/frame/PageScroll.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "hud/runmenus/UIModifierMenuEntry.h"
#include "physics/world/SimulationTime.h"
#include "run/challenges/ChallengeMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

constexpr auto modifiersPauseID = "ModifierMenu";

// Lists all that changes this run: the rules of its kind, the relics that are worn, and what has
// been asked of the hero.
class UIModifiersMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UIModifiersMenu>& type) {
    using Self = UIModifiersMenu;
    type.base<engine::Component>()
        .required("panel", &Self::_panel)
        .required("ruleEntryPrefab", &Self::_ruleEntryPrefab)
        .required("emptyMessageTextGO", &Self::_emptyMessageTextGO)
        .required("menuMainPage", &Self::_menuMainPage)
        .required("scroll", &Self::_scroll)
        .field("firstRuleEntryPos", &Self::_firstRuleEntryPos)
        .field("ruleEntryOffset", &Self::_ruleEntryOffset)
        .required("dailyRuleTitleID", &Self::_dailyRuleTitleID)
        .required("weeklyRuleTitleID", &Self::_weeklyRuleTitleID)
        .required("encoreRuleTitleID", &Self::_encoreRuleTitleID)
        .required("challengeTitleID", &Self::_challengeTitleID)
        .field("startingYOffset", &Self::_startingYOffset)
        .field("yScrollLimit", &Self::_yScrollLimit)
        .method("initializeMenu", &Self::initializeMenu)
        .method("setMenuOpen", &Self::setMenuOpen);
  }

 protected:
  void onCreated() override {
    using Self = UIModifiersMenu;
    _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onEntered>(this));
    _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::onLeft>(this));
  }
  void onEnabled() override {
    _events.join<&UIModifiersMenu::initializeText>(E_GameEvent::EGE_StringTablesLoaded, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    if (_menuOpen) scroll(time);
  }

 private:
  void initializeMenu() {
    if (_menuOpen || _panel->isRevealed() || !_panel->isFinishedAnimating()) return;
    SimulationTime::addTimeScaleModifier(modifiersPauseID, 0);
    _panel->enter();
    Control::pushActionSet("ModifierMenu");
    setPageY(_startingYOffset);
    initializeText();
    UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuOpened);
  }

  void setMenuOpen(bool isOpen) {
    _menuOpen = isOpen;
    if (isOpen) return UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuOpened);
    if (!_panel->isRevealed() || !_panel->isFinishedAnimating()) return;
    _panel->exit();
    Control::removeActionSet("ModifierMenu");
    UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuClosed);
  }

  void onEntered() { setMenuOpen(true); }
  void onLeft() { SimulationTime::removeTimeScaleModifier(modifiersPauseID); }

  // --- The list

  void initializeText() {
    _shown = 0;
    const Profile& profile = *Profile::singleton();
    if (const RunDetails* run = profile.activeRunDetails()) {
      std::string title = titleOfRules(*run);  // stands once, above the first
      for (const std::string& rule : run->getModifierStringIds()) {
        if (!rule.empty()) show(std::exchange(title, {}), rule);
      }
      if (run->type() == E_RunType::Normal) showRelics(*run);
    }
    for (const auto& challenge : ChallengeMan::singleton()->challengeInstances()) {
      show(textOf(_challengeTitleID), challenge->playerFacingText());
    }
    for (std::size_t i = 0; i < _modifierEntries.size(); ++i) {
      _modifierEntries[i]->object().setActive(i < _shown);
    }
    _emptyMessageTextGO->setActive(_shown == 0);
  }

  static std::string textOf(const TextId& id) {
    return DKStringTable::getEntry(E_StringTable::Scene, id);
  }

  std::string titleOfRules(const RunDetails& run) const {
    if (run.type() == E_RunType::DailyPuzzle) return textOf(_dailyRuleTitleID);
    if (run.type() == E_RunType::WeeklyChallenge) return textOf(_weeklyRuleTitleID);
    return run.encoreRank() > 0 ? textOf(_encoreRuleTitleID) : "";
  }

  void showRelics(const RunDetails& run) {
    RelicDefinition::forEachActiveRelic([&](const RelicDefinition& relic) {
      if (relic.isLeftOutOf(run.hero(), run.encoreRank())) return;
      show(relic.iconString + " " + relic.playerFacingName(), relic.playerFacingDescription());
    });
  }

  void show(const std::string& title, const std::string& description) {
    if (_shown == _modifierEntries.size()) addNewEntry();
    _modifierEntries[_shown++]->setText(title, description);
  }

  void addNewEntry() {
    const auto index = static_cast<float>(_modifierEntries.size());
    engine::SceneObject& entry =
        engine::current().instantiate(*_ruleEntryPrefab, _menuMainPage.get());
    entry.setPosition(_firstRuleEntryPos + engine::Vec3(0, index * _ruleEntryOffset, 0));
    _modifierEntries.emplace_back(entry.get<UIModifierMenuEntry>());
  }

  // --- Scrolling

  void scroll(float time) {
    const float y = _menuMainPage->position().y + _scroll.read(time);
    setPageY(std::clamp(y, _startingYOffset, std::max(_startingYOffset, lowestEnd())));
  }

  float lowestEnd() const {
    const int beyond = static_cast<int>(_shown) - (needsBigUI() ? 2 : 4);
    return _yScrollLimit - static_cast<float>(std::max(0, beyond)) * _ruleEntryOffset;
  }
  void setPageY(float y) {
    const engine::Vec3 place = _menuMainPage->position();
    _menuMainPage->setPosition({place.x, y, place.z});
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  const engine::Template* _ruleEntryPrefab = nullptr;
  engine::Ref<engine::SceneObject> _emptyMessageTextGO;
  engine::Ref<engine::SceneObject> _menuMainPage;
  PageScroll _scroll;
  engine::Vec3 _firstRuleEntryPos{0};
  float _ruleEntryOffset = -12;  // from one to the next
  TextId _dailyRuleTitleID;
  TextId _weeklyRuleTitleID;
  TextId _encoreRuleTitleID;
  TextId _challengeTitleID;
  float _startingYOffset = 0;  // of the page, with its upper end in sight
  float _yScrollLimit = 0;     // with its lower end in sight, if it had few entries

  // Running
  std::vector<engine::Ref<UIModifierMenuEntry>> _modifierEntries;  // made when they are needed
  std::size_t _shown = 0;                                          // of them
  bool _menuOpen = false;
  Subscriptions _events;
};
const engine::Registered<UIModifiersMenu> registeredModifiers{"UIModifiersMenu"};

}  // namespace
}  // namespace N_game
