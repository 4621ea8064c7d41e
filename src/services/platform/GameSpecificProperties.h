#pragma once

#include <string>

namespace N_game {

// The names by which the system and services know the game.
struct GameSpecificProperties {
  static constexpr auto GameTitle = "Duskbanner";
  static constexpr auto SimpleTextGameTitle = "duskbanner";
  static std::string GetPlayFabTitleID() { return {}; }  // it isn't known there
};

}  // namespace N_game
