#pragma once

#include <string>

namespace N_game {

// Sits in the box below the stage, and whispers to whoever plays by typed lines alone.

// The hero waits to be aimed, or a screen or an offer to be answered.
bool isPlayersTurn();

// What can be read, and on a board who is there: each behind its place in the picture.
std::string tellScene();

}  // namespace N_game
