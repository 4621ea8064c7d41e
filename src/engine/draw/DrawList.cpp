/*
 * Keeps the drawables in a list sorted for drawing. Each drawable knows its index there, so
 * removal only empties its entry; sorted() closes the gaps, refreshes the keys, sorts if needed
 * and then corrects the indices.
 */
#include "engine/draw/DrawList.h"

namespace engine {

DrawList& DrawList::all() {
  static DrawList list;
  return list;
}

void DrawList::add(Drawable& drawable) {
  drawable._place = _entries.size();
  _entries.push_back({&drawable, 0, 0, ++_made});
}

void DrawList::remove(const Drawable& drawable) {
  _entries[drawable._place].drawable = nullptr;
  _hasGaps = true;
}

const std::vector<DrawList::Entry>& DrawList::sorted() {
  const bool hadGaps = std::exchange(_hasGaps, false);
  if (hadGaps) std::erase_if(_entries, [](const Entry& entry) { return !entry.drawable; });

  bool isSorted = true;
  const Entry* last = nullptr;
  for (Entry& entry : _entries) {
    const Drawable& drawable = *entry.drawable;
    if (drawable.isRunning()) {
      // The layer outweighs any order, even a negative one: layer 1 with order -1 gives 2^32 - 1,
      // still above all of layer 0.
      entry.rank = std::int64_t{drawable.sortingLayerIndex()} << 32;
      entry.rank += drawable.order();
      entry.depth = drawable.object().worldMatrix()[3].z;
    }
    if (last && !last->isBelow(entry)) isSorted = false;
    last = &entry;
  }
  // Ages differ, so no two entries are equal and the result is always the same.
  if (!isSorted) {
    std::sort(_entries.begin(), _entries.end(),
              [](const Entry& a, const Entry& b) { return a.isBelow(b); });
  }
  if (!isSorted || hadGaps) {
    for (std::size_t i = 0; i < _entries.size(); ++i) _entries[i].drawable->_place = i;
  }
  return _entries;
}

}  // namespace engine
