#pragma once

#include "engine/objects/Routine.h"

namespace N_game {

// What others make way or wait for. Several make a set: Menu::Map | Menu::Gear.
enum class Menu : unsigned {
  Pause = 1,  // open also while another menu takes its place
  Map = 2,
  Gear = 4,
  Rules = 8,
  Relics = 16,
  Seed = 32,
  Talk = 64,
  News = 128,
  Show = 256,           // an exclusive presentation
  Entrance = 512,       // a boss or an elite has the stage to itself
  Fall = 1024,          // of a boss, which nobody may miss
  Pausing = 1 | 2 | 4,  // play stands still behind these
};
constexpr Menu operator|(Menu a, Menu b) {
  return static_cast<Menu>(static_cast<unsigned>(a) | static_cast<unsigned>(b));
}

// Knows which menus are open, in the whole game. Each menu keeps an Entry, which closes when it is
// destroyed: so no menu counts as open after its board is gone.
class OpenMenus {
 public:
  class Entry {
   public:
    Entry() = default;
    Entry(const Entry&) = delete;
    Entry& operator=(const Entry&) = delete;
    ~Entry() { close(); }

    void open(Menu menu);
    void close();

   private:
    friend OpenMenus;
    Menu _menu{};
  };

  static bool isAny(Menu of = Menu::Pausing);
  // Whether a talk has the player's keys. One that goes on behind the pause doesn't.
  static bool isTalkInTheWay() { return isAny(Menu::Talk) && !isAny(Menu::Pause); }
  // For routines: co_await OpenMenus::allClosed();
  static engine::Wait allClosed(Menu of = Menu::Pausing);

 private:
  static inline std::vector<const Entry*> _entries;
};

}  // namespace N_game
