#pragma once

#include "app/input/touch/E_TouchArea.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// An area of the screen where fingers play, about its object's middle.
class TouchRect final : public engine::Component {
 public:
  static void describe(engine::Describe<TouchRect>&);

  E_TouchArea Id() const { return _Id; }
  bool Active() const { return _active; }
  void SetActive(bool isActive);
  bool contains(engine::Vec2 pixels) const;  // as the camera that shows it sees it

 protected:
  void onCreated() override;
  void onDestroyed() override;

 private:
  // Authored
  E_TouchArea _Id = E_TouchArea::Default;
  engine::Vec2 _size{0};
  engine::Ref<engine::SceneObject> _DebugObject;

  bool _active = false;
};

}  // namespace N_game
