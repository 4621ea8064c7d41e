#pragma once

#include <bitset>
#include <optional>
#include <vector>

namespace engine {

// Where there is room on a sheet. Things go into the uppermost gap that holds them.
class FreeCells {
 public:
  static constexpr int mostColumns = 514;
  struct Place {
    int x = 0, y = 0, width = 0, height = 0;
  };

  FreeCells(int width, int height);

  void grow(int rows);
  std::optional<Place> take(int width, int height) { return takeAt(all(), width, height); }
  // Like `take`, but looks only around a place that has come free since there was no room.
  std::optional<Place> takeAt(const Place& freed, int width, int height);
  void giveBack(const Place& place) { set(place, true); }
  bool isHalfFull() const;

 private:
  using Row = std::bitset<mostColumns>;
  Place all() const { return {0, 0, _width, static_cast<int>(_rows.size())}; }
  void set(const Place& place, bool isFree);

  int _width;
  std::vector<Row> _rows;
};

}  // namespace engine
