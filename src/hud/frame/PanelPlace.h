#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

// Where something on the board is seen, as a place among the panels, which have a camera of their
// own. The panel is any that is shown with them.
engine::Vec3 placeOnPanels(const engine::Vec3& onBoard, const engine::SceneObject& panel);

}  // namespace N_game
