#pragma once

#include <string>

namespace engine {

// Whatever the player's language, names and keys are plain letters.
constexpr char lowered(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 'a' - 'A') : letter;
}

inline std::string lowered(std::string_view text) {
  std::string low(text);
  for (char& letter : low) letter = lowered(letter);
  return low;
}

}  // namespace engine
