#pragma once

#include "engine/data/Enum.h"
#include "engine/objects/Life.h"

namespace N_game {

class BoardActor;
class SimVisualizer;

// A wish about what the board's camera looks at, and from how near.
struct ZoomInfo {
  ENGINE_MEMBER_ENUM(E_Type, int, Hero, AimTarget, Peg, Actor, SimVisContact, Place)

  static ZoomInfo CreateHeroZoom(float zoom) { return {.type = E_Type::Hero, .zoom = zoom}; }
  // In flight: the cushion that is to catch the hero belongs in the picture as well.
  static ZoomInfo CreateShotZoom(float zoom) {
    return {.type = E_Type::Hero, .zoom = zoom, .showsFloor = true};
  }
  static ZoomInfo CreateAimTargetZoom(float zoom, float offsetDistance) {
    return {.type = E_Type::AimTarget, .zoom = zoom, .offsetDistance = offsetDistance};
  }
  static ZoomInfo CreatePegZoom(float zoom, int pegIndex) {
    return {.type = E_Type::Peg, .zoom = zoom, .pegIndex = pegIndex};
  }
  static ZoomInfo CreateActorZoom(float zoom, BoardActor* actor);
  static ZoomInfo CreateSimVisContactZoom(float zoom, SimVisualizer* simVisualizer);

  // At once, as a cut
  static ZoomInfo CreatePlaceZoom(float zoom, const engine::Vec3& place) {
    return {.type = E_Type::Place, .zoom = zoom, .place = place};
  }

  E_Type type = E_Type::Hero;
  float zoom = 1;  // 2 shows half as much
  bool showsFloor = false;
  float offsetDistance = 0;
  int pegIndex = 0;
  engine::Ref<BoardActor> actor;
  engine::Ref<SimVisualizer> simVis;
  engine::Vec3 place{0};
};

}  // namespace N_game
