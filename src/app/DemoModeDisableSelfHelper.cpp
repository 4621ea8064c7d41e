#include "app/DemoModeDisableSelfHelper.h"

#include "engine/objects/SceneObject.h"
#include "run/definitions/GameParams.h"

namespace N_game {

static const engine::Registered<DemoModeDisableSelfHelper> registered{"DemoModeDisableSelfHelper"};

void DemoModeDisableSelfHelper::onStart() {
  if (!GameParams::isDemoMode()) object().setActive(false);
}

}  // namespace N_game
