#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace N_game {

struct CollisionInfo;

// How the hero looks on the board: an animator with the hero's pictures below it. In flight it
// faces the nearest monster, raises its arm when that is close, and is tilted by every hit.
class HeroModel final : public engine::Component {
 public:
  enum class E_State { ES_InBallista, ES_Bouncing, ES_HitSpikes, ES_HitCushion, ES_Resting };

  static void describe(engine::Describe<HeroModel>&);

  void loadIntoBallista();
  void startLaunchFromBallista();
  void finishLaunchFromBallista();
  bool isInBallista() const { return _currentState == E_State::ES_InBallista; }
  void startSpikeTrapReaction();
  void finishSpikeTrapReaction();
  void startCushionReaction();
  void finishCushionReaction();
  void process(float deltaSimTime);  // the board's clock moves it
  void setAnimatorTriggerFromAbility(const std::string& trigger);
  void setAnimatorBool(const std::string& name, bool value);
  void setWindup(bool isEnabled) { _isWindupEnabled = isEnabled; }

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  void enter(E_State state, const char* layer, const char* trigger);
  void setTrigger(const std::string& trigger);
  void watchNearestMonster();
  void ease(float deltaSimTime);
  void wobble(float degrees);
  void wobbleReset();
  void onHit(const CollisionInfo& collision);
  void onRoundEnding();
  void onHeroReachedFinalePlatform() { setTrigger("WonGame"); }

  // Authored
  float _wobbleAngle = 0;     // degrees
  float _maxWobbleAngle = 0;  // to either side
  float _wobbleDuration = 0;  // seconds
  float _windUpDistanceThreshold = 0;

  // Running
  engine::Ref<engine::Animator> _animator;
  E_State _currentState = E_State::ES_Resting;
  bool _isWindupEnabled = true;
  float _wobbleTimer = 0;
  float _lastWobbleAngle = 0;
  float _targetWobbleAngle = 0;
  Subscriptions _events;
};

}  // namespace N_game
