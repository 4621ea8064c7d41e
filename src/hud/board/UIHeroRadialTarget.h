#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "heroes/abilities/Ability.h"

namespace engine {
class Animator;
}

namespace N_game {

class EntangleAbilityHelper;
class PegState;
class SproutManager;
enum class E_PegSize : int;

// The reticle round the hero while a skill is aimed. It follows the mouse, a finger or the stick,
// and aims finely when these keep still for a moment. Keys turn it until the mouse moves again.
//
// The dryad's skills may be meant for a sprout or a gold pot: then it marks the chosen one.
class UIHeroRadialTarget final : public engine::Component {
 public:
  using E_ActivationDirectionType = Ability::E_ActivationDirectionType;

  static void describe(engine::Describe<UIHeroRadialTarget>&);

  static void setActive(bool value, float performanceTime, E_ActivationDirectionType type);
  static void updateTargeting();        // in every frame in which a skill of the hero's performs
  static engine::Vec2 lastBestInput();  // up, as long as nobody has aimed
  static bool isAimedByMouse();         // and not by keys

 protected:
  void onCreated() override { _singleton = this; }
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void show(bool isShown, float performanceTime, E_ActivationDirectionType type);
  void showDryad(bool isShown, E_ActivationDirectionType type);
  void aim();
  void turn();
  std::optional<engine::Vec2> readKeys();
  std::optional<engine::Vec2> readMouse() const;
  std::optional<engine::Vec2> readTouch();
  std::optional<engine::Vec2> readStick();
  bool isFineAfter(bool isSteady);
  void showFine(bool isFine);
  void aimAtTarget(bool isAiming);
  void aimAtSprout(bool isAiming);
  void aimAtPot(bool isAiming);
  bool isSteppingOn() const;
  void faceTarget();
  void highlight(E_PegSize size);
  void scaleSproutHighlight(E_PegSize size);
  void setTimerSpeed(float speed);
  void onPresentationStarted() { setTimerSpeed(0); }
  void onPresentationCompleted() { setTimerSpeed(_performanceTime > 0 ? 1 / _performanceTime : 0); }

  // Authored
  engine::Ref<engine::SceneObject> _root;  // turns toward the aim
  engine::Ref<engine::SceneObject> _target;
  engine::Ref<engine::SceneObject> _timerOuter;
  engine::Ref<engine::Animator> _timerFill;
  engine::Ref<engine::SceneObject> _dryadTargetTreant;  // in place of all these for the dryad...
  engine::Ref<engine::SceneObject> _dryadTarget;      // ...who has another for sprouts and pots...
  engine::Ref<engine::SceneObject> _dryadTargetThin;  // ...and for fine aim
  engine::Ref<engine::SceneObject> _sproutHighlight;
  engine::Ref<engine::SceneObject> _sproutHighlightDirPreview;  // points on beyond the sprout
  engine::Ref<SproutManager> _sproutManager;
  engine::Ref<EntangleAbilityHelper> _entangleHelper;
  float _fineAimScalar = 0.25f;
  float _fineAimMaxControllerAngleDelta = 2;  // degrees
  float _fineAimDelayTime = 0.3f;             // seconds
  float _fineAimMaxDeltaMagnitude = 0.5f;

  // Running
  engine::Vec2 _lastBestInput{0, 1};
  float _performanceTime = 1;
  engine::Vec2 _virtualJoystickPos{0};
  engine::Vec2 _lastStickLookedAt{0};
  float _sinceLookAtStick = 0;  // seconds
  engine::Vec2 _lastControllerStickInputAnchorDir{0};
  float _fineAimTimer = 0;
  std::optional<engine::Vec2> _mouseSinceKeys;  // where it lies while the keys aim
  E_ActivationDirectionType _targeter = E_ActivationDirectionType::INVALID;
  engine::Vec2 _bestDruidTargetPos{0};  // of the chosen sprout or pot; (0, 0): none
  Subscriptions _events;
  static inline engine::Ref<UIHeroRadialTarget> _singleton;
};

}  // namespace N_game
