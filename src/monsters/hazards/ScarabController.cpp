#include "monsters/hazards/ScarabController.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

const engine::Registered<ScarabController> registered{"ScarabController"};

constexpr const char* sparkle = "sparkle";

}  // namespace

void ScarabController::describe(engine::Describe<ScarabController>& type) {
  type.base<PerchingController>()
      .field("sparkleAnimation", &ScarabController::_sparkleAnimation)
      .field("sparkleDelay", &ScarabController::_sparkleDelay)
      .field("multiplierCallout", &ScarabController::_multiplierCallout);
}

void ScarabController::onCreated() { _timeUntilNextSparkle = drawSparkleDelay(); }

void ScarabController::onStart() {
  PerchingController::onStart();
  events().join<&ScarabController::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified,
                                                          this);
  events().join<&ScarabController::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void ScarabController::setSavedPerchIndex(int perchIndex, int scarabCountIndex) {
  _savedPerchIndex = perchIndex;
  _multiScarabCountIndex = scarabCountIndex;
}

void ScarabController::setTargetPegIndex(int index) {
  _targetPegIndex = index;
  Profile::singleton()->setScarabTargetIndex(index, _multiScarabCountIndex);
}

int ScarabController::choosePerch(int previousPerchIndex) const {
  return Game::getRandomScarabPerch(previousPerchIndex);
}

float ScarabController::drawSparkleDelay() const {
  return engine::current().services().random.range(_sparkleDelay.x, _sparkleDelay.y);
}

void ScarabController::idle(float deltaTime) {
  if (!_sparkleAnimation) return;
  _sparkleAnimation->setSpeed(SimulationTime::getSimulationSpeed());
  if (_sparkleAnimation->isPlaying(sparkle)) return;
  _timeUntilNextSparkle -= deltaTime;
  if (_timeUntilNextSparkle >= 0) return;
  _sparkleAnimation->play(sparkle);
  _timeUntilNextSparkle = drawSparkleDelay();
}

// Its own event is delivered only after this blow, so the count is still that of the scarabs before
// it.
void ScarabController::beHit() {
  setTrigger("HIT");
  BoardActor* actor = perch()->boardActor();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ScarabTriggered,
                                 ScarabTriggeredData{.perchActor = actor});
  const int multiplier = GameParams::getScarabMultiplier() * (scarabsThisRound() + 1);
  CalloutMan::spawnCallout(
      _multiplierCallout, actor,
      "<j=decrease><w=littler><c=gold-scarab>x<s=1.2>" + std::to_string(multiplier));
  if (multiplier >= 20) GameAchievements::onAchieved20xScarab();
}

void ScarabController::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (_state == E_State::ES_Landed && isPerch(change)) setState(E_State::ES_Agitated);
}

void ScarabController::onPegTallyPublished() {
  if (PegState* peg = perch()) peg->setScarabTarget(false);
  if (_state == E_State::ES_Flying || _state == E_State::ES_MaximallyAgitated) return;
  setState(_state == E_State::ES_Agitated ? E_State::ES_Flying : E_State::ES_ManuallyAgitated);
}

}  // namespace N_game
