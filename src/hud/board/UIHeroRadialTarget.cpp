#include "hud/board/UIHeroRadialTarget.h"

#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "heroes/HeroBase.h"
#include "physics/launch/TouchAimStartPoint.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

using engine::Vec2;

const engine::Registered<UIHeroRadialTarget> registered{"UIHeroRadialTarget"};

constexpr float leastDrag = 0.05f;     // in a frame; less is a finger that trembles
constexpr float leastJoystick = 0.1f;  // before a finger aims
constexpr float keysTurnBy = 270;      // degrees a second
constexpr float leastStick = 0.7f;     // below it the stick is on its way back

float degreesBetween(Vec2 a, Vec2 b) {
  const float lengths = glm::length(a) * glm::length(b);
  if (lengths < 1e-15f) return 0;
  return glm::degrees(std::acos(std::clamp(glm::dot(a, b) / lengths, -1.0f, 1.0f)));
}

}  // namespace

void UIHeroRadialTarget::describe(engine::Describe<UIHeroRadialTarget>& type) {
  using Self = UIHeroRadialTarget;
  type.base<engine::Component>()
      .required("root", &Self::_root)
      .required("target", &Self::_target)
      .required("timerOuter", &Self::_timerOuter)
      .required("timerFill", &Self::_timerFill)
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

void UIHeroRadialTarget::setActive(bool value, float performanceTime, E_ActivationDirectionType) {
  if (_singleton) return _singleton->show(value, performanceTime);
  engine::log().error("There is no UIHeroRadialTarget to aim with");
}

void UIHeroRadialTarget::show(bool isShown, float performanceTime) {
  for (engine::SceneObject* part : {_target.get(), _timerOuter.get(), &_timerFill->object()}) {
    part->setActive(isShown);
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
  _root->setWorldRotation(engine::noRotation);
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
  _root->setWorldRotation(  // the hero may be spinning
      engine::turned(glm::degrees(std::atan2(-_lastBestInput.x, _lastBestInput.y))));
}

// They turn the reticle their way, so that letting go early gives every direction.
std::optional<Vec2> UIHeroRadialTarget::readKeys() {
  const Vec2 keys = Control::get2DAction("Aim"), mouse = Control::get2DAction("MousePosition");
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
  if (isFineAfter(glm::length(drag) < _fineAimMaxDeltaMagnitude)) drag *= _fineAimScalar;
  _virtualJoystickPos += drag;
  if (glm::length(_virtualJoystickPos) <= leastJoystick) return std::nullopt;
  return engine::directionOf(_virtualJoystickPos);
}

std::optional<Vec2> UIHeroRadialTarget::readStick() {
  const Vec2 stick = Control::get2DAction("Aim");
  const float turn = degreesBetween(stick, std::exchange(_lastFrameControllerStickInput, stick));
  const bool isSteady =
      !Control::getActionEnded("AimBrakeL") && turn < _fineAimMaxControllerAngleDelta;
  const bool isFine = Control::getAction("AimBrakeL") || isFineAfter(isSteady);
  if (!isFine) _lastControllerStickInputAnchorDir = stick;
  if (glm::length(stick) < leastStick) return std::nullopt;
  return glm::mix(_lastControllerStickInputAnchorDir, stick,
                  isFine ? std::clamp(_fineAimScalar, 0.0f, 1.0f) : 1);
}

bool UIHeroRadialTarget::isFineAfter(bool isSteady) {
  _fineAimTimer = isSteady ? _fineAimTimer + engine::services().clock.frameTime() : 0;
  return _fineAimTimer > _fineAimDelayTime;
}

}  // namespace N_game
