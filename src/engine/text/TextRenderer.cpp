#include "engine/text/TextRenderer.h"

#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"

namespace engine {

static const Registered<TextRenderer> registered{"TextRenderer"};

namespace {

constexpr float largestPixels = 256;  // larger letters are stretched
constexpr float jitterWidth = 0.05f;  // in parts of the size
constexpr float jitterSpeed = 24;     // places a second
constexpr float calmingTime = 1.2f;   // seconds

// Letters are drawn in few sizes, a little larger than needed, so that text that grows or shrinks
// doesn't fill the atlas.
int pixelStep(float pixels) {
  constexpr float stepsPerDoubling = 8;
  const float step =
      std::ceil(std::log2(std::clamp(pixels, 6.0f, largestPixels)) * stepsPerDoubling);
  return static_cast<int>(std::lround(std::exp2(step / stepsPerDoubling)));
}

// How many letters' time passes until the next one. Only a sign before a blank ends anything, or a
// wide one, which has its blank within.
float breathAfter(const std::vector<Letter>& letters, std::size_t at) {
  const char32_t sign = letters[at].code;
  const bool mayEnd = at + 1 < letters.size() && (letters[at + 1].code == U' ' || sign > 0x3000);
  if (!mayEnd) return 1;
  const auto isOneOf = [&](std::u32string_view signs) { return signs.find(sign) != signs.npos; };
  if (isOneOf(U".!?:。！？：")) return 12;
  return isOneOf(U",;，；、") ? 6 : 1;
}

// Between -1 and 1, the same for the same number.
float scattered(std::uint32_t number) {
  number = (number ^ (number >> 16)) * 0x7feb352d;
  number = (number ^ (number >> 15)) * 0x846ca68b;
  return static_cast<float>((number ^ (number >> 16)) & 0xffff) / 32767.5f - 1;
}

}  // namespace

void TextRenderer::describe(Describe<TextRenderer>& type) {
  type.base<Drawable>()
      .field("text", &TextRenderer::_text)
      .field("plain", &TextRenderer::_plain)
      .field("style", &TextRenderer::_style)
      .field("size", &TextRenderer::_size)
      .field("width", &TextRenderer::_width)
      .field("height", &TextRenderer::_height)
      .field("lineSpacing", &TextRenderer::_lineSpacing)
      .field("shrinks", &TextRenderer::_shrinks)
      .field("alignment", &TextRenderer::_alignment)
      .field("anchor", &TextRenderer::_anchor)
      .field("color", &TextRenderer::_color)
      .field("outline", &TextRenderer::_outline)
      .field("outlineColor", &TextRenderer::_outlineColor)
      .method("setText", &TextRenderer::setText)
      .method("setColor", &TextRenderer::setColor);
}

void TextRenderer::setText(std::string text) {
  if (text == _text) return;
  _text = std::move(text);
  _shown.isRead = false;
}

void TextRenderer::setPlain(bool isPlain) {
  if (isPlain == _plain) return;
  _plain = isPlain;
  _shown.isRead = false;
}

void TextRenderer::startReading(float secondsPerLetter) {
  _reading = Reading{services().clock.sinceStart(), secondsPerLetter};
}

std::size_t TextRenderer::lettersRead() const {
  layout();
  const std::vector<Letter>& letters = _shown.letters;
  if (!_reading) return letters.size();
  double left = services().clock.sinceStart() - _reading->since;
  std::size_t read = 0;
  while (read < letters.size()) {
    left -= _reading->secondsPerLetter * (read > 0 ? breathAfter(letters, read - 1) : 1);
    if (left < 0) break;
    ++read;
  }
  return read;
}

int TextRenderer::lineCount() const { return layout().lineCount(); }
Vec2 TextRenderer::measure() const { return layout().bounds().size(); }
bool TextRenderer::fits() const {
  constexpr float rounding = 1.01f;
  return !layout().splitsWords() && (_height <= 0 || measure().y <= _height * rounding);
}
Rect TextRenderer::bounds() const { return layout().bounds(); }

TextSetting TextRenderer::setting() const {
  return {_style, std::max(_size, 0.01f), _width, _height, _lineSpacing, _shrinks, _alignment,
          _anchor};
}

const TextLayout& TextRenderer::layout() const {
  const TextSetting wanted = setting();
  if (_shown.isRead && _shown.setting == wanted &&
      _shown.languageChanges == LanguageFonts::changes()) {
    return _shown.layout;
  }
  if (!_shown.isRead) {
    _shown.letters = _plain ? readPlain(_text) : readMarkup(_text, current().content());
    _shown.since = services().clock.sinceStart();
  }
  _shown.isRead = true;
  _shown.setting = wanted;
  _shown.languageChanges = LanguageFonts::changes();
  _shown.layout.set(_shown.letters, wanted);
  _shown.pixels = 0;
  return _shown.layout;
}

void TextRenderer::draw(Painter& painter) const {
  if (layout().placed().empty()) return;
  const Mat4& place = object().worldMatrix();
  const float scale = glm::length(Vec3(place[1]));
  const int pixels = pixelStep(_size * scale * painter.pixelsPerUnit());
  choosePictures(painter, pixels);

  const auto seconds = static_cast<float>(services().clock.sinceStart() - _shown.since);
  const std::size_t read = lettersRead();
  for (const Quad& quad : _shown.quads) {
    if (quad.number >= read) continue;
    const Vec2 motion = motionOf(quad, seconds);
    const Rect rect{quad.rect.least + motion, quad.rect.most + motion};
    if (quad.part == Quad::Part::Icon) {
      quad.letter->icon->draw(painter, place, rect, colorOf(quad));
    } else {
      painter.quad(quad.region, place, rect, colorOf(quad));
    }
  }
}

void TextRenderer::choosePictures(Painter& painter, int pixels) const {
  // The atlas may run full and begin anew while the letters are put into it.
  bool isWanting = !_shown.isFine;
  for (int tries = 0; tries < 2; ++tries) {
    if (!std::exchange(isWanting, false) && _shown.pixels == pixels && _shown.outline == _outline &&
        _shown.atlasAge == painter.atlasAge()) {
      return;
    }
    _shown.pixels = pixels;
    _shown.outline = _outline;
    _shown.atlasAge = painter.atlasAge();
    _shown.isFine = true;
    _shown.quads.clear();
    // All outlines lie below all letters.
    if (_outline > 0) addPictures(painter, pixels, Quad::Part::Outline);
    addPictures(painter, pixels, Quad::Part::Fill);
    addIcons();
  }
}

void TextRenderer::addPictures(Painter& painter, int pixels, Quad::Part part) const {
  for (const TextLayout::Placed& placed : _shown.layout.placed()) {
    const Letter& letter = _shown.letters[placed.letter];
    if (!placed.font) continue;
    const int ownPixels = pixelStep(static_cast<float>(pixels) * placed.size / _size);
    // An outline is as wide about small letters as about the others.
    const float outline = part == Quad::Part::Outline ? _outline * _size / placed.size : 0;
    const GlyphPicture& picture =
        placed.font->picture(painter, placed.shape, ownPixels, outline, _shown.isFine);
    if (picture.isEmpty) continue;
    _shown.quads.push_back({picture.region,
                            {placed.position + picture.rect.least * placed.size,
                             placed.position + picture.rect.most * placed.size},
                            &letter,
                            placed.letter,
                            part});
  }
}

void TextRenderer::addIcons() const {
  for (const TextLayout::Placed& placed : _shown.layout.placed()) {
    if (placed.font) continue;
    const Letter& letter = _shown.letters[placed.letter];
    const Vec2 shape = letter.icon->size();
    _shown.quads.push_back(
        {{},
         {placed.position, placed.position + Vec2(shape.x / shape.y, 1) * placed.size},
         &letter,
         placed.letter,
         Quad::Part::Icon});
  }
}

Color TextRenderer::colorOf(const Quad& quad) const {
  switch (quad.part) {
    case Quad::Part::Outline:  // fades before the letters, which it would darken
      return _outlineColor * Color{1, 1, 1, _color.a * _color.a};
    case Quad::Part::Icon:
      return {1, 1, 1, _color.a};
    default:
      return quad.letter->color ? *quad.letter->color * Color{1, 1, 1, _color.a} : _color;
  }
}

// How far the letter stands from its place at this moment.
Vec2 TextRenderer::motionOf(const Quad& quad, float seconds) const {
  Vec2 motion{0};
  if (const Wave* wave = quad.letter->wave) {
    const float turn = glm::two_pi<float>() * wave->speed * seconds - 0.7f * quad.number;
    motion += Vec2(std::cos(turn) * wave->width, std::sin(turn) * wave->height);
  }
  if (quad.letter->jitter != Jitter::None) {
    const bool calms = quad.letter->jitter == Jitter::Decreasing;
    const float strength = calms ? std::max(0.0f, 1 - seconds / calmingTime) * 2 : 1;
    const std::uint32_t moment = static_cast<std::uint32_t>(seconds * jitterSpeed) * 8191;
    motion += Vec2(scattered(moment + quad.number * 2), scattered(moment + quad.number * 2 + 1)) *
              (jitterWidth * strength);
  }
  return motion * _size;
}

}  // namespace engine
