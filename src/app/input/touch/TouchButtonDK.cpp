#include "app/input/touch/TouchButtonDK.h"

#include "app/events/GameEventDispatcher.h"
#include "app/input/Control.h"
#include "app/input/touch/TouchInputController.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"

namespace N_game {

void TouchButtonDK::describe(engine::Describe<TouchButtonDK>& type) {
  type.base<PointerTarget>()
      .field("DisableDuringShot", &TouchButtonDK::_DisableDuringShot)
      .field("OnTouchStart", &TouchButtonDK::_OnTouchStart)
      .field("OnTouchEndTap", &TouchButtonDK::_OnTouchEndTap)
      .field("OnTouchEndHold", &TouchButtonDK::_OnTouchEndHold);
}
static const engine::Registered<TouchButtonDK> registered{"TouchButtonDK"};

bool TouchButtonDK::isAnyAt(engine::Vec2 pixels) {
  for (const auto& target : engine::current().part<engine::Pointers>().targetsAt(pixels)) {
    const auto* button = dynamic_cast<const TouchButtonDK*>(target.get());
    if (button && button->IsActive()) return true;
  }
  return false;
}

bool TouchButtonDK::IsActive() const {
  return _isUsed && !_touchInputControllerHasPriority && !(_DisableDuringShot && _inShot);
}

void TouchButtonDK::onCreated() {
  _isUsed = Control::singleton() && Control::singleton()->TouchEnabled();
  auto* bus = GameEventDispatcher::singleton();
  if (!_isUsed || !bus) return;
  bus->addListener(E_GameEvent::EGE_HeroLaunchStarted,
                   EventHandler::to<&TouchButtonDK::ShotStart>(this));
  bus->addListener(E_GameEvent::EGE_HeroLoadedInLauncher,
                   EventHandler::to<&TouchButtonDK::ShotEnd>(this));
}

void TouchButtonDK::onStart() {
  TouchInputController* touch = TouchInputController::Singleton();
  if (!_isUsed || !touch) return;
  touch->SubscribeToAllowInputUpdates(
      engine::Delegate<bool>::to<&TouchButtonDK::OnAllowInputChange>(this));
}

void TouchButtonDK::onFrame(float) { _numFramesEngaged = _engaged ? _numFramesEngaged + 1 : 0; }

void TouchButtonDK::ShotStart() {
  _inShot = true;
  releaseWhenInactive();
}

void TouchButtonDK::OnAllowInputChange(bool isAllowed) {
  _touchInputControllerHasPriority = !isAllowed;
  releaseWhenInactive();
}

void TouchButtonDK::releaseWhenInactive() {
  if (!IsActive() && std::exchange(_engaged, false)) _OnTouchEndHold();
}

void TouchButtonDK::onPointerEnter(const engine::PointerEvent&) {
  if (!IsActive()) return;
  _engaged = true;
  _OnTouchStart();
}

void TouchButtonDK::onPointerLeave(const engine::PointerEvent& event) {
  if (!std::exchange(_engaged, false)) return;
  const bool isTap = !event.isMoving() && _numFramesEngaged < minNumFramesHold;
  _OnTouchEndHold();
  if (isTap) _OnTouchEndTap();
}

}  // namespace N_game
