#include "app/Curve.h"
#include "board/population/PegPlaceholder.h"
#include "engine/draw/LineRenderer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Collider.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::SceneObject;
using engine::Vec3;

Vec3 mirrored(const Vec3& place) { return {-place.x, place.y, place.z}; }

// What the hero can hit looks the same from both sides: it only changes its place.
bool isOnPlay(const SceneObject& thing) {
  return thing.get<engine::Collider>() || thing.get<PegPlaceholder>();
}

bool carriesPlay(const SceneObject& thing) {
  return std::ranges::any_of(thing.children(), [](const SceneObject* child) {
    return isOnPlay(*child) || carriesPlay(*child);
  });
}

bool isScenery(const SceneObject& thing) {
  const auto pictures = thing.getAllInChildren<engine::SpriteRenderer>(true);
  return !pictures.empty() && pictures.front()->sortingLayer() == "backdrop";
}

void turnWays(SceneObject& thing) {
  if (auto* line = thing.get<engine::LineRenderer>()) {
    std::vector<Vec3> points = line->points();
    std::ranges::transform(points, points.begin(), mirrored);
    line->setPoints(std::move(points));
  }
  if (auto* curve = thing.get<N_application::Curve>()) {
    const Vec3 middle = thing.worldPosition();
    for (int i = 0; i <= curve->order(); ++i) {
      curve->setControlPoint(i, middle + mirrored(curve->getControlPoint(i) - middle));
    }
  }
}

void turn(SceneObject& thing) {
  const bool hasParts = carriesPlay(thing) || thing.get<engine::LineRenderer>();
  if (!isOnPlay(thing) && !hasParts && !isScenery(thing)) return;
  thing.setPosition(mirrored(thing.position()));
  thing.setAngle(-thing.angle());
  if (isOnPlay(thing)) return;
  if (!hasParts) return thing.setScale(thing.scale() * Vec3(-1, 1, 1));
  turnWays(thing);
  for (SceneObject* part : thing.children()) turn(*part);
}

// In half of the rooms the whole board stands the other way round: who comes back on another
// evening finds new ways through it. It wakes before all that stands on it.
class StandsEitherWay final : public engine::Component {
 public:
  static void describe(engine::Describe<StandsEitherWay>& type) { type.base<engine::Component>(); }

 protected:
  void onCreated() override {
    const Profile* profile = Profile::singleton();
    if (!profile || !profile->isRoomMirrored()) return;
    for (SceneObject* thing : object().children()) turn(*thing);
  }
};
const engine::Registered<StandsEitherWay> registered{"StandsEitherWay"};

}  // namespace
}  // namespace N_game
