#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The way from one key to the next: how much of the change is done at a part of the time. Goes from
// 0 to 1, past them where it swings over.
using Ease = float (*)(float part);
Ease easeNamed(std::string_view name);  // none when there is no such name
std::string easeNames();

// A value that changes over time by its keys. The end values hold outside the keys.
class KeyedCurve {
 public:
  struct Key {
    float time = 0;
    float value = 0;
    Ease ease = nullptr;  // how it comes to this key; straight without one
  };

  KeyedCurve() = default;
  explicit KeyedCurve(std::vector<Key> keys) : _keys(std::move(keys)) {}

  float at(float time) const;      // 0 without keys
  float heldAt(float time) const;  // the last key's value, without a way to the next
  float lastTime() const { return _keys.empty() ? 0 : _keys.back().time; }
  const std::vector<Key>& keys() const { return _keys; }

 private:
  std::vector<Key> _keys;  // by rising time
};

}  // namespace engine
