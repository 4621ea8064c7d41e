#pragma once

#include "app/events/Subscriptions.h"
#include "engine/ui/WidgetSelection.h"
#include "menus/front/UIListMenu.h"
#include "menus/saves/UISaveSlotMenuEntry.h"

namespace N_game {

// Where the player chooses among three profiles. One is deleted only after a question that names
// it.
class UISaveSlotsMenu final : public engine::Component {
 public:
  static void describe(engine::Describe<UISaveSlotsMenu>&);

  bool isOpen() const { return _menuOpen; }
  void openMenu();
  void closeMenu(bool isSelectingSlot);
  void confirmEntry(int index);
  void deleteEntry(int index);
  void resolveConfirmationPrompt(bool yes);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  bool isListening() const { return _menuOpen && !_blocked; }
  const UISaveSlotMenuEntry* currentEntry() const;
  void takeSlot(int slot);
  void onOpenMenuComplete();
  void confirmationPromptExited();
  void onMenuOpened() { setBlocked(true); }
  void onMenuClosed() { setBlocked(false); }
  void onTitleScreenFinished();
  void setBlocked(bool isBlocked);
  void choose(int index);  // for those who go on by keys or a controller

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::WidgetSelection> _selection;
  std::vector<engine::Ref<UISaveSlotMenuEntry>> _menuEntries;
  engine::Ref<engine::SceneObject> _clickAwayArea;
  engine::Ref<UIListMenu> _confirmationPrompt;
  engine::Ref<engine::TextRenderer> _confirmationText;

  // Running
  bool _menuOpen = false;
  bool _blocked = false;
  int _indexToDelete = -1;
  Subscriptions _events;
};

}  // namespace N_game
