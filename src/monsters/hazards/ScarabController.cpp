#include "monsters/hazards/ScarabController.h"

namespace N_game {
namespace {

const engine::Registered<ScarabController> registered{"ScarabController"};

}  // namespace

void ScarabController::setSavedPerchIndex(int perchIndex, int scarabCountIndex) {
  _targetPegIndex = perchIndex;
  _multiScarabCountIndex = scarabCountIndex;
}

}  // namespace N_game
