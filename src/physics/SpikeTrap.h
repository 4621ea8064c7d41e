#pragma once

#include "app/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// A part of the floor that tosses the hero up, and ends the round when it lands again. The cushion
// is one as well.
class SpikeTrap final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeTrap>&);

  void trigger();
  void process(float deltaSimTime);
};

}  // namespace N_game
