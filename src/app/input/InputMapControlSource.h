#pragma once

#include "app/input/MappedControlSource.h"
#include "engine/input/InputSource.h"

namespace N_game {

// Reads every controller that is plugged in, the keyboard, and either the mouse or touch. The first
// controller on which a button or a stick is used counts as the player's.
class InputMapControlSource final : public MappedControlSource {
 public:
  static bool ForceInputMapEverywhereForTesting;
  static bool UseTouchForForcedTest;

  InputMapControlSource(const ControlDefinition& definition, bool useTouchInsteadOfMouse)
      : MappedControlSource(definition), _useTouchInsteadOfMouse(useTouchInsteadOfMouse) {}

  int getLatestControllerId() const;  // -1 when none was used or it is gone
  ControllerType getLatestControllerType() const;

 protected:
  void beginFrame(ControlFrame& frame) override;
  engine::Vec2 read(const Mapping& mapping, const KeyCodes& keyCodes) override;

 private:
  using Pad = engine::InputSource::Pad;

  bool isPressed(Code code);
  bool isKeyPressed(Code code) const;
  engine::Vec2 readDirection(const KeyCodes& keyCodes);
  bool GetButtonWrapper(Code code);
  float GetAxis1D(Code code);
  engine::Vec2 GetAxis2D(Code code);
  template <class Read>
  float readFromAnyController(Read read);
  void setLastPlayer(const Pad& pad);
  bool isLastPlayerHere() const;

  bool _useTouchInsteadOfMouse;
  int _lastPlayer = -1;  // the id of a controller
  ControllerType _lastPlayerType = ControllerType::Undefined;
};

}  // namespace N_game
