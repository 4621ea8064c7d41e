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

// Shows all of an object where its panel is shown: that behind it, or the nearest above it.
void showOnPanel(engine::SceneObject& object, const engine::Drawable* behind = nullptr);

}  // namespace N_game
