#include "app/Subscriptions.h"
#include "physics/SimVisualizer.h"
#include "presentation/CameraController.h"

namespace N_game {

// Brings the camera near to what the hero will hit, while the player aims finely.
class FineAimZoomCameraHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<FineAimZoomCameraHelper>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void zoomIn();
  void zoomOut() { CameraController::removeZoomModifier("FineAimZoom"); }

  engine::Ref<SimVisualizer> _simVisualizer;
  float _zoomModfierAmount = 1;
  Subscriptions _events;
};

void FineAimZoomCameraHelper::describe(engine::Describe<FineAimZoomCameraHelper>& type) {
  type.base<engine::Component>()
      .required("simVisualizer", &FineAimZoomCameraHelper::_simVisualizer)
      .required("zoomModfierAmount", &FineAimZoomCameraHelper::_zoomModfierAmount);
}
static const engine::Registered<FineAimZoomCameraHelper> registered{"FineAimZoomCameraHelper"};

void FineAimZoomCameraHelper::onEnabled() {
  using Self = FineAimZoomCameraHelper;
  _events.join<&Self::zoomIn>(E_GameEvent::EGE_FineAimActivated, this);
  _events.join<&Self::zoomOut>(E_GameEvent::EGE_FineAimDeactivated, this);
}

void FineAimZoomCameraHelper::zoomIn() {
  CameraController::addZoomModifier(
      "FineAimZoom", ZoomInfo::CreateSimVisContactZoom(_zoomModfierAmount, _simVisualizer.get()));
}

}  // namespace N_game
