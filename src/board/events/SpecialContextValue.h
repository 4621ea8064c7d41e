#pragma once

#include <string_view>

#include "board/events/ContextValue.h"

namespace N_game {

class BoardEventContext;

// A key that is answered from the board as it stands, anew at each reading.
struct SpecialContextValue {
  std::string_view key;
  ContextValue (*compute)(const BoardEventContext& context);  // without a value: there is none now

  static const SpecialContextValue* find(std::string_view key);
};

}  // namespace N_game
