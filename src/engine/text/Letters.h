#pragma once

#include <string>
#include <string_view>

namespace engine {

constexpr char32_t iconLetter = U'\uFFFC';  // stands for a picture between letters

// Reads UTF-8. A byte that is part of no letter becomes the replacement mark.
std::u32string readUtf8(std::string_view text);
std::string writeUtf8(std::u32string_view letters);

// Whether a line may end between these two: after blanks, and around the letters of Chinese and
// Japanese, save that some marks never begin a line and others never end one.
bool canBreakBetween(char32_t before, char32_t after);

bool isBlank(char32_t letter);  // takes no place at the end of a line

}  // namespace engine
