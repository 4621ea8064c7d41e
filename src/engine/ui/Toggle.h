#pragma once

#include "engine/ui/Widget.h"

namespace engine {

class Picture;
class SpriteRenderer;

// Is on or off, and changes when it is pressed.
class Toggle final : public Widget {
 public:
  static void describe(Describe<Toggle>&);

  bool isOn() const { return _isOn; }
  void show(bool isOn);  // tells nobody
  void flip();           // as the player does it
  void confirm() override { flip(); }

 protected:
  void onCreated() override { show(_isOn); }
  void onPointerClick(const PointerEvent&) override { flip(); }

 private:
  Ref<SpriteRenderer> _mark;
  const Picture* _onPicture = nullptr;
  const Picture* _offPicture = nullptr;
  bool _isOn = false;
  Calls<bool> _onChange;
};

}  // namespace engine
