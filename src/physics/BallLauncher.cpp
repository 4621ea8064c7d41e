#include "physics/BallLauncher.h"

#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/AnimationPlayer.h"
#include "heroes/HeroModel.h"
#include "physics/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<BallLauncher> registered{"BallLauncher"};

}  // namespace

void BallLauncher::describe(engine::Describe<BallLauncher>& type) {
  using Self = BallLauncher;
  type.base<engine::Component>()
      .required("bowAnimation", &Self::_bowAnimation)
      .required("loadAnimationClip", &Self::_loadAnimationClip)
      .required("launchAnimationClip", &Self::_launchAnimationClip)
      .required("heroAttachPoint", &Self::_heroAttachPoint)
      .method("signalHeroLoadComplete", &Self::signalHeroLoadComplete)
      .method("signalLaunchAnimationComplete", &Self::signalLaunchAnimationComplete)
      .lateOrder(engine::LateOrder::Launcher)
      .check<&Self::check>();
}

// Every round waits for the first of these, every shot for the second.
void BallLauncher::check(const engine::Value& where) const {
  const std::pair<const engine::AnimationClip*, const char*> signals[] = {
      {_loadAnimationClip, "signalHeroLoadComplete"},
      {_launchAnimationClip, "signalLaunchAnimationComplete"}};
  for (const auto& [clip, method] : signals) {
    if (clip->calls("BallLauncher", method)) continue;
    where.fail("the clip \"" + clip->name() + "\" must call BallLauncher." + method);
  }
}

void BallLauncher::loadHero(engine::SceneObject& hero) {
  _hero = &hero;
  _bowAnimation->play(*_loadAnimationClip);
}

void BallLauncher::signalHeroLoadComplete() {
  if (HeroModel* model = ObjectMan::getHeroModel()) model->loadIntoBallista();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_HeroReadyForLaunch);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLoadedInLauncher);
}

void BallLauncher::launchBall() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  _bowAnimation->play(*_launchAnimationClip);
  if (HeroModel* model = ObjectMan::getHeroModel()) model->startLaunchFromBallista();
}

void BallLauncher::signalLaunchAnimationComplete() {
  if (HeroModel* model = ObjectMan::getHeroModel()) model->finishLaunchFromBallista();
  _hero = nullptr;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchCompleted);
}

void BallLauncher::onFrame(float) { _bowAnimation->setSpeed(SimulationTime::getSimulationSpeed()); }

void BallLauncher::onLateFrame(float) {
  if (!_hero) return;
  _hero->setWorldPosition(_heroAttachPoint->worldPosition());
  _hero->setWorldRotation(_heroAttachPoint->worldRotation());
}

}  // namespace N_game
