#pragma once

#include "engine/objects/SceneObject.h"

namespace N_game {

class HeroModel;

// Spins the hero's picture until it is stopped, and then is gone.
class HeroRotator final : public engine::Component {
 public:
  void setSpeed(float rotationSpeed) { _rotationSpeed = rotationSpeed; }
  void startRotating();
  void stopRotating();

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  enum class E_State { Inactive, Rotating, Stopping };

  void letModelMove(bool isFree);

  E_State _currentState = E_State::Inactive;
  float _rotationSpeed = 0;  // degrees a second of the board's time
  engine::Ref<HeroModel> _heroModel;
};

}  // namespace N_game
