#include "monsters/bosses/CycloptopusEyeTaskmaster.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"
#include "monsters/bosses/EyeEntries.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<CycloptopusEyeTaskmaster> registered{"CycloptopusEyeTaskmaster"};

const ContextKey KEY_ISVULNERABLE{"IS_VULNERABLE"};
const ContextKey KEY_ONCOOLDOWN{"ON_COOLDOWN"};

}  // namespace

void CycloptopusEyeTaskmaster::describe(engine::Describe<CycloptopusEyeTaskmaster>& type) {
  using Self = CycloptopusEyeTaskmaster;
  type.base<engine::Component>()
      .field("eyeCount", &Self::_eyeCount)
      .field("openEyesPerRound", &Self::_openEyesPerRound)
      .required("cycloptopusDefinition", &Self::_cycloptopusDefinition)
      .required("eyeDefinitions", &Self::_eyeDefinitions)
      .required("enterVulnerableActions", &Self::_enterVulnerableActions);
}

void CycloptopusEyeTaskmaster::onEnabled() {
  _eyeActors.clear();
  _registeredIndices.clear();
  _eyeActors.reserve(_eyeCount);
  _registeredIndices.reserve(_eyeCount);
  using Event = E_GameEvent;
  using Self = CycloptopusEyeTaskmaster;
  _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
  _events.join<&Self::onRoundIntroBeginning>(Event::EGE_RoundIntroBeginning, this);
  _events.join<&Self::onFinishedLoadingBoard>(Event::EGE_FinishedLoadingActiveBoard, this);
  _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
  _events.join<&Self::onLoadSaveGameComplete>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
}

void CycloptopusEyeTaskmaster::onPegCreated(const PegCreatedData& creation) {
  PegState* peg = ObjectMan::getPeg(creation.pegIndex);
  if (!peg) return;
  if (peg->definition() == _cycloptopusDefinition) _cycloptopusActor = peg->boardActor();
  if (!N_extensions::ListEx::Contains(_eyeDefinitions, peg->definition())) return;
  _eyeActors.emplace_back(peg->boardActor());
  _registeredIndices.push_back({.value = peg->index(), .weight = 1});
}

void CycloptopusEyeTaskmaster::onActorHealthModified(const ActorHealthModifiedData& change) {
  const auto isTarget = [&](const auto& eye) { return eye && eye == change.target; };
  const auto isShut = [](const auto& eye) { return !eye || EyeEntries::isShut(*eye); };
  if (_isVulnerableRound || !_cycloptopusActor ||
      std::none_of(_eyeActors.begin(), _eyeActors.end(), isTarget) ||
      !std::all_of(_eyeActors.begin(), _eyeActors.end(), isShut)) {
    return;
  }
  _isVulnerableRound = _haveAllEyesClosed = true;
  _cycloptopusActor->setBoolContextEntry(KEY_ISVULNERABLE, true);
  BoardEventContext context;
  context.set(ContextNamespace::KEY_SELF, _cycloptopusActor);
  context.set(ContextNamespace::KEY_LEVEL, _cycloptopusActor->level());
  for (const Action* action : _enterVulnerableActions) action->trigger(context);
}

// All eyes stay shut for one more round after the one in which its body could be hurt.
void CycloptopusEyeTaskmaster::onRoundIntroBeginning() {
  if (!_cycloptopusActor) return;
  if (std::exchange(_isVulnerableRound, false)) {
    _cycloptopusActor->setBoolContextEntry(KEY_ISVULNERABLE, false);
  } else if (std::exchange(_haveAllEyesClosed, false)) {
    wakeEyes();
  }
}

void CycloptopusEyeTaskmaster::wakeEyes() {
  if (!_pegIndices) {
    _pegIndices.emplace(_registeredIndices, Profile::singleton()->getRoomDerivedRandom());
  }
  _pegIndices->reset();
  for (int i = 0; i < _openEyesPerRound; ++i) {
    PegState* eye = ObjectMan::getPeg(_pegIndices->getNext());
    if (eye) eye->boardActor()->setBoolContextEntry(EyeEntries::WAKE_UP, true);
  }
}

void CycloptopusEyeTaskmaster::onFinishedLoadingBoard() {
  if (_cycloptopusActor) _cycloptopusActor->setBoolContextEntry(KEY_ONCOOLDOWN, false);
}

// Boards are saved between rounds. If all eyes are shut then, the round to come is the one in which
// they stay so.
void CycloptopusEyeTaskmaster::onLoadSaveGameComplete() {
  const auto isOpen = [](const auto& eye) { return eye && !EyeEntries::staysShut(*eye); };
  if (!_cycloptopusActor || std::any_of(_eyeActors.begin(), _eyeActors.end(), isOpen)) return;
  _cycloptopusActor->setBoolContextEntry(KEY_ISVULNERABLE, false);
  BoardEventContext context;
  context.set(ContextNamespace::KEY_SELF, _cycloptopusActor);
  if (!_enterVulnerableActions.empty()) _enterVulnerableActions.front()->trigger(context);
  _haveAllEyesClosed = true;
}

void CycloptopusEyeTaskmaster::onPegDefeated(const PegDefeatedData& defeat) {
  if (defeat.definitionId == _cycloptopusDefinition->uiDefinitionId()) setEnabled(false);
}

}  // namespace N_game
