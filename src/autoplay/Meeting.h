#pragma once

#include <string>
#include <vector>

namespace engine {
class Content;
}

namespace N_game {

class NodeDefinition;
class PegDefinition;

// Boards on which simulated players meet monsters of one's choice.

std::vector<const PegDefinition*> castOf(const engine::Content& content);  // who can be placed
std::vector<std::string> boardsOf(const engine::Content& content);         // the game's own
const NodeDefinition& roomOf(const engine::Content& content, const std::string& board);
// Adds a scene with a board on which these monsters stand, and returns its name.
std::string addMeeting(engine::Content& content, const std::vector<const PegDefinition*>& kinds);
bool isMeeting(const std::string& scene);

}  // namespace N_game
