/*
 * Keeps the wanted state and color of Android's status and navigation bars, and turns them into
 * the window's flags and visibility bits. Setters do nothing when the value stays the same.
 * Otherwise applyStates works out both words anew from both bars, the dimming and the colors,
 * since the window takes each word as a whole, and sends those that differ from the last ones
 * sent. Colors go their own way through applyColors.
 */
#include "services/platform/AndroidNavBarDisplayHelper.h"

#include <utility>

namespace N_game {
namespace {

using States = AndroidNavBarDisplayHelper::States;

// As the system numbers them
enum Visibility : std::uint32_t {
  LOW_PROFILE = 1,
  HIDE_NAVIGATION = 2,
  FULLSCREEN = 4,
  LAYOUT_STABLE = 256,
  LAYOUT_HIDE_NAVIGATION = 512,
  LAYOUT_FULLSCREEN = 1024,
  IMMERSIVE_STICKY = 4096
};
enum WindowFlag : std::uint32_t {
  WINDOW_FULLSCREEN = 0x400,
  WINDOW_FORCE_NOT_FULLSCREEN = 0x800,
  WINDOW_LAYOUT_IN_SCREEN = 0x100,
  WINDOW_TRANSLUCENT_STATUS = 0x04000000,
  WINDOW_TRANSLUCENT_NAVIGATION = 0x08000000,
  WINDOW_DRAWS_SYSTEM_BAR_BACKGROUNDS = 0x80000000
};

struct Look {
  std::uint32_t flags = 0;
  std::uint32_t visibility = 0;
};

// What each state asks of the window, by its number.
constexpr Look statusLooks[] = {
    {},
    {WINDOW_FORCE_NOT_FULLSCREEN, 0},
    {WINDOW_FORCE_NOT_FULLSCREEN | WINDOW_LAYOUT_IN_SCREEN, LAYOUT_FULLSCREEN},
    {WINDOW_FORCE_NOT_FULLSCREEN | WINDOW_LAYOUT_IN_SCREEN, LAYOUT_FULLSCREEN},
    {WINDOW_FULLSCREEN | WINDOW_LAYOUT_IN_SCREEN, 0}};
// The last row gives 2 + 4 + 4096 = 4102, and dimming makes it 4103. The sticky flag lets hidden
// bars come back for a moment on a swipe, without ending the immersive mode.
constexpr Look navigationLooks[] = {{},
                                    {0, LAYOUT_STABLE},
                                    {0, LAYOUT_STABLE | LAYOUT_HIDE_NAVIGATION},
                                    {0, LAYOUT_STABLE | LAYOUT_HIDE_NAVIGATION},
                                    {0, HIDE_NAVIGATION | FULLSCREEN | IMMERSIVE_STICKY}};

// A bar that is Hidden or Unknown keeps the translucency it had; any other state decides it
// afresh.
bool isTranslucentIn(States state, bool wasTranslucent) {
  const bool keeps = state == States::Unknown || state == States::Hidden;
  return keeps ? wasTranslucent : state == States::TranslucentOverContent;
}

}  // namespace

AndroidNavBarDisplayHelper& AndroidNavBarDisplayHelper::singleton() {
  static AndroidNavBarDisplayHelper helper;
  return helper;
}

// Brings the window in line with the defaults as soon as the helper is first used.
AndroidNavBarDisplayHelper::AndroidNavBarDisplayHelper() {
  applyStates();
  applyColors();
}

void AndroidNavBarDisplayHelper::setStatusBarState(States state) {
  // exchange stores the new state and returns the old one, so that a repeated call ends here.
  if (std::exchange(_statusBar.state, state) != state) applyStates();
}
void AndroidNavBarDisplayHelper::setNavigationBarState(States state) {
  if (std::exchange(_navigationBar.state, state) != state) applyStates();
}
void AndroidNavBarDisplayHelper::setDimmed(bool isDimmed) {
  if (std::exchange(_dimmed, isDimmed) != isDimmed) applyStates();
}
void AndroidNavBarDisplayHelper::setStatusBarColor(std::uint32_t color) {
  if (std::exchange(_statusBar.color, color) == color) return;
  applyColors();
  // The states are applied too, since the flag for drawing bar backgrounds depends on the colors.
  applyStates();
}
void AndroidNavBarDisplayHelper::setNavigationBarColor(std::uint32_t color) {
  if (std::exchange(_navigationBar.color, color) == color) return;
  applyColors();
  applyStates();
}

void AndroidNavBarDisplayHelper::applyStates() {
  const bool areColorsPlain = _statusBar.color == DEFAULT_BACKGROUND_COLOR &&
                              _navigationBar.color == DEFAULT_BACKGROUND_COLOR;
  // Android shows custom bar colors only in a window that draws the bar backgrounds itself, so one
  // color that isn't the default is enough to ask for it.
  Look look{areColorsPlain ? 0u : WINDOW_DRAWS_SYSTEM_BAR_BACKGROUNDS, _dimmed ? LOW_PROFILE : 0u};
  // Takes tables of exactly five rows; a new state needs a row in both and a change here.
  const auto add = [&look](Bar& bar, const Look(&looks)[5], std::uint32_t translucency) {
    const Look& own = looks[static_cast<int>(bar.state)];
    bar.isTranslucent = isTranslucentIn(bar.state, bar.isTranslucent);
    look.flags |= own.flags;
    look.visibility |= own.visibility;
    // A bar that goes from TranslucentOverContent to Hidden still asks for translucency. In
    // Unknown it doesn't ask, but isTranslucent remembers it for a later Hidden.
    if (bar.isTranslucent && bar.state != States::Unknown) look.flags |= translucency;
  };
  add(_statusBar, statusLooks, WINDOW_TRANSLUCENT_STATUS);
  add(_navigationBar, navigationLooks, WINDOW_TRANSLUCENT_NAVIGATION);

  // Leaves before the exchanges below, so that the remembered words are those that a window was
  // given, and a service that appears later still gets its values.
  if (!SystemWindow::service) return;
  if (std::exchange(_flagsValue, look.flags) != look.flags)
    SystemWindow::service->setFlags(look.flags);
  if (std::exchange(_systemUiVisibilityValue, look.visibility) != look.visibility)
    SystemWindow::service->setSystemUiVisibility(look.visibility);
}

void AndroidNavBarDisplayHelper::applyColors() {
  if (SystemWindow::service)
    SystemWindow::service->setBarColors(_statusBar.color, _navigationBar.color);
}

}  // namespace N_game
