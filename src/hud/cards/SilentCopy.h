#pragma once

namespace engine {
class Drawable;
class SceneObject;
class Template;
}  // namespace engine

namespace N_game {

// A copy of something from the board for a panel beside it: looks and movement without physics,
// sound or logic. It is drawn in front of the nearest drawable above it.
engine::SceneObject& makeSilentCopy(const engine::Template& from, engine::SceneObject& parent);

// Draws all of an object on the layers of its panel. The panel's drawable is `behind`, or else the
// nearest one above the object.
void showOnPanel(engine::SceneObject& object, const engine::Drawable* behind = nullptr);

}  // namespace N_game
