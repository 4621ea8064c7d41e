#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "physics/preview/SimVisualizer.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

// Brings the camera near to what the hero will hit, while the player aims finely.
class FineAimZoomCameraHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<FineAimZoomCameraHelper>& type) {
    using Self = FineAimZoomCameraHelper;
    type.base<engine::Component>()
        .required("simVisualizer", &Self::_simVisualizer)
        .required("zoomModfierAmount", &Self::_zoomModfierAmount);
  }

 protected:
  void onEnabled() override {
    using Self = FineAimZoomCameraHelper;
    _events.join<&Self::zoomIn>(E_GameEvent::EGE_FineAimActivated, this);
    _events.join<&Self::zoomOut>(E_GameEvent::EGE_FineAimDeactivated, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void zoomIn() {
    CameraController::addZoomModifier(
        zoomId, ZoomInfo::CreateSimVisContactZoom(_zoomModfierAmount, _simVisualizer.get()));
  }
  void zoomOut() { CameraController::removeZoomModifier(zoomId); }

  static constexpr const char* zoomId = "FineAimZoom";

  engine::Ref<SimVisualizer> _simVisualizer;
  float _zoomModfierAmount = 1;
  Subscriptions _events;
};
const engine::Registered<FineAimZoomCameraHelper> registered{"FineAimZoomCameraHelper"};

}  // namespace
}  // namespace N_game
