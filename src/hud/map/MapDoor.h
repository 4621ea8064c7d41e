#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

class MapHero;
class MapView;

// The light behind the door that the hero goes through on the act map. The view goes in with the
// hero, until there is nothing else.
class MapDoor final : public engine::Component {
 public:
  static void describe(engine::Describe<MapDoor>&);

  void enter(MapView& view, MapHero* hero, engine::Vec2 place, float part);  // 0 to 1
  void close() { object().setActive(false); }

 private:
  // Authored
  engine::Vec2 _doorway{0};  // from the middle of the place
  float _closest = 1;        // how large the place is at the end
  float _lightFrom = 0;      // the part of the way in from which the light fills the view
  float _fullLight = 1;      // of its picture, to fill the widest view

  // Running
  engine::Vec2 _from{0};
};

}  // namespace N_game
