#pragma once

#include <string>

#include "engine/data/Enum.h"

namespace N_game {

ENGINE_ENUM(RichPresenceType, int, richtext_Act1, richtext_Boss1, richtext_Act2, richtext_Boss2,
            richtext_Act3, richtext_Boss3, richtext_Menus)

// What friends read beside the player's name, on platforms that show it. None of this game's does.
struct RichPresence {
  static void setRichPresence(RichPresenceType) {}
  static std::string getSteamTokenId(RichPresenceType type) {
    return type > RichPresenceType::richtext_Menus ? "" : "#" + engine::enumName(type);
  }
};

}  // namespace N_game
