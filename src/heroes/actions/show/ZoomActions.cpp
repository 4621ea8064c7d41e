#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

// The camera comes nearer to the hero or a peg; without a target, to where the player aims.
class ZoomStartAction final : public Action {
 public:
  static void describe(engine::Describe<ZoomStartAction>& type) {
    using Self = ZoomStartAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .required("id", &Self::_id)
        .required("zoom", &Self::_zoom)
        .field("focalPointOffsetDistance", &Self::_focalPointOffsetDistance);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* target = context.getActor(_targetActorKey);
    if (!target) {
      show(ZoomInfo::CreateAimTargetZoom(_zoom, _focalPointOffsetDistance));
    } else if (target->hero()) {
      show(ZoomInfo::CreateHeroZoom(_zoom));
    } else if (target->peg()) {
      show(ZoomInfo::CreatePegZoom(_zoom, target->peg()->index()));
    }
  }

 private:
  void show(const ZoomInfo& zoom) const { CameraController::addZoomModifier(_id, zoom); }

  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  std::string _id;
  float _zoom = 1;
  float _focalPointOffsetDistance = 0;
};
const engine::Registered<ZoomStartAction> registered{"ZoomStartAction"};

class ZoomEndAction final : public Action {
 public:
  static void describe(engine::Describe<ZoomEndAction>& type) {
    type.base<Action>().required("id", &ZoomEndAction::_id);
  }

  void trigger(BoardEventContext&) const override { CameraController::removeZoomModifier(_id); }

 private:
  std::string _id;
};
const engine::Registered<ZoomEndAction> registered{"ZoomEndAction"};

}  // namespace
}  // namespace N_game
