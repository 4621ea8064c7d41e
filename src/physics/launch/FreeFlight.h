#pragma once

#include "engine/data/Math.h"

namespace N_physics {

class PhysicsObject;

// How a body flies that meets nothing. It does the same sums as a world does, in the same order, so
// that every place is the same to the last bit, at a hundredth of the time.
class FreeFlight {
 public:
  static constexpr float stepDuration = 1.0f / 60;

  // Of a body like this one, pushed off there.
  FreeFlight(const PhysicsObject& body, const engine::Vec3& from, const engine::Vec3& impulse);
  explicit FreeFlight(const PhysicsObject& body);  // that is on its way

  void step(int substeps = 4);
  const engine::Vec3& destination() const { return _position; }
  void carry(PhysicsObject& body) const;                   // to where it has come
  const engine::Vec3& position() const { return _shown; }  // as its world would show it

 private:
  engine::Vec3 _shown;
  engine::Vec3 _position;
  engine::Vec3 _velocity;
  engine::Vec3 _gain;  // of velocity, in a sub-step
};

}  // namespace N_physics
