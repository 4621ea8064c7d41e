#pragma once

#include <memory>
#include <span>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/data/Describe.h"
#include "engine/draw/Drawable.h"

namespace engine {

// A part of the drawn text: where a font puts one of its shapes. In parts of the letters' size.
struct Glyph {
  std::uint32_t shape = 0;
  std::uint32_t letter = 0;  // the place in the text of the letter that it belongs to
  float advance = 0;
  Vec2 offset{0};
};

// A glyph in the atlas. Its rectangle is in parts of the letters' size, from the pen's place.
struct GlyphPicture {
  AtlasRegion region;
  Rect rect;
  bool isEmpty = true;
};

// A font file from the system's packages, opened when the first text needs it. One that is missing
// is reported once and draws boxes. All fonts have capitals of the same height, but for those that
// content sets larger.
class Font final : public Asset {
 public:
  static constexpr float capitalHeight = 0.7f;  // in parts of the size

  static void describe(Describe<Font>&);
  Font();
  ~Font();

  bool isThere() const;
  bool has(char32_t letter) const;
  float capitals() const { return capitalHeight * _size; }  // in parts of the size
  float lines() const { return _lines; }

  // Adds the glyphs of a text of one font, kerned. `first` is the place of its first letter.
  void shape(std::u32string_view text, std::uint32_t first, std::vector<Glyph>& glyphs) const;

  // `pixels` is the letters' size on the screen. With an outline, in parts of the size, it is the
  // glyph grown by that on all sides. While there is no time for a large one, a coarse one stands
  // in, and `isFine` becomes false.
  const GlyphPicture& picture(Painter& painter, std::uint32_t shape, int pixels, float outline,
                              bool& isFine) const;

 private:
  struct File;
  const File& file() const;
  GlyphPicture draw(Painter& painter, std::uint32_t shape, int pixels, int outline) const;

  // Authored
  std::string _file;        // below the system's folders of fonts
  int _face = 0;            // in a file that holds several
  float _smallFigures = 0;  // how high the font's small figures are, which are raised to capitals
  float _size = 1;          // narrow letters want to be set larger than wide ones
  float _lines = 1;         // and their lines a little farther apart

  // Running
  mutable std::unique_ptr<File> _opened;
  mutable std::unordered_map<std::uint64_t, GlyphPicture> _pictures;
  mutable std::uint32_t _atlasAge = 0;
};

}  // namespace engine
