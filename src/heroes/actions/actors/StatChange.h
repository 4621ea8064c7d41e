#pragma once

#include <functional>

#include "heroes/actions/ActorAction.h"

namespace N_game {

// Changes a stat of the target and tells the game by how much.
void changeStat(const ActorAction::Roles& roles, const Stat& stat,
                const std::function<void()>& change);

}  // namespace N_game
