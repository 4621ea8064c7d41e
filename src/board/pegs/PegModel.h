#pragma once

#include "app/events/Subscriptions.h"
#include "app/random/RandomBag.h"
#include "board/pegs/E_PegAnimationType.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
}  // namespace engine

namespace N_game {

struct ActorHealthModifiedData;
struct PegAnimationReplacement;
struct PegAnimationReplacementRequestedData;

// How a peg or monster looks and moves: it idles, takes fright as the hero comes near, reels from a
// hit, casts, and lies there when it is defeated.
class PegModel final : public engine::Component {
 public:
  using Clip = const engine::AnimationClip*;
  enum class AnimationState {
    AS_INVALID = -1,
    AS_Idle,
    AS_Hit,
    AS_HitToIdle,
    AS_Dead,
    AS_Cast,
    AS_Cast2,
    AS_Cast3,
    AS_COUNT
  };
  using Effects = std::vector<const engine::Template*>;

  static void describe(engine::Describe<PegModel>&);

  void init(int pegIndex);
  int getIndex() const { return _pegIndex; }
  void process(float deltaTime, const engine::Vec3& heroPosition, const engine::Vec3& pegPosition);

  // --- Clips. A play that lacks its clip leaves the model idle.

  void playAnimation(E_PegAnimationType type);
  void playAnimation(Clip clip, bool forceStopPreviousAnimation);
  void playIdle();
  void playFlavorIdle(int index);  // below 0: the next one that is due
  void playHit(const engine::SceneObject* damagedGo);
  void playHitToIdle();
  void playCast() { playCast(_castAnimationClip, AnimationState::AS_Cast); }
  void playCast2() { playCast(_cast2AnimationClip, AnimationState::AS_Cast2); }
  void playCast3() { playCast(_cast3AnimationClip, AnimationState::AS_Cast3); }
  void playDeath(const engine::SceneObject* damagedGo);
  bool isIdle() const { return _animationState == AnimationState::AS_Idle; }
  AnimationState animationState() const { return _animationState; }
  void setFreezeState(bool shouldFreeze);
  static void replaceAnimation(Clip& previousClip, Clip newClip) { previousClip = newClip; }
  // What one part of the model does instead when it is the one that was hit.
  void registerSceneObjectSpecificHitAnimations(const engine::SceneObject& go, Clip hitClip,
                                                Clip hitToIdleClip);

  // --- For dialogs

  void playDialogAnimation(const std::string& clipname);
  void swapDialogIdle(std::string clipname) { _dialogIdleClipName = std::move(clipname); }
  void playDialogIdle();
  void updateDialogIdleAnim();  // starts it again when nothing plays

  // --- What others need of its looks

  engine::AnimationPlayer& getAnimation();
  Clip uiIdleLoopClip() const { return _uiIdleLoopClip; }
  Clip uiHitToIdleClip() const { return _uiHitToIdleClip; }
  Clip idleLoopClip() const { return _idleLoopClip; }
  void setIdleLoopClip(Clip clip) { _idleLoopClip = clip; }  // from the next time that it idles
  Clip hitAnimationClip() const { return _hitAnimationClip; }
  Clip hitToIdleAnimationClip() const { return _hitToIdleAnimationClip; }
  engine::Vec3 getStatModifiedCalloutOffset() const;
  engine::SceneObject& getStatusIconAnchor() const;
  void overrideHitVFX(const Effects& hitVFXPrefabs, const Effects& hitScarabVFXPrefabs);
  void spawnHealthModifiedVfx() const { spawn(_healthModifiedVfxPrefabs); }
  bool ignoreCollisions() const { return _ignoreCollisions; }
  void setIgnoreCollisions(bool ignores) { _ignoreCollisions = ignores; }

 protected:
  void onCreated() override;
  void onStart() override;

 private:
  struct AnimationSet {
    Clip hitClip = nullptr;
    Clip hitToIdleClip = nullptr;
  };

  void check(const engine::Value& where) const;
  std::vector<Clip> passingClips() const;  // those that it waits for
  void beginIdling();
  void playCast(Clip clip, AnimationState state);
  void play(Clip clip, bool isForced, AnimationState state);
  const AnimationSet* hitAnimationsOf(const engine::SceneObject* part) const;
  bool isCurrentComplete() const;
  void processIdle(float deltaTime, float heroDistanceSquared);
  void processFlavorIdles(float deltaTime);
  void windUp(float heroDistanceSquared);
  void finishWindup();
  void pose(Clip clip, float normalizedTime);
  void finishCast();
  void idleIfAlive();
  void refillIdleBag();
  float drawIdleDelay() const;
  Clip dialogIdleClip() const;
  void spawn(const Effects& effects) const;
  Clip* slotFor(E_PegAnimationType type);
  void replace(const PegAnimationReplacement& replacement);

  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onPegAnimationReplacementRequested(const PegAnimationReplacementRequestedData& request);
  void onRoundBeginning() { _lurkingBeforeCurtains = false; }
  void onRoundEnding() { _isScarabEmpowered = false; }
  void onScarabTriggered() { _isScarabEmpowered = true; }
  void onHeroLaunchStarted() { _isWindupAllowed = true; }
  void onHeroReachedFloor() { _isWindupAllowed = false; }

  // Authored
  engine::Ref<engine::AnimationPlayer> _animation;
  Effects _healthModifiedVfxPrefabs;
  Effects _healthModifiedScarabVfxPrefabs;  // instead, while the scarab's gift lasts
  engine::Ref<engine::SceneObject> _statModifiedCalloutAnchor;
  engine::Ref<engine::SceneObject> _statusIconAnchor;
  Clip _idleLoopClip = nullptr;
  Clip _uiIdleLoopClip = nullptr;
  Clip _uiHitToIdleClip = nullptr;
  std::vector<Clip> _idleAnimationClips;  // now and then between the loops
  Clip _windupAnimationClip = nullptr;    // a pose: the nearer the hero, the further into it
  Clip _hitAnimationClip = nullptr;
  Clip _hitToIdleAnimationClip = nullptr;
  Clip _deathAnimationClip = nullptr;  // without one it stays as the hit leaves it
  Clip _castAnimationClip = nullptr;
  Clip _cast2AnimationClip = nullptr;
  Clip _cast3AnimationClip = nullptr;
  engine::KeyedCurve _windupDistanceCurve;  // from how near the hero is, 0 to 1
  float _windupMaxDistanceSquared = 0;
  engine::Vec2 _idleMinMaxDelay{5, 9};  // seconds between flavour idles
  E_PegAnimationType _playAtStartup = E_PegAnimationType::IdleLoop;
  bool _treatCastAsHitReaction = false;
  bool _ignoreHits = false;

  // Running
  int _pegIndex = -1;
  bool _lurkingBeforeCurtains = true;
  std::string _dialogIdleClipName;
  std::vector<std::pair<engine::Ref<const engine::SceneObject>, AnimationSet>>
      _sceneObjectSpecificHitAnimations;
  Clip _queuedHitToIdleClip = nullptr;
  Clip _currentAnimation = nullptr;
  engine::Ref<engine::SceneObject> _swipeGO;
  AnimationState _animationState = AnimationState::AS_Idle;
  N_application::RandomBag _idleIndicesBag{std::vector<int>{}};
  float _idleTimer = 0;
  Clip _activeFlavorIdle = nullptr;
  float _localAnimSpeedMultiplier = 1;
  bool _isWindingUp = false;
  bool _isScarabEmpowered = false;
  bool _isWindupAllowed = false;
  bool _ignoreCollisions = false;
  Subscriptions _events;
};

}  // namespace N_game
