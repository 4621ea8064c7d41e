#include "hud/map/WaitingBoss.h"

#include "engine/draw/Camera.h"

namespace N_game {
namespace {

const engine::Registered<WaitingBoss> registered{"WaitingBoss"};

}  // namespace

void WaitingBoss::describe(engine::Describe<WaitingBoss>& type) {
  type.base<engine::Component>()
      .field("aboveEdge", &WaitingBoss::_aboveEdge)
      .field("aboveHome", &WaitingBoss::_aboveHome)
      .field("scaleAside", &WaitingBoss::_scaleAside)
      .field("placeAside", &WaitingBoss::_placeAside)
      .field("farScale", &WaitingBoss::_farScale)
      .field("farAway", &WaitingBoss::_farAway)
      .field("ground", &WaitingBoss::_ground)
      .lateOrder(engine::LateOrder::Camera);
}

void WaitingBoss::waitAt(float aside, int world) {
  _aside = aside;
  if (_ground) _ground->setFrame(world);
  object().setActive(true);
}

void WaitingBoss::onCreated() {
  _home = object().position();
  _homeScale = object().scale();
}

void WaitingBoss::onLateFrame(float) {
  const engine::Camera* camera = engine::Camera::showing(object());
  const engine::SceneObject* room = object().parent();
  if (!camera || !room || !_aside) return;
  const engine::SceneObject& map = *room->parent();
  const float edge = map.toLocal({0, camera->view().least.y, 0}).y + _aboveEdge;
  const float home = room->position().y;
  const float shown = std::max(home + _aboveHome, edge);
  const float distance = std::min(1.0f, (shown - home) / _farAway);
  const engine::Vec2 place = engine::Vec2(*_aside, shown) + _placeAside;
  object().setPosition((engine::Vec3(place, 0) - room->position()) / room->scale());
  object().setScale(_homeScale * _scaleAside * (1 + (_farScale - 1) * distance));
}

}  // namespace N_game
