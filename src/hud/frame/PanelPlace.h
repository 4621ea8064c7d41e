#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
struct Rect;
}

namespace N_game {

// Where something on the board is seen, as a place among the panels, which have a camera of their
// own. The panel is any that is shown with them.
engine::Vec3 placeOnPanels(const engine::Vec3& onBoard, const engine::SceneObject& panel);

// What the board leaves free of the panels' view: beside it, or above and below.
engine::Vec2 roomAroundBoard(const engine::Rect& view, const engine::Vec2& boardSize);

}  // namespace N_game
