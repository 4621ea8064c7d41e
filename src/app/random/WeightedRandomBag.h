#pragma once

#include <memory>
#include <vector>

#include "app/random/StatefulRandom.h"

namespace engine {
template <class T>
class Describe;
}

namespace N_saveData {
struct WeightedRandomBagSaveData;
}

namespace N_application {

struct WeightedValue {
  static void describe(engine::Describe<WeightedValue>&);

  int value = 0;
  int weight = 0;
};

// Holds each value as often as its weight says and hands them out in a random order, all of them
// before it is filled again.
class WeightedRandomBag {
 public:
  // Without a generator the order is unseeded.
  explicit WeightedRandomBag(const std::vector<WeightedValue>& weightedValues,
                             std::shared_ptr<StatefulRandom> statefulRandom = nullptr);

  int getValuesLength() const { return static_cast<int>(_values.size()); }
  int getNext();  // -1 from an empty bag
  void reset();

  // A restored bag goes on in its saved order; its later ones are unseeded.
  flatbuffers::Offset<N_saveData::WeightedRandomBagSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static WeightedRandomBag deserialize(const N_saveData::WeightedRandomBagSaveData& saved);

 private:
  WeightedRandomBag() = default;

  std::vector<int> _values;
  std::uint32_t _currentIndex = 0;  // of the value handed out next
  std::shared_ptr<StatefulRandom> _statefulRandom;
};

}  // namespace N_application
