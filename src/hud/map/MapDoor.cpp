#include "hud/map/MapDoor.h"

#include "hud/map/MapHero.h"
#include "hud/map/MapView.h"

namespace N_game {

static const engine::Registered<MapDoor> registered{"MapDoor"};

void MapDoor::describe(engine::Describe<MapDoor>& type) {
  using Self = MapDoor;
  type.base<engine::Component>()
      .required("doorway", &Self::_doorway)
      .required("closest", &Self::_closest)
      .required("lightFrom", &Self::_lightFrom)
      .required("fullLight", &Self::_fullLight);
}

void MapDoor::enter(MapView& view, MapHero* hero, engine::Vec2 place, float part) {
  engine::SceneObject& map = view.object();
  const engine::SceneObject& cloth = *map.parent();
  if (part == 0) {
    _from = engine::Vec2(map.position());
    view.stay();  // or the map would scroll on, and come back behind the light
  }
  const float size = 1 + (_closest - 1) * part * part * part;
  const engine::Vec2 door = place + _doorway;
  const engine::Vec2 center(cloth.toLocal(engine::Vec3(0)));
  const engine::Vec2 shown = glm::mix(_from + door, center, part * part);
  map.setScale({size, size, 1});
  map.setPosition(engine::Vec3(shown - door * size, 0));
  if (hero) hero->goIn(place, door, part);
  const float light = std::max(0.0f, (part - _lightFrom) / (1 - _lightFrom));
  object().setActive(light > 0);
  object().setPosition(cloth.toWorld(engine::Vec3(shown, 0)));
  object().setScale(engine::Vec3(light * light * _fullLight));
}

}  // namespace N_game
