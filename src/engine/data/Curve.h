#pragma once

#include <vector>

namespace engine {

// A value that changes over time by its keys. The end values hold outside the keys.
class KeyedCurve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
    bool isSmooth = false;  // eases into this key instead of running straight to it
  };

  KeyedCurve() = default;
  explicit KeyedCurve(std::vector<Key> keys) : _keys(std::move(keys)) {}

  float at(float time) const;  // 0 without keys
  float lastTime() const { return _keys.empty() ? 0 : _keys.back().time; }
  const std::vector<Key>& keys() const { return _keys; }

 private:
  std::vector<Key> _keys;  // by rising time
};

}  // namespace engine
