#include "engine/draw/pictures/FreeCells.h"

#include <algorithm>

namespace engine {
namespace {

// Joins each element with the `count - 1` after it, in few steps: first with its neighbour, then
// pairs with pairs, and so on.
template <class Join>
void joinUpTo(int count, Join join) {
  for (int joined = 1; joined < count;) {
    const int step = std::min(joined, count - joined);
    join(step);
    joined += step;
  }
}

}  // namespace

FreeCells::FreeCells(int width, int height) : _width(width) { grow(height); }

void FreeCells::grow(int rows) {
  _rows.resize(_rows.size() + rows, ~Row() >> (mostColumns - _width));
}

std::optional<FreeCells::Place> FreeCells::takeAt(const Place& freed, int width, int height) {
  const int first = std::max(freed.y - height + 1, 0);
  const int end = std::min(freed.y + freed.height + height - 1, all().height);
  // The cells that have free ones enough below them.
  std::vector<Row> fits(_rows.begin() + first, _rows.begin() + end);
  joinUpTo(height, [&](int step) {
    for (std::size_t y = 0; y + step < fits.size(); ++y) fits[y] &= fits[y + step];
  });
  for (int y = 0; y + height <= static_cast<int>(fits.size()); ++y) {
    Row& row = fits[y];
    if (row.none()) continue;
    joinUpTo(width, [&](int step) { row &= row >> step; });
    if (row.none()) continue;
    Place place{0, first + y, width, height};
    while (!row[place.x]) ++place.x;
    set(place, false);
    return place;
  }
  return std::nullopt;
}

void FreeCells::set(const Place& place, bool isFree) {
  const Row cells = ~Row() >> (mostColumns - place.width) << place.x;
  for (int y = place.y; y < place.y + place.height; ++y) {
    isFree ? _rows[y] |= cells : _rows[y] &= ~cells;
  }
}

bool FreeCells::isHalfFull() const {
  std::size_t free = 0;
  for (const Row& row : _rows) free += row.count();
  return free * 2 <= _rows.size() * _width;
}

}  // namespace engine
