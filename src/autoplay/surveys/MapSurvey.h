#pragma once

namespace engine {
class Content;
}

namespace N_game {

// Makes the maps of so many seeds for every kind of run and each of its worlds, and tells what a
// hero meets on the way. False when one can't be finished, or has a room that nobody reaches or
// that no board is made for.
bool surveyMaps(const engine::Content& content, int seeds);

}  // namespace N_game
