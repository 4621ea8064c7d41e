#include "engine/text/TextLayout.h"

#include <numeric>

#include "engine/draw/pictures/Picture.h"
#include "engine/text/Letters.h"

namespace engine {

namespace {

constexpr float beyondCapitals = 0.15f;  // above and below them, in parts of the size
constexpr float iconToCapitals = 1.4f;   // a picture between letters, in heights of a capital
constexpr float gapBesideIcon = 0.03f;   // in parts of the size
constexpr float gapBeforeWord = 0.14f;   // likewise, where a word follows the picture
constexpr float gapBeforeStop = -0.1f;   // a stop slips below the round of a heart
constexpr float leastShrink = 0.3f;      // of the size asked for

const Font* fontFor(char32_t letter, const std::vector<const Font*>& fonts) {
  for (const Font* font : fonts) {
    if (font->has(letter)) return font;
  }
  for (const Font* font : fonts) {
    if (font->isThere()) return font;  // has a shape for letters that it lacks
  }
  return fonts.front();
}

// Figures and stops stand close to their icon, and so do the wide letters of Asia.
bool beginsWord(char32_t letter) {
  constexpr char32_t lastOfEurope = 0x52F;
  return (letter >= U'A' && letter <= U'Z') || (letter >= U'a' && letter <= U'z') ||
         (letter >= U'\u00C0' && letter <= lastOfEurope);
}

}  // namespace

void TextLayout::set(const std::vector<Letter>& letters, const TextSetting& setting) {
  if (letters.empty()) {
    *this = {};
    return;
  }
  std::u32string codes;
  for (const Letter& letter : letters) codes += letter.code;
  _breaks = findLineBreaks(codes);
  const std::vector<const Font*>& fonts = LanguageFonts::current().of(setting.style);
  _capitals = fonts.front()->capitals();
  _lineHeight = setting.lineSpacing * fonts.front()->lines();
  shape(letters, fonts);
  place(letters, setting, fit(letters, setting));
}

void TextLayout::shape(const std::vector<Letter>& letters, const std::vector<const Font*>& fonts) {
  _glyphs.clear();
  _fonts.assign(letters.size(), nullptr);
  _advances.assign(letters.size(), 0);
  for (std::size_t i = 0; i < letters.size(); ++i) {
    const Letter& letter = letters[i];
    if (letter.icon) {
      const Vec2 size = letter.icon->size();
      const float height = iconToCapitals * _capitals;
      const float down = (height - _capitals) / 2;  // its middle is that of capitals
      const char32_t next = i + 1 < letters.size() ? letters[i + 1].code : U' ';
      const bool isBehindText = i > 0 && letters[i - 1].code > U' ';
      const float before = isBehindText ? gapBesideIcon : 0;
      const float behind = beginsWord(next)               ? gapBeforeWord
                           : next == U'.' || next == U',' ? gapBeforeStop
                                                          : gapBesideIcon;
      _glyphs.push_back({0,
                         static_cast<std::uint32_t>(i),
                         before + height * size.x / size.y + behind,
                         {before, -down}});
    } else if (letter.code >= U' ' && letter.code != wordJoiner) {
      _fonts[i] = fontFor(letter.code, fonts);
      if (letter.code != U' ' || i == 0 || !_fonts[i - 1]) continue;
      // Blanks stay in the font around them, so that words next to them are kerned. Those of the
      // first font are too narrow beside letters that it lacks.
      const bool isBeforeLetter = i + 1 < letters.size() && !letters[i + 1].icon;
      const Font* next = isBeforeLetter ? fontFor(letters[i + 1].code, fonts) : fonts.front();
      _fonts[i] = next != fonts.front() ? next : _fonts[i - 1];
    }
  }

  std::u32string run;
  for (std::size_t begin = 0, end = 0; begin < letters.size(); begin = end) {
    run.clear();
    for (end = begin; end < letters.size() && _fonts[end] == _fonts[begin] &&
                      letters[end].size == letters[begin].size;
         ++end) {
      run += letters[end].code;
    }
    if (_fonts[begin]) _fonts[begin]->shape(run, static_cast<std::uint32_t>(begin), _glyphs);
  }
  std::stable_sort(_glyphs.begin(), _glyphs.end(),
                   [](const Glyph& a, const Glyph& b) { return a.letter < b.letter; });
  for (const Glyph& glyph : _glyphs) {
    _advances[glyph.letter] += glyph.advance * letters[glyph.letter].size;
  }
}

// Breaks the lines, and finds the size at which all fits.
float TextLayout::fit(const std::vector<Letter>& letters, const TextSetting& setting) {
  if (setting.shrinks && setting.height <= 0) {
    breakLines(letters, 0);
    const float widest = this->widest() * setting.size;
    const bool fits = setting.width <= 0 || widest <= setting.width;
    return fits ? setting.size : setting.size * setting.width / widest;
  }
  float size = setting.size;
  breakLines(letters, setting.width / size);
  while (setting.shrinks && size > setting.size * leastShrink &&
         (_splitsWords || height() * size > setting.height)) {
    size *= 0.95f;
    breakLines(letters, setting.width / size);
  }
  breakWell(letters, setting, size);
  return size;
}

void TextLayout::breakLines(const std::vector<Letter>& letters, float width) {
  _lines.clear();
  _splitsWords = false;
  std::size_t begin = 0, lastBreak = 0;
  float x = 0;
  for (std::size_t i = 0; i < letters.size(); ++i) {
    if (letters[i].code == U'\n') {
      endLine(letters, begin, i);
      begin = lastBreak = i + 1;
      x = 0;
      continue;
    }
    if (i > begin && _breaks[i] != LineBreak::none) lastBreak = i;
    x += _advances[i];
    // A word that makes way to the next line may be too wide for that one as well.
    while (width > 0 && x > width && i > begin && !isBlank(letters[i].code)) {
      if (lastBreak == begin) {
        _splitsWords = true;
        lastBreak = i;
      }
      endLine(letters, begin, lastBreak);
      begin = lastBreak;
      x = std::accumulate(_advances.begin() + begin, _advances.begin() + i + 1, 0.0f);
    }
  }
  if (begin < letters.size()) endLine(letters, begin, letters.size());
}

// Centred lines get about the same length. Others only do where a short word would stand alone in
// the last line. Where lines may end within words, as in Japanese, few words are cut: if there is
// room, keeping a word whole is worth another line.
void TextLayout::breakWell(const std::vector<Letter>& letters, const TextSetting& setting,
                           float size) {
  if (_splitsWords || setting.width <= 0 || _lines.size() < 2) return;
  const bool mayCutWords = std::ranges::find(_breaks, LineBreak::inWord) != _breaks.end();
  const bool isAboutMiddle =
      setting.alignment == TextAlignment::middle || setting.alignment == TextAlignment::block;
  if (!mayCutWords && !isAboutMiddle) {
    // The first lines stay long, and give away as little as can be.
    const std::size_t lines = _lines.size();
    for (float part = 1; part > 0.7f && _lines.size() == lines && !_splitsWords; part -= 0.03f) {
      breakLines(letters, setting.width / size * part);
      if (_lines.size() == lines && !_splitsWords && !leavesWordAlone(letters)) return;
    }
    _splitsWords = false;
  }
  breakEvenly(letters, setting.width / size, 1);
  if (mayCutWords && height() * size > setting.height) {
    breakEvenly(letters, setting.width / size, 0);
  }
}

bool TextLayout::leavesWordAlone(const std::vector<Letter>& letters) const {
  constexpr float least = 0.3f;  // of the line above
  for (std::size_t i = 1; i < _lines.size(); ++i) {
    const bool goesOn = letters[_lines[i].begin - 1].code != U'\n';
    const bool isLast = i + 1 == _lines.size() || letters[_lines[i + 1].begin - 1].code == U'\n';
    if (goesOn && isLast && _lines[i].width < _lines[i - 1].width * least) return true;
  }
  return false;
}

void TextLayout::breakEvenly(const std::vector<Letter>& letters, float width, int linesPerWord) {
  std::vector<Rest> rests(letters.size() + 1);
  rests.back().cost = {0, 0, 0};
  for (std::size_t i = letters.size(); i-- > 0;) {
    rests[i] = bestRest(letters, i, rests, width, linesPerWord);
  }
  if (!rests.front().isPossible()) return;  // a letter alone is wider than the place
  _lines.clear();
  for (std::size_t i = 0; i < letters.size(); i = rests[i].next) endLine(letters, i, rests[i].end);
}

TextLayout::Rest TextLayout::bestRest(const std::vector<Letter>& letters, std::size_t begin,
                                      const std::vector<Rest>& rests, float width,
                                      int linesPerWord) const {
  Rest best;
  float x = 0, shown = 0;
  for (std::size_t end = begin; end < letters.size(); ++end) {
    const std::size_t next = end + 1;
    const bool isForced = letters[end].code == U'\n';
    if (!isForced) x += _advances[end];
    if (!isForced && !isBlank(letters[end].code)) shown = x;
    if (shown > width) break;
    const bool isLast = isForced || next == letters.size();
    const LineBreak here = isLast ? LineBreak::good : _breaks[next];
    if (here != LineBreak::none && rests[next].isPossible()) {
      const auto& [lines, cutWords, gaps] = rests[next].cost;
      const bool cuts = here == LineBreak::inWord;
      const float gap = width - shown;
      const float torn = isLast || here == LineBreak::afterClause ? 0 : width / 3;
      const std::tuple cost{lines + 1 + cuts * linesPerWord, cutWords + cuts,
                            gaps + gap * gap + torn * torn};
      if (cost <= best.cost) best = {cost, isForced ? end : next, next};
    }
    if (isForced) break;
  }
  return best;
}

void TextLayout::endLine(const std::vector<Letter>& letters, std::size_t begin, std::size_t end) {
  std::size_t shown = end;
  while (shown > begin && isBlank(letters[shown - 1].code)) --shown;
  Line line{begin, end, 0, 0};
  for (std::size_t i = begin; i < shown; ++i) {
    line.width += _advances[i];
    line.size = std::max(line.size, letters[i].size);
  }
  if (line.size == 0) line.size = letters[std::min(begin, letters.size() - 1)].size;
  _lines.push_back(line);
}

float TextLayout::widest() const {
  float widest = 0;
  for (const Line& line : _lines) widest = std::max(widest, line.width);
  return widest;
}

float TextLayout::height() const {
  float height =
      _lines.front().size * (_capitals + beyondCapitals) + _lines.back().size * beyondCapitals;
  for (std::size_t i = 1; i < _lines.size(); ++i) height += _lines[i].size * _lineHeight;
  return height;
}

void TextLayout::place(const std::vector<Letter>& letters, const TextSetting& setting, float size) {
  _placed.clear();
  _size = size;
  const float width = widest() * size;
  const float height = this->height() * size;
  constexpr float raised[] = {0, 0.5f, 1};          // by the anchor: top, middle, bottom
  constexpr float moved[] = {0, -0.5f, -1, -0.5f};  // by the alignment: left, middle, right, block
  const float top = height * raised[static_cast<int>(setting.anchor)];
  const float share = moved[static_cast<int>(setting.alignment)];
  _bounds = {{width * share, top - height}, {width * (share + 1), top}};

  float y = top;
  auto glyph = _glyphs.begin();
  for (const Line& line : _lines) {
    y -= line.size * size * (&line == &_lines.front() ? _capitals + beyondCapitals : _lineHeight);
    const bool isBlock = setting.alignment == TextAlignment::block;
    float x = (isBlock ? width : line.width * size) * share;
    for (; glyph != _glyphs.end() && glyph->letter < line.end; ++glyph) {
      const float own = size * letters[glyph->letter].size;
      _placed.push_back({glyph->letter, _fonts[glyph->letter], glyph->shape,
                         Vec2(x, y) + glyph->offset * own,
                         _fonts[glyph->letter] ? own : own * iconToCapitals * _capitals});
      x += glyph->advance * own;
    }
  }
}

}  // namespace engine
