#include "monsters/hazards/PotionImpController.h"

#include "app/events/E_GameEvent.h"
#include "app/texts/DKStringTable.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Template.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

const engine::Registered<PotionImpController> registered{"PotionImpController"};

constexpr int knockedOff = 999;  // a peg number that no board has: it sits nowhere
constexpr engine::Vec3 offTheBoard{1000, 0, 0};
constexpr int goldForAchievement = 35000;

}  // namespace

void PotionImpController::describe(engine::Describe<PotionImpController>& type) {
  using Self = PotionImpController;
  type.base<PerchingController>()
      .field("potionStolenCallout", &Self::_potionStolenCallout)
      .required("perchTargetPegDefinitions", &Self::_perchTargetPegDefinitions)
      .required("impValuesPerPotionConsumed", &Self::_impValuesPerPotionConsumed)
      .field("startingScale", &Self::_startingScale)
      .field("scaleUpPerPotion", &Self::_scaleUpPerPotion)
      .field("scaleMax", &Self::_scaleMax)
      .field("yOffsetPerPotion", &Self::_yOffsetPerPotion)
      .field("yOffsetMax", &Self::_yOffsetMax);
}

void PotionImpController::onStart() {
  using Self = PotionImpController;
  PerchingController::onStart();
  events().join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  events().join<&Self::forgetScarabs>(E_GameEvent::EGE_RoundBeginning, this);
  events().join<&Self::triggerDrink>(E_GameEvent::EGE_PegTallyRequested, this);
}

void PotionImpController::setSavedPerchIndex(int perchIndex, int impCountIndex, int drinkCounter) {
  _savedPerchIndex = perchIndex;
  _impCountIndex = impCountIndex;
  _drinkCount = drinkCounter;
  setScaleAndPosOffset();
  setCurrentGoldValue();
  if (perchIndex != knockedOff) return;
  _state = ES_Dead;
  object().setPosition(offTheBoard);
}

void PotionImpController::setTargetPegIndex(int index) {
  _targetPegIndex = index;
  Profile::singleton()->setPotionImpTargetIndex(index, _impCountIndex);
}

int PotionImpController::choosePerch(int previousPerchIndex) const {
  return Game::getRandomPerchFromPegList(previousPerchIndex, _perchTargetPegDefinitions);
}

bool PotionImpController::isFinal(E_State state) const {
  return state == ES_Dead || state == E_State::ES_Exiting;
}

// Its head goes first.
void PotionImpController::turnToward(const engine::Vec3& velocity) {
  const bool isFlying = velocity != engine::Vec3(0);
  object().setAngle(isFlying ? glm::degrees(std::atan2(velocity.y, velocity.x)) - 90 : 0);
}

// --- Drinking

void PotionImpController::triggerDrink() {
  PegState* potion = perch();
  BoardActor* actor = potion ? potion->boardActor() : nullptr;
  if (!actor) return;
  actor->modifyOwnHealth(E_HealthModificationReason::Impact, -1);
  CalloutMan::spawnCallout(_potionStolenCallout, actor, sceneText("p_potion_imp_gulp"));
  ++_drinkCount;
  setCurrentGoldValue();
  Profile::singleton()->setPotionImpDrinkCounter(_drinkCount, _impCountIndex);
  setScaleAndPosOffset();
}

void PotionImpController::setScaleAndPosOffset() {
  const auto drinks = static_cast<float>(_drinkCount);
  engine::SceneObject& body = _animator->object();
  body.setScale(engine::Vec3(std::min(_startingScale + _scaleUpPerPotion * drinks, _scaleMax)));
  body.setPosition({0, std::max(_yOffsetPerPotion * drinks, _yOffsetMax), 0});
}

void PotionImpController::setCurrentGoldValue() {
  const auto& values = _impValuesPerPotionConsumed;
  const int last = static_cast<int>(values.size()) - 1;
  const int value = last < 0 ? 0 : values[std::clamp(_drinkCount, 0, last)];
  _currentGoldValue = value * (Profile::singleton()->currentWorldIndex() + 1);
}

// --- Being knocked off

void PotionImpController::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (!isPerch(change) || change.source == change.target) return;
  if (_state == E_State::ES_Landed) {
    setState(ES_Dead);
  } else {
    findTarget();
  }
}

void PotionImpController::beHit() {
  setTrigger("HIT");
  _currentGoldValue = HeroState::multiplyGold(_currentGoldValue);
  if (scarabsThisRound() > 0) {
    _currentGoldValue *= GameParams::getScarabMultiplier() * scarabsThisRound();
  }
  Profile::singleton()->modifyLoot(_currentGoldValue);
  if (const BoardActor* hero = ObjectMan::getHeroActor()) {
    CalloutMan::spawnGoldScore(hero->object().worldPosition(), _currentGoldValue);
  }
  if (_currentGoldValue > goldForAchievement) GameAchievements::onAchievedImpGoldThreshold();
  setTargetPegIndex(knockedOff);
}

void PotionImpController::onPegTallyPublished() {
  if (PegState* potion = perch()) potion->setScarabTarget(false);
  if (_state == E_State::ES_Flying || _state == E_State::ES_MaximallyAgitated) return;
  setState(E_State::ES_ManuallyAgitated);
}

}  // namespace N_game
