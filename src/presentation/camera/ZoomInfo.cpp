#include "presentation/camera/ZoomInfo.h"

#include "board/BoardActor.h"
#include "physics/preview/SimVisualizer.h"

namespace N_game {

ZoomInfo ZoomInfo::CreateActorZoom(float zoom, BoardActor* actor) {
  return {.type = E_Type::Actor, .zoom = zoom, .actor = actor};
}

ZoomInfo ZoomInfo::CreateSimVisContactZoom(float zoom, SimVisualizer* simVisualizer) {
  return {.type = E_Type::SimVisContact, .zoom = zoom, .simVis = simVisualizer};
}

}  // namespace N_game
