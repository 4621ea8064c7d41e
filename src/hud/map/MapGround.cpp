#include "hud/map/MapGround.h"

#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/map/UIMapRoom.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<MapGround> registered{"MapGround"};

}  // namespace

void MapGround::describe(engine::Describe<MapGround>& type) {
  using Self = MapGround;
  type.base<engine::Component>()
      .required("hillPrefabs", &Self::_hillPrefabs)
      .required("landmarkPrefabs", &Self::_landmarkPrefabs)
      .required("hillDepth", &Self::_hillDepth)
      .required("rail", &Self::_rail)
      .required("dusk", &Self::_dusk)
      .required("landmarkRow", &Self::_landmarkRow)
      .required("landmarkAside", &Self::_landmarkAside)
      .required("landmarkBesideRoads", &Self::_landmarkBesideRoads)
      .required("torchPrefab", &Self::_torchPrefab)
      .required("torches", &Self::_torches)
      .required("torchesAside", &Self::_torchesAside);
}

void MapGround::make(const Size& size) {
  const int world = Profile::singleton()->currentWorldIndexModEndless();
  const int rows = static_cast<int>(size.rows);
  const int kinds = static_cast<int>(_hillPrefabs.size());
  for (int row = 1; row <= rows + 1; ++row) {  // one more below the boss
    const int kind = std::min((row - 1) * kinds / rows, kinds - 1);
    const float place = -static_cast<float>(row) * size.apart;
    const float light = 1 - _dusk * std::min(1.0f, static_cast<float>(row) / size.rows);
    if (row == kind * rows / kinds + _landmarkRow) putLandmark(kind, place, light, size.isWide);
    auto* hills = engine::current()
                      .instantiate(*_hillPrefabs[kind], engine::Vec3(0, place, 0),
                                   engine::noRotation, &object())
                      .getInChildren<engine::SpriteRenderer>();
    if (hills->frameCount() > world) hills->setFrame(world);
    const float aboveRail = place - size.lowerEnd - _rail;
    hills->object().setScale({size.width, std::min(size.width, aboveRail / _hillDepth), 1});
    hills->setFlipX(row % 2 == 1);
    hills->setColor({light, light, light, 1});
  }
}

// Behind the hills of that row.
void MapGround::putLandmark(int kind, float place, float light, bool isWide) {
  const float aside = kind % 2 == 0 ? _landmarkAside : -_landmarkAside;
  auto* landmark = engine::current()
                       .instantiate(*_landmarkPrefabs[kind],
                                    engine::Vec3(isWide ? _landmarkBesideRoads : aside, place, 0),
                                    engine::noRotation, &object())
                       .getInChildren<engine::SpriteRenderer>();
  landmark->setFrame(Profile::singleton()->currentWorldIndexModEndless());
  const float seen = (1 + light) / 2;
  landmark->setColor({seen, seen, seen, 1});
}

void MapGround::lightRoad(const UIMapRoom& room, engine::Vec2 way) {
  for (const float part : _torches) {
    for (const float side : {-_torchesAside, _torchesAside}) {
      engine::current().instantiate(
          *_torchPrefab, engine::Vec3(room.alongRoad(way, part) + engine::Vec2(side, 0), 0),
          engine::noRotation, &object());
    }
  }
}

}  // namespace N_game
