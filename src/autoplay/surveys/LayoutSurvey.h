#pragma once

#include <string>
#include <vector>

namespace engine {
class Content;
}

namespace N_game {

// Opens the screens one after the other, each in several windows, and says what doesn't fit there.
// The language goes by its folder; none is an English with longer words. Saves
// a picture of each in a folder, when there is one.
std::vector<std::string> tryLayouts(engine::Content& content, const std::string& language,
                                    const std::string& pictures = "");

bool surveyLayouts(engine::Content& content, const std::string& language,
                   const std::string& pictures = "");

}  // namespace N_game
