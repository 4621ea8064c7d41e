#include "engine/draw/pictures/Atlas.h"

#include <epoxy/gl.h>

#include <cstring>

namespace engine {
namespace {

constexpr int texelsAFrame = 1'000'000;

std::uint32_t lastAge = 0;

std::uint32_t average(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00020002;
  const std::uint32_t low = ((a & odd) + (b & odd) + (c & odd) + (d & odd) + half) >> 2 & odd;
  const auto high = [](std::uint32_t pixel) { return pixel >> 8 & odd; };
  return low | ((high(a) + high(b) + high(c) + high(d) + half) >> 2 & odd) << 8;
}

// The smaller versions stand to the right of the picture, one above the other.
Vec2 cornerOf(int version, Vec2 corner, Vec2 size) {
  if (version == 0) return corner;
  return corner + size * Vec2(1, 1 - 2.0f / static_cast<float>(1 << version));
}

// From one version to the next smaller one; both lie in the same rows of texels.
void halve(const std::uint32_t* from, std::uint32_t* to, glm::ivec2 size, int stride) {
  for (int y = 0; y < size.y; y += 2, from += 2 * stride, to += stride) {
    const std::uint32_t* lower = from + stride;
    for (int x = 0; x < size.x; x += 2) {
      to[x / 2] = average(from[x], from[x + 1], lower[x], lower[x + 1]);
    }
  }
}

}  // namespace

AtlasBitmap::AtlasBitmap(int width, int height, const std::uint8_t* rgba)
    : width(width), height(height) {
  if (width < 1 || height < 1 || width > Atlas::largest || height > Atlas::largest) {
    throw std::length_error("a picture of " + std::to_string(width) + "x" + std::to_string(height) +
                            " pixels does not fit into the atlas");
  }
  constexpr int padding = Atlas::padding, cell = Atlas::cell;
  ownColumns = (width + 2 * padding + cell - 1) / cell;
  columns = ownColumns + (ownColumns + 1) / 2;
  rows = (height + 2 * padding + cell - 1) / cell;
  const glm::ivec2 size(ownColumns * cell, rows * cell);
  const int stride = columns * cell;

  // The edges go on into the padding, so that a stretched picture keeps them.
  texels.resize(static_cast<std::size_t>(stride) * size.y);
  for (int y = 0; y < size.y; ++y) {
    const auto from = static_cast<std::size_t>(std::clamp(y - padding, 0, height - 1));
    std::uint32_t* row = &texels[static_cast<std::size_t>(y) * stride];
    std::memcpy(row + padding, rgba + from * width * 4, static_cast<std::size_t>(width) * 4);
    std::fill_n(row, padding, row[padding]);
    std::fill(row + padding + width, row + size.x, row[padding + width - 1]);
  }
  findSolid();

  const auto placeOf = [&](int version) {
    const glm::ivec2 corner(cornerOf(version, Vec2(0), Vec2(size)));
    return &texels[static_cast<std::size_t>(corner.y) * stride + corner.x];
  };
  for (int version = 1; version < Atlas::versions; ++version) {
    halve(placeOf(version - 1), placeOf(version), size >> (version - 1), stride);
  }
}

// Finds the largest rectangle of solid cells. `heights` counts for each column the solid cells that
// lie on each other down to this row. `open` holds the columns whose rectangles may still grow to
// the right, the lowest first.
void AtlasBitmap::findSolid() {
  constexpr int cell = Atlas::cell;
  const auto isSolid = [&](int column, int row) {
    std::uint32_t alpha = 0xff000000;
    for (int y = 0; y < cell; ++y) {
      const std::uint32_t* texel = &texels[(row * cell + y) * columns * cell + column * cell];
      for (int x = 0; x < cell; ++x) alpha &= texel[x];
    }
    return alpha == 0xff000000;
  };
  int most = 0;
  std::vector<int> heights(ownColumns + 1), open;  // the last column is empty and closes all
  for (int y = 0; y < rows; ++y) {
    for (int x = 0; x < ownColumns; ++x) heights[x] = isSolid(x, y) ? heights[x] + 1 : 0;
    open.clear();
    for (int x = 0; x <= ownColumns; ++x) {
      while (!open.empty() && heights[open.back()] >= heights[x]) {
        const int height = heights[open.back()];
        open.pop_back();
        const int left = open.empty() ? 0 : open.back() + 1;
        if (height * (x - left) <= most) continue;
        most = height * (x - left);
        solid = {Vec2(left, y + 1 - height), Vec2(x, y + 1)};
      }
      open.push_back(x);
    }
  }
}

bool AtlasPiece::isWhole(const AtlasBitmap& bitmap) const {
  return rowsFilled == bitmap.rows * Atlas::cell;
}

Rect Atlas::smaller(const AtlasRegion& region, int version) {
  const float scale = 1.0f / static_cast<float>(1 << version);
  const Vec2 corner = cornerOf(version, region.corner, region.size);
  return {corner + (region.least - region.corner) * scale,
          corner + (region.most - region.corner) * scale};
}

Atlas* Atlas::_inUse = nullptr;

Atlas::~Atlas() {
  if (_inUse == this) _inUse = nullptr;
  forget();
  glDeleteTextures(1, &_texture);
}

void Atlas::forget() {
  for (const auto& piece : _pieces) piece->isThere = false;
  _pieces.clear();
}

void Atlas::begin(int mostHeight, int sixteenths) {
  int possible = 0;
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &possible);
  _mostHeight = std::min(mostHeight, possible);
  forget();
  glDeleteTextures(1, &_texture);
  makeTexture(sixteenths * step());
  _room = FreeCells(columns, _height / cell - letterRows());
  beginLetters();
}

void Atlas::makeRoom(int sixteenths) {
  if (_height < sixteenths * step()) growTo(sixteenths * step());
}

// Growing copies the whole sheet. In play that would be felt, so there it grows to its full size at
// once.
bool Atlas::grow() {
  const int most = 16 * step();
  if (_height >= most) return false;
  growTo(takesAllAtOnce() ? _height + step() : most);
  return true;
}

void Atlas::growTo(int height) {
  const unsigned smaller = _texture;
  const int filled = _height;
  makeTexture(height);
  copyFrom(smaller, filled);
  glDeleteTextures(1, &smaller);
  _room.grow((_height - filled) / cell);
}

void Atlas::copyFrom(unsigned texture, int height) const {
  // Not every driver has this call, but software renderers copy faster with it.
  if (epoxy_gl_version() >= 43 || epoxy_has_gl_extension("GL_ARB_copy_image")) {
    glCopyImageSubData(texture, GL_TEXTURE_2D, 0, 0, 0, 0, _texture, GL_TEXTURE_2D, 0, 0, 0, 0,
                       width, height, 1);
    return;
  }
  int source = 0;
  glGetIntegerv(GL_READ_FRAMEBUFFER_BINDING, &source);
  unsigned copied = 0;
  glGenFramebuffers(1, &copied);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, copied);
  glFramebufferTexture2D(GL_READ_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
  glCopyTexSubImage2D(GL_TEXTURE_2D, 0, 0, 0, 0, 0, width, height);
  glBindFramebuffer(GL_READ_FRAMEBUFFER, static_cast<unsigned>(source));
  glDeleteFramebuffers(1, &copied);
}

void Atlas::makeTexture(int height) {
  _height = height;
  glGenTextures(1, &_texture);
  glBindTexture(GL_TEXTURE_2D, _texture);
  glTexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
}

void Atlas::beginFrame(Pace pace) {
  _inUse = this;
  _pace = pace;
  ++_frame;
  _texelsToSpare = texelsAFrame;
  std::erase_if(_pieces, [&](const auto& piece) {
    if (piece.use_count() > 1) return false;
    _room.giveBack(piece->place);
    return true;
  });
  if (takesAllAtOnce() && _letterRoom.isHalfFull()) beginLetters();
}

bool Atlas::hasTimeFor(int texels) {
  if (takesAllAtOnce()) return true;
  if (_texelsToSpare <= 0) return false;
  _texelsToSpare -= texels;
  return true;
}

// What has been out of sight for longest makes way. The sheet grows only when all that it holds is
// seen.
std::optional<FreeCells::Place> Atlas::findRoom(const AtlasBitmap& bitmap) {
  std::optional<FreeCells::Place> place = _room.take(bitmap.columns, bitmap.rows);
  while (!place) {
    if (const auto freed = forgetOldest()) {
      place = _room.takeAt(*freed, bitmap.columns, bitmap.rows);
    } else if (grow()) {
      place = _room.take(bitmap.columns, bitmap.rows);
    } else {
      break;
    }
  }
  return place;
}

std::optional<FreeCells::Place> Atlas::forgetOldest() {
  const auto oldest =
      std::ranges::min_element(_pieces, {}, [](const auto& piece) { return piece->lastSeen; });
  // When a new scene comes, even what the last frame showed may make way.
  const std::uint64_t seenSince = takesAllAtOnce() ? _frame : _frame - 1;
  if (oldest == _pieces.end() || (*oldest)->lastSeen >= seenSince) return std::nullopt;
  const FreeCells::Place place = (*oldest)->place;
  (*oldest)->isThere = false;
  _room.giveBack(place);
  _pieces.erase(oldest);
  return place;
}

static AtlasRegion regionOf(const AtlasBitmap& bitmap, FreeCells::Place place) {
  const Vec2 corner = Vec2(place.x, place.y) * float{Atlas::cell};
  const Vec2 topLeft = corner + float{Atlas::padding};
  return {.least = topLeft + Vec2(0, bitmap.height),
          .most = topLeft + Vec2(bitmap.width, 0),
          .solid = {corner + bitmap.solid.least * float{Atlas::cell} + float{Atlas::padding},
                    corner + bitmap.solid.most * float{Atlas::cell} - float{Atlas::padding}},
          .corner = corner,
          .size = Vec2(bitmap.ownColumns, bitmap.rows) * float{Atlas::cell}};
}

std::shared_ptr<AtlasPiece> Atlas::reserve(const AtlasBitmap& bitmap) {
  const std::optional<FreeCells::Place> place = findRoom(bitmap);
  if (!place) return nullptr;
  auto piece = std::make_shared<AtlasPiece>();
  piece->place = *place;
  piece->region = regionOf(bitmap, inSheet(*place));
  see(*piece);
  _pieces.push_back(piece);
  return piece;
}

AtlasRegion Atlas::keep(int width, int height, const std::uint8_t* rgba) {
  const AtlasBitmap bitmap(width, height, rgba);
  std::optional<FreeCells::Place> place = _letterRoom.take(bitmap.columns, bitmap.rows);
  if (!place) {
    beginLetters();
    place = _letterRoom.take(bitmap.columns, bitmap.rows);
  }
  if (!place) throw std::length_error("the atlas is too small");
  upload(bitmap, *place, 0, bitmap.rows * cell);
  return regionOf(bitmap, *place);
}

void Atlas::beginLetters() {
  _age = ++lastAge;
  _letterRoom = FreeCells(columns, letterRows());
}

void Atlas::upload(const AtlasBitmap& bitmap, FreeCells::Place place, int firstRow,
                   int rows) const {
  const int width = bitmap.columns * cell;
  glBindTexture(GL_TEXTURE_2D, _texture);
  glTexSubImage2D(GL_TEXTURE_2D, 0, place.x * cell, place.y * cell + firstRow, width, rows, GL_RGBA,
                  GL_UNSIGNED_BYTE, &bitmap.texels[static_cast<std::size_t>(firstRow) * width]);
}

void Atlas::fillStrip(AtlasPiece& piece, const AtlasBitmap& bitmap) const {
  const int rows = std::min(stripRows, bitmap.rows * cell - piece.rowsFilled);
  upload(bitmap, inSheet(piece.place), piece.rowsFilled, rows);
  piece.rowsFilled += rows;
}

}  // namespace engine
