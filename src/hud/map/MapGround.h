#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class Template;
}

namespace N_game {

class UIMapRoom;

// What the act map's rooms stand on: a row of hills each, the first below the sky, from one kind of
// land to the next, and darker toward the end.
class MapGround final : public engine::Component {
 public:
  static void describe(engine::Describe<MapGround>&);

  struct Size {
    float rows = 0;
    float apart = 0;     // from row to row
    float width = 1;     // so many times as wide as the pictures
    float lowerEnd = 0;  // of the cloth
    bool isWide = false;
  };
  void make(const Size& size);
  void lightRoad(const UIMapRoom& room, engine::Vec2 way);

 private:
  void putLandmark(int kind, float place, float light, bool isWide);

  // Authored
  std::vector<const engine::Template*> _hillPrefabs;      // from the first row on; a frame a world
  std::vector<const engine::Template*> _landmarkPrefabs;  // one for each of them, the same way
  float _hillDepth = 0;                                   // of a row of hills, below its place
  float _rail = 0;                                        // above the cloth's lower end
  float _dusk = 0;                                        // how dark it is at the end
  int _landmarkRow = 0;                                   // of each kind of land
  float _landmarkAside = 0;                               // to both sides in turn, behind the roads
  float _landmarkBesideRoads = 0;                         // where the map is wide
  const engine::Template* _torchPrefab = nullptr;         // along the last roads
  std::vector<float> _torches;                            // the parts of the way where two stand
  float _torchesAside = 0;                                // of the middle of a road
};

}  // namespace N_game
