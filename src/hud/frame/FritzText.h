#pragma once

#include "engine/text/TextRenderer.h"

namespace N_game {

// Texts of the HUD go wild while the hero carries a certain buff, unless the player wants them
// still. Call it whenever such a text has changed; it may be called twice.
void fritz(engine::TextRenderer& text);

}  // namespace N_game
