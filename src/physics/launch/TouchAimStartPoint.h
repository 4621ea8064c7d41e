#pragma once

#include "engine/objects/Component.h"

// Marks where a finger began to aim.
class TouchAimStartPoint final : public engine::Component {
 public:
  static void describe(engine::Describe<TouchAimStartPoint>&);
  static TouchAimStartPoint* singleton() { return _singleton.get(); }

  bool isVisible() const;
  void ShowAt(engine::Vec2 screenPosition);  // in parts of the window
  void Hide();

 protected:
  void onStart() override;

 private:
  static inline engine::Ref<TouchAimStartPoint> _singleton;
};
