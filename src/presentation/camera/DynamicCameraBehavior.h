#pragma once

#include <string>

#include "engine/data/OrderedMap.h"
#include "engine/objects/SceneObject.h"
#include "presentation/camera/ZoomInfo.h"

namespace N_game {

// What the board's camera should look at: the hero, unless a zoom is wished for. The strongest wish
// decides; of equal ones, the earliest.
class DynamicCameraBehavior {
 public:
  struct Wish {
    engine::Vec3 focalPosition{0};
    float zoom = 1;
    float zoomSpeed = 0;  // the part of the way that it makes in a second, at first
    float trackingSpeed = 0;
  };

  static void describe(engine::Describe<DynamicCameraBehavior>&);

  void addZoomModifier(const std::string& id, const ZoomInfo& zoomInfo) {
    _zoomModifierMap[id] = zoomInfo;
  }
  void removeZoomModifier(const std::string& id) { _zoomModifierMap.erase(id); }
  void setHeroTransform(engine::SceneObject* hero) { _heroTransform = hero; }

  const Wish& process();

 private:
  const ZoomInfo* strongestModifier() const;
  void follow(const ZoomInfo& zoom, const engine::Vec3& previous);
  void followPreview(const engine::Vec3& contact);

  // Authored
  float _defaultZoomSpeed = 3.5f;
  float _defaultTrackingSpeed = 1.5f;
  float _heroTrackingSpeed = 999;
  float _pegTrackingSpeed = 100;

  // Running
  engine::OrderedMap<std::string, ZoomInfo> _zoomModifierMap;
  engine::Ref<engine::SceneObject> _heroTransform;
  Wish _wish;
};

}  // namespace N_game
