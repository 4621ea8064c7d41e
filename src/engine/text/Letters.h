#pragma once

#include <string>
#include <string_view>

namespace engine {

constexpr char32_t iconLetter = U'\uFFFC';  // stands for a picture between letters

// Reads UTF-8. A byte that is part of no letter becomes the replacement mark.
std::u32string readUtf8(std::string_view text);
std::string writeUtf8(std::u32string_view letters);

bool isBlank(char32_t letter);  // takes no place at the end of a line

}  // namespace engine
