#include "app/flow/SceneState.h"

namespace N_game {

void SceneState::loadScene(std::string_view name, Indicator indicator) {
  _load = engine::current().load(name);
  _indicator = indicator;
  if (indicator == Indicator::Shown) fire(E_GameEvent::EGE_StartLongLoad);
}

void SceneState::update() {
  if (!_load || !_load->isDone()) return;
  const bool hasFailed = _load->hasFailed();
  _load.reset();
  if (!hasFailed) onSceneLoaded();
  if (_indicator == Indicator::Shown) fire(E_GameEvent::EGE_FinishLongLoad);
  if (hasFailed) onSceneFailed();
}

void SceneState::onSceneFailed() { giveUp(E_GameEvent::EGE_FailedToLoadBoard); }

}  // namespace N_game
