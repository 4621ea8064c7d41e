#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

class EnginePhysicsObject;
class PegState;
struct CollisionInfo;
struct BuffAppliedData;
struct BuffRemovedData;
struct PegDefeatedData;

// A bumper: flings off whatever touches its body. It is dead with its peg, and sleeps while that is
// petrified.
class BouncyCollisionHandler final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, TowardsNormal, TowardsReflection)

  static void describe(engine::Describe<BouncyCollisionHandler>&);

 protected:
  void onCreated() override;
  void onStart() override;
  void onDestroyed() override;

 private:
  void onCollision(const CollisionInfo& collision);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);

  // Authored
  E_Type _type = E_Type::TowardsNormal;
  float _impulseMagnitude = 0;
  bool _shouldCheckWebbedRules = false;  // a rule may switch it off

  // Running
  engine::Ref<PegState> _pegState;  // a bumper may stand on its own
  bool _isPegDead = false;
  bool _isDisabledByPetrify = false;
  Subscriptions _events;
};

}  // namespace N_game
