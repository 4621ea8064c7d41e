#pragma once

#include <optional>

#include "app/Angles.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// How the dryad chooses one of many things around her: by a direction, by the cursor, or stepping
// from one to the next. `Things` is a list of references to components; what is gone is passed
// over.
class Aiming {
 public:
  template <class Things>
  using Thing = typename Things::value_type;

  // The one that lies nearest to the direction, of those within `range`. None outside the cone.
  template <class Things>
  static Thing<Things> inDirection(const Things& things, const engine::Vec3& from,
                                   const engine::Vec2& direction, float maxAngle, float range) {
    Thing<Things> found;
    float best = maxAngle;
    for (const auto& thing : things) {
      if (!thing || glm::distance(placeOf(thing), from) >= range) continue;
      const float angle = degreesBetween(direction, engine::Vec2(placeOf(thing) - from));
      if (angle >= best) continue;
      found = thing;
      best = angle;
    }
    return found;
  }

  // The nearest one within `radius` of the mouse, while that is what the player aims with.
  template <class Things>
  static Thing<Things> underCursor(const Things& things, float radius) {
    Thing<Things> found;
    const std::optional<engine::Vec2> mouse = cursor();
    if (!mouse) return found;
    float least = radius;
    for (const auto& thing : things) {
      const float distance = thing ? glm::distance(engine::Vec2(placeOf(thing)), *mouse) : least;
      if (distance >= least) continue;
      found = thing;
      least = distance;
    }
    return found;
  }

  // From below on the left over the top to below on the right.
  template <class Things>
  static Things byAngle(const Things& things, const engine::Vec3& around) {
    const auto angleOf = [&](const auto& thing) {
      return signedDegreesBetween(engine::Vec2(placeOf(thing) - around), engine::Vec2(0, 1));
    };
    Things ordered;
    for (const auto& thing : things) {
      if (!thing) continue;
      const float angle = angleOf(thing);
      const auto place = std::find_if(ordered.begin(), ordered.end(),
                                      [&](const auto& other) { return angleOf(other) >= angle; });
      ordered.insert(place, thing);
    }
    return ordered;
  }

  // The next one on the side to which `next` lies of `aim`, round and round.
  template <class Things>
  static Thing<Things> beside(const Things& ordered, const Thing<Things>& current,
                              const engine::Vec2& aim, const engine::Vec2& next) {
    const int count = static_cast<int>(ordered.size());
    if (count == 0) return {};
    const auto known = std::find(ordered.begin(), ordered.end(), current);
    int index = known == ordered.end() ? -1 : static_cast<int>(known - ordered.begin());
    if (signedDegreesBetween(aim, next) < 0) {
      if (++index >= count) index = 0;
    } else if (--index < 0) {
      index = count - 1;
    }
    return ordered[index];
  }

 private:
  template <class Reference>
  static engine::Vec3 placeOf(const Reference& thing) {
    return thing->object().worldPosition();
  }
  static std::optional<engine::Vec2> cursor();
};

}  // namespace N_game
