#pragma once

#include <string>

#include "engine/data/Describe.h"

namespace N_game {

// A fact that dialogs ask for or shy away from: a key, perhaps with a value.
struct DialogFilter {
  static void describe(engine::Describe<DialogFilter>&);
  static auto savedFields();

  std::string key;
  std::string optionalValue;

  static DialogFilter parse(std::string_view text);  // "KEY" or "KEY=value"
  DialogFilter normalized() const;                   // in lower case
  friend bool operator==(const DialogFilter&, const DialogFilter&) = default;
};

struct DialogFilterKeys {
  static constexpr auto NextNode = "NEXTNODE";
  static constexpr auto Depth = "DEPTH";
  static constexpr auto ActiveControlDevice = "ACTIVECONTROLDEVICE";
  static constexpr auto ActivateEliteRoom = "ACTIVATEELITEROOM";
};

}  // namespace N_game
