#pragma once

#include <vector>

#include "app/input/ControlKeys.h"

namespace N_game {
class ControlFrame;

// Turns the state of the devices into the readings of a frame: exactly one for each mapping, in the
// order of the definition.
class ControlSource {
 public:
  using KeyCodes = std::vector<ControlKeys::E_Code>;          // of a mapping, the default key first
  using ActionKeyCodes = std::vector<std::vector<KeyCodes>>;  // by action, then by mapping

  virtual ~ControlSource() = default;
  virtual void readLatestFrame(ControlFrame& controlFrame,
                               const std::vector<bool>& actionSetActionMap,
                               const ActionKeyCodes& actionMappingCodeMap) = 0;
};

}  // namespace N_game
