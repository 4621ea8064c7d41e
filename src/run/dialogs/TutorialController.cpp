#include "run/dialogs/TutorialController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequencer.h"

namespace N_game {
namespace {

const engine::Registered<TutorialController> registered{"TutorialController"};

}  // namespace

void TutorialController::describe(engine::Describe<TutorialController>& type) {
  type.base<engine::Component>().field("tutorials", &TutorialController::_tutorials);
}

void TutorialController::onEnabled() {
  _events.join<&TutorialController::onTutorialRequested>(E_GameEvent::EGE_TutorialRequested, this);
}

void TutorialController::onTutorialRequested(const TutorialRequestedData& request) {
  if (_tutorialActive) return;
  if (!GameParams::disableTutorials()) {
    const HeroState* hero = ObjectMan::getHeroState();
    const E_Hero type = hero ? hero->getType() : E_Hero::EH_INVALID;
    const auto found = std::find_if(_tutorials.begin(), _tutorials.end(), [&](const auto& one) {
      return one && one->answers(request, type);
    });
    _tutorialActive = found != _tutorials.end();
    if (_tutorialActive && (*found)->play(request.buffDef)) return;
  }
  // A speaker who stayed on stage to go on has nothing more to say.
  if (request.ignoreHasWitnessedCheck && DialogSequencer::singleton()) {
    DialogSequencer::singleton()->clearStage();
  }
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_TutorialNotFound);
}

}  // namespace N_game
