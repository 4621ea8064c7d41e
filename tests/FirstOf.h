#pragma once

#include <algorithm>
#include <source_location>
#include <stdexcept>
#include <string>

// The first that is wanted. Where there is none, the test fails and names the line.
template <class Range, class Test>
auto firstOf(const Range& all, const Test& isWanted,
             const std::source_location& here = std::source_location::current()) {
  const auto found = std::find_if(all.begin(), all.end(), isWanted);
  if (found == all.end()) {
    throw std::runtime_error(std::string(here.file_name()) + ":" + std::to_string(here.line()) +
                             ": what the test needs is not there");
  }
  return *found;
}
