#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/input/PageDrag.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/HeldStick.h"
#include "engine/ui/Widget.h"
#include "hud/frame/CardText.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/runsetup/UIRelicGridMenuEntry.h"
#include "presentation/sound/AudioMan.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

struct GridRow {
  static void describe(engine::Describe<GridRow>& type) {
    type.required("rowEntries", &GridRow::rowEntries);
  }

  std::vector<engine::Ref<UIRelicGridMenuEntry>> rowEntries;  // left to right
};

// The cabinet of relics, before a run: what each does, how the locked ones are earned, and which
// the hero wears.
class UIRelicGridMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicGridMenu>&);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;

 private:
  void onActiveDeviceChanged() {  // the button may name a key
    if (_menuOpen) setDetailsDisplay(current());
  }
  void openMenu();
  void closeMenu();
  void onOpenMenuComplete();
  void onCloseMenuComplete();
  void startTutorial() const;
  static bool isCovered() { return OpenMenus::isAny(Menu::Gear | Menu::Talk); }
  bool isListening() const { return _menuOpen && !isCovered(); }

  void followStick(float time);
  void step(engine::Direction direction);
  void setCurrentSelectionFromPress(int flatIndex);  // from 1, as one reads
  void peekAt(int flatIndex);                        // while the mouse rests there
  void endPeek();
  static bool isPointerHeld();
  struct Place {
    int row = 0, column = 0;
  };
  std::optional<Place> placeOf(int flatIndex) const;
  void setIndexOfCurrentEntry(int row, int column);
  void showEntry(int row, int column);
  void confirmCurrentEntry();
  UIRelicGridMenuEntry& current() const {
    return *_menuEntries[_indexOfCurrentRow].rowEntries[_indexOfCurrentEntryInRow];
  }

  void setDetailsDisplay(const UIRelicGridMenuEntry& entry) const;
  void setEquipButtonState(bool isEquipped) const;
  void check(const engine::Value& where) const;

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  std::vector<GridRow> _menuEntries;  // top to bottom
  engine::Ref<engine::SceneObject> _clickAwayArea;
  engine::Ref<engine::TextRenderer> _relicImage;
  engine::Ref<engine::Animator> _relicImageGlow;
  engine::Ref<engine::TextRenderer> _relicName;
  engine::Ref<engine::TextRenderer> _relicDescription;
  engine::Ref<engine::TextRenderer> _relicSetName;
  std::vector<TextId> _relicSetIDs;                             // by E_RelicPool
  std::vector<engine::Ref<engine::SceneObject>> _heroStickers;  // by E_Hero: who has mastered it
  engine::Ref<engine::Widget> _equipButton;
  engine::Ref<engine::TextRenderer> _equipButtonText;
  const engine::SoundClip* _equipSound = nullptr;
  const engine::SoundClip* _unequipSound = nullptr;
  const engine::SoundClip* _browseSound = nullptr;
  engine::HeldStick _stick;

  // Running
  int _indexOfCurrentRow = 0;
  int _indexOfCurrentEntryInRow = 0;
  std::optional<engine::Direction> _heldDirection;
  bool _menuOpen = false;
  OpenMenus::Entry _entry;
};
const engine::Registered<UIRelicGridMenu> registered{"UIRelicGridMenu"};

void UIRelicGridMenu::describe(engine::Describe<UIRelicGridMenu>& type) {
  using Self = UIRelicGridMenu;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("menuEntries", &Self::_menuEntries)
      .required("clickAwayArea", &Self::_clickAwayArea)
      .required("relicImage", &Self::_relicImage)
      .required("relicImageGlow", &Self::_relicImageGlow)
      .required("relicName", &Self::_relicName)
      .required("relicDescription", &Self::_relicDescription)
      .required("relicSetName", &Self::_relicSetName)
      .required("relicSetIDs", &Self::_relicSetIDs)
      .required("heroStickers", &Self::_heroStickers)
      .required("equipButton", &Self::_equipButton)
      .required("equipButtonText", &Self::_equipButtonText)
      .field("equipSound", &Self::_equipSound)
      .field("unequipSound", &Self::_unequipSound)
      .field("browseSound", &Self::_browseSound)
      .field("stick", &Self::_stick)
      .method("openMenu", &Self::openMenu)
      .method("closeMenu", &Self::closeMenu)
      .method("confirmCurrentEntry", &Self::confirmCurrentEntry)
      .method("setCurrentSelectionFromPress", &Self::setCurrentSelectionFromPress)
      .method("peekAt", &Self::peekAt)
      .method("endPeek", &Self::endPeek)
      .check<&Self::check>();
}

// A step that ends where it began would put the relic on or off, again and again while it is held.
void UIRelicGridMenu::check(const engine::Value& where) const {
  if (_menuEntries.size() < 2) where.fail("the grid needs two rows");
  for (const GridRow& row : _menuEntries) {
    if (row.rowEntries.size() < 2) where.fail("a row needs two relics");
  }
  if (std::ssize(_relicSetIDs) != static_cast<int>(E_RelicPool::Update4_Encore) + 1)
    where.fail("each set has a name");
}

void UIRelicGridMenu::onCreated() {
  using Self = UIRelicGridMenu;
  _panel->enterCompletedListeners().add(engine::Delegate<>::to<&Self::onOpenMenuComplete>(this));
  _panel->exitCompletedListeners().add(engine::Delegate<>::to<&Self::onCloseMenuComplete>(this));
}

void UIRelicGridMenu::onEnabled() {
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&UIRelicGridMenu::onActiveDeviceChanged>(this));
}

void UIRelicGridMenu::onDisabled() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&UIRelicGridMenu::onActiveDeviceChanged>(this));
}

// --- Open and closed

void UIRelicGridMenu::openMenu() {
  if (_menuOpen || isCovered() || !_panel->isFinishedAnimating()) return;
  if (!Profile::singleton()->hasCompletedFirstRunTutorial()) return;  // its button is hidden, too
  for (const GridRow& row : _menuEntries) {
    for (const auto& entry : row.rowEntries) entry->init();
  }
  showEntry(0, 0);
  _clickAwayArea->setActive(true);
  _panel->enter();
  Control::pushActionSet("RelicsMenu");
  if (!Profile::singleton()->hasSeenRelicTutorial()) startTutorial();
  _entry.open(Menu::Relics);
  UIEventDispatcher::fireEvent(E_UIEvent::RelicMenuRequested);
}

void UIRelicGridMenu::startTutorial() const {
  Profile::singleton()->setRelicTutorialSeen();
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DialogSequenceStartRequested,
      DialogSequenceStartRequestedData{
          .dialogSequence = DialogSequenceDatabase::getDialogSequenceById("TUTORIAL_RELICS")});
}

void UIRelicGridMenu::onOpenMenuComplete() {
  _menuOpen = true;
  UIEventDispatcher::fireEvent(E_UIEvent::RelicMenuOpened);
}

void UIRelicGridMenu::closeMenu() {
  if (!isListening()) return;
  _menuOpen = false;
  _clickAwayArea->setActive(false);
  _panel->exit();
  UIEventDispatcher::fireEvent(E_UIEvent::RelicMenuCloseRequested);
}

void UIRelicGridMenu::onCloseMenuComplete() {
  current().unhighlight();
  Control::removeActionSet("RelicsMenu");
  _entry.close();
  UIEventDispatcher::fireEvent(E_UIEvent::RelicMenuClosed);
}

// --- The way through the grid

std::optional<engine::Direction> stepOf(engine::Vec2 push) {
  constexpr float enough = 0.4f;  // of the way that a stick can be pushed
  if (push.y > enough) return engine::Direction::Up;
  if (push.y < -enough) return engine::Direction::Down;
  if (push.x < -enough) return engine::Direction::Left;
  if (push.x > enough) return engine::Direction::Right;
  return std::nullopt;
}

void UIRelicGridMenu::onFrame(float time) {
  PageDrag::isOnRelicScreen &= isPointerHeld();
  if (!isListening()) return;
  followStick(time);
  if (Control::getActionStarted("RelicsConfirm")) confirmCurrentEntry();
  if (Control::getActionStarted("MenuCancel") || Control::getActionStarted("RelicsClose")) {
    AudioMan::playBackClip();
    closeMenu();
  }
}

// Since an earlier frame: a press that has only begun drags nothing.
bool UIRelicGridMenu::isPointerHeld() {
  using enum engine::Touch::Phase;
  const engine::InputSource& input = engine::services().input;
  const auto& touches = input.touches();
  if (!touches.empty()) return touches.front().phase > Began && touches.front().phase < Ended;
  return input.isHeld(engine::MouseButton::Left) && !input.wasPressed(engine::MouseButton::Left);
}

void UIRelicGridMenu::followStick(float time) {
  const auto direction = stepOf(Control::get2DAction("MenuNavigate"));
  if (std::exchange(_heldDirection, direction) != direction) _stick.release();
  if (_stick.step(direction.has_value(), time)) step(*direction);
}

// Round and round, in rows and columns.
void UIRelicGridMenu::step(engine::Direction direction) {
  const auto next = [](int index, std::size_t count, bool isForward) {
    const int all = static_cast<int>(count);
    return (index + (isForward ? 1 : all - 1)) % all;
  };
  using enum engine::Direction;
  int row = _indexOfCurrentRow;
  int column = _indexOfCurrentEntryInRow;
  if (direction == Up || direction == Down) {
    row = next(row, _menuEntries.size(), direction == Down);
  } else {
    column = next(column, _menuEntries[row].rowEntries.size(), direction == Right);
  }
  setIndexOfCurrentEntry(row, column);
}

std::optional<UIRelicGridMenu::Place> UIRelicGridMenu::placeOf(int flatIndex) const {
  int column = flatIndex - 1;
  for (int row = 0; row < std::ssize(_menuEntries) && column >= 0; ++row) {
    const int count = static_cast<int>(_menuEntries[row].rowEntries.size());
    if (column < count) return Place{row, column};
    column -= count;
  }
  return std::nullopt;
}

void UIRelicGridMenu::setCurrentSelectionFromPress(int flatIndex) {
  if (const auto place = placeOf(flatIndex)) setIndexOfCurrentEntry(place->row, place->column);
}

void UIRelicGridMenu::peekAt(int flatIndex) {
  const auto place = placeOf(flatIndex);
  if (isListening() && place) {
    setDetailsDisplay(*_menuEntries[place->row].rowEntries[place->column]);
  }
}

// Whoever slides off a relic while holding it doesn't choose it by coming back.
void UIRelicGridMenu::endPeek() {
  PageDrag::isOnRelicScreen |= isPointerHeld();
  if (isListening()) setDetailsDisplay(current());
}

// Who presses the same relic again puts it on or off.
void UIRelicGridMenu::setIndexOfCurrentEntry(int row, int column) {
  if (!isListening()) return;
  if (row == _indexOfCurrentRow && column == _indexOfCurrentEntryInRow) {
    return confirmCurrentEntry();
  }
  showEntry(row, column);
  AudioMan::singleton()->playSFXClip(_browseSound, 0.9f, 1.1f, 1, false);
}

void UIRelicGridMenu::showEntry(int row, int column) {
  current().unhighlight();
  _indexOfCurrentRow = row;
  _indexOfCurrentEntryInRow =
      std::min(column, static_cast<int>(_menuEntries[row].rowEntries.size()) - 1);
  current().highlight();
  setDetailsDisplay(current());
}

void UIRelicGridMenu::confirmCurrentEntry() {
  if (!isListening() || current().isLocked()) return;
  current().triggerEvent();
  const bool isEquipped = current().getEquippedState();
  setEquipButtonState(isEquipped);
  AudioMan::singleton()->playSFXClip(isEquipped ? _equipSound : _unequipSound, 0.9f, 1, 0.5f);
}

// --- What is said about a relic

void UIRelicGridMenu::setDetailsDisplay(const UIRelicGridMenuEntry& entry) const {
  const RelicDefinition& relic = entry.getRelicDefinition();
  const bool isLocked = entry.isLocked();
  _relicImage->setText(relic.iconString);
  _relicName->setText(relic.playerFacingName());
  _relicSetName->setText(sceneText(_relicSetIDs[static_cast<int>(relic.relicPool)]));
  _relicDescription->setText(
      withCues(isLocked ? relic.lockedText() : relic.playerFacingDescription(), "cue"));
  for (int hero = 0; hero < std::ssize(_heroStickers); ++hero) {
    _heroStickers[hero]->setActive(!isLocked && Profile::singleton()->checkIfRelicMasterByHero(
                                                    hero, static_cast<int>(entry.getRelic())));
  }
  _equipButton->setInteractable(!isLocked);
  setEquipButtonState(entry.getEquippedState());
  if (isLocked) _equipButtonText->setText(sceneText("s_relics_screen_locked"));
}

void UIRelicGridMenu::setEquipButtonState(bool isEquipped) const {
  const bool hasPad = Control::getLastActiveDevice() == E_Device::Controller;
  const char* activate =
      hasPad ? "s_relics_screen_activate_controller" : "s_relics_screen_activate";
  const char* deactivate =
      hasPad ? "s_relics_screen_deactivate_controller" : "s_relics_screen_deactivate";
  _equipButtonText->setText(
      StringProcessor::process(sceneText(isEquipped ? deactivate : activate)));
  _relicImageGlow->play(isEquipped ? "relic-equipped" : "relic-unequipped");
}

// Points those who have played a run to the cabinet, until they have been there.
class UIRelicTutorialArrowToggler final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicTutorialArrowToggler>& type) {
    type.base<engine::Component>().required("arrowGO", &UIRelicTutorialArrowToggler::_arrowGO);
  }

 protected:
  void onEnabled() override {
    using Self = UIRelicTutorialArrowToggler;
    _events.join<&Self::characterScreenOpened>(E_UIEvent::CharacterSelectMenuOpenComplete, this);
    _events.join<&Self::hide>(E_UIEvent::RelicMenuRequested, this);
    _events.join<&Self::hide>(E_UIEvent::CharacterSelectMenuExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void characterScreenOpened() {
    const Profile& profile = *Profile::singleton();
    _arrowGO->setActive(!profile.hasSeenRelicTutorial() &&
                        (profile.hasEverKilledFinalBoss() || profile.runCount() > 0));
  }
  void hide() { _arrowGO->setActive(false); }

  engine::Ref<engine::SceneObject> _arrowGO;
  Subscriptions _events;
};
const engine::Registered<UIRelicTutorialArrowToggler> registered{"UIRelicTutorialArrowToggler"};

}  // namespace
}  // namespace N_game
