#include "hud/hero/UIHeroResourceBar.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/stats/StatEvents.h"

namespace N_game {
namespace {

using Bar = UIHeroResourceBar::E_Type;
using Buff = BuffDefinition::E_Type;

const engine::Registered<UIHeroResourceBar> registered{"UIHeroResourceBar"};

// While the hero has one of these, the bar keeps what it has.
const std::vector<Buff>& locksOf(Bar type) {
  static const std::vector<Buff> health{Buff::Invulnerable, Buff::Petrified},
      mana{Buff::Webbed, Buff::Sleep, Buff::Petrified}, none;
  return type == Bar::ET_Health ? health : type == Bar::ET_Mana ? mana : none;
}

}  // namespace

void UIHeroResourceBar::describe(engine::Describe<UIHeroResourceBar>& type) {
  using Self = UIHeroResourceBar;
  type.base<engine::Component>()
      .required("type", &Self::_type)
      .required("backFill", &Self::_backFill)
      .required("fill", &Self::_fill)
      .required("animator", &Self::_animator);
}

void UIHeroResourceBar::onStart() {
  using Self = UIHeroResourceBar;
  using Event = E_GameEvent;
  if (_type == E_Type::ET_Health) {
    _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
  } else if (_type == E_Type::ET_Mana) {
    _events.join<&Self::onManaModified>(Event::EGE_ActorManaModified, this);
  } else {
    _events.join<&Self::onXPModified>(Event::EGE_HeroXpModified, this);
  }
  _events.join<&Self::onActorStatModified>(Event::EGE_ActorStatModified, this);
  _events.join<&Self::updateBackFill>(Event::EGE_RoundBeginning, this);
  _events.join<&Self::readHero>(Event::EGE_HeroLevelModified, this);
  _events.join<&Self::readHero>(Event::EGE_HeroCreated, this);
  _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
  _activeLockingBuffCount = countLocks();
  if (_activeLockingBuffCount > 0) _animator->setTrigger("Locked");
}

void UIHeroResourceBar::readHero() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero) return;
  switch (_type) {
    case E_Type::ET_Health:
      _currentValue = hero->health();
      _maxValue = hero->maxHealth();
      break;
    case E_Type::ET_Mana:
      _currentValue = hero->mana();
      _maxValue = hero->maxMana();
      break;
    case E_Type::ET_XP:
      _currentValue = static_cast<float>(hero->xpTowardNextLevel());
      _maxValue = static_cast<float>(hero->requiredXpForNextLevel());
  }
  updateFill();
  updateBackFill();
}

// --- What it shows

void UIHeroResourceBar::onFrame(float) {
  updateFill();
  if (_type == E_Type::ET_XP) updateBackFill();
}

void UIHeroResourceBar::updateFill() {
  const engine::Vec3 scale = _fill->scale();
  const float part = _maxValue > 0 ? _currentValue / _maxValue : 0;
  _fill->setScale({std::clamp(part, 0.0f, 1.0f), scale.y, scale.z});
}

void UIHeroResourceBar::updateBackFill() { _backFill->setScale(_fill->scale()); }

void UIHeroResourceBar::onActorStatModified(const ActorStatModifiedData& change) {
  if (!change.target || !change.target->hero()) return;
  const bool isHealth = _type == E_Type::ET_Health && change.type == Stat::E_Type::MaxHealth;
  const bool isMana = _type == E_Type::ET_Mana && change.type == Stat::E_Type::MaxMana;
  if (isHealth || isMana) _maxValue = change.newValue;
}

void UIHeroResourceBar::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (change.target && change.target->hero()) _currentValue = change.finalHealth;
}

void UIHeroResourceBar::onManaModified(const ActorManaModifiedData& change) {
  if (change.target && change.target->hero()) _currentValue = change.finalMana;
}

void UIHeroResourceBar::onXPModified(const HeroXpModifiedData& change) {
  _currentValue = static_cast<float>(change.xpTowardNextLevel);
}

// --- Locked

int UIHeroResourceBar::countLocks() const {
  int count = 0;
  for (const Buff type : locksOf(_type)) {
    count += BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), type);
  }
  return count;
}

void UIHeroResourceBar::onBuffApplied(const BuffAppliedData& buff) {
  if (!buff.target || !buff.target->hero()) return;
  const std::vector<Buff>& locks = locksOf(_type);
  const bool isLock = std::any_of(locks.begin(), locks.end(),
                                  [&](Buff type) { return buff.definition->hasType(type); });
  if (isLock && _activeLockingBuffCount++ == 0) _animator->setTrigger("Locked");
}

void UIHeroResourceBar::onBuffRemoved(const BuffRemovedData& buff) {
  if (!buff.target || !buff.target->hero() || _activeLockingBuffCount == 0) return;
  _activeLockingBuffCount = countLocks();
  if (_activeLockingBuffCount == 0) _animator->setTrigger("Unlocked");
}

}  // namespace N_game
