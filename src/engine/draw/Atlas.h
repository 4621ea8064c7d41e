#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// All pictures and letters on large pages, so that thousands of them are drawn in one go.
class Atlas {
 public:
  Atlas();
  ~Atlas();
  Atlas(const Atlas&) = delete;

  // RGBA, multiplied by alpha, the top row first. Begins anew when there is no room left.
  AtlasRegion add(int width, int height, const std::uint8_t* rgba);
  void forgetAll();
  std::uint32_t age() const { return _age; }  // never the same for two atlases
  unsigned texture() const { return _texture; }

  static constexpr int pageSize = 4096;
  static constexpr int padding = 4;
  static constexpr int largest = pageSize - 2 * padding;

 private:
  // A cell is as large as the padding around two neighbours, and is one texel of the smallest
  // version of a page: nothing bleeds into what lies beside it.
  static constexpr int cell = 2 * padding;
  static constexpr int versions = 4;
  static constexpr int mostPages = 4;
  static constexpr int cellsAcross = pageSize / cell;
  struct Page {
    std::array<std::uint16_t, cellsAcross> filled{};  // how high each column is in use, in cells
  };

  struct Place {
    int page, x, y;  // in cells
  };
  Place findRoom(int columns, int rows);
  void addPage();

  std::vector<Page> _pages;
  unsigned _texture = 0;
  std::uint32_t _age = 0;
  std::vector<std::uint32_t> _padded, _smaller;
};

}  // namespace engine
