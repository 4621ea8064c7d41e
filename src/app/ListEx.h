#pragma once

#include <algorithm>
#include <vector>

#include "app/random/ERandom.h"

namespace N_extensions {

// Small operations on lists. Where a generator may be given, none means the unseeded random.
struct ListEx {
  template <class List, class T>
  static bool Contains(const List& list, const T& query) {
    return std::find(std::begin(list), std::end(list), query) != std::end(list);
  }
  template <class T>
  static T& First(std::vector<T>& list) {
    return list.front();
  }
  template <class T>
  static T& Last(std::vector<T>& list) {
    return list.back();
  }
  template <class T>
  static void AddUnique(std::vector<T>& list, const T& element) {
    if (!Contains(list, element)) list.push_back(element);
  }
  template <class List>
  static List& Swap(List& list, std::size_t index0, std::size_t index1) {
    std::swap(list[index0], list[index1]);
    return list;
  }
  template <class T>
  static std::vector<T>& MergeWithoutDuplicates(std::vector<T>& list, const std::vector<T>& other) {
    for (const T& element : other) AddUnique(list, element);
    return list;
  }
  template <class T>
  static bool RemoveLast(std::vector<T>& list, const T& element) {
    const auto last = std::find(list.rbegin(), list.rend(), element);
    if (last == list.rend()) return false;
    list.erase(std::next(last).base());
    return true;
  }

  // Draws once for every element, the last included: shared seeds depend on the number of draws.
  template <class List>
  static void Shuffle(List& list, N_application::StatefulRandom* srand = nullptr) {
    N_application::StatefulRandom& random = srand ? *srand : N_application::ERandom::Default;
    const int count = static_cast<int>(std::size(list));
    for (int i = 0; i < count; ++i) Swap(list, i, random.Range(i, count));
  }
  template <class T>
  static std::vector<T> CreateShuffledCopy(std::vector<T> list,
                                           N_application::StatefulRandom* srand = nullptr) {
    Shuffle(list, srand);
    return list;
  }
};

struct ArrayEx : ListEx {
  static std::vector<int> ArrayFromRange(int first, int last, int delta) {
    std::vector<int> range;
    for (int value = first; value <= last; value += delta) range.push_back(value);
    return range;
  }
};

}  // namespace N_extensions
