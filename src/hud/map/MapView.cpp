#include "hud/map/MapView.h"

#include "engine/draw/Camera.h"

namespace N_game {

static const engine::Registered<MapView> registered{"MapView"};

void MapView::describe(engine::Describe<MapView>& type) {
  using Self = MapView;
  type.base<engine::Component>()
      .required("scroll", &Self::_scroll)
      .required("legend", &Self::_legend)
      .field("widthBesideLegend", &Self::_widthBesideLegend)
      .field("widened", &Self::_widened)
      .field("asideBesideLegend", &Self::_asideBesideLegend)
      .field("aside", &Self::_aside)
      .required("fromTop", &Self::_fromTop)
      .required("fromBottom", &Self::_fromBottom)
      .required("easing", &Self::_easing);
}

void MapView::fit(const Map& map) {
  _map = map;
  _isWide = hasRoomBeside();
  for (const auto& object : _widened) object->setScale({width(), width(), 1});
  for (const auto& object : _aside) {
    object->setPosition({_isWide ? _asideBesideLegend : 0, object->position().y, 0});
  }
}

void MapView::setShown(bool isShown) {
  object().setActive(isShown);
  _legend->object().setActive(isShown && _map.hasLegend);
  for (const auto& object : _widened) object->setActive(isShown);
}

void MapView::scrollTo(float row) {
  const engine::Camera* camera = engine::Camera::showing(object());
  const engine::Rect view = camera ? camera->view() : engine::Rect{{-45, -45}, {45, 45}};
  const float top = view.most.y - _fromTop;
  const float rowsInView = (top - view.least.y - _legend->height() - _fromBottom) / _map.apart;
  const float last = std::max(0.0f, _map.rows - rowsInView);
  setShown(true);
  object().setScale(engine::Vec3(1));
  _wantedRow = row;
  _shownRow = std::clamp(row - 1, 0.0f, last);
  object().setPosition({0, top + _shownRow * _map.apart, 0});
}

void MapView::goOn(float time) {
  const float wanted = _wantedRow;
  if (wanted == _shownRow + 1) return;
  scrollTo(_shownRow + 1 + (wanted - _shownRow - 1) * std::min(1.0f, _easing * time));
  _wantedRow = wanted;
}

void MapView::scrollByHand(float time) {
  scrollTo(_shownRow + 1 + _scroll.read(time) / _map.apart);  // the window may have changed
}

}  // namespace N_game
