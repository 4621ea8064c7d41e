#include "heroes/HeroRotator.h"

#include "heroes/HeroModel.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<HeroRotator> registered{"HeroRotator"};

}  // namespace

void HeroRotator::onCreated() { _heroModel = object().get<HeroModel>(); }

void HeroRotator::letModelMove(bool isFree) {
  if (!_heroModel) return;
  _heroModel->setFlipEnabled(isFree);
  _heroModel->setWindup(isFree);
  _heroModel->setWobbleEnabled(isFree);
}

void HeroRotator::startRotating() {
  _currentState = E_State::Rotating;
  letModelMove(false);
  if (!_heroModel) return;
  _heroModel->setAnimatingEnabled(false);
  _heroModel->setIsFlipped(false);
}

void HeroRotator::stopRotating() {
  _currentState = E_State::Stopping;
  if (_heroModel) _heroModel->setAnimatingEnabled(true);
}

void HeroRotator::onFrame(float time) {
  if (_currentState == E_State::Rotating) {
    const float turn = time * SimulationTime::getSimulationSpeed() * _rotationSpeed;
    object().setAngle(std::fmod(object().angle() + 360 + turn, 360.0f));
  } else if (_currentState == E_State::Stopping) {
    letModelMove(true);
    destroyNow();
  }
}

}  // namespace N_game
