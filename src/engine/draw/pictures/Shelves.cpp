#include "engine/draw/pictures/Shelves.h"

#include <algorithm>
#include <limits>

namespace engine {
namespace {

// Lets what comes after `at` become a part of it.
template <class Piece, class Join>
void joinNext(std::vector<Piece>& pieces, std::size_t at, Join join) {
  join(pieces[at], pieces[at + 1]);
  pieces.erase(pieces.begin() + static_cast<std::ptrdiff_t>(at) + 1);
}

template <class Piece, class IsFree, class Join>
void joinNeighbours(std::vector<Piece>& pieces, std::size_t at, IsFree isFree, Join join) {
  if (at + 1 < pieces.size() && isFree(pieces[at + 1])) joinNext(pieces, at, join);
  if (at > 0 && isFree(pieces[at - 1])) joinNext(pieces, at - 1, join);
}

}  // namespace

std::optional<Shelves::Place> Shelves::take(int width, int height) {
  const auto fits = [&](const Span& span) { return span.isFree && span.width >= width; };
  std::size_t best = _shelves.size();
  int leastLost = std::numeric_limits<int>::max();  // height that nothing else can use
  for (std::size_t i = 0; i < _shelves.size(); ++i) {
    const Shelf& shelf = _shelves[i];
    if (shelf.height < height || std::ranges::none_of(shelf.spans, fits)) continue;
    // A shelf is begun when the others would lose more than a quarter.
    const int lost = shelf.isEmpty() ? height / 4 : shelf.height - height;
    if (lost >= leastLost) continue;
    best = i;
    leastLost = lost;
  }
  if (best == _shelves.size()) return std::nullopt;

  if (_shelves[best].isEmpty() && _shelves[best].height > height) {
    Shelf rest = _shelves[best];
    rest.y += height;
    rest.height -= height;
    _shelves[best].height = height;
    _shelves.insert(_shelves.begin() + static_cast<std::ptrdiff_t>(best) + 1, std::move(rest));
  }
  Shelf& shelf = _shelves[best];
  const auto span = std::ranges::find_if(shelf.spans, fits);
  const Place place{span->x, shelf.y};
  const Span rest{span->x + width, span->width - width, true};
  span->width = width;
  span->isFree = false;
  if (rest.width > 0) shelf.spans.insert(span + 1, rest);
  return place;
}

void Shelves::giveBack(Place place) {
  const auto shelf = std::ranges::find(_shelves, place.y, &Shelf::y);
  const auto span = std::ranges::find(shelf->spans, place.x, &Span::x);
  span->isFree = true;
  joinNeighbours(
      shelf->spans, static_cast<std::size_t>(span - shelf->spans.begin()),
      [](const Span& other) { return other.isFree; },
      [](Span& one, const Span& next) { one.width += next.width; });
  if (!shelf->isEmpty()) return;
  joinNeighbours(
      _shelves, static_cast<std::size_t>(shelf - _shelves.begin()),
      [](const Shelf& other) { return other.isEmpty(); },
      [](Shelf& one, const Shelf& next) { one.height += next.height; });
}

}  // namespace engine
