#include "engine/text/Letters.h"

namespace engine {

namespace {

constexpr char32_t replacement = U'\uFFFD';

}  // namespace

std::u32string readUtf8(std::string_view text) {
  std::u32string letters;
  letters.reserve(text.size());
  for (std::size_t i = 0; i < text.size();) {
    const auto first = static_cast<unsigned char>(text[i]);
    const int more = first < 0x80 ? 0 : first < 0xC2 ? -1 : first < 0xE0 ? 1 : first < 0xF0 ? 2 : 3;
    char32_t letter = more <= 0 ? first : first & (0x3F >> more);
    int read = 0;
    while (read < more && i + 1 + read < text.size() && (text[i + 1 + read] & 0xC0) == 0x80) {
      letter = letter << 6 | (text[i + 1 + read] & 0x3F);
      ++read;
    }
    constexpr char32_t least[] = {0, 0x80, 0x800, 0x10000};
    const bool isLetter = more >= 0 && read == more && letter >= least[more] &&
                          letter <= 0x10FFFF && (letter < 0xD800 || letter > 0xDFFF);
    letters += isLetter ? letter : replacement;
    i += isLetter ? more + 1 : 1;
  }
  return letters;
}

std::string writeUtf8(std::u32string_view letters) {
  std::string text;
  for (const char32_t letter : letters) {
    const int more = letter < 0x80 ? 0 : letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    constexpr char32_t firstByte[] = {0, 0xC0, 0xE0, 0xF0};
    text += static_cast<char>(firstByte[more] | letter >> 6 * more);
    for (int i = more - 1; i >= 0; --i) text += static_cast<char>(0x80 | (letter >> 6 * i & 0x3F));
  }
  return text;
}

bool isBlank(char32_t letter) {
  return letter == U' ' || letter == U'\t' || letter == U'\u3000' ||
         (letter >= 0x2000 && letter <= 0x200B && letter != 0x2007);
}

}  // namespace engine
