#include "physics/launch/BallLauncher.h"

#include "app/Settings.h"
#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/input/touch/TouchInputController.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Camera.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "engine/system/Display.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/launch/TouchAimStartPoint.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/SimParams.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

const engine::Registered<BallLauncher> registered{"BallLauncher"};

constexpr float mouseMoveThreshold = 0.001f;  // in parts of the view
constexpr float aimDeadZone = 0.2f;           // of the stick, in parts of its way
constexpr float leastDrag = 1;                // in pixels
// Seconds without a shot after a menu: a talk may be hurried by one press too many.
constexpr float menuEcho = 0.5f;

Vec3 onBoard(const engine::SceneObject& object) { return Vec3(Vec2(object.worldPosition()), 0); }

float frameTime() { return engine::services().clock.frameTime(); }
bool isTouched() { return !engine::services().input.touches().empty(); }

// A drag comes in pixels a frame. It should turn the ballista equally far on every screen, also on
// one that stands upright, and at every frame rate. The player's setting scales it.
Vec2 dragAsStick(Vec2 pixels) {
  const float frames = frameTime() * 60;
  const auto window = engine::services().display.pixels();
  const float screens = static_cast<float>(std::min(window.x, window.y)) / 720;
  const Settings* settings = Settings::singleton();
  const float sensitivity =
      settings ? settings->getFloatValue(Settings::E_Setting::TouchSensitivity) : 5;
  return frames > 0 ? pixels * 0.04f * sensitivity / (frames * screens) : Vec2(0);
}

void fire(E_GameEvent event) { GameEventDispatcher::fireEvent(event); }

}  // namespace

void BallLauncher::describe(engine::Describe<BallLauncher>& type) {
  using Self = BallLauncher;
  type.base<engine::Component>()
      .required("rotationAnimation", &Self::_rotationAnimation)
      .required("rotationAnimationClip", &Self::_rotationAnimationClip)
      .field("rotationSpeed", &Self::_rotationSpeed)
      .field("brakeSpeedModifier", &Self::_brakeSpeedModifier)
      .field("preciseRotationSpeed", &Self::_preciseRotationSpeed)
      .field("preciseAimHoldInitialDelayTime", &Self::_preciseAimHoldInitialDelayTime)
      .field("preciseAimHoldDelayTime", &Self::_preciseAimHoldDelayTime)
      .field("rotationAudioClip", &Self::_rotationAudioClip)
      .field("rotationAudioAngleThreshold", &Self::_rotationAudioAngleThreshold)
      .required("bowAnimation", &Self::_bowAnimation)
      .required("loadAnimationClip", &Self::_loadAnimationClip)
      .required("launchAnimationClip", &Self::_launchAnimationClip)
      .field("launchTime", &Self::_launchTime)
      .required("pivot", &Self::_pivot)
      .required("launchPosition", &Self::_launchPosition)
      .required("heroAttachPoint", &Self::_heroAttachPoint)
      .field("mouseCursorDistanceThreshold", &Self::_mouseCursorDistanceThreshold)
      .field("mouseMoveThresholdAfterFineAim", &Self::_mouseMoveThresholdAfterFineAim)
      .required("game", &Self::_game)
      .field("touchFineAimThreshold", &Self::_touchFineAimThreshold)
      .field("touchFineAimReleaseThreshold", &Self::_touchFineAimReleaseThreshold)
      .field("touchFineAimTimeToTrigger", &Self::_touchFineAimTimeToTrigger)
      .field("touchFineAimSpeedScalar", &Self::_touchFineAimSpeedScalar)
      .method("signalHeroLoadComplete", &Self::signalHeroLoadComplete)
      .method("signalLaunchAnimationComplete", &Self::signalLaunchAnimationComplete)
      .method("ignoreMouse", &Self::ignoreMouse)
      .method("allowEarlyAim", &Self::allowEarlyAim)
      .lateOrder(engine::LateOrder::Launcher)
      .check<&Self::check>();
}

// Every round waits for the first of these calls, every shot for the second.
void BallLauncher::check(const engine::Value& where) const {
  const std::pair<const engine::AnimationClip*, const char*> signals[] = {
      {_loadAnimationClip, "signalHeroLoadComplete"},
      {_launchAnimationClip, "signalLaunchAnimationComplete"}};
  for (const auto& [clip, method] : signals) {
    if (clip->calls("BallLauncher", method)) continue;
    where.fail("the clip \"" + clip->name() + "\" must call BallLauncher." + method);
  }
  if (!_rotationAnimation->state(_rotationAnimationClip->name())) {
    where.fail("the rotation's player lacks \"" + _rotationAnimationClip->name() + "\"");
  }
  if (_launchTime <= 0) where.fail("the launch time must be above 0");
  if (_rotationAudioAngleThreshold <= 0) where.fail("the angle between clicks must be above 0");
}

void BallLauncher::onCreated() {
  _rotationAnimationState = _rotationAnimation->state(_rotationAnimationClip->name());
}

void BallLauncher::onEnabled() {
  using Self = BallLauncher;
  _events.join<&Self::onButtonHighlighted>(E_UIEvent::GameScreenButtonHightlighted, this);
  _events.join<&Self::onButtonNotHighlighted>(E_UIEvent::GameScreenButtonNotHightlighted, this);
  _events.join<&Self::onPromptOpened>(E_UIEvent::SaveReconciliationPromptOpened, this);
  _events.join<&Self::onPromptClosed>(E_UIEvent::SaveReconciliationPromptClosed, this);
  _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&Self::onRequestPerformPreCalcTrajectories>(
      E_GameEvent::EGE_RequestPerformPreCalcTrajectories, this);
  _events.join<&Self::onRequestEndPreCalcTrajectories>(
      E_GameEvent::EGE_RequestEndPreCalcTrajectories, this);
  _mouseSearch.emplace();
}

void BallLauncher::onDisabled() {
  _events.leave();
  _mouseSearch.reset();
}

// --- Where it points

float BallLauncher::getLaunchSpeed() const { return SimParams::launchImpulseMagnitude(); }
Vec3 BallLauncher::getPivotPosition() const { return onBoard(*_pivot); }
Vec3 BallLauncher::getLaunchPosition() const { return onBoard(*_launchPosition); }

Vec3 BallLauncher::getLaunchDirection() const {
  return engine::directionOf(getLaunchPosition() - getPivotPosition());
}

void BallLauncher::sampleAnimationAtAngle(float angle) {
  _rotationAnimationState->isEnabled = true;
  _rotationAnimationState->weight = 1;
  _rotationAnimationState->setNormalizedTime((angle - MIN_ANGLE) / (MAX_ANGLE - MIN_ANGLE));
  _rotationAnimation->sample();
  _rotationAnimationState->isEnabled = false;
}

// --- Turning

void BallLauncher::updateRotation() {
  if (_lurkingBeforeCurtains || _isBehindMenu) return;
  turnTo(_performingPreCalcTrajectories
             ? _preCalcTrajectoriesAngle
             : std::clamp(aimedAngle(frameTime()), MIN_ANGLE, MAX_ANGLE));
}

float BallLauncher::aimedAngle(float time) {
  float angle = _previousAngle + turnSpeed() * time;
  if (const std::optional<float> mouse = followMouse()) angle = *mouse;
  return angle + preciseSteps(time);
}

void BallLauncher::turnTo(float angle) {
  const auto notch = [this](float a) { return static_cast<int>(a / _rotationAudioAngleThreshold); };
  AudioMan* audio = AudioMan::singleton();
  if (audio && _rotationAudioClip && notch(angle) != notch(_previousAngle)) {
    audio->playSFXClip(_rotationAudioClip, 0.9f, 1.1f);
  }
  _frameAngleDelta = angle - _previousAngle;
  _previousAngle = angle;
  sampleAnimationAtAngle(angle);
}

// By stick, keys or a finger's drag, in degrees a second.
float BallLauncher::turnSpeed() {
  const bool isTouch = Control::getLastActiveDevice() == E_Device::Touch;
  Vec2 aim = isTouch ? readDrag() : Control::get2DAction("Aim");
  if (!isTouch && glm::length(aim) < aimDeadZone) aim.x = 0;
  float speed = aim.x * _rotationSpeed;
  if (Control::getAction("AimBrakeL")) speed *= _brakeSpeedModifier;
  if (isTouch) return updateTouchFineAimCheck(speed);
  updateButtonFineAim();
  return speed;
}

// A resting finger trembles by less than a pixel, which must not turn the ballista. A slow drag
// adds up to a pixel within a few frames.
Vec2 BallLauncher::readDrag() {
  if (!isTouched()) _slowDrag = Vec2(0);
  _slowDrag += Control::get2DAction("Aim");
  if (glm::length(_slowDrag) < leastDrag) return Vec2(0);
  return dragAsStick(std::exchange(_slowDrag, Vec2(0)));
}

// The angle at which the hero would fly through the cursor, when that has moved.
std::optional<float> BallLauncher::followMouse() {
  if (Control::getLastActiveDevice() != E_Device::KeyboardMouse) return std::nullopt;
  const Vec2 mouse = Control::get2DAction("MousePosition");
  if (glm::dot(mouse, mouse) < 1e-10f) return std::nullopt;  // it is nowhere
  if (_isButtonFineAimActive) return steerByMouse(mouse);
  if (glm::distance(mouse, _lastMousePosition) <= _mouseMoveThreshold) return std::nullopt;
  const engine::Camera* camera = engine::Camera::main();
  HeroBase* hero = ObjectMan::getHeroBase();
  if (!camera || !hero || !hero->physics() || !_mouseSearch) return std::nullopt;
  _mouseMoveThreshold = mouseMoveThreshold;
  _lastMousePosition = mouse;
  const Vec3 cursor = camera->toWorld(mouse * Vec2(camera->pixels()));
  return _mouseSearch->findAngle(*this, *hero->physics(), cursor, _mouseCursorDistanceThreshold);
}

// The camera comes near and moves with the aim, away from under the cursor: to follow that would
// never end. So the mouse turns the ballista by its own way, braked.
std::optional<float> BallLauncher::steerByMouse(Vec2 mouse) {
  const float way = mouse.x - std::exchange(_lastMousePosition, mouse).x;
  if (way == 0) return std::nullopt;
  return _previousAngle + way * (MAX_ANGLE - MIN_ANGLE) * _brakeSpeedModifier;
}

// One step for a tap; held, it waits a moment and then repeats.
float BallLauncher::preciseSteps(float time) {
  const float step = Control::get2DAction("PreciseAim").x * _preciseRotationSpeed;
  float angle = 0;
  if (Control::getActionStarted("PreciseAim")) {
    angle += step;
    _preciseAimHoldInitialDelayTimer = _preciseAimHoldInitialDelayTime;
    _preciseAimHoldDelayTimer = _preciseAimHoldDelayTime;
    _mouseMoveThreshold = _mouseMoveThresholdAfterFineAim;
  }
  if (!Control::getAction("PreciseAim")) return angle;
  _preciseAimHoldInitialDelayTimer -= time;
  if (_preciseAimHoldInitialDelayTimer >= 0) return angle;
  _preciseAimHoldDelayTimer -= time;
  if (_preciseAimHoldDelayTimer >= 0) return angle;
  _preciseAimHoldDelayTimer = _preciseAimHoldDelayTime;
  return angle + step;
}

// --- Fine aim

void BallLauncher::setFineAim(bool& isActive, bool value) {
  if (std::exchange(isActive, value) == value) return;
  fire(value ? E_GameEvent::EGE_FineAimActivated : E_GameEvent::EGE_FineAimDeactivated);
}

void BallLauncher::updateButtonFineAim() {
  if (_blockFineAim) return;
  const bool isHeld = Control::getAction("AimBrakeL");
  if (isHeld && !_isButtonFineAimActive) {
    _lastMousePosition = Control::get2DAction("MousePosition");
    _mouseMoveThreshold = _mouseMoveThresholdAfterFineAim;
  }
  setFineAim(_isButtonFineAimActive, isHeld);
}

// A finger that drags slowly for a while wants to aim finely.
float BallLauncher::updateTouchFineAimCheck(float desiredRotationSpeed) {
  const float speed = std::abs(desiredRotationSpeed);
  if (_blockFineAim || !isTouched()) _touchFineAimTimer = 0;
  if (_blockFineAim) return 0;
  if (_isTouchFineAimActive) {
    if (speed > _touchFineAimReleaseThreshold || !isTouched()) {
      setFineAim(_isTouchFineAimActive, false);
      _touchFineAimTimer = 0;
    }
    return desiredRotationSpeed * _touchFineAimSpeedScalar;
  }
  const TouchInputController* touch = TouchInputController::Singleton();
  if (!touch || !touch->ActiveTouch() || touch->RestsOnTarget()) return desiredRotationSpeed;
  if (speed >= _touchFineAimThreshold || _buttonHighlighted) {
    _touchFineAimTimer = 0;
    return desiredRotationSpeed;
  }
  _touchFineAimTimer += frameTime();
  if (_touchFineAimTimer > _touchFineAimTimeToTrigger) setFineAim(_isTouchFineAimActive, true);
  return desiredRotationSpeed;
}

// Marks where the finger began to aim. In flight, skills that are aimed do so themselves.
void BallLauncher::showTouch() {
  TouchAimStartPoint* start = TouchAimStartPoint::singleton();
  const TouchInputController* touch = TouchInputController::Singleton();
  if (!start || !touch) return;
  const bool isAiming = !_lockRotation && !_isBehindMenu &&
                        touch->LatestFrame().Id == E_TouchArea::Aim && !touch->RestsOnTarget();
  if (std::exchange(_isTouchShown, isAiming) == isAiming) return;
  if (!isAiming) return start->Hide();
  start->ShowAt(touch->LatestFrame().Position / Vec2(engine::services().display.pixels()));
}

// --- A shot

void BallLauncher::setLaunchingEnabled(bool isEnabled) {
  if (_isBoardReady) _isLaunchingEnabled = isEnabled;
}

void BallLauncher::loadHero(engine::SceneObject& hero) {
  _hero = &hero;
  _heroModel = hero.getInChildren<HeroModel>(true);
  hero.setParent(_heroAttachPoint.get(), false);
  hero.setPosition(Vec3(0));
  hero.setRotation(engine::noRotation);
  _bowAnimation->play(*_loadAnimationClip);
}

void BallLauncher::signalHeroLoadComplete() {
  _lockRotation = false;
  if (_heroModel) _heroModel->loadIntoBallista();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_HeroReadyForLaunch);
  fire(E_GameEvent::EGE_HeroLoadedInLauncher);
}

void BallLauncher::onFrame(float) {
  _bowAnimation->setSpeed(SimulationTime::getSimulationSpeed());
  turnHeroUpright();
}

void BallLauncher::turnHeroUpright() {
  if (!_hero) return;
  const engine::ClipState* launch = _bowAnimation->state(_launchAnimationClip->name());
  if (!launch || !launch->isEnabled) return;
  const float part = std::min(1.0f, launch->normalizedTime() / _launchTime);
  _hero->setWorldRotation(glm::slerp(_hero->worldRotation(), engine::noRotation, part));
}

void BallLauncher::onLateFrame(float time) {
  showTouch();
  heedMenus(time);
  if (_lockRotation) return;
  updateRotation();
  if (!_isLaunchingEnabled) return;
  _shotClock += SimulationTime::getDeltaSimulationTime(time);
  const bool isMeantForMenu = _sinceMenu < menuEcho;
  if (!Control::getActionStarted("Launch") || _buttonHighlighted || isMeantForMenu) return;
  SimulationTime::removeSuperModifier();
  launchBall();
}

void BallLauncher::launchBall() {
  applyQuickShotBuffs();
  fire(E_GameEvent::EGE_HeroLaunchStarted);
  _lockRotation = _blockFineAim = true;
  if (_isTouchFineAimActive || _isButtonFineAimActive) {
    _isTouchFineAimActive = _isButtonFineAimActive = false;
    fire(E_GameEvent::EGE_FineAimDeactivated);
  }
  _bowAnimation->play(*_launchAnimationClip);
  if (_heroModel) _heroModel->startLaunchFromBallista();
}

const BuffDefinition* BallLauncher::quickShotBuff(const RuleDefinition& rule, float shotClock) {
  if (rule.quickShotThreshold <= 0) return nullptr;
  return shotClock > rule.quickShotThreshold ? rule.quickShotFailureBuff
                                             : rule.quickShotSuccessBuff;
}

void BallLauncher::applyQuickShotBuffs() {
  RuleMan::forEachActiveRule([shotClock = _shotClock](const RuleDefinition& rule) {
    const BuffDefinition* buff = quickShotBuff(rule, shotClock);
    BoardActor* hero = ObjectMan::getHeroActor();
    if (buff) BuffMan::applyBuff(buff, buff->name(), hero, hero, hero, 0, 1);
  });
}

void BallLauncher::signalLaunchAnimationComplete() {
  if (_heroModel) _heroModel->finishLaunchFromBallista();
  if (_hero) {
    _hero->setParent(nullptr, false);
    _hero->setRotation(engine::noRotation);
  }
  _hero = nullptr;
  _heroModel = nullptr;
  if (_game) _game->fireBall(getLaunchPosition(), getLaunchSpeed() * getLaunchDirection());
  fire(E_GameEvent::EGE_HeroLaunchCompleted);
}

// --- What others tell

void BallLauncher::heedMenus(float time) {
  const bool isAnyOpen = OpenMenus::isAny(Menu::Pausing | Menu::Talk);
  _sinceMenu = isAnyOpen ? 0 : _sinceMenu + time;
  if (std::exchange(_isBehindMenu, isAnyOpen) != isAnyOpen) _blockFineAim = isAnyOpen;
}

void BallLauncher::onPromptOpened() {
  _isLaunchingEnabled = false;
  _blockFineAim = true;
}

void BallLauncher::onPromptClosed() {
  _isLaunchingEnabled = true;
  _blockFineAim = false;
}

void BallLauncher::onRoundBeginning() {
  _shotClock = 0;
  _isBoardReady = _isLaunchingEnabled = true;
  _lurkingBeforeCurtains = _blockFineAim = false;
}

void BallLauncher::onRequestPerformPreCalcTrajectories(float angle) {
  _performingPreCalcTrajectories = true;
  _preCalcTrajectoriesAngle = angle;
  updateRotation();
}

}  // namespace N_game
