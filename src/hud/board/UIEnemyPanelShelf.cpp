#include "engine/draw/Camera.h"
#include "hud/frame/PanelPlace.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
namespace {

// Finds room for the panels of enemies: below one another beside the board, or in a row below it
// where the window is narrow. They get smaller rather than cover what is played on.
class UIEnemyPanelShelf final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyPanelShelf>& type) {
    type.base<engine::Component>()
        .required("boardSize", &UIEnemyPanelShelf::_boardSize)
        .required("panelSize", &UIEnemyPanelShelf::_panelSize)
        .field("top", &UIEnemyPanelShelf::_top)
        .field("rowDepth", &UIEnemyPanelShelf::_rowDepth)
        .lateOrder(engine::LateOrder::Camera);
  }

 protected:
  void onStart() override { place(); }
  void onLateFrame(float) override { place(); }

 private:
  void place() {
    for (const engine::Camera* camera : engine::Camera::all()) {
      if (camera->sees(object())) return placeIn(camera->view());
    }
  }

  void placeIn(const engine::Rect& view) {
    const std::vector<engine::SceneObject*> panels = object().children();
    const engine::Vec2 seen = view.size();
    const engine::Vec2 room = roomAroundBoard(view, _boardSize);
    const bool isRow = room.y > room.x;
    const float count = static_cast<float>(usedPanels(panels));
    const float scale =
        isRow ? std::min(seen.x / count / _panelSize.x, (seen.y / 2 - _rowDepth) / _panelSize.y)
              : std::min((seen.y - _top) / count / _panelSize.y, room.x / 2 / _panelSize.x);
    const engine::Vec2 size = _panelSize * std::clamp(scale, 0.55f, 1.0f);
    const engine::Vec2 first =
        isRow ? view.least + size / 2.0f : view.most - size / 2.0f - engine::Vec2(0, _top);
    const engine::Vec2 step = isRow ? engine::Vec2(size.x, 0) : engine::Vec2(0, -size.y);
    for (std::size_t i = 0; i < panels.size(); ++i) {
      const engine::Vec2 at = first + step * static_cast<float>(i);
      panels[i]->setWorldPosition(engine::Vec3(at, 0));
      panels[i]->setScale(engine::Vec3(size / _panelSize, 1));
    }
  }

  // Three kinds at the most must fall; a fourth comes with what others bring.
  static std::size_t usedPanels(const std::vector<engine::SceneObject*>& panels) {
    std::size_t count = std::min<std::size_t>(panels.size(), 3);
    for (std::size_t i = count; i < panels.size(); ++i) {
      const auto* panel = panels[i]->getInChildren<UIAnimatedPanel>();
      if (panel && (panel->isRevealed() || !panel->isFinishedAnimating())) count = i + 1;
    }
    return count;
  }

  engine::Vec2 _boardSize{1};  // what the board's own camera always shows; only its shape counts
  engine::Vec2 _panelSize{1};  // with the gap to the next one
  float _top = 0;              // kept free above a column
  float _rowDepth = 0;         // below the middle; above a row, dialogs are skipped
};
const engine::Registered<UIEnemyPanelShelf> registered{"UIEnemyPanelShelf"};

}  // namespace
}  // namespace N_game
