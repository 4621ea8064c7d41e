#pragma once

#include <deque>

#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/LootEvents.h"
#include "hud/runmenus/Calm.h"
#include "menus/front/UIListMenu.h"

namespace engine {
class SoundClip;
}

namespace N_game {

// What the menus have in common that offer the hero a find: it is taken, or left for gold, once.
// One find is shown at a time; whatever comes meanwhile waits.
class LootOffer : public engine::Component {
 public:
  static void describe(engine::Describe<LootOffer>&);

  // One is on its way in or out: too late for other menus, too early for its own buttons.
  static bool isMoving() { return _shown && !_shown->_menu->isOpen(); }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float) override;

  virtual bool isFor(const LootRecievedData& loot) const = 0;
  virtual bool hasOffer() const = 0;
  virtual void initialize(const LootRecievedData& loot) = 0;
  virtual void onShown() {}  // with all of its menu's entries
  virtual void onClosed();
  virtual void showTexts() = 0;  // anew: the language may have changed

  // The player sees it, with no other menu over it, and hasn't chosen yet.
  bool isWaiting() const { return _menu->isOpen() && _calm.isHere() && !OpenMenus::isAny(); }
  bool isAimingAtScreen() const { return _isMenuButtonHighlighted; }
  void openMenu() { _wantsToOpen = true; }
  void showDropGold(int goldValue);
  void showDropLabel(bool isBack);  // back to the offer, or leave it
  void grantDropGold() const;
  void playEquipSound() const;
  Calm& calmToAnswer() { return _calmToAnswer; }
  UIListMenu& menu() const { return *_menu; }
  Subscriptions& events() { return _events; }

 private:
  void onLootRecieved(const LootRecievedData& loot);
  void makeWay();
  void onButtonHighlighted() { _isMenuButtonHighlighted = true; }
  void onButtonNotHighlighted() { _isMenuButtonHighlighted = false; }
  void onActiveDeviceChanged() { showDropLabel(_isDropBack); }

  // Authored
  engine::Ref<UIListMenu> _menu;
  engine::Ref<engine::TextRenderer> _dropButtonText;
  engine::Ref<engine::TextRenderer> _sellStreakRelicDisplay;  // "^" is how much more there is
  const engine::SoundClip* _equipSound = nullptr;

  // Running
  static engine::Ref<LootOffer> _shown;
  std::deque<LootRecievedData> _later;  // of the same kind
  bool _wantsToOpen = false;
  Calm _calm;          // before it can be taken
  Calm _calmToAnswer;  // where a double press would lose what the hero has, or sell the find
  std::string _layer;
  bool _hasMadeWay = false;
  bool _isMenuButtonHighlighted = false;  // of the screen beside the board
  std::string _sellStreakText;
  float _sellStreak = 1;
  int _dropGoldValue = 0;
  bool _isDropBack = false;
  Subscriptions _events;
};

}  // namespace N_game
