#include "menus/LoadingDoodleController.h"

namespace N_game {
namespace {

const engine::Registered<LoadingDoodleController> registered{"LoadingDoodleController"};

}  // namespace

engine::Ref<LoadingDoodleController> LoadingDoodleController::_singleton;

void LoadingDoodleController::describe(engine::Describe<LoadingDoodleController>& type) {
  type.base<engine::Component>().required("figure", &LoadingDoodleController::_figure);
}

std::vector<GameEventDispatcher::Listener> LoadingDoodleController::listeners() {
  using Self = LoadingDoodleController;
  return {{E_GameEvent::EGE_StartLongLoad, EventHandler::to<&Self::onStartLongLoad>(this)},
          {E_GameEvent::EGE_FinishLongLoad, EventHandler::to<&Self::onFinishLongLoad>(this)}};
}

void LoadingDoodleController::registerGameEvents() { GameEventDispatcher::listen(listeners()); }
void LoadingDoodleController::onDisabled() { GameEventDispatcher::unlisten(listeners()); }

void LoadingDoodleController::onStartLongLoad() {
  if (_numActiveTasks++ == 0) _figure->setActive(true);
}

void LoadingDoodleController::onFinishLongLoad() {
  if (_numActiveTasks > 0 && --_numActiveTasks == 0) _figure->setActive(false);
}

}  // namespace N_game
