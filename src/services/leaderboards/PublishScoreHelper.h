#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Publishes finished runs to the platform's leaderboards. There are none to publish to.
class PublishScoreHelper final : public engine::Component {};

}  // namespace N_game
