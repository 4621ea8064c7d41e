#include "menus/front/LoadingDoodleController.h"

#include "app/events/E_GameEvent.h"

namespace N_game {
namespace {

const engine::Registered<LoadingDoodleController> registered{"LoadingDoodleController"};

}  // namespace

engine::Ref<LoadingDoodleController> LoadingDoodleController::_singleton;

void LoadingDoodleController::describe(engine::Describe<LoadingDoodleController>& type) {
  type.base<engine::Component>()
      .required("figure", &LoadingDoodleController::_figure)
      .required("percentText", &LoadingDoodleController::_percentText);
}

void LoadingDoodleController::registerGameEvents() {
  using Self = LoadingDoodleController;
  _events.join<&Self::onStartLongLoad>(E_GameEvent::EGE_StartLongLoad, this);
  _events.join<&Self::onFinishLongLoad>(E_GameEvent::EGE_FinishLongLoad, this);
}

void LoadingDoodleController::onStartLongLoad() {
  if (_numActiveTasks++ == 0) _figure->setActive(true);
}

void LoadingDoodleController::onFinishLongLoad() {
  if (_numActiveTasks == 0 || --_numActiveTasks > 0) return;
  _figure->setActive(false);
  _percentText->setText("");
}

void LoadingDoodleController::setPercentageDisplay(float part) {
  const int percent = static_cast<int>(part * 100);
  if (percent < _percent) return;
  _percent = percent;
  _percentText->setText(std::to_string(percent) + "%");
}

}  // namespace N_game
