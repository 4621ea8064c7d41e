#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>

// The first that is wanted. Where there is none, the test fails and names the line.
template <class Range, class Test>
auto firstOf(const Range& all, const Test& isWanted, const char* file = __builtin_FILE(),
             int line = __builtin_LINE()) {
  const auto found = std::find_if(all.begin(), all.end(), isWanted);
  if (found == all.end()) {
    throw std::runtime_error(std::string(file) + ":" + std::to_string(line) +
                             ": what the test needs is not there");
  }
  return *found;
}
