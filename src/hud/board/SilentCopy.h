#pragma once

namespace engine {
class SceneObject;
class Template;
}  // namespace engine

namespace N_game {

// A copy of something from the board for a panel beside it: looks and movement without physics,
// sound or logic. It is drawn in front of the nearest drawable above it.
engine::SceneObject& makeSilentCopy(const engine::Template& from, engine::SceneObject& parent);

// Shows all of an object where its panel is shown.
void showOnPanel(engine::SceneObject& object);

}  // namespace N_game
