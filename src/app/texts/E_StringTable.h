#pragma once

#include "app/Names.h"
#include "engine/data/Enum.h"

namespace N_application {

// The texts of the game, by where they are shown. The first two are the same in all languages.
ENGINE_ENUM(E_StringTable, int, INVALID, InputGlyphs, UI, Game, Dialog, Scene, COUNT)

}  // namespace N_application
