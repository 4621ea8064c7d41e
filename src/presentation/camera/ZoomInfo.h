#pragma once

#include "engine/data/Enum.h"
#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class SimVisualizer;

// A wish about what the board's camera looks at, and from how near.
struct ZoomInfo {
  ENGINE_MEMBER_ENUM(E_Type, int, Hero, AimTarget, Peg, Actor, SimVisContact)

  static ZoomInfo CreateHeroZoom(float zoom) { return {.type = E_Type::Hero, .zoom = zoom}; }
  static ZoomInfo CreateAimTargetZoom(float zoom, float offsetDistance) {
    return {.type = E_Type::AimTarget, .zoom = zoom, .offsetDistance = offsetDistance};
  }
  static ZoomInfo CreatePegZoom(float zoom, int pegIndex) {
    return {.type = E_Type::Peg, .zoom = zoom, .pegIndex = pegIndex};
  }
  static ZoomInfo CreateActorZoom(float zoom, BoardActor* actor);
  static ZoomInfo CreateSimVisContactZoom(float zoom, SimVisualizer* simVisualizer);

  E_Type type = E_Type::Hero;
  float zoom = 1;  // 2 shows half as much
  float offsetDistance = 0;
  int pegIndex = 0;
  engine::Ref<BoardActor> actor;
  engine::Ref<SimVisualizer> simVis;
};

}  // namespace N_game
