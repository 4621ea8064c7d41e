#pragma once

#include <string>
#include <vector>

#include "app/input/ControlKeys.h"
#include "engine/data/Asset.h"
#include "engine/data/Describe.h"

namespace N_game {

// Something the player can do, such as "Launch", and what does it on each device. The asset's name
// is the action's.
class ControlActionDefinition final : public engine::Asset {
 public:
  static constexpr int C_MAX_MAPPINGS = 8;

  struct DeviceMapping {
    ENGINE_MEMBER_ENUM(E_SignalType, int, INVALID = -1, Digital1D, Digital2D, Analog1D, Analog2D,
                       ScreenRelativeOffset)
    ENGINE_MEMBER_ENUM(E_TouchEventType, int, INVALID = -1, None, TouchStart, TapRelease, Drag,
                       LongPress, LongPressRelease, DragRelease, Cancel, Any)

    E_Device device = E_Device::INVALID;
    ControlKeys::E_Code defaultKeyCode = ControlKeys::E_Code::INVALID;
    // Of Digital2D the keys for right, down and left, after the default one for up. With any other
    // signal they do nothing: prompts show them beside the default key.
    std::vector<ControlKeys::E_Code> additionalKeyCodes;
    std::vector<E_TouchEventType> touchEvents;
    E_SignalType signalType = E_SignalType::INVALID;
    float deadZone = 0;
    std::string deadZoneOverrideId;  // a dead zone that the player can set
    bool shouldNormalizeData = false;

    static void describe(engine::Describe<DeviceMapping>&);

    bool isDigital() const {
      return signalType == E_SignalType::Digital1D || signalType == E_SignalType::Digital2D;
    }
    bool answersTo(E_TouchEventType event) const;
    float getDeadzone() const;
    float processInput(float value) const;
    engine::Vec2 processInput(engine::Vec2 value) const;

    std::string findMistake() const;  // empty when there is none
  };

  std::vector<DeviceMapping> deviceMappings;

  static void describe(engine::Describe<ControlActionDefinition>&);

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
