#include "hud/board/UIHeroRadialTarget.h"

#include "app/Angles.h"
#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/dryad/EntangleAbilityHelper.h"
#include "heroes/dryad/SproutManager.h"
#include "physics/launch/TouchAimStartPoint.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

const engine::Registered<UIHeroRadialTarget> registered{"UIHeroRadialTarget"};

constexpr float leastDrag = 0.05f;     // in a frame; less is a finger that trembles
constexpr float leastJoystick = 0.1f;  // before a finger aims
constexpr float keysTurnBy = 270;      // degrees a second
constexpr float leastStick = 0.7f;     // below it the stick is on its way back
// Seconds between two looks at how far the stick has turned. In a frame of a fast screen any turn
// is so small that it would pass for rest.
constexpr float betweenLooks = 0.015f;

// The rotation of a thing that points up when it isn't turned.
engine::Quat turnedToFace(Vec2 direction) {
  return engine::turned(glm::degrees(std::atan2(-direction.x, direction.y)));
}

// These skills are aimed at a sprout or a gold pot, not in a direction.
bool isForOneThing(UIHeroRadialTarget::E_ActivationDirectionType type) {
  return type == UIHeroRadialTarget::E_ActivationDirectionType::TreeStrideTarget ||
         type == UIHeroRadialTarget::E_ActivationDirectionType::EntangleTarget;
}

}  // namespace

void UIHeroRadialTarget::describe(engine::Describe<UIHeroRadialTarget>& type) {
  using Self = UIHeroRadialTarget;
  type.base<engine::Component>()
      .required("root", &Self::_root)
      .required("target", &Self::_target)
      .required("timerOuter", &Self::_timerOuter)
      .required("timerFill", &Self::_timerFill)
      .field("dryadTargetTreant", &Self::_dryadTargetTreant)
      .field("dryadTarget", &Self::_dryadTarget)
      .field("dryadTargetThin", &Self::_dryadTargetThin)
      .field("sproutHighlight", &Self::_sproutHighlight)
      .field("sproutHighlightDirPreview", &Self::_sproutHighlightDirPreview)
      .field("sproutManager", &Self::_sproutManager)
      .field("entangleHelper", &Self::_entangleHelper)
      .field("fineAimScalar", &Self::_fineAimScalar)
      .field("fineAimMaxControllerAngleDelta", &Self::_fineAimMaxControllerAngleDelta)
      .field("fineAimDelayTime", &Self::_fineAimDelayTime)
      .field("fineAimMaxDeltaMagnitude", &Self::_fineAimMaxDeltaMagnitude);
}

void UIHeroRadialTarget::onEnabled() {
  using Self = UIHeroRadialTarget;
  _events.join<&Self::onPresentationStarted>(E_GameEvent::EGE_ExclusivePresentationStarted, this);
  _events.join<&Self::onPresentationCompleted>(E_GameEvent::EGE_ExclusivePresentationCompleted,
                                               this);
}

Vec2 UIHeroRadialTarget::lastBestInput() {
  return _singleton ? _singleton->_lastBestInput : Vec2(0, 1);
}

// --- Shown and hidden

void UIHeroRadialTarget::setActive(bool value, float performanceTime,
                                   E_ActivationDirectionType activationDirectionType) {
  if (_singleton) return _singleton->show(value, performanceTime, activationDirectionType);
  engine::log().error("There is no UIHeroRadialTarget to aim with");
}

void UIHeroRadialTarget::show(bool isShown, float performanceTime, E_ActivationDirectionType type) {
  const HeroState* hero = ObjectMan::getHeroState();
  if (hero && hero->getType() == E_Hero::EH_Dryad && _dryadTarget) {
    showDryad(isShown, type);
  } else {
    for (engine::SceneObject* part : {_target.get(), _timerOuter.get(), &_timerFill->object()}) {
      part->setActive(isShown);
    }
  }
  _virtualJoystickPos = Vec2(0);
  _mouseSinceKeys.reset();
  _fineAimTimer = 0;
  _performanceTime = performanceTime;
  if (!isShown) {
    if (auto* start = TouchAimStartPoint::singleton()) start->Hide();
    return;
  }
  onPresentationCompleted();
  _lastBestInput = Vec2(0, 1);
  turn();
}

void UIHeroRadialTarget::setTimerSpeed(float speed) { _timerFill->setSpeed(speed); }

// --- Aiming

void UIHeroRadialTarget::updateTargeting() {
  if (_singleton) _singleton->aim();
}

void UIHeroRadialTarget::aim() {
  std::optional<Vec2> direction;
  switch (Control::getLastActiveDevice()) {
    case E_Device::KeyboardMouse:
      direction = readKeys();
      break;
    case E_Device::Touch:
      direction = readTouch();
      break;
    default:
      direction = readStick();
  }
  if (direction) _lastBestInput = *direction;
  turn();
  aimAtTarget(direction || Control::getLastActiveDevice() == E_Device::KeyboardMouse);
}

void UIHeroRadialTarget::turn() {
  _root->setWorldRotation(turnedToFace(_lastBestInput));  // the hero may be spinning
}

bool UIHeroRadialTarget::isAimedByMouse() {
  return _singleton && Control::getLastActiveDevice() == E_Device::KeyboardMouse &&
         _singleton->_mouseSinceKeys != Control::get2DAction("MousePosition");
}

// Keys turn the reticle gradually, so that letting go early gives every direction.
std::optional<Vec2> UIHeroRadialTarget::readKeys() {
  const Vec2 keys = Control::get2DAction("Aim") + Control::get2DAction("PreciseAim");
  const Vec2 mouse = Control::get2DAction("MousePosition");
  if (keys == Vec2(0)) return _mouseSinceKeys == mouse ? std::nullopt : readMouse();
  _mouseSinceKeys = mouse;
  const float way = degreesBetween(_lastBestInput, keys);
  const float most = keysTurnBy * engine::services().clock.frameTime();
  const bool isToTheLeft = _lastBestInput.x * keys.y - _lastBestInput.y * keys.x > 0;
  const float turn = std::min(way, most) * (isToTheLeft ? 1 : -1);
  return Vec2(engine::turned(turn) * engine::Vec3(_lastBestInput, 0));
}

std::optional<Vec2> UIHeroRadialTarget::readMouse() const {
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (!hero) return std::nullopt;
  const engine::Vec3 cursor =
      CameraController::ScreenToWorldPoint(Control::get2DAction("MousePosition"));
  return engine::directionOf(Vec2(cursor - hero->object().worldPosition()));
}

// The finger's way since the skill began is a joystick of its own.
std::optional<Vec2> UIHeroRadialTarget::readTouch() {
  TouchAimStartPoint* start = TouchAimStartPoint::singleton();
  if (start && _timerOuter->isActiveInScene() && !start->isVisible()) {
    start->ShowAt(Control::get2DAction("TouchPosition"));
  }
  Vec2 drag = Control::get2DAction("TouchDelta");
  if (glm::length(drag) < leastDrag) drag = Vec2(0);
  const bool isFine = isFineAfter(glm::length(drag) < _fineAimMaxDeltaMagnitude);
  if (isFine) drag *= _fineAimScalar;
  showFine(isFine);
  _virtualJoystickPos += drag;
  if (glm::length(_virtualJoystickPos) <= leastJoystick) return std::nullopt;
  return engine::directionOf(_virtualJoystickPos);
}

std::optional<Vec2> UIHeroRadialTarget::readStick() {
  const Vec2 stick = Control::get2DAction("Aim");
  const float turn = degreesBetween(stick, _lastStickLookedAt);
  _sinceLookAtStick += engine::services().clock.frameTime();
  if (_sinceLookAtStick > betweenLooks) {
    _sinceLookAtStick = 0;
    _lastStickLookedAt = stick;
  }
  const bool isSteady =
      !Control::getActionEnded("AimBrakeL") && turn < _fineAimMaxControllerAngleDelta;
  const bool isFine = Control::getAction("AimBrakeL") || isFineAfter(isSteady);
  if (!isFine) _lastControllerStickInputAnchorDir = stick;
  showFine(isFine);
  if (glm::length(stick) < leastStick) return std::nullopt;
  return glm::mix(_lastControllerStickInputAnchorDir, stick,
                  isFine ? std::clamp(_fineAimScalar, 0.0f, 1.0f) : 1);
}

bool UIHeroRadialTarget::isFineAfter(bool isSteady) {
  _fineAimTimer = isSteady ? _fineAimTimer + engine::services().clock.frameTime() : 0;
  return _fineAimTimer > _fineAimDelayTime;
}

// --- Sprouts and pots

void UIHeroRadialTarget::showDryad(bool isShown, E_ActivationDirectionType type) {
  const Vec3 here = object().worldPosition();
  switch (type) {
    case E_ActivationDirectionType::TreeStrideTarget:
      if (isShown) {
        _sproutManager->aimingStarted();
      } else {
        _sproutManager->aimingEnded();
      }
      break;
    case E_ActivationDirectionType::EntangleTarget:
      if (isShown) {
        _entangleHelper->aimingStarted();
      } else {
        _entangleHelper->aimingEnded();
      }
      break;
    case E_ActivationDirectionType::ThornBlastTarget:
      if (isShown) _sproutManager->aimingThornBirdsStarted(here);
      break;
    default:
      _dryadTargetTreant->setActive(isShown);
  }
  _targeter = isShown ? type : E_ActivationDirectionType::INVALID;
  _bestDruidTargetPos = type == E_ActivationDirectionType::TreeStrideTarget
                            ? _sproutManager->getSproutTarget()
                            : Vec2(0);
  _dryadTarget->setActive(isShown && isForOneThing(type));
  for (const auto& part : {_dryadTargetThin, _sproutHighlight, _sproutHighlightDirPreview}) {
    part->setActive(false);
  }
}

void UIHeroRadialTarget::showFine(bool isFine) {
  if (!_dryadTarget || !isForOneThing(_targeter)) return;
  _dryadTarget->setActive(!isFine);
  _dryadTargetThin->setActive(isFine);
}

void UIHeroRadialTarget::aimAtTarget(bool isAiming) {
  switch (_targeter) {
    case E_ActivationDirectionType::TreeStrideTarget:
      return aimAtSprout(isAiming);
    case E_ActivationDirectionType::EntangleTarget:
      return aimAtPot(isAiming);
    case E_ActivationDirectionType::ThornBlastTarget:
      return _sproutManager->updateThornBlastSproutAimers(_lastBestInput);
    default:
      return;
  }
}

void UIHeroRadialTarget::aimAtSprout(bool isAiming) {
  const Vec3 here = object().worldPosition();
  if (isAiming) {
    _bestDruidTargetPos = _sproutManager->getClosestSproutToInputDir(here, _lastBestInput);
  } else if (isSteppingOn()) {
    _bestDruidTargetPos = _sproutManager->getNextSproutInDirection(
        here, _lastBestInput, Control::get2DAction("PreciseAim"));
    faceTarget();
  }
  const bool isAny = _bestDruidTargetPos != Vec2(0);
  _sproutHighlight->setActive(isAny);
  _sproutHighlightDirPreview->setActive(isAny);
  if (!isAny) return;
  highlight(E_PegSize::Medium);
  _sproutHighlightDirPreview->setWorldPosition(Vec3(_bestDruidTargetPos, 0));
  _sproutHighlightDirPreview->setWorldRotation(turnedToFace(_bestDruidTargetPos - Vec2(here)));
}

// Between two steps of the d-pad the marker stays where it is.
void UIHeroRadialTarget::aimAtPot(bool isAiming) {
  const Vec3 here = object().worldPosition();
  const PegState* pot = nullptr;
  if (isAiming) {
    pot = _entangleHelper->getClosestPotToInputDir(here, _lastBestInput);
  } else if (isSteppingOn()) {
    pot = _entangleHelper->getNextPotInDirection(here, _lastBestInput,
                                                 Control::get2DAction("PreciseAim"));
  } else {
    return;
  }
  _bestDruidTargetPos = pot ? Vec2(pot->object().worldPosition()) : Vec2(0);
  if (!isAiming) faceTarget();
  _sproutHighlight->setActive(pot);
  if (pot) highlight(pot->definition()->size);
}

bool UIHeroRadialTarget::isSteppingOn() const {
  return Control::getLastActiveDevice() == E_Device::Controller &&
         Control::getActionStarted("PreciseAim");
}

void UIHeroRadialTarget::faceTarget() {
  if (_bestDruidTargetPos == Vec2(0)) return;
  _lastBestInput = _bestDruidTargetPos - Vec2(object().worldPosition());
  turn();
}

void UIHeroRadialTarget::highlight(E_PegSize size) {
  _sproutHighlight->setWorldPosition(Vec3(_bestDruidTargetPos, 0));
  _sproutHighlight->setWorldRotation(engine::noRotation);
  scaleSproutHighlight(size);
}

void UIHeroRadialTarget::scaleSproutHighlight(E_PegSize size) {
  const auto factor = [&] {
    switch (size) {
      case E_PegSize::Small:
        return 0.8f;
      case E_PegSize::Medium:
        return 1.1f;
      case E_PegSize::Large:
        return 1.7f;
      default:
        return 1.0f;
    }
  };
  _sproutHighlight->setScale(Vec3(factor()));
}

}  // namespace N_game
