#include "hud/map/MapHero.h"

#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/map/UIMapRoom.h"

namespace N_game {
namespace {

const engine::Registered<MapHero> registered{"MapHero"};

}  // namespace

void MapHero::describe(engine::Describe<MapHero>& type) {
  using Self = MapHero;
  type.base<engine::Component>()
      .required("animation", &Self::_animation)
      .required("dustPrefab", &Self::_dustPrefab)
      .required("besidePlace", &Self::_besidePlace)
      .required("onRoad", &Self::_onRoad)
      .required("partOffRoad", &Self::_partOffRoad)
      .required("hops", &Self::_hops);
}

void MapHero::standAt(engine::Vec2 place) {
  object().setPosition(engine::Vec3(place + _besidePlace, 0));
}

void MapHero::setOut() {
  _animation->play("map-walks");
  _landings = 0;
}

// From beside one place onto the road, and off it again beside the next.
void MapHero::walk(const UIMapRoom& room, engine::Vec2 way, float part) {
  if (part * static_cast<float>(_hops) > static_cast<float>(_landings + 1)) {
    ++_landings;
    raiseDust();
  }
  if (way == engine::Vec2(0)) return;
  part = glm::smoothstep(0.0f, 1.0f, part);
  const engine::Vec2 here = engine::Vec2(room.object().position()) + _besidePlace;
  const float onto = glm::smoothstep(0.0f, _partOffRoad, std::min(part, 1 - part));
  const engine::Vec2 place = glm::mix(here + way * part, room.alongRoad(way, part) + _onRoad, onto);
  object().setPosition(engine::Vec3(place, 0));
}

void MapHero::arrive() {
  _animation->play("breathe");
  raiseDust();
}

void MapHero::goIn(engine::Vec2 place, engine::Vec2 door, float part) {
  object().setPosition(engine::Vec3(glm::mix(place + _besidePlace, door, part), 0));
}

void MapHero::raiseDust() {
  engine::current().instantiate(*_dustPrefab, object().position(), engine::noRotation,
                                object().parent());
}

}  // namespace N_game
