#pragma once

#include <memory>
#include <unordered_map>

#include "physics/world/PhysicsWorld.h"

namespace N_physics {

// Owns all things of a kind by their ids, which count up and are never given twice.
template <class T>
class Registry {
 public:
  PhysicsId claimId() {
    const PhysicsId id = _next++;
    if (_next < 0) _next = 0;
    return id;
  }
  T& add(std::unique_ptr<T> thing) {
    T& added = *thing;
    _things.emplace(added.id(), std::move(thing));
    return added;
  }
  T* find(PhysicsId id) const {
    const auto found = _things.find(id);
    return found == _things.end() ? nullptr : found->second.get();
  }
  void remove(PhysicsId id) { _things.erase(id); }
  auto begin() const { return _things.begin(); }
  auto end() const { return _things.end(); }

 private:
  std::unordered_map<PhysicsId, std::unique_ptr<T>> _things;
  PhysicsId _next = 0;
};

}  // namespace N_physics
