#pragma once

#include "app/events/EventArgs.h"
#include "engine/ui/PointerTarget.h"

namespace N_game {

// A button for fingers on the board's screen, told apart by how long it is held. A finger that
// lands on it makes no gesture; while a gesture is under way, it notices nothing.
class TouchButtonDK final : public engine::PointerTarget {
 public:
  static constexpr int minNumFramesHold = 5;

  static void describe(engine::Describe<TouchButtonDK>&);
  static bool isAnyAt(engine::Vec2 pixels);

  bool IsActive() const;

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float dt) override;
  void onPointerEnter(const engine::PointerEvent& event) override;
  void onPointerLeave(const engine::PointerEvent& event) override;

 private:
  void ShotStart();
  void ShotEnd() { _inShot = false; }
  void OnAllowInputChange(bool isAllowed);
  void releaseWhenInactive();

  // Authored
  bool _DisableDuringShot = false;
  engine::Calls<> _OnTouchStart;
  engine::Calls<> _OnTouchEndTap;
  engine::Calls<> _OnTouchEndHold;  // at the end of every touch, before the tap's

  // Running
  bool _isUsed = false;  // fingers play on this machine
  bool _engaged = false;
  int _numFramesEngaged = 0;
  bool _touchInputControllerHasPriority = false;
  bool _inShot = false;
};

}  // namespace N_game
