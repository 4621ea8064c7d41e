#include "hud/map/UIMapLegend.h"

#include "engine/draw/Camera.h"

namespace N_game {
namespace {

const engine::Registered<UIMapLegend> registered{"UIMapLegend"};

constexpr float mapWidth = 90;  // of the view, while there is no camera

// Of the view: in a narrower one the legend lies below the map.
constexpr float leastWidthBeside = 159;
constexpr engine::Vec2 sideSize{26, 74};
constexpr float side = 62.5f;        // to the left of the view's middle
constexpr float sideRow = 8.6f;      // from one entry down to the next
constexpr float sideScale = 1.02f;   // of the entries
constexpr float entryIndent = 8.9f;  // from the board's middle to its entries' signs

constexpr engine::Vec2 bottomSize{92, 16};
constexpr float bottomColumn = 21.5f;  // from one entry to the next beside it
constexpr float bottomRow = 6.2f;      // and to the one below

}  // namespace

void UIMapLegend::describe(engine::Describe<UIMapLegend>& type) {
  type.base<engine::Component>()
      .required("board", &UIMapLegend::_board)
      .required("entries", &UIMapLegend::_entries)
      .lateOrder(engine::LateOrder::Camera);
}

engine::Vec2 UIMapLegend::viewSize() const {
  const engine::Camera* camera = engine::Camera::showing(object());
  return camera ? camera->view().size() : engine::Vec2(mapWidth);
}

bool UIMapLegend::isBeside() const { return viewSize().x >= leastWidthBeside; }

float UIMapLegend::height() const {
  return object().isActiveInScene() && !isBeside() ? bottomSize.y : 0;
}

void UIMapLegend::layOut() {
  const engine::Vec2 size = viewSize();
  if (size == _laidOutFor) return;
  _laidOutFor = size;

  const bool isBeside = this->isBeside();
  const int count = static_cast<int>(_entries.size());
  const int inRow = (count + 1) / 2;
  const float bottom = (bottomSize.y - size.y) / 2 - 1.4f;  // its lower border lies out of view
  _board->setSize(isBeside ? sideSize : bottomSize);
  _board->object().setPosition(isBeside ? engine::Vec3(-side, 0, 0) : engine::Vec3(0, bottom, 0));
  for (int i = 0; i < count; ++i) {
    const float down = static_cast<float>(i) - static_cast<float>(count - 1) / 2;
    const float across = static_cast<float>(i % inRow) - static_cast<float>(inRow - 1) / 2;
    const float row = i < inRow ? 0.5f : -0.5f;
    const engine::Vec3 beside(-side - entryIndent, -down * sideRow, 0);
    const engine::Vec3 below(across * bottomColumn - 7.7f, bottom + row * bottomRow, 0);
    _entries[i]->setPosition(isBeside ? beside : below);
    _entries[i]->setScale(engine::Vec3(isBeside ? sideScale : 1));
  }
}

}  // namespace N_game
