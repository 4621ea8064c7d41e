#include "app/random/RandomBag.h"

#include "app/ListEx.h"

namespace N_application {

using N_extensions::ListEx;

RandomBag::RandomBag(std::vector<int> values) : _values(std::move(values)) {
  ListEx::Shuffle(_values);
}

int RandomBag::pop() {
  if (_values.empty()) return -1;
  if (_currentIndex + 1 == static_cast<int>(_values.size())) {
    _currentIndex = -1;
    ListEx::Shuffle(_values);
  }
  return _values[++_currentIndex];
}

}  // namespace N_application
