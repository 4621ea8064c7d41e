#pragma once

#include <string>
#include <vector>

namespace N_game {

// What a player could not read or press, or would take for a mistake, on the screen as it stands:
// texts that are cut or tiny, that leave the window or their board, or that lie over one another,
// and buttons that lie under others.
std::vector<std::string> layoutFaults();

// What can be read, each text behind its place in the picture: "640 360 Play".
std::vector<std::string> textsSeen();

}  // namespace N_game
