#pragma once

#include "app/events/EventArgs.h"
#include "engine/objects/Component.h"

namespace N_game {

// A moment of the board that is shown by itself, when its turn comes: see
// GamePresentationCoordinator. It is over when its routine ends.
class ExclusivePresentation : public engine::Component {
 public:
  // A hero's is shown in close-up, while play stands still.
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Hero, Board)

  static void describe(engine::Describe<ExclusivePresentation>& type) {
    type.base<engine::Component>();
  }

  virtual void init(const EventArgs&) { _type = E_Type::INVALID; }
  virtual engine::Routine doSpecificPresent() = 0;
  E_Type type() const { return _type; }

 protected:
  E_Type _type = E_Type::INVALID;
};

}  // namespace N_game
