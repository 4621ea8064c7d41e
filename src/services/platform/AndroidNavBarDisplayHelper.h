#pragma once

#include <cstdint>

#include "engine/data/Enum.h"

namespace N_game {

// The window of a phone, as far as its bars go. What it is told, it does later, in this order.
class SystemWindow {
 public:
  virtual ~SystemWindow() = default;
  virtual void setFlags(std::uint32_t flags) = 0;  // all of them
  virtual void setSystemUiVisibility(std::uint32_t visibility) = 0;
  virtual void setBarColors(std::uint32_t status, std::uint32_t navigation) = 0;  // ARGB

  static inline SystemWindow* service = nullptr;  // none on machines without such bars
};

// The bars above and below the game on a phone: whether they are seen, and in which colours.
class AndroidNavBarDisplayHelper {
 public:
  ENGINE_MEMBER_ENUM(States, int, Unknown, Visible, VisibleOverContent, TranslucentOverContent,
                     Hidden)
  static constexpr std::uint32_t DEFAULT_BACKGROUND_COLOR = 0xFF000000;

  static AndroidNavBarDisplayHelper& singleton();  // shows its defaults when it is first used

  States statusBarState() const { return _statusBar.state; }
  States navigationBarState() const { return _navigationBar.state; }
  bool dimmed() const { return _dimmed; }
  std::uint32_t statusBarColor() const { return _statusBar.color; }
  std::uint32_t navigationBarColor() const { return _navigationBar.color; }

  void setStatusBarState(States state);
  void setNavigationBarState(States state);
  void setDimmed(bool isDimmed);
  void setStatusBarColor(std::uint32_t color);
  void setNavigationBarColor(std::uint32_t color);

 private:
  struct Bar {
    States state = States::Unknown;
    std::uint32_t color = DEFAULT_BACKGROUND_COLOR;
    bool isTranslucent = false;  // stays so while it is hidden
  };

  AndroidNavBarDisplayHelper();
  void applyStates();
  void applyColors();

  Bar _statusBar;
  Bar _navigationBar;
  bool _dimmed = false;
  std::uint32_t _flagsValue = 0;  // as the window has them
  std::uint32_t _systemUiVisibilityValue = 0;
};

}  // namespace N_game
