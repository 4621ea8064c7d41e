#pragma once

#include <array>

#include "app/input/E_Device.h"
#include "engine/data/Math.h"

namespace N_game {

// What every mapping of every action reads in one frame. Digital readings lie in the slots from 0,
// analog ones in those from 256, each kind in the order in which the definition lists its mappings.
class ControlFrame {
 public:
  static constexpr int C_MAX_DIGITAL_INPUTS = 256;
  static constexpr int C_MAX_ANALOG_INPUTS = 128;
  static constexpr int slotCount = C_MAX_DIGITAL_INPUTS + C_MAX_ANALOG_INPUTS;

  struct DigitalState {
    int x = 0, y = 0;
    bool isActive() const { return x != 0 || y != 0; }
  };
  struct AnalogState {
    float x = 0, y = 0;
    bool isActive() const { return x != 0 || y != 0; }
  };

  void reset() { *this = {}; }

  void addDigitalReading(int x, int y) { _digital[_numDigital++] = {x, y}; }
  void addAnalogReading(float x, float y) { _analog[_numAnalog++] = {x, y}; }
  int numDigital() const { return _numDigital; }
  int numAnalog() const { return _numAnalog; }

  const DigitalState& getDigital(int slot) const { return _digital[slot]; }
  const AnalogState& getAnalog(int slot) const { return _analog[slot - C_MAX_DIGITAL_INPUTS]; }
  void overrideDigitalReading(int slot, int x, int y) { _digital[slot] = {x, y}; }
  void overrideAnalogReading(int slot, float x, float y) {
    _analog[slot - C_MAX_DIGITAL_INPUTS] = {x, y};
  }

  // A slot of either kind.
  static bool isDigital(int slot) { return slot < C_MAX_DIGITAL_INPUTS; }
  bool isActive(int slot) const {
    return isDigital(slot) ? getDigital(slot).isActive() : getAnalog(slot).isActive();
  }
  engine::Vec2 value(int slot) const {
    if (isDigital(slot)) return {getDigital(slot).x, getDigital(slot).y};
    return {getAnalog(slot).x, getAnalog(slot).y};
  }

  E_Device activeDevice() const { return _activeDevice; }
  void setActiveDevice(E_Device device) { _activeDevice = device; }
  int activeControllerId() const { return _activeControllerId; }
  void setActiveControllerId(int id) { _activeControllerId = id; }
  ControllerType activeControllerType() const { return _activeControllerType; }
  void setActiveControllerType(ControllerType type) { _activeControllerType = type; }

  // The set of actions that was open when the frame was read: only frames of the same set can be
  // compared.
  int actionSetIndex() const { return _actionSetIndex; }
  void setActionSetIndex(int index) { _actionSetIndex = index; }

 private:
  std::array<DigitalState, C_MAX_DIGITAL_INPUTS> _digital{};
  std::array<AnalogState, C_MAX_ANALOG_INPUTS> _analog{};
  int _numDigital = 0;
  int _numAnalog = 0;
  E_Device _activeDevice = E_Device::INVALID;
  int _activeControllerId = -1;
  ControllerType _activeControllerType = ControllerType::Undefined;
  int _actionSetIndex = -1;
};

}  // namespace N_game
