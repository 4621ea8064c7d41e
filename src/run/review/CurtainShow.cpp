#include "run/review/CurtainShow.h"

#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "engine/sound/SoundClip.h"
#include "menus/front/Transition.h"
#include "presentation/sound/AudioMan.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"

namespace N_game {

void CurtainShow::describe(engine::Describe<CurtainShow>& type) {
  type.base<engine::Component>()
      .required("menu", &CurtainShow::_menu)
      .required("music", &CurtainShow::_music)
      .method("wrapItUp", &CurtainShow::wrapItUp);
}

void CurtainShow::onEnabled() {
  _events.join<&CurtainShow::onStartRequested>(_start, this);
  _events.join<&CurtainShow::onCurtainsOpen>(E_UIEvent::RunReviewCurtainsOpen, this);
  _events.join<&CurtainShow::onCurtainsClosed>(E_UIEvent::RunReviewCurtainsClosed, this);
  _events.join<&CurtainShow::sayNext>(E_GameEvent::EGE_DialogSequenceComplete, this);
}

void CurtainShow::onStartRequested(const EventArgs& args) {
  Control::setActionSet("Menu");
  AudioMan::singleton()->playMusicClip(_music);
  prepare(args);
  say(greetings());
}

void CurtainShow::wrapItUp() {
  _isOver = true;
  _menu->closeMenu();
  conclude();
  say({farewell()});
}

void CurtainShow::say(std::vector<std::string> moments) {
  _moments.assign(moments.rbegin(), moments.rend());
  _isTalking = true;
  sayNext();
}

// A moment that nobody has a word for is passed over: the show waits for the end of a dialog only
// where one has begun.
void CurtainShow::sayNext() {
  if (!_isTalking) return;
  Profile& profile = *Profile::singleton();
  while (!_moments.empty()) {
    profile.setRunDialogFilter({_topic, _moments.back()});
    _moments.pop_back();
    const DialogSequenceData* talk = DialogSequenceDatabase::getValidSequence(_talks);
    if (!talk) continue;
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_DialogSequenceStartRequested,
        DialogSequenceStartRequestedData{.dialogSequence = talk,
                                         .speaker2StayOut = !_moments.empty()});
    return;
  }
  _isTalking = false;
  profile.removeRunDialogFilter(_topic);
  goOn();
}

void CurtainShow::goOn() {
  if (_isOver) {
    Transition::singleton()->enter(false);
  } else {
    Transition::singleton()->exit(Transition::Opening::Drapes);
  }
}

void CurtainShow::onCurtainsClosed() {
  if (_isOver) ApplicationStateMachine::fireEvent(_end);
}

}  // namespace N_game
