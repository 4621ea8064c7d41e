#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

namespace engine {

// Keeps its neighbours on one line; shows nothing itself.
constexpr char32_t wordJoiner = U'\u2060';

// How a reader takes it when a line ends there.
enum class LineBreak : std::uint8_t { none, inWord, good, afterClause };

// Before each letter. Most scripts break at blanks. Chinese and Japanese have none, and where
// their words end is told from the letters alone.
std::vector<LineBreak> findLineBreaks(std::u32string_view letters);

}  // namespace engine
