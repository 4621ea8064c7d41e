#pragma once

#include <chrono>

#include "autoplay/PlayedRun.h"

namespace N_game {

// Each prints a table of what the runs have shown.
void tellPlayers(const std::vector<PlayedRun>& runs);
void tellWay(const std::vector<PlayedRun>& runs);  // through the acts
void tellBoards(const std::vector<PlayedRun>& runs);
void tellPace(const std::vector<PlayedRun>& runs);  // how long a player watches
void tellLongFights(const std::vector<PlayedRun>& runs);
void tellCarried(const std::vector<PlayedRun>& runs);
bool tellMistakes(const std::vector<PlayedRun>& runs);  // false when there are any
void tellTime(const std::vector<PlayedRun>& runs, std::chrono::steady_clock::time_point start);

}  // namespace N_game
