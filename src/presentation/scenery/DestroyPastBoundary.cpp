/*
 * Compares its object's world position with a list of lines in every frame and destroys the object
 * at once when it has reached one of them. A line is a direction and a coordinate, and one crossed
 * line is enough. With an empty list the object stays.
 */
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Takes its object away once it has crossed a line.
class DestroyPastBoundary final : public engine::Component {
 public:
  struct Boundary {
    ENGINE_MEMBER_ENUM(E_Direction, int, INVALID, Left, Right, Up, Down)
    static void describe(engine::Describe<Boundary>& type) {
      type.required("direction", &Boundary::direction).required("distance", &Boundary::distance);
    }

    // Left and Right look at x alone, Up and Down at y. Being on the line counts: Left at -50 is
    // crossed at x = -50 and -60, but not at -49.
    bool isCrossedAt(const engine::Vec3& place) const {
      switch (direction) {
        case E_Direction::Left:
          return place.x <= distance;
        case E_Direction::Right:
          return place.x >= distance;
        case E_Direction::Up:
          return place.y >= distance;
        case E_Direction::Down:
          return place.y <= distance;
        // A boundary without a direction is never crossed.
        case E_Direction::INVALID:
          break;
      }
      return false;
    }

    E_Direction direction = E_Direction::INVALID;
    // A coordinate, not a length, so it may be negative.
    float distance = 0;  // in the world
  };

  static void describe(engine::Describe<DestroyPastBoundary>& type) {
    type.base<engine::Component>().required("boundaries", &DestroyPastBoundary::_boundaries);
  }

 protected:
  void onFrame(float) override {
    const engine::Vec3 place = object().worldPosition();
    const auto isCrossed = [&](const Boundary& line) { return line.isCrossedAt(place); };
    if (std::ranges::any_of(_boundaries, isCrossed)) object().destroyNow();
  }

 private:
  std::vector<Boundary> _boundaries;
};
const engine::Registered<DestroyPastBoundary> registered{"DestroyPastBoundary"};

}  // namespace
}  // namespace N_game
