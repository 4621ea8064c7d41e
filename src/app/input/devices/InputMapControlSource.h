#pragma once

#include "app/input/devices/MappedControlSource.h"
#include "engine/input/InputSource.h"

namespace N_game {

// Reads every controller that is plugged in, the keyboard, fingers where the platform has touch,
// and the mouse unless they stand in for it.
class InputMapControlSource final : public MappedControlSource {
 public:
  static bool ForceInputMapEverywhereForTesting;
  static bool UseTouchForForcedTest;

  InputMapControlSource(const ControlDefinition& definition, bool useTouchInsteadOfMouse)
      : MappedControlSource(definition, true), _useTouchInsteadOfMouse(useTouchInsteadOfMouse) {}

 protected:
  void beginFrame(ControlFrame& frame) override;
  engine::Vec2 read(const Mapping& mapping, const KeyCodes& keyCodes) override;

 private:
  bool isPressed(Code code);
  bool isKeyPressed(Code code) const;
  engine::Vec2 readDirection(const KeyCodes& keyCodes);
  engine::Vec2 readController(Code code);

  bool _useTouchInsteadOfMouse;
  int _controllerId = -1;  // of the controller used last
  ControllerType _controllerType = ControllerType::Undefined;
};

}  // namespace N_game
