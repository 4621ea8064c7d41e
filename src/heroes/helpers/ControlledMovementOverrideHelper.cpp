#include "heroes/helpers/ControlledMovementOverrideHelper.h"

#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/input/Control.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "engine/data/Describe.h"
#include "heroes/HeroBase.h"
#include "heroes/dryad/SproutManager.h"
#include "physics/launch/TouchAimStartPoint.h"
#include "presentation/camera/CameraController.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

const engine::Registered<ControlledMovementOverrideHelper> registered{
    "ControlledMovementOverrideHelper"};

constexpr float leastDragToSteer = 0.05f;  // in a frame; less is a finger that trembles
constexpr float leastJoystickToSteer = 0.1f;

}  // namespace

void ControlledMovementOverrideHelper::describe(
    engine::Describe<ControlledMovementOverrideHelper>& type) {
  using Self = ControlledMovementOverrideHelper;
  type.base<engine::Component>().required("exitKickScalar", &Self::_exitKickScalar);
}

void ControlledMovementOverrideHelper::onEnabled() {
  using Self = ControlledMovementOverrideHelper;
  _events.join<&Self::onOverrideMovementControl>(E_GameEvent::EGE_OverrideMovementControl, this);
  _events.join<&Self::onRoundIntroBeginning>(E_GameEvent::EGE_RoundIntroBeginning, this);
  _epo = object().get<EnginePhysicsObject>();
  _movementDir = Vec3(0);
}

// Whoever ends it may do so twice, or after the hero has landed: only the first time counts.
void ControlledMovementOverrideHelper::onOverrideMovementControl(float speed) {
  _speed = speed;
  if (speed != 0) {
    begin();
  } else if (_active) {
    end();
  }
}

void ControlledMovementOverrideHelper::begin() {
  if (!_active) {
    _virtualJoystickPos = Vec2(0);
    _mouseSinceKeys.reset();
    _movementDir = Vec3(0);
  }
  _active = true;
  if (_epo) _epo->setEnabled(false);
}

void ControlledMovementOverrideHelper::end() {
  _active = false;
  if (auto* start = TouchAimStartPoint::singleton()) start->Hide();
  if (!_epo) return;
  Game::keepInside(object());
  _epo->setEnabled(true);
  _epo->setLinearVelocity(_exitKickScalar * _movementDir);
}

// --- Steering

void ControlledMovementOverrideHelper::onFrame(float time) {
  if (!_active || OpenMenus::isAny()) return;
  const float step = _speed * time * 60;
  Steering steering;
  switch (Control::getLastActiveDevice()) {
    case E_Device::KeyboardMouse:
      steering = readKeysAndMouse(step);
      break;
    case E_Device::Touch:
      steering = readTouch();
      break;
    default:
      steering = readStick();
  }
  _lastBestInput = steering.direction;
  _movementDir = Vec3(steering.direction, 0);
  const SproutManager* garden = ObjectMan::getHeroBase()->sproutManager();
  const float boost = garden ? garden->calculateSwarmMoveSpeedBoost(steering.direction) : 1;
  object().setWorldPosition(object().worldPosition() +
                            _movementDir * steering.input * step * boost);
  Game::keepInside(object());
}

// The hero follows the cursor and stays at it, or goes the keys' way until the mouse moves again.
ControlledMovementOverrideHelper::Steering ControlledMovementOverrideHelper::readKeysAndMouse(
    float step) {
  const Vec2 keys = Control::get2DAction("Aim") + Control::get2DAction("PreciseAim");
  const Vec2 mouse = Control::get2DAction("MousePosition");
  if (keys != Vec2(0)) {
    _mouseSinceKeys = mouse;
    return {engine::directionOf(keys), 1};
  }
  if (_mouseSinceKeys == mouse) return {};
  _mouseSinceKeys.reset();
  const Vec2 way = CameraController::ScreenToWorldPoint(mouse) - object().worldPosition();
  const float distance = glm::length(way);
  if (distance < 1e-5f) return {_lastBestInput, 0};
  return {way / distance, std::min(distance / step, 1.0f)};
}

ControlledMovementOverrideHelper::Steering ControlledMovementOverrideHelper::readTouch() {
  TouchAimStartPoint* start = TouchAimStartPoint::singleton();
  if (start && !start->isVisible()) start->ShowAt(Control::get2DAction("TouchPosition"));
  const Vec2 drag = Control::get2DAction("TouchDelta");
  if (glm::length(drag) >= leastDragToSteer) _virtualJoystickPos += drag;
  if (glm::length(_virtualJoystickPos) <= leastJoystickToSteer) return {};
  return {engine::directionOf(_virtualJoystickPos), 1};
}

ControlledMovementOverrideHelper::Steering ControlledMovementOverrideHelper::readStick() {
  const Vec2 stick = Control::get2DAction("Aim");
  const float length = std::min(glm::length(stick), 1.0f);
  return {engine::directionOf(stick) * length, length};
}

}  // namespace N_game
