#include "heroes/dryad/EntangleAbilityHelper.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "heroes/DamageInfo.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/Aiming.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;
using Keys = ContextNamespace;
using N_extensions::ListEx;

const engine::Registered<EntangleAbilityHelper> registered{"EntangleAbilityHelper"};

constexpr float firstPickCounts = 999;  // seconds, longer than anybody waits between two picks
constexpr float vineLength = 10;        // units, as it is drawn

bool isMeant(const Condition* condition, const PegState& peg) {
  if (!condition) return false;
  BoardEventContext context;
  context.set(Keys::KEY_TARGET, engine::Ref<BoardActor>(peg.boardActor()));
  return condition->evaluate(context);
}

bool hasHero(const BuffDefinition* buff) {
  return buff && BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), buff, "");
}

}  // namespace

void EntangleAbilityHelper::describe(engine::Describe<EntangleAbilityHelper>& type) {
  using Self = EntangleAbilityHelper;
  type.base<engine::Component>()
      .required("maxTargetingAngle", &Self::_maxTargetingAngle)
      .required("maxKBMTargetingRadius", &Self::_maxKBMTargetingRadius)
      .required("targetingRadius", &Self::_targetingRadius)
      .required("connectionRadius", &Self::_connectionRadius)
      .required("maxConnections", &Self::_maxConnections)
      .required("testTimeBetweenConnections", &Self::_testTimeBetweenConnections)
      .required("delayForTargetingUpdateTime", &Self::_delayForTargetingUpdateTime)
      .required("targetPegCondition", &Self::_targetPegCondition)
      .required("aoeSpawnActorAction", &Self::_aoeSpawnActorAction)
      .required("slowMoRemoveAction", &Self::_slowMoRemoveAction)
      .field("zoomRemoveAction", &Self::_zoomRemoveAction)
      .required("vinePrefab", &Self::_vinePrefab)
      .field("bonusMaxChainBuff", &Self::_bonusMaxChainBuff)
      .field("bonusMaxChainBuffTrinket", &Self::_bonusMaxChainBuffTrinket)
      .field("skullTargetsBuff", &Self::_skullTargetsBuff)
      .field("targetPegConditionSkulls", &Self::_targetPegConditionSkulls)
      .check<&Self::check>();
}

void EntangleAbilityHelper::check(const engine::Value& where) const {
  if (_testTimeBetweenConnections <= 0) {
    where.fail("testTimeBetweenConnections must be above 0");
  }
}

void EntangleAbilityHelper::onCreated() {
  using Self = EntangleAbilityHelper;
  using enum E_GameEvent;
  _events.join<&Self::onBoardStart>(EGE_BoardStart, this);
  _events.join<&Self::onBoardStart>(EGE_LoadSaveGameIntoBoardComplete, this);
  _events.join<&Self::onActorSpawned>(EGE_ActorSpawned, this);
  _events.join<&Self::onActorRemoved>(EGE_ActorRemoved, this);
  _events.join<&Self::onActorHealthModified>(EGE_ActorHealthModified, this);
  _events.join<&Self::onTryEntangleStart>(EGE_TryEntangleStart, this);
  _events.join<&Self::onAbilitySlotted>(EGE_AbilitySlotted, this);
  _events.join<&Self::onPegInitialized>(EGE_PegInitialized, this);
}

// --- The pots of the board

bool EntangleAbilityHelper::isPot(const PegState& peg) const {
  return isMeant(_targetPegCondition, peg);
}
bool EntangleAbilityHelper::hasSkullTargets() const { return hasHero(_skullTargetsBuff); }
bool EntangleAbilityHelper::isSkull(const PegState& peg) const {
  return hasSkullTargets() && isMeant(_targetPegConditionSkulls, peg);
}

void EntangleAbilityHelper::add(PegState* peg) {
  if (peg) ListEx::AddUnique(_goldPots, engine::Ref<PegState>(peg));
}

void EntangleAbilityHelper::onBoardStart() {
  std::erase_if(_goldPots, [](const auto& pot) { return !pot; });
  for (PegState* peg : ObjectMan::getPegs()) {
    if (isPot(*peg) || isSkull(*peg)) add(peg);
  }
}

void EntangleAbilityHelper::onActorSpawned(const ActorSpawnedData& spawn) {
  PegState* peg = spawn.actor ? spawn.actor->peg() : nullptr;
  if (peg && (isPot(*peg) || isSkull(*peg))) add(peg);
}

void EntangleAbilityHelper::onPegInitialized(const PegInitializedData& data) {
  PegState* peg = data.actor ? data.actor->peg() : nullptr;
  if (peg && isSkull(*peg)) add(peg);
}

void EntangleAbilityHelper::onActorRemoved(const ActorRemovedData& removal) {
  const PegState* peg = removal.actor ? removal.actor->peg() : nullptr;
  if (peg) std::erase(_goldPots, peg);
}

// A pot is of no more use once it is cracked; other targets only when they fall.
void EntangleAbilityHelper::onActorHealthModified(const ActorHealthModifiedData& change) {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  if (!peg || !ListEx::Contains(_goldPots, peg)) return;
  if (isPot(*peg) || peg->health() <= 0) std::erase(_goldPots, peg);
}

void EntangleAbilityHelper::onAbilitySlotted() {
  for (PegState* peg : ObjectMan::getPegs()) {
    if (!isMeant(_targetPegConditionSkulls, *peg)) continue;
    if (hasSkullTargets()) {
      add(peg);
    } else {
      std::erase(_goldPots, peg);
    }
  }
}

// --- Aiming

EntangleAbilityHelper::EntangleSequenceInfo* EntangleAbilityHelper::aimedSequence() {
  return _aimedSequenceIndex < 0 ? nullptr : &_sequences[_aimedSequenceIndex];
}

bool EntangleAbilityHelper::hasValidPotTarget() const {
  return _aimedSequenceIndex >= 0 && _sequences[_aimedSequenceIndex].potToBreakDelayedUpdate;
}

void EntangleAbilityHelper::refreshAngles() {
  _goldPotsOrderedByAngle = Aiming::byAngle(_goldPots, object().worldPosition());
}

void EntangleAbilityHelper::aimingStarted() {
  _delayForTargetingUpdateTimer = firstPickCounts;
  _aimingActive = true;
  const auto idle = std::find_if(_sequences.begin(), _sequences.end(),
                                 [](const auto& sequence) { return !sequence.active; });
  _aimedSequenceIndex = idle == _sequences.end() ? -1 : static_cast<int>(idle - _sequences.begin());
  if (EntangleSequenceInfo* aimed = aimedSequence()) aimed->potToBreakDelayedUpdate = nullptr;
  refreshAngles();
  UIEventDispatcher::fireEvent(E_UIEvent::DruidFineAimHintEnable);
}

PegState* EntangleAbilityHelper::getClosestPotToInputDir(const Vec3& heroPos, Vec2 inputDir) {
  EntangleSequenceInfo* aimed = aimedSequence();
  if (!aimed) return nullptr;
  const auto picked =
      Aiming::inDirection(_goldPots, heroPos, inputDir, _maxTargetingAngle, _targetingRadius);
  if (!picked) {
    aimed->potToBreakDelayedUpdate = nullptr;
    return nullptr;
  }
  const auto pointed = Aiming::underCursor(_goldPots, _maxKBMTargetingRadius);
  _potToBreak = pointed ? pointed : picked;
  if (_potToBreak != aimed->potToBreakDelayedUpdate) {
    _delayForTargetingUpdateTimer += engine::services().clock.frameTime();
    if (_delayForTargetingUpdateTimer > _delayForTargetingUpdateTime) return commit(*aimed);
  }
  return _potToBreak.get();
}

PegState* EntangleAbilityHelper::getNextPotInDirection(const Vec3&, Vec2 aimDir, Vec2 nextDir) {
  EntangleSequenceInfo* aimed = aimedSequence();
  if (!aimed || !aimed->potToBreakDelayedUpdate) return nullptr;
  const auto next =
      Aiming::beside(_goldPotsOrderedByAngle, aimed->potToBreakDelayedUpdate, aimDir, nextDir);
  if (next) _potToBreak = next;
  return commit(*aimed);
}

PegState* EntangleAbilityHelper::commit(EntangleSequenceInfo& aimed) {
  aimed.potToBreakDelayedUpdate = _potToBreak;
  _delayForTargetingUpdateTimer = 0;
  return _potToBreak.get();
}

// --- From pot to pot

void EntangleAbilityHelper::onTryEntangleStart(const BoardEventContext& cast) {
  _aimingActive = false;
  _abilityLevel = cast.get<int>(Keys::KEY_LEVEL).value_or(0);
  UIEventDispatcher::fireEvent(E_UIEvent::DruidFineAimHintDisable);
  EntangleSequenceInfo* aimed = hasValidPotTarget() ? aimedSequence() : nullptr;
  _aimedSequenceIndex = -1;
  if (!aimed) return letTimeGoOn();
  aimed->active = true;
  aimed->connectionActiveCount = 0;
  consumePeg(*aimed);
}

void EntangleAbilityHelper::consumePeg(EntangleSequenceInfo& sequence) {
  if (PegState* pot = sequence.potToBreakDelayedUpdate.get()) {
    sequence.lastEntangledPotPos = pot->object().worldPosition();
    std::erase(_goldPots, pot);
    refreshAngles();
    burst(*pot);
  }
  tryNextTarget(sequence);
}

void EntangleAbilityHelper::burst(PegState& pot) {
  const engine::Ref<BoardActor> hero = ObjectMan::getHeroActor(), target = pot.boardActor();
  BoardEventContext context;
  context.set(Keys::KEY_DIRECTION, Vec2(0));
  context.set(Keys::KEY_SOURCE, target);
  context.set(Keys::KEY_OTHER, target);
  context.set(Keys::KEY_INSTIGATOR, hero);
  context.set(Keys::KEY_LEVEL, _abilityLevel);
  _aoeSpawnActorAction->trigger(context);
  target->modifyHealth({.reason = E_HealthModificationReason::Ability,
                        .amount = -target->health(),
                        .instigator = hero,
                        .source = hero,
                        .target = target});
}

void EntangleAbilityHelper::tryNextTarget(EntangleSequenceInfo& sequence) {
  const bool goesOn = sequence.connectionActiveCount < maxConnections();
  const auto next = goesOn ? findNearestPot(sequence.lastEntangledPotPos) : nullptr;
  sequence.active = bool(next);
  if (next) {
    sequence.potToBreakDelayedUpdate = next;
    sequence.blastSequenceDelayTimer = _testTimeBetweenConnections;
    growVine(sequence.lastEntangledPotPos, next->object().worldPosition());
  }
  endWhenAllIsDone();
}

engine::Ref<PegState> EntangleAbilityHelper::findNearestPot(const Vec3& start) const {
  engine::Ref<PegState> nearest;
  float least = _connectionRadius;
  for (const auto& pot : _goldPots) {
    const float way = pot ? glm::distance(pot->object().worldPosition(), start) : least;
    if (way >= least) continue;
    nearest = pot;
    least = way;
  }
  return nearest;
}

int EntangleAbilityHelper::maxConnections() const {
  const auto stacks = [](const BuffDefinition* buff) {
    return hasHero(buff) ? BuffMan::getTotalStacksActive(buff) : 0;
  };
  return _maxConnections + stacks(_bonusMaxChainBuff) + 2 * stacks(_bonusMaxChainBuffTrinket);
}

void EntangleAbilityHelper::growVine(const Vec3& from, const Vec3& to) const {
  const Vec2 way = to - from;
  engine::current()
      .instantiate(*_vinePrefab, from, facing(way))
      .setScale(Vec3(glm::length(way) / vineLength));
}

void EntangleAbilityHelper::endWhenAllIsDone() const {
  const bool isAnyActive = std::any_of(_sequences.begin(), _sequences.end(),
                                       [](const auto& sequence) { return sequence.active; });
  if (!_aimingActive && !isAnyActive) letTimeGoOn();
}

void EntangleAbilityHelper::letTimeGoOn() const {
  for (const Action* action : {_slowMoRemoveAction, _zoomRemoveAction}) {
    BoardEventContext nothing;
    if (action) action->trigger(nothing);
  }
}

void EntangleAbilityHelper::onFrame(float time) {
  if (OpenMenus::isAny()) return;
  for (EntangleSequenceInfo& sequence : _sequences) {
    if (!sequence.active) continue;
    sequence.blastSequenceDelayTimer -= time;
    if (sequence.blastSequenceDelayTimer > 0) continue;
    ++sequence.connectionActiveCount;
    consumePeg(sequence);
  }
}

}  // namespace N_game
