#include "presentation/camera/DynamicCameraBehavior.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "hud/board/UIHeroRadialTarget.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

using engine::Vec3;

void DynamicCameraBehavior::describe(engine::Describe<DynamicCameraBehavior>& type) {
  using Self = DynamicCameraBehavior;
  type.field("defaultZoomSpeed", &Self::_defaultZoomSpeed)
      .field("defaultTrackingSpeed", &Self::_defaultTrackingSpeed)
      .field("heroTrackingSpeed", &Self::_heroTrackingSpeed)
      .field("pegTrackingSpeed", &Self::_pegTrackingSpeed);
}

const DynamicCameraBehavior::Wish& DynamicCameraBehavior::process() {
  const Vec3 hero = _heroTransform ? _heroTransform->worldPosition() : Vec3(0);
  const Vec3 previous = std::exchange(_wish.focalPosition, hero);
  _wish.zoom = 1;
  _wish.zoomSpeed = _defaultZoomSpeed;
  _wish.trackingSpeed = _defaultTrackingSpeed;
  const ZoomInfo* strongest = strongestModifier();
  if (!strongest) return _wish;
  _wish.zoom = strongest->zoom;
  if (_heroTransform) follow(*strongest, previous);
  return _wish;
}

const ZoomInfo* DynamicCameraBehavior::strongestModifier() const {
  const ZoomInfo* strongest = nullptr;
  for (const auto& [id, zoom] : _zoomModifierMap) {
    if (!strongest || zoom.zoom > strongest->zoom) strongest = &zoom;
  }
  return strongest;
}

void DynamicCameraBehavior::follow(const ZoomInfo& zoom, const Vec3& previous) {
  switch (zoom.type) {
    case ZoomInfo::E_Type::Hero:
      _wish.trackingSpeed = _heroTrackingSpeed;
      return;
    case ZoomInfo::E_Type::AimTarget:
      _wish.focalPosition += Vec3(UIHeroRadialTarget::lastBestInput() * zoom.offsetDistance, 0);
      return;
    case ZoomInfo::E_Type::Peg: {
      const PegState* peg = ObjectMan::getPeg(zoom.pegIndex);
      _wish.focalPosition = peg ? peg->object().worldPosition() : previous;
      _wish.trackingSpeed = _pegTrackingSpeed;
      return;
    }
    case ZoomInfo::E_Type::Actor:
      if (zoom.actor && zoom.actor->physics()) {
        _wish.focalPosition = zoom.actor->physics()->object().worldPosition();
      }
      _wish.trackingSpeed = 20;
      return;
    case ZoomInfo::E_Type::SimVisContact:
      if (zoom.simVis) followPreview(zoom.simVis->getFineAimFocalPoint());
  }
}

// Near a wall the contact jumps from one side to the other: the zoom takes its time there.
void DynamicCameraBehavior::followPreview(const Vec3& contact) {
  constexpr float nearWall = 51, atWall = 56;  // units from the board's middle
  _wish.focalPosition = contact;
  _wish.zoomSpeed = 2;
  _wish.trackingSpeed = 3.5f;
  const float distance = std::abs(contact.x);
  if (distance <= nearWall) return;
  const float part = std::min(1.0f, (distance - nearWall) / (atWall - nearWall));
  _wish.zoomSpeed = 0.3f + 1.7f * part;
  _wish.trackingSpeed = 3.5f + 8.5f * part;
}

}  // namespace N_game
