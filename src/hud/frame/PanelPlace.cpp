#include "hud/frame/PanelPlace.h"

#include "engine/draw/Camera.h"

namespace N_game {

engine::Vec3 placeOnPanels(const engine::Vec3& onBoard, const engine::SceneObject& panel) {
  const engine::Camera* board = engine::Camera::main();
  for (const engine::Camera* camera : engine::Camera::all()) {
    if (board && camera->sees(panel)) return camera->toWorld(board->toPixels(onBoard));
  }
  return onBoard;
}

engine::Vec2 roomAroundBoard(const engine::Rect& view, const engine::Vec2& boardSize) {
  const engine::Vec2 parts = view.size() / boardSize;
  return view.size() - boardSize * std::min(parts.x, parts.y);
}

}  // namespace N_game
