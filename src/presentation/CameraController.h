#pragma once

#include <string>

#include "app/Subscriptions.h"
#include "engine/objects/Component.h"
#include "presentation/ZoomInfo.h"

namespace N_game {

// Moves the board's camera. Anybody may wish for a zoom by name: the strongest one counts.
class CameraController final : public engine::Component {
 public:
  static void describe(engine::Describe<CameraController>&);

  static void addZoomModifier(const std::string& id, const ZoomInfo& zoomInfo);  // or replaces it
  static void removeZoomModifier(const std::string& id);
  // From a point of the window, in parts of it
  static engine::Vec3 ScreenToWorldPoint(engine::Vec2 screenPosition);
};

}  // namespace N_game
