#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/frame/PageScroll.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "hud/runmenus/UIModifierMenuEntry.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

constexpr auto modifiersPauseID = "ModifierMenu";
constexpr float behindSign = 10;  // units of the sheet that lie behind the menu's sign

// Lists all that changes this run: the rules of its kind, and the relics that are worn.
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
        .required("sheet", &Self::_sheet)
        .field("margin", &Self::_margin)
        .field("ruleEntryGap", &Self::_ruleEntryGap)
        .required("dailyRuleTitleID", &Self::_dailyRuleTitleID)
        .required("weeklyRuleTitleID", &Self::_weeklyRuleTitleID)
        .required("encoreRuleTitleID", &Self::_encoreRuleTitleID)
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
    using Self = UIModifiersMenu;
    _events.join<&Self::initializeText>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&Self::onLanded>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
    _events.join<&Self::onExitsRequested>(E_GameEvent::EGE_ExitsRequested, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    if (_menuOpen) scroll(time);
  }

 private:
  void initializeMenu() {
    if (_menuOpen || _panel->isRevealed() || !_panel->isFinishedAnimating()) return;
    if (isFindNear()) return;
    _entry.open(Menu::Rules);
    UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuOpenRequested);  // the pause steps aside
    SimulationTime::addTimeScaleModifier(modifiersPauseID, 0);
    _panel->enter();
    Control::pushActionSet("ModifierMenu");
    _menuMainPage->setPosition(engine::Vec3(0));
    initializeText();
    UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuOpened);
  }

  void setMenuOpen(bool isOpen) {
    _menuOpen = isOpen;
    if (isOpen) return UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuOpened);
    if (!_panel->isRevealed() || !_panel->isFinishedAnimating()) return;
    _panel->exit();
    Control::removeActionSet("ModifierMenu");
    _entry.close();
    UIEventDispatcher::fireEvent(E_UIEvent::ModifierMenuClosed);
  }

  void onEntered() { setMenuOpen(true); }
  void onLeft() { SimulationTime::removeTimeScaleModifier(modifiersPauseID); }

  // Over a won board a chest may open, whose offer takes the keys that would close this sheet.
  // Behind a pause the offer waits, and so it does for this sheet if the pause has opened it.
  bool isFindNear() const { return _hasLanded && !OpenMenus::isAny(Menu::Pause); }
  void onLanded() {
    _hasLanded = true;
    if (_menuOpen) setMenuOpen(false);
  }
  void onExitsRequested() { _hasLanded = false; }

  // --- The list

  void initializeText() {
    _shown = 0;
    const Profile& profile = *Profile::singleton();
    if (const RunDetails* run = profile.activeRunDetails()) {
      for (const std::string& rule : run->getModifierStringIds()) {
        if (!rule.empty()) show(titleOfRules(*run), rule);
      }
      if (run->type() == E_RunType::Normal) showRelics(*run);
    }
    for (std::size_t i = 0; i < _modifierEntries.size(); ++i) {
      _modifierEntries[i]->object().setActive(i < _shown);
    }
    _emptyMessageTextGO->object().setActive(_shown == 0);
    layOut();
  }

  std::string titleOfRules(const RunDetails& run) const {
    if (run.type() == E_RunType::DailyPuzzle) return sceneText(_dailyRuleTitleID);
    if (run.type() == E_RunType::WeeklyChallenge) return sceneText(_weeklyRuleTitleID);
    return run.encoreRank() > 0 ? sceneText(_encoreRuleTitleID) : "";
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
    engine::SceneObject& entry =
        engine::current().instantiate(*_ruleEntryPrefab, _menuMainPage.get());
    _modifierEntries.emplace_back(entry.get<UIModifierMenuEntry>());
  }

  // One below the other on a sheet that is as long as they need.
  void layOut() {
    float depth = _margin;
    const auto take = [&](engine::SceneObject& what, float height) {
      what.setPosition({0, -depth, 0});
      depth += height + _ruleEntryGap;
    };
    for (std::size_t i = 0; i < _shown; ++i) {
      take(_modifierEntries[i]->object(), _modifierEntries[i]->height());
    }
    if (_shown == 0) take(_emptyMessageTextGO->object(), _emptyMessageTextGO->measure().y);
    _length = depth - _ruleEntryGap + _margin;
    _sheet->setSize({_sheet->size().x, _length + behindSign});
    _sheet->object().setPosition({0, (behindSign - _length) / 2, 0});
  }

  // --- Scrolling

  void scroll(float time) {
    const engine::Camera* camera = engine::Camera::showing(*_menuMainPage);
    if (!camera) return;
    const float top = _menuMainPage->parent()->worldPosition().y;
    const float beyond = std::max(0.0f, _length - (top - camera->view().least.y));
    const float y = _menuMainPage->position().y + _scroll.read(time);
    _menuMainPage->setPosition({0, std::clamp(y, 0.0f, beyond), 0});
  }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  const engine::Template* _ruleEntryPrefab = nullptr;
  engine::Ref<engine::TextRenderer> _emptyMessageTextGO;
  engine::Ref<engine::SceneObject> _menuMainPage;  // hangs below the menu's sign
  engine::Ref<engine::SpriteRenderer> _sheet;
  PageScroll _scroll;
  float _margin = 0;        // above the first and below the last
  float _ruleEntryGap = 0;  // from one to the next
  TextId _dailyRuleTitleID;
  TextId _weeklyRuleTitleID;
  TextId _encoreRuleTitleID;

  // Running
  std::vector<engine::Ref<UIModifierMenuEntry>> _modifierEntries;  // made when they are needed
  std::size_t _shown = 0;                                          // of them
  float _length = 0;                                               // of the sheet in sight
  bool _menuOpen = false;
  bool _hasLanded = false;  // the board is won, and its doors aren't there yet
  OpenMenus::Entry _entry;
  Subscriptions _events;
};
const engine::Registered<UIModifiersMenu> registered{"UIModifiersMenu"};

}  // namespace
}  // namespace N_game
