/*
 * Lays out the map's legend, as two boards beside the cloth or as one below it, by the width of
 * the camera's view. layOut() does its work only when the size of the view has changed, while
 * isBeside() and height() work out their answers afresh at each call.
 */
#include "hud/runmenus/UIMapLegend.h"

#include "engine/draw/Camera.h"

namespace N_game {
namespace {

const engine::Registered<UIMapLegend> registered{"UIMapLegend"};

constexpr float mapWidth = 90;

constexpr float clothBeside = 109;
constexpr float sideWidth = 25;
constexpr float sideRow = 10;
constexpr float sideScale = 1.02f;
constexpr float entryIndent = 8.9f;  // from a side's middle to its entries' signs

constexpr engine::Vec2 bottomSize{92, 16};
constexpr float bottomColumn = 21.9f;
constexpr float bottomRow = 6.2f;

}  // namespace

void UIMapLegend::describe(engine::Describe<UIMapLegend>& type) {
  type.base<engine::Component>()
      .required("leftBoard", &UIMapLegend::_leftBoard)
      .required("rightBoard", &UIMapLegend::_rightBoard)
      .required("entries", &UIMapLegend::_entries)
      .lateOrder(engine::LateOrder::Camera);
}

engine::Vec2 UIMapLegend::viewSize() const {
  const engine::Camera* camera = engine::Camera::showing(object());
  // Without a camera the view counts as 90 by 90, too narrow for boards at the sides.
  return camera ? camera->view().size() : engine::Vec2(mapWidth);
}

// Needs 109 + 2 * 25 = 159 units: a view of 160 has the boards beside, one of 158 has one below.
bool UIMapLegend::isBeside() const { return viewSize().x >= clothBeside + 2 * sideWidth; }

float UIMapLegend::height() const {
  return object().isActiveInScene() && !isBeside() ? bottomSize.y : 0;
}

void UIMapLegend::layOut() {
  const engine::Vec2 size = viewSize();
  if (size == _laidOutFor) return;
  _laidOutFor = size;

  const bool isBeside = this->isBeside();
  const int half = static_cast<int>(_entries.size()) / 2;
  const float rows = static_cast<float>(half);
  const float side = (clothBeside + sideWidth) / 2;
  // In a view 90 high this is (16 - 90) / 2 - 1.4 = -38.4, so the board ends at -46.4, just below
  // the view's edge at -45.
  const float bottom = (bottomSize.y - size.y) / 2 - 1.4f;  // its lower border lies out of view
  _rightBoard->object().setActive(isBeside);
  _leftBoard->setSize(isBeside ? engine::Vec2(sideWidth, rows * sideRow + 5) : bottomSize);
  _rightBoard->setSize(_leftBoard->size());
  _leftBoard->object().setPosition(isBeside ? engine::Vec3(-side, 0, 0)
                                            : engine::Vec3(0, bottom, 0));
  _rightBoard->object().setPosition({side, 0, 0});
  for (int i = 0; i < static_cast<int>(_entries.size()); ++i) {
    // Centres each half on its board: of 6 entries, both halves get -1, 0 and 1. The first half
    // goes left, or into the upper row.
    const float inHalf = static_cast<float>(i % half) - (rows - 1) / 2;
    const float which = i < half ? -1.0f : 1.0f;
    const engine::Vec3 beside(which * side - entryIndent, -inHalf * sideRow, 0);
    const engine::Vec3 below(inHalf * bottomColumn - 7.2f, bottom - which * bottomRow / 2, 0);
    _entries[i]->setPosition(isBeside ? beside : below);
    _entries[i]->setScale(engine::Vec3(isBeside ? sideScale : 1));
  }
}

}  // namespace N_game
