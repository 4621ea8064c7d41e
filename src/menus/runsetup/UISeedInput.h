#pragma once

#include "app/events/OpenMenus.h"
#include "engine/ui/TextField.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "menus/runsetup/UICheatCodeHelper.h"

namespace N_game {

// Lets the player type the seed of the next run. Whoever types the same gets the same run.
class UISeedInput final : public engine::Component {
 public:
  static void describe(engine::Describe<UISeedInput>&);

  // Digits are the seed itself, anything else is turned into one.
  static NormalGameSeedUpdatedData seedOf(const std::string& text);
  static std::uint64_t quickHash(const std::string& s);

  void openMenu();
  void closeMenu();

 protected:
  void onCreated() override;
  void onFrame(float) override;

 private:
  void confirm();
  void focusInputField();
  void onVirtualKeyboardClosed(const std::string& text);

  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::SceneObject> _clickAwayArea;  // keeps the pointer from all behind it
  engine::Ref<engine::TextField> _inputField;
  engine::Ref<UICheatCodeHelper> _cheatCodeHelper;
  bool _isOpen = false;
  OpenMenus::Entry _entry;
  bool _isFocusInInputField = false;  // the system's own keyboard is up, and has the input
};

}  // namespace N_game
