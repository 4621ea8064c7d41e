#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/data/Math.h"

namespace engine {

class Content;
class Picture;

// How letters sway while they are shown.
struct Wave {
  std::string_view name;
  float height = 0;  // in parts of the letters' size, as is the width
  float width = 0;
  float speed = 0;  // swings a second
};

enum class Jitter : std::uint8_t { None, Steady, Decreasing };

struct Letter {
  char32_t code = 0;
  float size = 1;              // beside the others
  std::optional<Color> color;  // none: that of the whole text
  const Wave* wave = nullptr;
  Jitter jitter = Jitter::None;
  const Picture* icon = nullptr;
};

// Reads a text with tags:
//   <q=name> <quad=name>   the picture icons/NAME, or the one of that whole name
//   <c=name>...</c>        a colour of the palette, or #1d1b2e
//   <s=.8>...</s>          size, beside the text's own
//   <w>...</w>             letters that sway; also <w=sassy>, <w=little>, <w=littler>
//   <j>...</j>             letters that shake; <j=decrease> calms down
//   <br>                   a new line
// A tag without an end holds to the end of the text. Capitals do not matter, and tags that nobody
// knows are left out.
std::vector<Letter> readMarkup(std::string_view text, const Content& content);

// The text as it stands, tags and all: for names and messages from outside.
std::vector<Letter> readPlain(std::string_view text);

}  // namespace engine
