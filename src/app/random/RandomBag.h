#pragma once

#include <vector>

#include "app/Names.h"

namespace N_application {

// Hands out its values in a random order, all of them before any comes again.
class RandomBag {
 public:
  explicit RandomBag(std::vector<int> values);

  int pop();  // -1 from an empty bag

 private:
  std::vector<int> _values;
  int _currentIndex = -1;  // of the value handed out last
};

}  // namespace N_application
