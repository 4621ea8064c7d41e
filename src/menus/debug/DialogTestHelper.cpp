#include "menus/debug/DialogTestHelper.h"

#include "app/events/GameEventDispatcher.h"
#include "board/ObjectMan.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/challenges/ChallengeMan.h"
#include "run/dialogs/DialogEvents.h"

namespace N_game {
namespace {

const engine::Registered<DialogTestHelper> registered{"DialogTestHelper"};

constexpr float timeToReadChallenge = 4;  // seconds

}  // namespace

void DialogTestHelper::describe(engine::Describe<DialogTestHelper>& type) {
  type.base<engine::Component>().required("selectedDialogID", &DialogTestHelper::_selectedDialogID);
}

void DialogTestHelper::initializeDialogDB() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero) return;
  if (_validDialogs.empty()) {
    _validDialogs = DialogSequenceDatabase::getRelevantDialogs(hero->getType());
    _indexInDialogList = 0;
    showSelected();
  }
  if (!std::exchange(_alreadyRegisteredForEvents, true)) {
    using Self = DialogTestHelper;
    _events.join<&Self::onDialogComplete>(E_GameEvent::EGE_DialogSequenceComplete, this);
    _events.join<&Self::tryGiveChallenge>(E_GameEvent::EGE_TrinketItemAccepted, this);
  }
  _menuOpen = !_menuOpen;
}

void DialogTestHelper::onFrame(float) {
  if (!_menuOpen) return;
  const engine::InputSource& input = engine::services().input;
  if (input.wasPressed(engine::Key::A)) cycleDialog(-1);
  if (input.wasPressed(engine::Key::D)) cycleDialog(1);
  if (input.wasPressed(engine::Key::Space)) triggerDialog();
}

void DialogTestHelper::cycleDialog(int direction) {
  const int count = static_cast<int>(_validDialogs.size());
  if (count == 0) return;
  _indexInDialogList = (_indexInDialogList + direction + count) % count;
  showSelected();
}

void DialogTestHelper::showSelected() const {
  if (!_validDialogs.empty()) _selectedDialogID->setText(selected().Id);
}

void DialogTestHelper::triggerDialog() {
  if (_validDialogs.empty()) return;
  _alreadyGaveTrinket = _alreadyGaveChallenge = false;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStartRequested,
                                 DialogSequenceStartRequestedData{.dialogSequence = &selected()});
}

// The challenge comes when the trinket has been taken.
void DialogTestHelper::onDialogComplete() {
  const ItemDefinition* reward = selected().itemReward;
  if (!reward || std::exchange(_alreadyGaveTrinket, true)) return tryGiveChallenge();
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{.item = std::make_shared<ItemInstance>(reward, Owned::BonusProperties(), 0),
                       .source = E_LootReceivedSources::DialogueReward});
}

void DialogTestHelper::tryGiveChallenge() {
  const Challenge* challenge = selected().challenge;
  if (!challenge || std::exchange(_alreadyGaveChallenge, true)) return;
  ChallengeMan& challenges = *ChallengeMan::singleton();
  if (challenges.hasMaxChallengeCount()) challenges.reset();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ReceiveChallengeRequested,
                                 ReceiveChallengeRequestedData{challenge});
  callLater(timeToReadChallenge,
            engine::Delegate<>::to<&DialogTestHelper::requestChallengeExit>(this));
}

void DialogTestHelper::requestChallengeExit() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DEBUG_ChallengeExitRequested);
}

}  // namespace N_game
