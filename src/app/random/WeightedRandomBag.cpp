#include "app/random/WeightedRandomBag.h"

#include "app/ListEx.h"
#include "engine/data/Describe.h"
#include "values_generated.h"

namespace N_application {

void WeightedValue::describe(engine::Describe<WeightedValue>& type) {
  type.required("value", &WeightedValue::value).required("weight", &WeightedValue::weight);
}

WeightedRandomBag::WeightedRandomBag(const std::vector<WeightedValue>& weightedValues,
                                     std::shared_ptr<StatefulRandom> statefulRandom)
    : _statefulRandom(std::move(statefulRandom)) {
  for (const auto& [value, weight] : weightedValues) _values.insert(_values.end(), weight, value);
  reset();
}

int WeightedRandomBag::getNext() {
  if (_values.empty()) return -1;
  const int next = _values[_currentIndex];
  if (++_currentIndex == _values.size()) reset();
  return next;
}

void WeightedRandomBag::reset() {
  _currentIndex = 0;
  N_extensions::ListEx::Shuffle(_values, _statefulRandom.get());
}

flatbuffers::Offset<N_saveData::WeightedRandomBagSaveData> WeightedRandomBag::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return N_saveData::CreateWeightedRandomBagSaveDataDirect(builder, &_values, _currentIndex);
}

WeightedRandomBag WeightedRandomBag::deserialize(
    const N_saveData::WeightedRandomBagSaveData& saved) {
  WeightedRandomBag bag;
  if (const auto* values = saved.Values()) bag._values.assign(values->begin(), values->end());
  bag._currentIndex = saved.CurrentIndex();
  if (bag._currentIndex > 0 && bag._currentIndex >= bag._values.size()) {
    throw std::runtime_error("a saved bag stands past its last value");
  }
  return bag;
}

}  // namespace N_application
