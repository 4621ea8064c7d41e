#pragma once

#include <string>

namespace N_game {

// By what names the game goes outside of it.
struct GameSpecificProperties {
  static constexpr auto GameTitle = "Duskbanner";
  static constexpr auto SimpleTextGameTitle = "duskbanner";
  static std::string GetPlayFabTitleID() { return {}; }  // it isn't known there
};

}  // namespace N_game
