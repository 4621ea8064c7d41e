#pragma once

#include <limits>
#include <tuple>
#include <vector>

#include "engine/text/Font.h"
#include "engine/text/LanguageFonts.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Markup.h"

namespace engine {

// A block has its middle at the point, and its lines begin below one another.
ENGINE_ENUM(TextAlignment, int, left, middle, right, block)
ENGINE_ENUM(TextAnchor, int, top, middle, bottom)

// How a text is to be set. Lengths are in world units.
struct TextSetting {
  TextStyle style = TextStyle::body;
  float size = 5;   // as fonts count it: capitals take 0.7 of it
  float width = 0;  // where lines are broken; 0: only where the text says
  float height = 0;
  float lineSpacing = 1.15f;  // in parts of the size
  // Makes letters smaller until all fits. Without a height, lines are not broken but made to fit.
  bool shrinks = false;
  TextAlignment alignment = TextAlignment::middle;
  TextAnchor anchor = TextAnchor::middle;

  friend bool operator==(const TextSetting&, const TextSetting&) = default;
};

// Finds the place of each letter of a text, about the point that the alignment and anchor name.
class TextLayout {
 public:
  struct Placed {
    std::uint32_t letter;  // its place in the text
    const Font* font;      // none: an icon
    std::uint32_t shape;
    Vec2 position;  // of the pen on the line that letters stand on; of an icon's corner
    float size;     // of an icon: its height
  };

  void set(const std::vector<Letter>& letters, const TextSetting& setting);

  const std::vector<Placed>& placed() const { return _placed; }
  const std::vector<LineBreak>& breaks() const { return _breaks; }  // before each letter
  int lineCount() const { return static_cast<int>(_lines.size()); }
  const Rect& bounds() const { return _bounds; }
  float size() const { return _size; }  // after it was made smaller to fit
  bool splitsWords() const { return _splitsWords; }

 private:
  struct Line {
    std::size_t begin, end;  // letters, with the blanks at its end
    float width;             // without those blanks
    float size;              // of its largest letter
  };
  // How to break what begins at a letter.
  struct Rest {
    // Lines, words cut, and what is left empty: the first counts most.
    std::tuple<int, int, float> cost{std::numeric_limits<int>::max(), 0, 0};
    std::size_t end = 0, next = 0;  // of its first line; there the second begins

    bool isPossible() const { return std::get<0>(cost) < std::numeric_limits<int>::max(); }
  };
  void shape(const std::vector<Letter>& letters, const std::vector<const Font*>& fonts);
  void breakLines(const std::vector<Letter>& letters, float width);
  void breakWell(const std::vector<Letter>& letters, const TextSetting& setting, float size);
  bool leavesWordAlone(const std::vector<Letter>&) const;
  void breakEvenly(const std::vector<Letter>& letters, float width, int linesPerWord);
  Rest bestRest(const std::vector<Letter>& letters, std::size_t begin,
                const std::vector<Rest>& rests, float width, int linesPerWord) const;
  void endLine(const std::vector<Letter>& letters, std::size_t begin, std::size_t end);
  float fit(const std::vector<Letter>& letters, const TextSetting& setting);
  void place(const std::vector<Letter>& letters, const TextSetting& setting, float size);

  // In parts of the text's size.
  float widest() const;
  float height() const;
  float _capitals = 0, _lineHeight = 0;

  std::vector<const Font*> _fonts;  // of each letter
  std::vector<Glyph> _glyphs;
  std::vector<float> _advances;  // of each letter, in parts of the text's size
  std::vector<LineBreak> _breaks;
  std::vector<Line> _lines;
  bool _splitsWords = false;
  std::vector<Placed> _placed;
  Rect _bounds;
  float _size = 0;
};

}  // namespace engine
