#include "heroes/HeroModel.h"

#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"

namespace N_game {
namespace {

const engine::Registered<HeroModel> registered{"HeroModel"};

}  // namespace

void HeroModel::describe(engine::Describe<HeroModel>& type) {
  type.base<engine::Component>()
      .method("loadIntoBallista", &HeroModel::loadIntoBallista)
      .method("startLaunchFromBallista", &HeroModel::startLaunchFromBallista)
      .method("finishLaunchFromBallista", &HeroModel::finishLaunchFromBallista);
}

void HeroModel::onCreated() { _animator = object().getInChildren<engine::Animator>(true); }

void HeroModel::setLayer(const char* layer) {
  for (auto* part : object().getAllInChildren<engine::Drawable>(true)) part->setSortingLayer(layer);
}

void HeroModel::setTrigger(const char* trigger) {
  if (_animator) _animator->setTrigger(trigger);
}

void HeroModel::loadIntoBallista() {
  setLayer("hero-in-ballista");
  setTrigger("GotInBallista");
  _isInBallista = true;
}

void HeroModel::startLaunchFromBallista() { setTrigger("FiredFromBallista"); }

void HeroModel::finishLaunchFromBallista() {
  setLayer("hero");
  _isInBallista = false;
}

void HeroModel::startSpikeTrapReaction() {
  setLayer("spiked-hero");
  setTrigger("HitSpikes");
}

void HeroModel::finishSpikeTrapReaction() { setLayer("hero"); }

void HeroModel::startCushionReaction() {
  setLayer("spiked-hero");
  setTrigger("HitCushion");
}

void HeroModel::finishCushionReaction() { setLayer("hero"); }

void HeroModel::process(float deltaSimTime) {
  const float time = engine::services().clock.frameTime();
  if (_animator && time > 0) _animator->setSpeed(deltaSimTime / time);
}

void HeroModel::setAnimatorTriggerFromAbility(const std::string& trigger) {
  setTrigger(trigger.c_str());
}

void HeroModel::setAnimatorBool(const std::string& name, bool value) {
  if (_animator) _animator->setBool(name, value);
}

void HeroModel::setWindup(bool isWindingUp) {
  if (_animator && isWindingUp && !_animator->getBool("NearEnemy")) setTrigger("WindUp");
  setAnimatorBool("NearEnemy", isWindingUp);
}

}  // namespace N_game
