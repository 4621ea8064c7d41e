#include "menus/LoadingDoodleController.h"

#include "app/GameEventDispatcher.h"

namespace N_game {
namespace {

const engine::Registered<LoadingDoodleController> registered{"LoadingDoodleController"};

}  // namespace

engine::Ref<LoadingDoodleController> LoadingDoodleController::_singleton;

void LoadingDoodleController::describe(engine::Describe<LoadingDoodleController>& type) {
  type.base<engine::Component>().required("figure", &LoadingDoodleController::_figure);
}

void LoadingDoodleController::registerGameEvents() {
  using Self = LoadingDoodleController;
  auto& bus = *GameEventDispatcher::singleton();
  bus.addListener(E_GameEvent::EGE_StartLongLoad, EventHandler::to<&Self::onStartLongLoad>(this));
  bus.addListener(E_GameEvent::EGE_FinishLongLoad, EventHandler::to<&Self::onFinishLongLoad>(this));
}

void LoadingDoodleController::onDisabled() {
  using Self = LoadingDoodleController;
  auto* bus = GameEventDispatcher::singleton();
  if (!bus) return;
  bus->removeListener(E_GameEvent::EGE_StartLongLoad,
                      EventHandler::to<&Self::onStartLongLoad>(this));
  bus->removeListener(E_GameEvent::EGE_FinishLongLoad,
                      EventHandler::to<&Self::onFinishLongLoad>(this));
}

void LoadingDoodleController::onStartLongLoad() {
  if (_numActiveTasks++ == 0) _figure->setActive(true);
}

void LoadingDoodleController::onFinishLongLoad() {
  if (_numActiveTasks > 0 && --_numActiveTasks == 0) _figure->setActive(false);
}

}  // namespace N_game
