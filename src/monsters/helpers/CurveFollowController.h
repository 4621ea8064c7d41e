#pragma once

#include "app/Curve.h"
#include "app/events/Subscriptions.h"

namespace N_game {

class BoardActor;
class BuffDefinition;
struct ActorHealthModifiedData;
struct BuffAppliedData;
struct BuffRemovedData;
struct PegDefeatedData;

// Rides a path: to and fro along a Bézier curve, round and round a circle. It stands still for a
// moment when its health changes, as long as it is petrified or bubbled, and for good once
// defeated.
class CurveFollowController final : public engine::Component {
 public:
  static void describe(engine::Describe<CurveFollowController>&);

  N_application::Curve* curve() const { return _curve.get(); }
  float currentSign() const { return _sign; }
  float currentT() const { return _t; }

  void setCurve(N_application::Curve* curve);
  void setStartingOffset(float t) { _t = t; }
  void setLead(CurveFollowController* lead) { _lead = lead; }
  void setSign(float sign) { _sign = sign >= 0 ? 1.0f : -1.0f; }

 protected:
  void onEnabled() override;
  void onFrame(float dt) override;
  void onDisabled() override { _events.leave(); }

 private:
  using Curve = N_application::Curve;

  bool hasLeadMoved();
  void advance(float dt);
  void fixRotation(float dt);
  void faceCentre(engine::SceneObject& turned) const;
  void faceHeading(engine::SceneObject& turned) const;
  engine::Vec3 heading() const;

  bool isMe(const BoardActor* actor) const;
  void onPegDefeated(const PegDefeatedData& defeat);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);
  void lookAtBuffs();
  void lookAtHero();
  void onFastForwardStarted() { _isHeldByHero = false; }

  // Authored
  engine::Ref<engine::SceneObject> _explicitRotationTransform;  // what turns; none: itself
  float _followSpeed = 0;                                       // units a second
  float _pauseTimerOnHit = 0;                                   // seconds
  bool _shouldFixRotation = true;                               // along the path
  bool _shouldFixFacing = false;                                // mirrored, rather than turned
  bool _shouldSpinRelentlessly = false;
  float _relentlessSpinSpeed = 0;                                  // degrees a second
  const BuffDefinition* _stopUnlessFFIfHeroHasThisBuff = nullptr;  // but for fast-forward

  // Running
  engine::Ref<Curve> _curve;
  engine::Ref<CurveFollowController> _lead;  // moves only when that one has
  float _lastLeadT = -1;
  float _sign = 1;
  float _t = 0;
  float _pauseTimer = 0;
  bool _isDefeated = false;
  bool _isHeld = false;
  bool _isHeldByHero = false;
  Subscriptions _events;
};

}  // namespace N_game
