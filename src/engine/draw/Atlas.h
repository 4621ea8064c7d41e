#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// All pictures and letters on one large sheet, so that thousands of them are drawn in one go.
class Atlas {
 public:
  Atlas() = default;
  ~Atlas();
  Atlas(const Atlas&) = delete;

  // RGBA, multiplied by alpha, the top row first. Begins anew when there is no room left.
  AtlasRegion add(int width, int height, const std::uint8_t* rgba);
  // Forgets everything. `height` is how far the sheet will probably be filled; it grows when
  // needed.
  void begin(int height);
  std::uint32_t age() const { return _age; }  // never the same for two atlases
  unsigned texture() const { return _texture; }

  // Each picture is also there at a half, a quarter and an eighth of its size, for smooth drawing
  // when it is scaled down.
  static constexpr int versions = 4;
  static Rect smaller(const AtlasRegion& region, int version);

  static constexpr int largest = 2720;  // side of a picture

 private:
  // A cell is as large as the padding around two neighbours, and one texel of the smallest version:
  // nothing bleeds into what lies beside it.
  static constexpr int padding = 4;
  static constexpr int cell = 2 * padding;
  // No multiple of a large power of two, or all rows would meet in the same corner of the software
  // renderer's cache.
  static constexpr int width = 4112;
  static constexpr int columns = width / cell;
  static constexpr int mostHeight = 16384;

  struct Place {
    int x, y;  // in cells
  };
  Place findRoom(int columnCount, int rowCount);
  void grow(int height);

  std::array<int, columns> _filled{};  // how far each column is in use, in cells
  int _height = 0;
  unsigned _texture = 0;
  std::uint32_t _age = 0;
  std::vector<std::uint32_t> _padded, _smaller;
};

}  // namespace engine
