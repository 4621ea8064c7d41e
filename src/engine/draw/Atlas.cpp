#include "engine/draw/Atlas.h"

#include <epoxy/gl.h>

#include <cstring>

namespace engine {
namespace {

std::uint32_t lastAge = 0;

std::uint32_t average(std::uint32_t a, std::uint32_t b, std::uint32_t c, std::uint32_t d) {
  constexpr std::uint32_t odd = 0x00ff00ff, half = 0x00020002;
  const std::uint32_t low = ((a & odd) + (b & odd) + (c & odd) + (d & odd) + half) >> 2 & odd;
  const auto high = [](std::uint32_t pixel) { return pixel >> 8 & odd; };
  return low | ((high(a) + high(b) + high(c) + high(d) + half) >> 2 & odd) << 8;
}

void halve(const std::vector<std::uint32_t>& from, int width, int height,
           std::vector<std::uint32_t>& to) {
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

Atlas::Atlas() { forgetAll(); }
Atlas::~Atlas() { glDeleteTextures(1, &_texture); }

void Atlas::forgetAll() {
  _age = ++lastAge;
  if (_pages.empty()) addPage();
  for (Page& page : _pages) page = {};
}

void Atlas::addPage() {
  const int count = static_cast<int>(_pages.size());
  unsigned texture = 0;
  glCreateTextures(GL_TEXTURE_2D_ARRAY, 1, &texture);
  glTextureStorage3D(texture, versions, GL_RGBA8, pageSize, pageSize, count + 1);
  glTextureParameteri(texture, GL_TEXTURE_MIN_FILTER, GL_LINEAR_MIPMAP_LINEAR);
  glTextureParameteri(texture, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTextureParameteri(texture, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  if (count > 0) {
    for (int version = 0; version < versions; ++version) {
      glCopyImageSubData(_texture, GL_TEXTURE_2D_ARRAY, version, 0, 0, 0, texture,
                         GL_TEXTURE_2D_ARRAY, version, 0, 0, 0, pageSize >> version,
                         pageSize >> version, count);
    }
    glDeleteTextures(1, &_texture);
  }
  _texture = texture;
  _pages.emplace_back();
}

// The lowest place on the first page that has one.
Atlas::Place Atlas::findRoom(int columns, int rows) {
  for (int page = 0;; ++page) {
    if (page == mostPages) {
      forgetAll();
      page = 0;
    }
    if (page == static_cast<int>(_pages.size())) addPage();
    auto& filled = _pages[page].filled;
    Place best{page, 0, cellsAcross};
    for (int x = 0; x + columns <= cellsAcross; ++x) {
      const int y = *std::max_element(&filled[x], &filled[x] + columns);
      if (y < best.y) best = {page, x, y};
    }
    if (best.y + rows > cellsAcross) continue;
    std::fill_n(&filled[best.x], columns, static_cast<std::uint16_t>(best.y + rows));
    return best;
  }
}

AtlasRegion Atlas::add(int width, int height, const std::uint8_t* rgba) {
  if (width < 1 || height < 1 || width > largest || height > largest) {
    throw std::length_error("a picture of " + std::to_string(width) + "x" + std::to_string(height) +
                            " pixels does not fit into the atlas");
  }
  const int columns = (width + 2 * padding + cell - 1) / cell;
  const int rows = (height + 2 * padding + cell - 1) / cell;
  const Place place = findRoom(columns, rows);
  int paddedWidth = columns * cell, paddedHeight = rows * cell;

  // The edges go on into the padding, so that a stretched picture keeps them.
  _padded.resize(static_cast<std::size_t>(paddedWidth) * paddedHeight);
  std::uint32_t alpha = 0xff000000;
  for (int y = 0; y < paddedHeight; ++y) {
    const int from = std::clamp(y - padding, 0, height - 1);
    std::uint32_t* row = &_padded[static_cast<std::size_t>(y) * paddedWidth];
    std::memcpy(row + padding, rgba + static_cast<std::size_t>(from) * width * 4, width * 4);
    std::fill_n(row, padding, row[padding]);
    std::fill(row + padding + width, row + paddedWidth, row[padding + width - 1]);
    for (int x = 0; x < width; ++x) alpha &= row[padding + x];
  }

  for (int version = 0; version < versions; ++version) {
    if (version > 0) {
      halve(_padded, paddedWidth, paddedHeight, _smaller);
      std::swap(_padded, _smaller);
      paddedWidth /= 2;
      paddedHeight /= 2;
    }
    glTextureSubImage3D(_texture, version, place.x * cell >> version, place.y * cell >> version,
                        place.page, paddedWidth, paddedHeight, 1, GL_RGBA, GL_UNSIGNED_BYTE,
                        _padded.data());
  }

  const Vec2 corner(place.x * cell + padding, place.y * cell + padding);
  const float size = pageSize;
  return {.page = place.page,
          .least = Vec2(corner.x, corner.y + height) / size,
          .most = Vec2(corner.x + width, corner.y) / size,
          .isOpaque = alpha == 0xff000000};
}

}  // namespace engine
