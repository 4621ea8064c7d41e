#pragma once

#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/ui/WidgetSelection.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
class UIListMenuEntry;
struct SlotEventArgs;

// A panel with choices. They take the player's hands from the end of its entrance to the beginning
// of its exit. Entries form a column; those that make no sense now are left out.
class UIListMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UIListMenu>&);

  void openMenu();
  void closeMenu();
  bool isOpen() const { return _menuOpen; }
  bool isAsking() const { return _isPrompt && (_menuOpen || _isEntering); }
  void setIndexOfCurrentEntry(int index);
  // What is chosen when the player goes on by keys or a controller.
  void choose(const engine::SceneObject& widget);
  UIAnimatedPanel& panel() const { return *_panel; }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override;

 private:
  void initializeMenu();
  void layOut();
  float top() const;
  engine::Widget* place(std::size_t index, std::optional<float> x, float y) const;
  static void standAlone(engine::Widget& large);
  static void link(const std::vector<engine::Widget*>& above,
                   const std::vector<engine::Widget*>& below);
  void setChoosable(bool isChoosable);
  void setClickAwayAreaActive(bool isActive);
  void onOpenMenuComplete();
  void onCloseMenuComplete();
  void onLeft();
  void onGameLoaded(const SlotEventArgs&) { initializeMenu(); }
  void hide();
  void onMenuOpened();
  void onMenuClosed();
  void onDialogStarted();
  void onDialogComplete();
  void onProfileSlotChanged() { _profileSlotChanged = true; }

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::WidgetSelection> _selection;  // of all widgets in the panel
  std::vector<engine::Ref<UIListMenuEntry>> _menuEntries;
  engine::Ref<engine::SceneObject> _clickAwayArea;  // keeps the pointer from all behind the menu
  float _startingYOffset = 0;
  float _yOffsetIncrement = -13;
  bool _isCentered = false;  // the column's middle, not its top, is at the starting offset
  int _halvesInRow = 2;
  engine::Vec2 _halvesAt{0};  // the middle of their first row; otherwise it follows the column
  float _halfOffset = 10.2f;  // half of the way from one to the next
  float _halfYOffsetIncrement = -9.4f;
  std::string _actionSet;  // pushed while the menu is open
  bool _isPrompt = false;  // comes up over all others, and hides for none
  bool _shouldPauseSim = false;
  bool _isNews = false;  // dialogs wait until it has been read
  E_UIEvent _optionalOnCompleteEvent = E_UIEvent::INVALID;
  engine::Calls<> _onOpened;
  engine::Calls<> _onClosed;

  // Running
  std::vector<engine::Ref<UIListMenuEntry>> _menuEntriesActive;
  bool _isEntering = false;
  bool _isLeaving = false;
  bool _menuOpen = false;
  bool _blocked = false;                       // another menu covers this one
  bool _isJustHiding = false;                  // until that one closes; the game is still paused
  bool _profileSlotChanged = false;            // what it offers belongs to a slot that was left
  engine::Ref<engine::Widget> _coveredChoice;  // by which the player left, and comes back
  OpenMenus::Entry _entry;
  Subscriptions _events;
};

}  // namespace N_game
