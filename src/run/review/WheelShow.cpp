#include "run/review/WheelShow.h"

#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/random/StatefulRandom.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "menus/debug/DebugKeys.h"
#include "menus/front/Transition.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"

namespace N_game {

void WheelShow::describe(engine::Describe<WheelShow>& type) {
  using Self = WheelShow;
  type.base<engine::Component>()
      .required("wheel", &Self::_wheel)
      .required("skipButton", &Self::_skipButtonGO)
      .required("stageLightsAnimator", &Self::_stageLightsAnimator)
      .required("introMusicStinger", &Self::_introMusicStinger)
      .required("musicLoop", &Self::_musicLoop)
      .required("tensionMusicLoop", &Self::_tensionMusicLoop)
      .field("introStingerLength", &Self::_introStingerLength)
      .field("noRewardSound", &Self::_noRewardSound);
}

void WheelShow::onEnabled() {
  _events.join<&WheelShow::onStartRequested>(_start, this);
  _events.join<&WheelShow::onDialogCompleted>(E_GameEvent::EGE_DialogSequenceComplete, this);
  _events.join<&WheelShow::onTrinketAccepted>(E_GameEvent::EGE_TrinketItemAccepted, this);
  _events.join<&WheelShow::onCurtainsClosed>(E_UIEvent::RunReviewCurtainsClosed, this);
}

void WheelShow::onDisabled() {
  _events.leave();
  setSkipping(false);
}

void WheelShow::onFrame(float time) {
  if (std::exchange(_hasNothingToSay, false)) onDialogCompleted();
  if (_isSpinning) spin();
  if (_wheel->isSpinComplete() && isDebugKeyPressed(engine::Key::W)) {
    _wheel->resetSpin();
    startSpin();
  }
  if (!_introStingerTimer) return;
  *_introStingerTimer += time;
  if (*_introStingerTimer >= _introStingerLength) playLoop();
}

// --- The host

void WheelShow::requestDialog(const std::string& moment, bool stayOut) {
  forgetMoment();
  _moment = moment;
  Profile::singleton()->setRunDialogFilter({_topic, moment});
  const DialogSequenceData* talk = DialogSequenceDatabase::getValidSequence(_talks);
  _hasNothingToSay = !talk;
  if (!talk) return;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DialogSequenceStartRequested,
      DialogSequenceStartRequestedData{.dialogSequence = talk, .speaker2StayOut = stayOut});
}

void WheelShow::forgetMoment() {
  if (!_moment.empty()) Profile::singleton()->removeRunDialogFilter(_topic);
  _moment.clear();
}

void WheelShow::openCurtain() { Transition::singleton()->exit(Transition::Opening::Drapes); }

void WheelShow::wrapItUp() {
  Transition::singleton()->enter(false);
  turnLights("TurnOff");
  forgetMoment();
}

void WheelShow::onCurtainsClosed() { ApplicationStateMachine::fireEvent(_end); }

// --- The wheel

void WheelShow::startSpin() {
  _isSpinning = true;
  playTension();
  turnLights("Pizzazz");
  setSkipping(true);
}

void WheelShow::spin() {
  if (!_wheel->isSpinComplete()) {
    _wheel->spinUpdate();
    if (Control::getActionStarted("DialogSkip") && _wheel->canSkip()) {
      _wheel->completeSpinImmediate();
    }
    if (!_wheel->canSkip()) _skipButtonGO->setActive(false);
  }
  if (!_wheel->isSpinComplete()) return;
  _isSpinning = false;
  turnLights("Settle");
  setSkipping(false);
  onWheelStopped(_wheel->getFinalPanelQuality());
}

void WheelShow::giveTrinket(const std::vector<const ItemDefinition*>& pool, bool stopsAtNew) {
  constexpr int draws = 50;
  const std::shared_ptr<StatefulRandom> random = Profile::singleton()->getRunReviewRewardRandom();
  const HeroState* hero = ObjectMan::getHeroState();
  for (int i = 0; i < draws; ++i) {
    _givenTrinket = pool[random->Range(0, static_cast<int>(pool.size()))];
    if (stopsAtNew && !(hero && hero->hasIdenticalTrinket(_givenTrinket))) break;
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{
          .item = std::make_shared<ItemInstance>(_givenTrinket, ItemInstance::BonusProperties(), 0),
          .source = E_LootReceivedSources::DialogueReward});
}

// --- The house

void WheelShow::setSkipping(bool isPossible) {
  if (_skipButtonGO) _skipButtonGO->setActive(isPossible);
  if (std::exchange(_canSkip, isPossible) == isPossible) return;
  if (isPossible) {
    Control::pushActionSet("ReviewWheelSkip");
  } else {
    Control::removeActionSet("ReviewWheelSkip");
  }
}

void WheelShow::turnLights(const char* trigger) { _stageLightsAnimator->setTrigger(trigger); }

void WheelShow::playStinger() {
  if (AudioMan* audio = AudioMan::singleton()) audio->playMusicClip(_introMusicStinger);
  _introStingerTimer = 0;
}

void WheelShow::playLoop() {
  _introStingerTimer.reset();
  if (AudioMan* audio = AudioMan::singleton()) audio->playMusicClip(_musicLoop);
}

void WheelShow::playTension() {
  _introStingerTimer.reset();
  if (AudioMan* audio = AudioMan::singleton()) audio->playMusicClip(_tensionMusicLoop);
}

void WheelShow::play(const engine::SoundClip* sound) {
  if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(sound);
}

}  // namespace N_game
