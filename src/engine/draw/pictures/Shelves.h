#pragma once

#include <optional>
#include <vector>

namespace engine {

// Where there is room on a sheet: things stand side by side on shelves, one above the other.
class Shelves {
 public:
  struct Place {
    int x = 0, y = 0;
  };

  Shelves(int width, int height) : _shelves{{0, height, {{0, width, true}}}} {}

  std::optional<Place> take(int width, int height);
  void giveBack(Place place);

 private:
  struct Span {
    int x, width;
    bool isFree;
  };
  struct Shelf {
    int y, height;
    std::vector<Span> spans;  // from end to end; no two free ones are neighbours

    bool isEmpty() const { return spans.size() == 1 && spans.front().isFree; }
  };

  std::vector<Shelf> _shelves;  // no two empty ones are neighbours
};

}  // namespace engine
