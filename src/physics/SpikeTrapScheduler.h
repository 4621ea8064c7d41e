#pragma once

#include "app/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// The floor of a board: whether its spikes are up, how much they hurt, and which of them the hero
// has met.
class SpikeTrapScheduler final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeTrapScheduler>&);

  void process(float deltaSimTime);
};

}  // namespace N_game
