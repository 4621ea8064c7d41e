#include "board/callouts/CalloutSpawningHelper.h"

#include "app/events/E_GameEvent.h"
#include "app/texts/DKStringTable.h"
#include "board/callouts/Callout.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<CalloutSpawningHelper> registered{"CalloutSpawningHelper"};

}  // namespace

void CalloutSpawningHelper::describe(engine::Describe<CalloutSpawningHelper>& type) {
  using Self = CalloutSpawningHelper;
  type.base<engine::Component>()
      .required("calloutGO", &Self::_calloutGO)
      .required("messages", &Self::_messages)
      .field("delayBetweenCallouts", &Self::_delayBetweenCallouts)
      .field("initialDelay", &Self::_initialDelay)
      .field("shouldSpawnOnePerRoundStart", &Self::_shouldSpawnOnePerRoundStart)
      .field("loopCallouts", &Self::_loopCallouts)
      .field("waitUntilExitsPresented", &Self::_waitUntilExitsPresented)
      .field("audioClip", &Self::_audioClip);
}

void CalloutSpawningHelper::onEnabled() {
  _delayTimer = 0;
  _events.join<&CalloutSpawningHelper::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&CalloutSpawningHelper::onExitsRevealed>(E_GameEvent::EGE_ExitsRevealed, this);
}

void CalloutSpawningHelper::onRoundBeginning() {
  if (_shouldSpawnOnePerRoundStart) spawnNextCallout();
}

void CalloutSpawningHelper::onFrame(float time) {
  if (_shouldSpawnOnePerRoundStart || _waitUntilExitsPresented) return;
  _delayTimer -= time;
  _initialDelay -= time;
  if (_delayTimer >= 0 || _initialDelay >= 0) return;
  spawnNextCallout();
  _delayTimer = _delayBetweenCallouts;
}

void CalloutSpawningHelper::spawnNextCallout() {
  if (_index >= _messages.size()) return;
  const std::string text = sceneText(_messages[_index]);
  engine::SceneObject& shown =
      engine::current().instantiate(*_calloutGO, object().worldPosition(), engine::noRotation);
  if (auto* renderer = shown.getInChildren<engine::TextRenderer>()) renderer->setText(text);
  if (auto* callout = shown.get<Callout>()) callout->play();
  if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(_audioClip, 1.1f, 1.3f);
  if (++_index == _messages.size() && _loopCallouts) _index = 0;
}

}  // namespace N_game
