#pragma once

#include <string>
#include <typeindex>

#include "app/Names.h"

namespace N_application {

std::string qualifiedName(std::type_index type);  // "N_game.E_GameEvent"

}  // namespace N_application
