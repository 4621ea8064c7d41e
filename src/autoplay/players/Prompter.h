#pragma once

#include <string>

namespace N_game {

// For players who type each line of a script: tells them when it is their turn, and what is there.

// The hero waits to be aimed, or a screen or an offer to be answered.
bool isPlayersTurn();

// What can be read, and on a board who is there: each behind its place in the picture.
std::string tellScene();

}  // namespace N_game
