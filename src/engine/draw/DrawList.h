#pragma once

#include "engine/draw/Drawable.h"

namespace engine {

// Every drawable there is. Stays sorted from one picture to the next, since little changes.
class DrawList {
 public:
  struct Entry {
    Drawable* drawable;
    std::int64_t rank;  // sorting layer and order
    float depth;
    std::uint64_t age;
    bool isUnlikely = false;

    bool isBelow(const Entry& other) const {
      if (rank != other.rank) return rank < other.rank;
      if (depth != other.depth) return depth < other.depth;
      return age < other.age;
    }
  };

  static DrawList& all();
  void add(Drawable& drawable);
  void remove(const Drawable& drawable);
  // It hardly ever shows. Its pictures are made when it does, not with the scene.
  void setUnlikely(const Drawable& drawable) { _entries[drawable._place].isUnlikely = true; }
  std::uint64_t newest() const { return _made; }  // its age

  // What is drawn first comes first. Holds those that are not running too.
  const std::vector<Entry>& sorted();

 private:
  std::vector<Entry> _entries;
  std::uint64_t _made = 0;
  bool _hasGaps = false;
};

}  // namespace engine
