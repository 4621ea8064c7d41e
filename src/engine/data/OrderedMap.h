#pragma once

#include <unordered_map>
#include <utility>
#include <vector>

namespace engine {

// A map that is walked in the order in which its keys were first added. Save files and rules
// lean on that order.
template <class Key, class Mapped>
class OrderedMap {
 public:
  using Entry = std::pair<Key, Mapped>;

  Mapped* find(const Key& key) {
    const auto found = _places.find(key);
    return found == _places.end() ? nullptr : &_entries[found->second].second;
  }
  const Mapped* find(const Key& key) const { return const_cast<OrderedMap*>(this)->find(key); }
  bool contains(const Key& key) const { return _places.contains(key); }

  Mapped& operator[](const Key& key) {
    const auto [place, isNew] = _places.try_emplace(key, _entries.size());
    if (isNew) _entries.emplace_back(key, Mapped{});
    return _entries[place->second].second;
  }

  bool erase(const Key& key) {
    const auto found = _places.find(key);
    if (found == _places.end()) return false;
    const std::size_t place = found->second;
    _places.erase(found);
    _entries.erase(_entries.begin() + place);
    for (std::size_t i = place; i < _entries.size(); ++i) _places[_entries[i].first] = i;
    return true;
  }

  void clear() {
    _entries.clear();
    _places.clear();
  }

  std::size_t size() const { return _entries.size(); }
  bool empty() const { return _entries.empty(); }
  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

 private:
  std::vector<Entry> _entries;
  std::unordered_map<Key, std::size_t> _places;
};

}  // namespace engine
