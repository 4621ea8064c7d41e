#include "monsters/hazards/PotionImpController.h"

namespace N_game {
namespace {

const engine::Registered<PotionImpController> registered{"PotionImpController"};

}  // namespace

void PotionImpController::setSavedPerchIndex(int perchIndex, int impCountIndex, int drinkCounter) {
  _targetPegIndex = perchIndex;
  _impCountIndex = impCountIndex;
  _drinkCount = drinkCounter;
}

}  // namespace N_game
