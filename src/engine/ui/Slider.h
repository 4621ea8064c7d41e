#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class SpriteRenderer;

// A number between two others, which the player drags, or moves by steps.
class Slider final : public Widget {
 public:
  static void describe(Describe<Slider>&);

  float value() const { return _value; }
  void show(float value);  // tells nobody
  bool isTurnable() const override { return true; }
  void turn(int steps) override;
  void endTurn() override { settle(); }

 protected:
  void onCreated() override { show(_value); }
  void onFrame(float) override;
  void onPointerPress(const PointerEvent& event) override;
  void onPointerRelease(const PointerEvent& event) override;

 private:
  void check(const Value& where) const;
  void follow(const PointerEvent& event);
  void change(float value);
  void settle();

  // Authored
  float _least = 0, _most = 1;
  float _step = 0.05f;
  float _value = 0;
  float _left = 0, _right = 40;  // where the track begins and ends
  Ref<SpriteRenderer> _fill;
  Ref<SceneObject> _knob;
  Calls<float> _onChange;
  Calls<> _onSettled;  // the player has let go of it

  // Running
  bool _isDragged = false;
  bool _isChanged = false;  // since it was last let go
};

}  // namespace engine
