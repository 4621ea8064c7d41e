#pragma once

#include "engine/objects/Component.h"

namespace engine {

// The solid shape of an object, centred on it. Disabled, nothing touches it; as a trigger it is
// touched but stops nothing.
class Collider : public Component {
 public:
  static void describe(Describe<Collider>&);

  bool isTrigger() const { return _isTrigger; }
  void setTrigger(bool isTrigger) { _isTrigger = isTrigger; }

 private:
  bool _isTrigger = false;
};

class SphereCollider final : public Collider {
 public:
  static void describe(Describe<SphereCollider>&);

  float radius() const { return _radius; }
  void setRadius(float radius) { _radius = radius; }

 private:
  void check(const Value& where) const;

  float _radius = 0.5f;
};

class BoxCollider final : public Collider {
 public:
  static void describe(Describe<BoxCollider>&);

  const Vec3& size() const { return _size; }

 private:
  void check(const Value& where) const;

  Vec3 _size{1};
};

}  // namespace engine
