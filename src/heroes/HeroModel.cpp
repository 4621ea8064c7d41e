#include "heroes/HeroModel.h"

#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"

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

void HeroModel::show(const char* layer, const char* trigger) {
  for (auto* part : object().getAllInChildren<engine::Drawable>(true)) {
    if (layer) part->setSortingLayer(layer);
  }
  auto* animator = object().getInChildren<engine::Animator>();
  if (trigger && animator) animator->setTrigger(trigger);
}

void HeroModel::loadIntoBallista() { show("hero-in-ballista", "GotInBallista"); }
void HeroModel::startLaunchFromBallista() { show(nullptr, "FiredFromBallista"); }
void HeroModel::finishLaunchFromBallista() { show("hero", nullptr); }

}  // namespace N_game
