#include "app/input/touch/TouchInputController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "app/input/touch/TouchButtonDK.h"
#include "app/input/touch/TouchRect.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/system/Log.h"
#include "engine/ui/Pointers.h"

namespace N_game {
namespace {

using engine::Touch;
using Signal = TouchInputController::Mapping::E_SignalType;
using Event = TouchInputController::Mapping::E_TouchEventType;

constexpr float dragTimeThreshold = 0.1f;  // seconds
constexpr float longPressTimeThreshold = 0.3f;
constexpr float restTimeThreshold = 0.016f;  // there are frames without news of a moving finger
constexpr float secondTap = 0.1f;  // from the first one, in parts of the picture's shorter side

engine::Ref<TouchInputController> theOne;

bool isNear(engine::Vec2 one, engine::Vec2 other) {
  const engine::Vec2 picture(engine::services().display.pixels());
  return glm::distance(one, other) < secondTap * std::min(picture.x, picture.y);
}

}  // namespace

void TouchInputController::TouchInputFrame::Clear() { *this = {.Position = Position}; }

void TouchInputController::describe(engine::Describe<TouchInputController>& type) {
  type.base<Component>()
      .field("ShowDebugImages", &TouchInputController::_ShowDebugImages)
      .field("ignoreNextEndTouchEvent", &TouchInputController::_ignoreNextEndTouchEvent)
      .frameOrder(engine::FrameOrder::Touch);
}
static const engine::Registered<TouchInputController> registered{"TouchInputController"};

TouchInputController* TouchInputController::Singleton() { return theOne.get(); }

void TouchInputController::onCreated() {
  if (theOne) {
    engine::log().warning("Detected multiple TouchInputController singletones!");
    object().destroyNow();
    return;
  }
  theOne = this;
  DoNotDestroyOnLoadManager::add(object());
}

void TouchInputController::onStart() {
  auto* bus = GameEventDispatcher::singleton();
  if (!bus) return;
  using Self = TouchInputController;
  bus->addListener(E_GameEvent::EGE_HeroLoadedInLauncher,
                   EventHandler::to<&Self::onHeroLoadedInLauncher>(this));
  bus->addListener(E_GameEvent::EGE_HeroLaunchStarted,
                   EventHandler::to<&Self::onHeroLaunchStarted>(this));
  bus->addListener(E_GameEvent::EGE_RoundEnding,
                   EventHandler::to<&Self::ClearActiveTouchRects>(this));
}

void TouchInputController::onHeroLoadedInLauncher() { SetActiveTouchRects({E_TouchArea::Aim}); }
void TouchInputController::onHeroLaunchStarted() {
  SetActiveTouchRects({E_TouchArea::Left, E_TouchArea::Right});
}

// --- Gestures

void TouchInputController::onFrame(float dt) {
  _latestFrame.Clear();
  const std::vector<Touch>& touches = engine::services().input.touches();
  if (touches.empty()) {
    _buttonEngaged = false;
    _area = E_TouchArea::INVALID;
    CaptureAllInput(false);
    return;
  }
  const Touch& touch = touches.front();
  if (!_buttonEngaged && !_captureAllInput && TouchButtonDK::isAnyAt(touch.position)) {
    _buttonEngaged = true;
  }
  const bool isOver = touch.phase == Touch::Phase::Ended || touch.phase == Touch::Phase::Cancelled;
  if (!_buttonEngaged) follow(touch, dt);
  if (!isOver) return;
  _buttonEngaged = false;
  _area = E_TouchArea::INVALID;
  CaptureAllInput(false);
}

void TouchInputController::follow(const Touch& touch, float dt) {
  if (touch.phase == Touch::Phase::Began) begin(touch);
  if (_area == E_TouchArea::INVALID) return;
  _latestFrame.Id = _area;
  _latestFrame.Position = touch.position;
  _latestFrame.Movement = touch.movement;
  switch (touch.phase) {
    case Touch::Phase::Began:
      return report(Signal::Digital1D, Event::TouchStart);
    case Touch::Phase::Moved:
      _restTime = 0;
      return drag(dt);
    case Touch::Phase::Stationary:
      _restTime += dt;
      return _restTime < restTimeThreshold ? drag(dt) : rest(dt);
    case Touch::Phase::Ended:
      return end();
    case Touch::Phase::Cancelled:
      return;
  }
}

void TouchInputController::begin(const Touch& touch) {
  _isLongPress = _isDrag = false;
  _dragTime = _touchTime = 0;
  _restTime = restTimeThreshold;
  _area = E_TouchArea::INVALID;
  _beganOnTarget = !engine::current().part<engine::Pointers>().targetsAt(touch.position).empty();
  if (_beganOnTarget && OpenMenus::isAny()) _onMenu = touch.position;
  const bool isForMenu = OpenMenus::isAny() && isNear(_onMenu, touch.position);
  for (const engine::Ref<TouchRect>& rect : _activeTouchRects) {
    if (!rect || !rect->contains(touch.position)) continue;
    if (isForMenu && rect->Id() != E_TouchArea::Aim) return;  // not for a skill
    _area = rect->Id();
    return;
  }
}

void TouchInputController::drag(float dt) {
  _dragTime += dt;
  if (_dragTime < dragTimeThreshold) {
    _touchTime += dt;
    return;
  }
  _isLongPress = false;
  _isDrag = true;
  report(Signal::Analog2D, Event::Drag);
}

void TouchInputController::rest(float dt) {
  _touchTime += dt;
  if (_touchTime <= longPressTimeThreshold || _isDrag) return;
  _isLongPress = true;
  report(Signal::Digital1D, Event::LongPress);
}

void TouchInputController::end() {
  Event event = _isDrag        ? Event::DragRelease
                : _isLongPress ? Event::LongPressRelease
                               : Event::TapRelease;
  if (event == Event::TapRelease && std::exchange(_ignoreNextEndTouchEvent, false)) return;
  // A tap on a skill or a monster's card is meant for it, and shoots nobody.
  if (event == Event::TapRelease && _area == E_TouchArea::Aim && _beganOnTarget) return;
  _latestFrame.SignalType = Signal::Digital1D;
  _latestFrame.TouchEventType = event;
}

void TouchInputController::report(Signal signal, Event event) {
  _latestFrame.SignalType = signal;
  _latestFrame.TouchEventType = event;
  CaptureAllInput(true);
}

void TouchInputController::CaptureAllInput(bool value) {
  if (std::exchange(_captureAllInput, value) != value) _allowOtherInput(!value);
}

void TouchInputController::SubscribeToAllowInputUpdates(const AllowInputUpdate& callback) {
  _allowOtherInput.add(callback);
}

void TouchInputController::UnsubscribeToAllowInputUpdates(const AllowInputUpdate& callback) {
  _allowOtherInput.remove(callback);
}

// --- Areas

TouchRect* TouchInputController::rectOf(E_TouchArea area) const {
  for (const engine::Ref<TouchRect>& rect : _touchRects) {
    if (rect && rect->Id() == area) return rect.get();
  }
  return nullptr;
}

void TouchInputController::RegisterTouchRect(TouchRect& rect) {
  if (rectOf(rect.Id())) {
    engine::log().error("there are two touch areas " + engine::enumName(rect.Id()));
    return;
  }
  _touchRects.emplace_back(&rect);
}

void TouchInputController::DeregisterTouchRect(TouchRect& rect) {
  rect.SetActive(false);
  std::erase(_touchRects, &rect);
  std::erase(_activeTouchRects, &rect);
}

void TouchInputController::SetActiveTouchRects(std::initializer_list<E_TouchArea> areas) {
  ClearActiveTouchRects();
  for (const E_TouchArea area : areas) {
    TouchRect* rect = rectOf(area);
    if (!rect) continue;
    rect->SetActive(true);
    _activeTouchRects.emplace_back(rect);
  }
}

void TouchInputController::ClearActiveTouchRects() {
  for (const engine::Ref<TouchRect>& rect : std::exchange(_activeTouchRects, {})) {
    if (rect) rect->SetActive(false);
  }
}

}  // namespace N_game
