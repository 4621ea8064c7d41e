#include "app/events/OpenMenus.h"

namespace N_game {

void OpenMenus::Entry::open(Menu menu) {
  close();
  _menu = menu;
  _entries.push_back(this);
}

void OpenMenus::Entry::close() { std::erase(_entries, this); }

bool OpenMenus::isAny(Menu of) {
  return std::ranges::any_of(_entries, [of](const Entry* entry) {
    return (static_cast<unsigned>(entry->_menu) & static_cast<unsigned>(of)) != 0;
  });
}

engine::Wait OpenMenus::allClosed(Menu of) {
  return engine::until([of] { return !isAny(of); });
}

}  // namespace N_game
