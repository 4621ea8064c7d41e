#pragma once

#include <string>

namespace engine {
class Content;
}

namespace N_game {

// Lays all cards out side by side and saves pictures of them in a folder: what looks right on its
// own may not look like its neighbours.
void saveCardSheets(const engine::Content& content, const std::string& folder);

}  // namespace N_game
