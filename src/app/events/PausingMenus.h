#pragma once

#include "app/events/Subscriptions.h"

namespace N_game {

// Knows whether a menu that pauses play lies over the board. For whoever moves something by real
// time, which goes on behind a menu.
class PausingMenus final : public engine::Living {
 public:
  void watch();
  bool isAnyOpen() const { return _count > 0; }

 private:
  void onOpened() { ++_count; }
  void onClosed() { _count = std::max(_count - 1, 0); }

  int _count = 0;
  Subscriptions _events;
};

}  // namespace N_game
