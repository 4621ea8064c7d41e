/*
 * Packs pictures into one OpenGL texture, each with a padded edge and three smaller versions
 * beside it. add() looks for room in a grid of cells, builds the padded picture in memory, then
 * uploads it and halves it in turn. When the sheet is full everything is forgotten and the age
 * changes, so regions handed out before hold only as long as age() stays the same. Growing
 * replaces the texture, so its name must be asked for again.
 */
#include "engine/draw/Atlas.h"

#include <epoxy/gl.h>

#include <cstring>

namespace engine {
namespace {

// Shared by all atlases, which is what makes an age unique among them.
std::uint32_t lastAge = 0;

// Averages two channels at once, each in 16 bits, so that a sum of four bytes cannot spill into
// its neighbour. Adding 2 before the division by 4 rounds: 1, 2, 2, 2 gives 9 / 4 = 2.
std::uint32_t average(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00020002;
  const std::uint32_t low = ((a & odd) + (b & odd) + (c & odd) + (d & odd) + half) >> 2 & odd;
  const auto high = [](std::uint32_t pixel) { return pixel >> 8 & odd; };
  return low | ((high(a) + high(b) + high(c) + high(d) + half) >> 2 & odd) << 8;
}

void halve(const std::vector<std::uint32_t>& from, int width, int height,
           std::vector<std::uint32_t>& to) {
  // `from` has to hold exactly width times height pixels, both even.
  to.resize(from.size() / 4);
  std::uint32_t* out = to.data();
  for (int y = 0; y < height; y += 2) {
    const std::uint32_t* upper = &from[static_cast<std::size_t>(y) * width];
    const std::uint32_t* lower = upper + width;
    for (int x = 0; x < width; x += 2) {
      *out++ = average(upper[x], upper[x + 1], lower[x], lower[x + 1]);
    }
  }
}

}  // namespace

// The smaller versions stand to the right of the picture, one above the other.
static Vec2 cornerOf(int version, Vec2 corner, Vec2 size) {
  if (version == 0) return corner;
  // For a picture of 112x64 at (0, 0) the versions start at (112, 0), (112, 32) and (112, 48),
  // with heights of 32, 16 and 8.
  return corner + size * Vec2(1, 1 - 2.0f / static_cast<float>(1 << version));
}

Rect Atlas::smaller(const AtlasRegion& region, int version) {
  const float scale = 1.0f / static_cast<float>(1 << version);
  const Vec2 corner = cornerOf(version, region.corner, region.size);
  return {corner + (region.least - region.corner) * scale,
          corner + (region.most - region.corner) * scale};
}

Atlas::~Atlas() { glDeleteTextures(1, &_texture); }

void Atlas::begin(int height) {
  _age = ++lastAge;
  _filled = {};
  // The sheet never shrinks. Without the old texture grow() has nothing to copy, which is right
  // here since all of it is forgotten.
  if (height > _height) {
    glDeleteTextures(1, &_texture);
    _texture = 0;
    grow(std::min(height, mostHeight));
  }
}

void Atlas::grow(int height) {
  unsigned texture = 0;
  glCreateTextures(GL_TEXTURE_2D, 1, &texture);
  // Storage made this way has a fixed size, so a higher sheet needs a new texture and a copy.
  glTextureStorage2D(texture, 1, GL_RGBA8, width, height);
  glTextureParameteri(texture, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
  glTextureParameteri(texture, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (_texture) {
    glCopyImageSubData(_texture, GL_TEXTURE_2D, 0, 0, 0, 0, texture, GL_TEXTURE_2D, 0, 0, 0, 0,
                       width, _height, 1);
    glDeleteTextures(1, &_texture);
  }
  _texture = texture;
  _height = height;
}

// The uppermost place that is wide enough.
Atlas::Place Atlas::findRoom(int columnCount, int rowCount) {
  Place best{0, mostHeight};
  for (int x = 0; x + columnCount <= columns; ++x) {
    // A picture has to lie below the fullest of the columns it covers. Only a smaller y replaces
    // the best, so the leftmost wins among equals.
    const int y = *std::max_element(&_filled[x], &_filled[x] + columnCount);
    if (y < best.y) best = {x, y};
  }
  const int end = best.y + rowCount;
  if (end * cell > mostHeight) {
    // Keeps the texture but empties the columns. The second try succeeds, as even the largest
    // picture fits an empty sheet.
    begin(_height);
    return findRoom(columnCount, rowCount);
  }
  // At least half as much again, so that copies stay rare: a sheet of 1000 that needs 1008 becomes
  // 1500.
  if (end * cell > _height) grow(std::min(mostHeight, std::max(end * cell, _height * 3 / 2)));
  // Columns that were less full are raised too; the gap above the picture is given up.
  std::fill_n(&_filled[best.x], columnCount, end);
  return best;
}

AtlasRegion Atlas::add(int width, int height, const std::uint8_t* rgba) {
  if (width < 1 || height < 1 || width > largest || height > largest) {
    throw std::length_error("a picture of " + std::to_string(width) + "x" + std::to_string(height) +
                            " pixels does not fit into the atlas");
  }
  // Rounded up to whole cells: a width of 100 takes (100 + 8 + 7) / 8 = 14 cells, or 112 texels.
  // Multiples of 8 can be halved three times without a remainder.
  const int columnCount = (width + 2 * padding + cell - 1) / cell;
  const int rowCount = (height + 2 * padding + cell - 1) / cell;
  // Half the width again makes room for the smaller versions. The largest picture takes 341 + 171
  // = 512 of the 514 columns. This may replace the texture, so it comes before the upload.
  const Place place = findRoom(columnCount + (columnCount + 1) / 2, rowCount);
  int paddedWidth = columnCount * cell, paddedHeight = rowCount * cell;

  // The edges go on into the padding, so that a stretched picture keeps them.
  _padded.resize(static_cast<std::size_t>(paddedWidth) * paddedHeight);
  std::uint32_t alpha = 0xff000000;
  for (int y = 0; y < paddedHeight; ++y) {
    const int from = std::clamp(y - padding, 0, height - 1);
    std::uint32_t* row = &_padded[static_cast<std::size_t>(y) * paddedWidth];
    // Before the two fills, which repeat the first and the last pixel of this row.
    std::memcpy(row + padding, rgba + static_cast<std::size_t>(from) * width * 4, width * 4);
    std::fill_n(row, padding, row[padding]);
    std::fill(row + padding + width, row + paddedWidth, row[padding + width - 1]);
    for (int x = 0; x < width; ++x) alpha &= row[padding + x];
  }

  const Vec2 corner = Vec2(place.x, place.y) * float{cell};
  const Vec2 size(paddedWidth, paddedHeight);
  for (int version = 0; version < versions; ++version) {
    if (version > 0) {
      halve(_padded, paddedWidth, paddedHeight, _smaller);
      std::swap(_padded, _smaller);
      paddedWidth /= 2;
      paddedHeight /= 2;
    }
    const glm::ivec2 at(cornerOf(version, corner, size));
    glTextureSubImage2D(_texture, 0, at.x, at.y, paddedWidth, paddedHeight, GL_RGBA,
                        GL_UNSIGNED_BYTE, _padded.data());
  }

  const Vec2 topLeft = corner + float{padding};
  // The sheet's y runs downwards, so the lower left corner has the larger y.
  return {.least = topLeft + Vec2(0, height),
          .most = topLeft + Vec2(width, 0),
          .isOpaque = alpha == 0xff000000,
          .corner = corner,
          .size = size};
}

}  // namespace engine
