#include "board/BoardActor.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventCoordinator.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/Damage.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

using N_extensions::ListEx;

static const engine::Registered<BoardActor> registered{"BoardActor"};

void BoardActor::describe(engine::Describe<BoardActor>& type) {
  using Self = BoardActor;
  type.base<engine::Component>()
      .field("collisionCooldown", &Self::_collisionCooldown)
      .field("needsSpecialSimVisTracking", &Self::_needsSpecialSimVisTracking)
      .field("tag", &Self::_tag)
      .field("bloomType", &Self::_bloomType)
      .field("startingTriggers", &Self::_startingTriggers);
}

void BoardActor::onCreated() {
  if (auto* coordinator = BoardCollisionCoordinator::singleton()) {
    _collisionId = coordinator->claimCollisionId();
  }
  for (auto* physics : object().getAllInChildren<EnginePhysicsObject>()) {
    const bool isOfAnotherActor = getBoardActorFromChildSceneObject(physics->object()) != this;
    if (!isOfAnotherActor) takePhysicsObject(*physics);
  }
  if (_startingTriggers.isValid()) addTriggerBlock(_startingTriggers, 0);
}

void BoardActor::onDestroyed() {
  leavePhysicsObject(_physics.get());
  for (const auto& physics : _secondaryPhysicsObjects) leavePhysicsObject(physics.get());
  if (auto* coordinator = BoardCollisionCoordinator::singleton()) coordinator->forget(*this);
  for (const TriggerBlock& block : _triggerBlocks) leaveEvents(block);
}

// --- Who it is

void BoardActor::setHero(HeroState* hero) { _hero = hero; }
void BoardActor::setPeg(PegState* peg) { _peg = peg; }

IStatCollection* BoardActor::statCollection() const {
  if (_hero) return _hero.get();
  return _peg.get();
}

IDamageable* BoardActor::damageable() const {
  if (_hero) return _hero.get();
  return _peg && _peg->isDamageable() ? _peg.get() : nullptr;
}

AbilityCaster* BoardActor::abilityCaster() const {
  if (_hero) return _hero->abilityCaster();
  return _peg ? _peg->abilityCaster() : nullptr;
}

int BoardActor::level() const {
  if (_hero) return _hero->level();
  if (_peg) return _peg->level();
  const ContextEntry* entry = findContextEntry(ContextNamespace::KEY_LEVEL);
  return entry ? entry->getIntValue() : 0;
}

float BoardActor::health() const {
  if (_hero) return _hero->health();
  return _peg ? _peg->health() : 0;
}
float BoardActor::maxHealth() const {
  if (_hero) return _hero->maxHealth();
  return _peg ? _peg->maxHealth() : 0;
}
bool BoardActor::hasHealth() const { return std::abs(health()) > 0.1f; }
float BoardActor::mana() const { return _hero ? _hero->mana() : 0; }
float BoardActor::maxMana() const { return _hero ? _hero->maxMana() : 0; }

bool BoardActor::isValidLifestealTarget() const {
  return (_hero || (_peg && _peg->isMonster())) && health() > 0;
}
bool BoardActor::canBeEvaded() const { return _hero || isValidLifestealTarget(); }
bool BoardActor::isInterruptedByDamage() const {
  return _peg && _peg->definition()->isInterruptedByDamage;
}
bool BoardActor::isInterruptedByHealthModificationPassThrough() const {
  return _peg && _peg->definition()->isInterruptedByHealthModificationPassThrough;
}
bool BoardActor::canCollide() const { return _hero || !damageable() || health() > 0; }

// --- What it remembers

const ContextEntry* BoardActor::findContextEntry(const ContextKey& id) const {
  for (const ContextEntry& entry : *_contextEntries) {
    if (entry.id() == id) return &entry;
  }
  return nullptr;
}

void BoardActor::setContextEntry(ContextEntry entry) {
  std::vector<ContextEntry>& entries = changeContextEntries();
  std::erase_if(entries, [&](const ContextEntry& old) { return old.id() == entry.id(); });
  entries.push_back(std::move(entry));
}

void BoardActor::removeContextEntry(const ContextKey& id) {
  if (!findContextEntry(id)) return;
  std::erase_if(changeContextEntries(), [&](const ContextEntry& old) { return old.id() == id; });
}

// Copies the list while a context shares it: an event goes on with the entries that it began with.
std::vector<ContextEntry>& BoardActor::changeContextEntries() {
  if (_contextEntries.use_count() > 1) {
    _contextEntries = std::make_shared<std::vector<ContextEntry>>(*_contextEntries);
  }
  return *_contextEntries;
}

bool BoardActor::applyContextEntries(BoardEventContext& context) const {
  if (_contextEntries->empty()) return false;
  context.pushContextEntrySet(_contextEntries);
  return true;
}

// --- What it does

void BoardActor::addTriggerBlock(TriggerBlock block, int level) {
  block.level = level;
  addTriggerBlock(std::move(block));
}

void BoardActor::addTriggerBlock(TriggerBlock block) {
  if (_isProcessingTriggers) return _pendingTriggerBlockAdditions.push_back(std::move(block));
  _triggerBlocks.push_back(std::move(block));
  auto* events = BoardEventCoordinator::singleton();
  if (!events) return;
  for (const Trigger& trigger : _triggerBlocks.back().triggers) {
    events->addActorEvent(trigger.boardEvent, *this);
  }
}

// Each call removes one block, also when several are equal.
void BoardActor::removeTriggerBlock(const std::string& id, int level) {
  auto& pending = _pendingTriggerBlockDeletions;
  for (std::size_t i = 0; i < _triggerBlocks.size(); ++i) {
    if (_triggerBlocks[i].id != id || _triggerBlocks[i].level != level) continue;
    if (ListEx::Contains(pending, i)) continue;
    if (!_isProcessingTriggers) return removeTriggerBlockAtIndex(i);
    return pending.push_back(i);
  }
}

void BoardActor::leaveEvents(const TriggerBlock& block) {
  auto* events = BoardEventCoordinator::singleton();
  if (!events) return;
  for (const Trigger& trigger : block.triggers) events->removeActorEvent(trigger.boardEvent, *this);
}

void BoardActor::removeTriggerBlockAtIndex(std::size_t index) {
  leaveEvents(_triggerBlocks[index]);
  _triggerBlocks.erase(_triggerBlocks.begin() + static_cast<std::ptrdiff_t>(index));
}

void BoardActor::applyPendingTriggerBlocks() {
  if (_pendingTriggerBlockDeletions.empty() && _pendingTriggerBlockAdditions.empty()) return;
  std::vector<std::size_t> deletions = std::exchange(_pendingTriggerBlockDeletions, {});
  std::sort(deletions.rbegin(), deletions.rend());
  for (std::size_t index : deletions) removeTriggerBlockAtIndex(index);
  for (TriggerBlock& block : std::exchange(_pendingTriggerBlockAdditions, {})) {
    addTriggerBlock(std::move(block));
  }
}

const Action* BoardActor::findTriggerAction(E_BoardEvent boardEvent,
                                            const std::type_info& type) const {
  for (const TriggerBlock& block : _triggerBlocks) {
    for (const Trigger& trigger : block.triggers) {
      if (trigger.boardEvent != boardEvent) continue;
      for (const Action* action : trigger.actions) {
        if (action && typeid(*action) == type) return action;
      }
    }
  }
  return nullptr;
}

// The time in which an actor answers one event. Its entries lie on the context; its blocks stay as
// they are until the end, which also comes when an action throws.
class BoardActor::Turn {
 public:
  Turn(BoardActor& actor, E_BoardEvent boardEvent, BoardEventContext& context)
      : boardEvent(boardEvent), context(context), _actor(actor) {
    _turn = this;
    if (_failure.event != E_BoardEvent::INVALID) _failure = {};
    _actor._isProcessingTriggers = true;
    _areEntriesApplied = _actor.applyContextEntries(context);
  }
  ~Turn() {
    _turn = nullptr;
    _actor._isProcessingTriggers = false;
    if (isActorThere()) _actor.applyPendingTriggerBlocks();
    if (_areEntriesApplied) context.popContextEntrySet();
  }

  void refreshEntries() {
    if (_areEntriesApplied) context.popContextEntrySet();
    _areEntriesApplied = _actor.applyContextEntries(context);
  }
  bool isActorThere() const { return _actor.lifeKey().isAlive(); }
  BoardEventProcessing describe() const {
    return {.event = boardEvent,
            .actor = _actor.object().name(),
            .condition = condition ? condition->name() : "",
            .action = action ? action->name() : "",
            .context = context.ToString()};
  }

  const E_BoardEvent boardEvent;
  BoardEventContext& context;
  const Condition* condition = nullptr;  // being asked
  const Action* action = nullptr;        // being played

 private:
  BoardActor& _actor;
  bool _areEntriesApplied;
};

void BoardActor::activateTrigger(E_BoardEvent boardEvent, BoardEventContext& context) {
  Turn turn(*this, boardEvent, context);
  try {
    for (const TriggerBlock& block : _triggerBlocks) {
      if (turn.isActorThere()) playBlock(block, turn);
    }
  } catch (...) {
    _failure = turn.describe();  // it is reported when the turn is over
    throw;
  }
}

bool BoardActor::mightAnswer(E_BoardEvent boardEvent, const BoardEventContext& context) const {
  for (const TriggerBlock& block : _triggerBlocks) {
    for (const Trigger& trigger : block.triggers) {
      if (trigger.boardEvent != boardEvent || !trigger.condition) continue;
      const ContextKey* key = trigger.condition->onlyFor();
      if (!key || context.getActor(*key) == this || findContextEntry(*key)) return true;
    }
  }
  return false;
}

BoardEventProcessing BoardActor::describeProcessing() {
  return _turn ? _turn->describe() : _failure;
}

void BoardActor::playBlock(const TriggerBlock& block, Turn& turn) {
  turn.context.set(ContextNamespace::KEY_LEVEL, block.level);
  for (const Trigger& trigger : block.triggers) {
    if (trigger.boardEvent != turn.boardEvent || !trigger.condition) continue;
    turn.condition = trigger.condition;
    const bool holds = trigger.condition->evaluate(turn.context);
    turn.condition = nullptr;
    if (!holds) continue;
    for (const Action* action : trigger.actions) {
      turn.action = action;
      if (action) action->trigger(turn.context);
      if (!turn.isActorThere()) return;
    }
    turn.action = nullptr;
    if (trigger.shouldBeExclusiveWithinBlock) return;
    if (trigger.refreshEventContextOnTrigger) turn.refreshEntries();
  }
}

// --- Immunities

void BoardActor::addImmunity(BuffDefinition::E_Type type) {
  ++_immunityCounts[type];
  BuffMan::handleImmunityApplied(*this, type);
}

void BoardActor::removeImmunity(BuffDefinition::E_Type type) {
  const auto known = _immunityCounts.find(type);
  if (known != _immunityCounts.end() && known->second > 0) --known->second;
}

bool BoardActor::hasImmunity(BuffDefinition::E_Type type) const {
  const auto known = _immunityCounts.find(type);
  return known != _immunityCounts.end() && known->second > 0;
}

// --- Health and mana

struct BoardActor::Reached {
  const BoardActor* actor;
  const Reached* before;

  bool includes(const BoardActor* sought) const {
    return actor == sought || (before && before->includes(sought));
  }
};

void BoardActor::modifyHealth(const DamageInfo& change) { changeHealth(change, nullptr); }

void BoardActor::modifyOwnHealth(E_HealthModificationReason reason, float healthDelta) {
  modifyHealth({.reason = reason,
                .amount = healthDelta,
                .instigator = this,
                .source = this,
                .target = this});
}

// Rules and thorns count again for everyone that the change is handed on to. Links may form a
// ring: the last one reached takes the change.
void BoardActor::changeHealth(DamageInfo change, const Reached* before) {
  change.amount = Damage::changeFor(change.target.get(), change.amount);
  if (change.amount == 0) return;
  const Reached reached{this, before};
  BoardActor* next = _healthModificationPassthroughTarget.get();
  if (!next || reached.includes(next)) return takeChange(change);

  const float healthBefore = next->health();
  change.source = this;
  change.target = next;
  change.damagedSceneObject = nullptr;
  next->changeHealth(change, &reached);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorHealthModificationPassedThrough,
      ActorHealthModifiedData::Create(change, healthBefore, next->health(), next->maxHealth()));
}

void BoardActor::takeChange(const DamageInfo& change) {
  const BoardActor* target = change.target.get();
  if (!target) return;
  if (target->_hero) {
    target->_hero->modifyHealth(change);
  } else if (target->_peg) {
    target->_peg->modifyHealth(change, false);
  }
}

void BoardActor::modifyMana(ManaInfo change) {
  std::vector<BoardActor*> reached = {this};
  BoardActor* next = _manaModificationPassthroughTarget.get();
  while (next && !ListEx::Contains(reached, next)) {
    reached.push_back(next);
    change.target = next;
    next = next->_manaModificationPassthroughTarget.get();
  }
  if (change.target && change.target->_hero) change.target->_hero->modifyMana(change);
}

}  // namespace N_game
