#pragma once

#include <string>

namespace N_game {

// Less than a day as a clock shows it, else how many days.
std::string timeLeft(double seconds);

}  // namespace N_game
