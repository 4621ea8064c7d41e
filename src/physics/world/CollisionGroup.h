#pragma once

#include "engine/data/Enum.h"

namespace N_game {

// Which bodies meet: two do when each one's group is in the other's mask.
ENGINE_ENUM(CollisionGroup, int, None = 0, WorldPeg = 64, Hero = 128, World = 256,
            Hero_Objects = 512, Monster = 1024, Peg = 2048, Monster_Objects = 4096,
            WorldOnly_Objects = 8192, WorldMonster = 16384, Sprout = 32768)

}  // namespace N_game
