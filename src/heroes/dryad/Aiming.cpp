#include "heroes/dryad/Aiming.h"

#include "app/input/Control.h"
#include "hud/board/UIHeroRadialTarget.h"
#include "presentation/camera/CameraController.h"

namespace N_game {

std::optional<engine::Vec2> Aiming::cursor() {
  if (!UIHeroRadialTarget::isAimedByMouse()) return std::nullopt;
  return engine::Vec2(CameraController::ScreenToWorldPoint(Control::get2DAction("MousePosition")));
}

}  // namespace N_game
