#pragma once

#include <flatbuffers/flatbuffers.h>

namespace N_saveData {

// Walks a stored list that may be absent: for (const PegSaveData* peg : each(board.Pegs())).
template <class T>
class each {
 public:
  explicit each(const flatbuffers::Vector<T>* list) : _list(list) {}
  auto begin() const { return _list ? _list->begin() : none(); }
  auto end() const { return _list ? _list->end() : none(); }

 private:
  static auto none() { return typename flatbuffers::Vector<T>::const_iterator(nullptr, 0); }
  const flatbuffers::Vector<T>* _list;
};

}  // namespace N_saveData
