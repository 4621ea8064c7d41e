#pragma once

namespace N_game {

class PegState;

// A boss and who came with it: its court stays only as long as a boss stands.
namespace Court {

// With this one's fall the board is won.
bool decidesBoard(const PegState& peg);

}  // namespace Court
}  // namespace N_game
