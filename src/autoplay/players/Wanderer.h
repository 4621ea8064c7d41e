#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {
class Content;
}

namespace N_game {

// Somebody who presses anything, on every device, from the first picture on. Says where they were
// caught: in a state that no sensible player gets out of, back to the title or to a shot; and where
// a run was lost though nobody had asked.
std::vector<std::string> wander(const engine::Content& content, int presses, std::uint32_t seed);

bool surveyWandering(const engine::Content& content, int presses, std::uint32_t seed);

}  // namespace N_game
