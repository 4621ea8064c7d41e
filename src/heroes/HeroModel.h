#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
class Template;
}  // namespace engine

namespace N_game {

class HeroDefinition;
class PlaySoundPoolHelper;
struct ActorHealthModifiedData;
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
  void setSinking(bool isSinking);  // in flight: behind the spikes and the cushion
  bool isInBallista() const { return _currentState == E_State::ES_InBallista; }
  void startSpikeTrapReaction();
  void finishSpikeTrapReaction();
  void startCushionReaction();
  void finishCushionReaction();
  void process(float deltaSimTime);  // the board's clock moves it
  void setAnimatorTriggerFromAbility(const std::string& trigger);
  void setAnimatorBool(const std::string& name, bool value);
  void setWindup(bool isEnabled) { _isWindupEnabled = isEnabled; }
  void setFlipEnabled(bool isEnabled) { _isFlipEnabled = isEnabled; }
  void setWobbleEnabled(bool isEnabled) { _isWobbleEnabled = isEnabled; }
  bool getIsFlipped() const { return object().scale().x < 0; }
  void setIsFlipped(bool isFlipped);
  void setAnimatingEnabled(bool isEnabled);  // without, it hears no triggers either
  void setFreezeState(bool shouldFreeze);

  // Another picture of the hero that does as this one does, such as the one on a panel.
  void addSyncedAnimator(engine::Animator& animator);
  void setHeroDefinition(const HeroDefinition& definition) { _heroDefinition = &definition; }
  engine::SceneObject* weaponAnchor() const { return _weaponAnchor.get(); }
  void takeIntoLayer(engine::SceneObject& part) const;  // that the rest of the hero is drawn in

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  void enter(E_State state, const char* layer, const char* trigger);
  void setLayer(const char* layer) const;
  void finishReaction();
  void setEyeTrackersEnabled(bool areEnabled) const;
  void setTrigger(const std::string& trigger);
  void watchNearestMonster();
  void ease(float deltaSimTime);
  void wobble(float degrees);
  void wobbleReset();
  template <class Deed>
  void forEachAnimator(const Deed& deed) const;
  void onHit(const CollisionInfo& collision);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onRoundEnding();
  void onHeroReachedFinalePlatform() { setTrigger("WonGame"); }

  // Authored
  float _wobbleAngle = 0;     // degrees
  float _maxWobbleAngle = 0;  // to either side
  float _wobbleDuration = 0;  // seconds
  float _windUpDistanceThreshold = 0;
  const engine::Template* _hitEnemyParticles = nullptr;
  engine::Ref<PlaySoundPoolHelper> _soundHelper;   // cries when it is hurt; may be missing
  engine::Ref<engine::SceneObject> _weaponAnchor;  // beside which the weapon hangs
  std::vector<engine::Ref<engine::Animator>> _syncedAnimators;  // its own joins as the first

  // Running
  const HeroDefinition* _heroDefinition = nullptr;
  engine::Ref<engine::Animator> _animator;
  E_State _currentState = E_State::ES_Resting;
  bool _isSinking = false;
  bool _isWindupEnabled = true;
  bool _isFlipEnabled = true;
  bool _isWobbleEnabled = true;
  bool _isAnimatingEnabled = true;
  float _wobbleTimer = 0;
  float _lastWobbleAngle = 0;
  float _targetWobbleAngle = 0;
  Subscriptions _events;
};

}  // namespace N_game
