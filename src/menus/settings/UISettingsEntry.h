#pragma once

#include "app/Settings.h"
#include "engine/data/Describe.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "menus/settings/UIButtonCarouselHelper.h"

namespace N_game {

// A row of the settings menu: shows one setting in its widget, and stores what the player makes of
// it. A size of the window is only taken when it is confirmed.
class UISettingsEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UISettingsEntry>&);

  bool ShouldIgnore() const;  // it makes no sense on this machine
  void init();                // shows what is stored

  void selectPressed();
  void navigateHorizontalPressed(int leftRight);

 private:
  using E_Setting = Settings::E_Setting;

  template <class Value>
  void store(Value value);
  void fillOptions();
  void showStored();
  void showConfirmHint(bool isShown);

  // Authored
  E_Setting _setting = E_Setting::INVALID;
  engine::Ref<engine::Toggle> _toggle;
  engine::Ref<engine::Slider> _slider;
  engine::Ref<UIButtonCarouselHelper> _carousel;
  std::vector<float> _speeds;                     // what the carousel's entries stand for
  engine::Ref<engine::SceneObject> _confirmHint;  // seen while a choice waits for it
  engine::Ref<engine::SceneObject> _label;        // makes room for the hint
  bool _ignoreForDesktop = false;
  bool _ignoreForConsoles = false;
  bool _ignoreForTouch = false;
  bool _ignoreForApple = false;
  bool _ignoreForMac = false;
  bool _ignoreForTvOS = false;
  bool _ignoreForiiRcade = false;
  bool _ignoreForAndroid = false;
  bool _ignoreOnLowEndiOS = false;

  // Running
  bool _initialized = false;
};

}  // namespace N_game
