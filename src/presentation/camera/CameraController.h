#pragma once

#include <optional>

#include "app/events/Subscriptions.h"
#include "presentation/camera/DynamicCameraBehavior.h"

namespace engine {
class Camera;
}

namespace N_game {

struct HeroCreatedData;

// Moves the board's camera, which stands on the same object. Anybody may wish for a zoom by name:
// the strongest one counts. At zoom 1 the camera is where its scene has put it, and no zoom shows
// more than can be seen from there.
class CameraController final : public engine::Component {
 public:
  static void describe(engine::Describe<CameraController>&);

  static void addZoomModifier(const std::string& id, const ZoomInfo& zoomInfo);  // or replaces it
  static void removeZoomModifier(const std::string& id);
  // From a point of the window, in parts of it
  static engine::Vec3 ScreenToWorldPoint(engine::Vec2 screenPosition);
  static bool isCameraAtDefaultZoom(float fudgeFactor);  // in world units of half the height
  // The strongest at which the picture is still as wide as the board: 1 in an upright window
  static float zoomOfWholeWidth();

  void addDebugZoomModifier();
  void removeDebugZoomModifier() { removeZoomModifier(DEBUG_ID); }

 protected:
  void onCreated() override;
  void onLateFrame(float time) override;

 private:
  void onHeroCreated(const HeroCreatedData& created);
  engine::Vec2 keepInside(engine::Vec2 focus) const;

  static constexpr auto DEBUG_ID = "DEBUG";

  // Authored
  DynamicCameraBehavior _defaultBehavior;
  // If set, it is used instead. It is told neither of the hero nor of zooms, so the camera rests.
  std::optional<DynamicCameraBehavior> _activeBehavior;
  float _debugZoom = 1;

  // Running
  engine::Ref<engine::Camera> _camera;
  engine::Vec3 _home{0};  // where it stands at zoom 1
  float _currentZoom = 1;
  engine::Vec2 _currentFocalPosition{0};
  Subscriptions _events;
  static inline engine::Ref<CameraController> _singleton;
};

}  // namespace N_game
