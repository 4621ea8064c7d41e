#pragma once

#include "app/events/EventArgs.h"
#include "app/input/ControlActionDefinition.h"
#include "app/input/touch/E_TouchArea.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Component.h"
#include "engine/objects/Listeners.h"

namespace N_game {
class TouchRect;

// Turns the first finger on the screen into gestures: which area it began in, and whether it taps,
// drags or rests there. The aim area is live while the hero waits in the launcher, the two ability
// areas while it flies.
class TouchInputController final : public engine::Component {
 public:
  using Mapping = ControlActionDefinition::DeviceMapping;
  struct TouchInputFrame {
    E_TouchArea Id = E_TouchArea::INVALID;
    engine::Vec2 Position{0};  // pixels; stays when the finger has left
    engine::Vec2 Movement{0};
    Mapping::E_SignalType SignalType = Mapping::E_SignalType::INVALID;
    Mapping::E_TouchEventType TouchEventType = Mapping::E_TouchEventType::None;

    void Clear();
  };
  using AllowInputUpdate = engine::Delegate<bool>;

  static void describe(engine::Describe<TouchInputController>&);
  static TouchInputController* Singleton();

  const TouchInputFrame& LatestFrame() const { return _latestFrame; }
  bool ActiveTouch() const { return _captureAllInput; }
  // The finger rests on a skill, a monster's card or the like, and aims only when it drags.
  bool RestsOnTarget() const { return _beganOnTarget && !_isDrag; }
  bool ShowDebugImages() const { return _ShowDebugImages; }

  // Called with false when a gesture takes the screen for itself, and with true when it is over.
  void SubscribeToAllowInputUpdates(const AllowInputUpdate& callback);
  void UnsubscribeToAllowInputUpdates(const AllowInputUpdate& callback);
  void CaptureAllInput(bool value);

  void RegisterTouchRect(TouchRect& rect);
  void DeregisterTouchRect(TouchRect& rect);
  void SetActiveTouchRects(std::initializer_list<E_TouchArea> areas);
  void ClearActiveTouchRects();

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float dt) override;

 private:
  void follow(const engine::Touch& touch, float dt);
  void begin(const engine::Touch& touch);
  void drag(float dt);
  void rest(float dt);
  void end();
  void report(Mapping::E_SignalType signal, Mapping::E_TouchEventType event);
  TouchRect* rectOf(E_TouchArea area) const;

  void onHeroLoadedInLauncher();
  void onHeroLaunchStarted();

  // Authored
  bool _ShowDebugImages = false;
  bool _ignoreNextEndTouchEvent = false;

  // Running
  TouchInputFrame _latestFrame;
  std::vector<engine::Ref<TouchRect>> _touchRects;        // all that there are
  std::vector<engine::Ref<TouchRect>> _activeTouchRects;  // in the order in which they became live
  E_TouchArea _area = E_TouchArea::INVALID;               // where the gesture began
  float _dragTime = 0;
  float _restTime = 0;  // since it last moved
  float _touchTime = 0;
  bool _beganOnTarget = false;  // on a skill, a card: whatever notices pointers
  engine::Vec2 _onMenu{0};      // where a menu was touched last; a second tap there is for it, too
  bool _isLongPress = false;
  bool _isDrag = false;
  bool _buttonEngaged = false;  // the finger landed on a touch button, which has it until it lifts
  bool _captureAllInput = false;
  engine::Listeners<bool> _allowOtherInput;
};

}  // namespace N_game
