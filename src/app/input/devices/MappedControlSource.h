#pragma once

#include "app/input/ControlActionDefinition.h"
#include "app/input/ControlSource.h"

namespace N_game {
class ControlDefinition;

// Walks the definition and adds a reading for each mapping. What a mapping reads is up to the kind
// of source; a mapping that may not be read, or cannot, reads as zero.
class MappedControlSource : public ControlSource {
 public:
  void readLatestFrame(ControlFrame& controlFrame, const std::vector<bool>& actionSetActionMap,
                       const ActionKeyCodes& actionMappingCodeMap) final;

 protected:
  using Code = ControlKeys::E_Code;
  using Mapping = ControlActionDefinition::DeviceMapping;
  using Signal = Mapping::E_SignalType;

  explicit MappedControlSource(const ControlDefinition& definition, bool readsTouch = false)
      : _definition(definition), _readsTouch(readsTouch) {}

  virtual void beginFrame(ControlFrame&) {}
  virtual engine::Vec2 read(const Mapping& mapping, const KeyCodes& keyCodes) = 0;

  // The pointer's place on the screen, 0 to 1.
  static engine::Vec2 pointer();

  // Four keys as a direction: up, right, down, left. The first two win over their opposites.
  template <class IsPressed>
  static engine::Vec2 direction(const KeyCodes& keys, IsPressed isPressed) {
    const auto axis = [&](int positive, int negative) {
      return isPressed(keys[positive]) ? 1.0f : isPressed(keys[negative]) ? -1.0f : 0.0f;
    };
    return {axis(1, 3), axis(0, 2)};
  }

 private:
  static engine::Vec2 readTouch(const Mapping& mapping, Code area, bool& isOpen);

  const ControlDefinition& _definition;
  bool _readsTouch;  // else touch mappings are read as all others
};

}  // namespace N_game
