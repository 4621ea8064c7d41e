#pragma once

#include <optional>

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "physics/launch/AimSearch.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
class ClipState;
class SoundClip;
}  // namespace engine

namespace N_game {

class BuffDefinition;
class Game;
class HeroModel;
class RuleDefinition;

// The ballista: holds the hero, turns toward the aim and fires the hero into the board.
class BallLauncher final : public engine::Component {
 public:
  static constexpr float MIN_ANGLE = -103;  // degrees; 0 is straight down, larger is toward +x
  static constexpr float MAX_ANGLE = 103;

  static void describe(engine::Describe<BallLauncher>&);

  float getLaunchSpeed() const;
  engine::Vec3 getPivotPosition() const;   // on the plane of the board
  engine::Vec3 getLaunchPosition() const;  // likewise
  engine::Vec3 getLaunchDirection() const;
  float getFrameAngle() const { return _previousAngle; }
  float getFrameAngleDelta() const { return _frameAngleDelta; }

  void loadHero(engine::SceneObject& hero);
  void setLaunchingEnabled(bool isEnabled);  // not before the board's first round
  void forceUpdateRotation() { updateRotation(); }
  void ignoreMouse() { _lockRotation = true; }
  void allowEarlyAim() { _lockRotation = false; }
  void launchBall();
  void signalHeroLoadComplete();         // called by the load clip
  void signalLaunchAnimationComplete();  // called by the launch clip
  void sampleAnimationAtAngle(float angle);

  // What a rule gives for a shot that was aimed for so long; none when it does not count.
  static const BuffDefinition* quickShotBuff(const RuleDefinition& rule, float shotClock);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float time) override;
  void onLateFrame(float time) override;
  void onDisabled() override;

 private:
  void check(const engine::Value& where) const;

  // Turning
  void updateRotation();
  float aimedAngle(float time);
  float turnSpeed();
  engine::Vec2 readDrag();
  std::optional<float> followMouse();
  std::optional<float> steerByMouse(engine::Vec2 mouse);
  float preciseSteps(float time);
  void turnTo(float angle);

  // Aiming finely, where the camera comes closer
  void updateButtonFineAim();
  float updateTouchFineAimCheck(float desiredRotationSpeed);
  void setFineAim(bool& isActive, bool value);
  void showTouch();

  void applyQuickShotBuffs();
  void turnHeroUpright();

  void onButtonHighlighted() { _buttonHighlighted = true; }
  void onButtonNotHighlighted() { _buttonHighlighted = false; }
  void heedMenus(float time);
  void onPromptOpened();
  void onPromptClosed();
  void onRoundBeginning();
  void onRequestPerformPreCalcTrajectories(float angle);
  void onRequestEndPreCalcTrajectories() { _performingPreCalcTrajectories = false; }

  // Authored
  engine::Ref<engine::AnimationPlayer> _rotationAnimation;
  const engine::AnimationClip* _rotationAnimationClip = nullptr;  // from MIN_ANGLE to MAX_ANGLE
  float _rotationSpeed = 0;                                       // degrees a second
  float _brakeSpeedModifier = 0;
  float _preciseRotationSpeed = 0;  // degrees a step
  float _preciseAimHoldInitialDelayTime = 0;
  float _preciseAimHoldDelayTime = 0;
  const engine::SoundClip* _rotationAudioClip = nullptr;
  float _rotationAudioAngleThreshold = 1;  // degrees between two clicks
  engine::Ref<engine::AnimationPlayer> _bowAnimation;
  const engine::AnimationClip* _loadAnimationClip = nullptr;
  const engine::AnimationClip* _launchAnimationClip = nullptr;
  float _launchTime = 1;  // of the launch clip, normalised: the hero is upright by then
  engine::Ref<engine::SceneObject> _pivot;
  engine::Ref<engine::SceneObject> _launchPosition;
  engine::Ref<engine::SceneObject> _heroAttachPoint;
  float _mouseCursorDistanceThreshold = 0;    // degrees
  float _mouseMoveThresholdAfterFineAim = 0;  // in parts of the view
  engine::Ref<Game> _game;
  float _touchFineAimThreshold = 0;         // degrees a second: below it a drag is slow
  float _touchFineAimReleaseThreshold = 0;  // and above this one it is fast again
  float _touchFineAimTimeToTrigger = 0;
  float _touchFineAimSpeedScalar = 1;

  // Running
  engine::ClipState* _rotationAnimationState = nullptr;
  engine::Ref<engine::SceneObject> _hero;  // until the launch clip ends
  engine::Ref<HeroModel> _heroModel;
  float _previousAngle = 0;
  float _frameAngleDelta = 0;
  float _shotClock = 0;  // seconds of play that this shot was aimed for
  bool _isLaunchingEnabled = false;
  bool _lockRotation = false;
  bool _isBoardReady = false;
  bool _lurkingBeforeCurtains = true;  // until the board's first round begins
  bool _isBehindMenu = false;
  float _sinceMenu = 1;             // seconds
  bool _buttonHighlighted = false;  // the pointer is on a ButtonClickGuard, and means no shot

  std::optional<AimSearch> _mouseSearch;  // while enabled
  engine::Vec2 _lastMousePosition{0};
  engine::Vec2 _slowDrag{0};  // pixels that don't count yet
  float _mouseMoveThreshold = 0.001f;
  float _preciseAimHoldInitialDelayTimer = 0;
  float _preciseAimHoldDelayTimer = 0;

  bool _blockFineAim = true;
  bool _isButtonFineAimActive = false;
  bool _isTouchFineAimActive = false;
  float _touchFineAimTimer = 0;
  bool _isTouchShown = false;

  // A tool that records flights turns it
  bool _performingPreCalcTrajectories = false;
  float _preCalcTrajectoriesAngle = 0;

  Subscriptions _events;
};

}  // namespace N_game
