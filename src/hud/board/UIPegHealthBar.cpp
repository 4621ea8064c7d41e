#include "hud/board/UIPegHealthBar.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/system/Log.h"
#include "heroes/buffs/BuffMan.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

const engine::Registered<UIPegHealthBar> registered{"UIPegHealthBar"};

}  // namespace

void UIPegHealthBar::describe(engine::Describe<UIPegHealthBar>& type) {
  type.base<engine::Component>()
      .required("healthBar", &UIPegHealthBar::_healthBar)
      .field("animator", &UIPegHealthBar::_animator)
      .field("face", &UIPegHealthBar::_face)
      .field("gold", &UIPegHealthBar::_gold)
      .required("frame", &UIPegHealthBar::_frame);
}

void UIPegHealthBar::init(int pegIndex, float maxHealth, float currentHealth) {
  using Self = UIPegHealthBar;
  _pegIndex = pegIndex;
  _maxHealth = maxHealth;
  _currentHealth = currentHealth;
  _isDirty = true;
  if (maxHealth <= 0) {
    engine::log().error("The health bar of " + object().name() + " belongs to a peg without any.");
  }
  const PegState* peg = ObjectMan::getPeg(pegIndex);
  if (_gold && peg) _gold->setActive(peg->isMonster() && !peg->isDefeatRequiredToExit());
  _activeLockingBuffCount = 0;
  onRoundBeginning();
  _events.leave();
  _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&Self::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(E_GameEvent::EGE_BuffRemoved, this);
  _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
}

void UIPegHealthBar::onFrame(float) {
  if (_isHidden != GameParams::disableHealthBars()) {
    _isHidden = !_isHidden;
    _healthBar->setActive(!_isHidden);
    _frame->setActive(!_isHidden);
  }
  if (std::exchange(_isDirty, false)) show();
}

void UIPegHealthBar::show() {
  const float share = _maxHealth > 0 ? _currentHealth / _maxHealth : 0;
  _healthBar->setScale({share, 1, 1});
  if (_animator) _animator->setNumber("Health", share);  // so that an empty bar can leave
  if (_face) _face->setNumber("Health", share);
}

void UIPegHealthBar::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (!isMine(change.target.get())) return;
  _currentHealth = change.finalHealth;
  _isDirty = true;
  setTrigger("Hit");
}

void UIPegHealthBar::onBuffApplied(const BuffAppliedData& buff) {
  if (!isMine(buff.target.get())) return;
  const auto& locks = _buffTypesThatLockHealthbar;
  if (std::none_of(locks.begin(), locks.end(),
                   [&](auto type) { return buff.definition->hasType(type); })) {
    return;
  }
  if (_activeLockingBuffCount++ == 0) setTrigger("Locked");
}

void UIPegHealthBar::onBuffRemoved(const BuffRemovedData& buff) {
  if (!isMine(buff.target.get()) || _activeLockingBuffCount <= 0) return;
  _activeLockingBuffCount = countLocks();
  if (_activeLockingBuffCount > 0 || !_animator) return;
  _animator->resetTrigger("Locked");
  _animator->setTrigger("Unlocked");
}

// A saved board gets its buffs back after its pegs.
void UIPegHealthBar::onRoundBeginning() {
  _activeLockingBuffCount += countLocks();
  if (_activeLockingBuffCount > 0) setTrigger("Locked");
}

bool UIPegHealthBar::isMine(const BoardActor* actor) const {
  return actor && actor->peg() && actor->peg()->index() == _pegIndex;
}

int UIPegHealthBar::countLocks() const {
  const PegState* peg = ObjectMan::getPeg(_pegIndex);
  if (!peg) return 0;
  const auto& locks = _buffTypesThatLockHealthbar;
  return static_cast<int>(std::count_if(locks.begin(), locks.end(), [&](auto type) {
    return BuffMan::hasBuffApplied(peg->boardActor(), type);
  }));
}

void UIPegHealthBar::setTrigger(const char* trigger) {
  if (_animator) _animator->setTrigger(trigger);
}

}  // namespace N_game
