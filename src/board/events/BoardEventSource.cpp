#include "board/events/BoardEventSource.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContactEvents.h"
#include "board/events/ContextNamespace.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffEvents.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/dialogs/DialogEvents.h"
#include "run/profile/ScoreEvents.h"

namespace N_game {
namespace {

using Key = ContextNamespace;
using Context = BoardEventContext;

// Their order counts: OTHER is the first actor written that isn't the one who reads it.

template <class Data>
void writeSides(const Data& data, Context& context) {
  context.set(Key::KEY_ACTOR0, data.actor0);
  context.set(Key::KEY_ACTOR1, data.actor1);
  context.set(Key::KEY_PHYSICS0, data.epo0);
  context.set(Key::KEY_PHYSICS1, data.epo1);
}

void write(const ActorCollidedData& data, Context& context) { writeSides(data, context); }
void write(const ActorCollisionOnExitData& data, Context& context) { writeSides(data, context); }
void write(const ActorCollisionOnEnterData& data, Context& context) {
  writeSides(data, context);
  context.set(Key::KEY_ACTOR0_EVADED, data.didActor0Evade);
  context.set(Key::KEY_ACTOR1_EVADED, data.didActor1Evade);
}

void write(const ActorCollisionWithNonActorOnEnterData& data, Context& context) {
  context.set(Key::KEY_ACTOR0, data.actor);
  context.set(Key::KEY_PHYSICS0, data.epo0);
  context.set(Key::KEY_PHYSICS1, data.epo1);
}

void write(const ActorPerformHitData& data, Context& context) {
  context.set(Key::KEY_SOURCE, data.source);
  context.set(Key::KEY_TARGET, data.target);
  context.set(Key::KEY_ACTOR0, data.source);
  context.set(Key::KEY_ACTOR1, data.target);
  context.set(Key::KEY_PHYSICS0, data.sourcePhysics);
  context.set(Key::KEY_PHYSICS1, data.targetPhysics);
  context.set(Key::KEY_ACTOR0_EVADED, false);
  context.set(Key::KEY_ACTOR1_EVADED, false);
}

void write(const ActorHealthModifiedData& data, Context& context) {
  context.set(Key::KEY_INSTIGATOR, data.instigator);
  context.set(Key::KEY_SOURCE, data.source);
  context.set(Key::KEY_TARGET, data.target);
  context.set(Key::KEY_DELTA, data.delta);
  context.set(Key::KEY_STARTINGVALUE, data.finalHealth - data.delta);
  context.set(Key::KEY_FINALVALUE, data.finalHealth);
  context.set(Key::KEY_STARTINGVALUEPERCENT, data.prevHealthPercent);
  context.set(Key::KEY_FINALVALUEPERCENT, data.finalHealthPercent);
  context.set(Key::KEY_DAMAGETYPE, data.damageType);
}

void write(const ActorManaModifiedData& data, Context& context) {
  context.set(Key::KEY_INSTIGATOR, data.instigator);
  context.set(Key::KEY_SOURCE, data.source);
  context.set(Key::KEY_TARGET, data.target);
  context.set(Key::KEY_FINALVALUE, data.finalMana);
  context.set(Key::KEY_DELTA, data.delta);
  context.set(Key::KEY_STARTINGVALUE, data.finalMana - data.delta);
  context.set(Key::KEY_STARTINGVALUEPERCENT, data.prevHealthPercent);
  context.set(Key::KEY_FINALVALUEPERCENT, data.finalHealthPercent);
}

void write(const BuffAppliedData& data, Context& context) {
  context.set(Key::KEY_BUFF_DEFINITION, data.definition);
  context.set(Key::KEY_BUFF_CHILD_DEFINITION, data.childDefinition);
  context.set(Key::KEY_INSTIGATOR, data.instigator);
  context.set(Key::KEY_SOURCE, data.source);
  context.set(Key::KEY_TARGET, data.target);
  context.set(Key::KEY_STACKCOUNT, data.stacks);
}

template <class Data>
void writeBuff(const Data& data, Context& context) {
  context.set(Key::KEY_BUFF_DEFINITION, data.definition);
  context.set(Key::KEY_TARGET, data.target);
}

void write(const BuffRemovedData& data, Context& context) { writeBuff(data, context); }
void write(const BuffFailedData& data, Context& context) { writeBuff(data, context); }
void write(const BuffStacksRemovedData& data, Context& context) {
  writeBuff(data, context);
  context.set(Key::KEY_STACKCOUNT, data.stackCount);
}

template <class Data>
void writeAbility(const Data& data, Context& context) {
  context.set(Key::KEY_SOURCE, data.user);
  context.set(Key::KEY_ABILITY, data.ability);
}

void write(const AbilityUsedData& data, Context& context) { writeAbility(data, context); }
void write(const AbilityReadyData& data, Context& context) { writeAbility(data, context); }
void write(const AbilityDeactivatedData& data, Context& context) { writeAbility(data, context); }

void write(const ActorDodgedData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.actor);
  context.set(Key::KEY_STACKCOUNT, data.dodgedAmount);
}

void write(const ScoreModifiedData& data, Context& context) {
  context.set(Key::KEY_TARGET, engine::Ref<BoardActor>(ObjectMan::getHeroActor()));
  context.set(Key::KEY_DELTA, data.delta);
  context.set(Key::KEY_FINALVALUE, data.totalScore);
}

void write(const BoardStartData& data, Context& context) {
  context.set(Key::KEY_ISTREASUREROOM, data.isTreasureRoom);
}
void write(const DialogEntryEventData& data, Context& context) {
  context.set(Key::KEY_DIALOG_EVENT, data.eventID);
}
void write(const PegScoredData& data, Context& context) {
  context.set(Key::KEY_SCOREDPEG_DEFINITION, data.definition);
}

void write(const ActorSpawnedData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.actor);
}
void write(const PegInitializedData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.actor);
}
void write(const ImmuneActorBlockedDamageData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.target);
}
void write(const ScarabTriggeredData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.perchActor);
}
void write(const BloomConsumedData& data, Context& context) {
  context.set(Key::KEY_TARGET, data.target);
}

template <class Data>
bool tell(const EventArgs& args, Context& context) {
  write(args.get<Data>(), context);
  return true;
}

bool tellAbilityUsed(const EventArgs& args, Context& context) {
  return !args.get<AbilityUsedData>().isAimedAgain && tell<AbilityUsedData>(args, context);
}

bool tellPeg(const ContextKey& key, const PegState* peg, Context& context) {
  if (!peg) return false;
  context.set(key, engine::Ref<BoardActor>(peg->boardActor()));
  return true;
}

bool tellPegCreated(const EventArgs& args, Context& context) {
  return tellPeg(Key::KEY_CREATEDPEG, args.get<PegCreatedData>().pegState.get(), context);
}

bool tellPegRemoved(const EventArgs& args, Context& context) {
  const PegState* peg = ObjectMan::getPeg(args.get<PegRemovedData>().pegIndex);
  return tellPeg(Key::KEY_REMOVEDPEG, peg, context);
}

bool tellRoundBeginning(const EventArgs&, Context& context) {
  if (const HeroState* hero = ObjectMan::getHeroState()) {
    context.set(Key::KEY_CURRENTHEALTHVALUEPERCENT, hero->health() * 100 / hero->maxHealth());
    context.set(Key::KEY_CURRENTMANAVALUE, hero->mana());
  }
  return true;
}

// Leaves out who has evaded: that is decided only after this event.
bool tellBeforeEvasion(const EventArgs& args, Context& context) {
  writeSides(args.get<ActorCollisionOnEnterData>(), context);
  return true;
}

bool hitCushion(const EventArgs& args, Context&) {
  return args.get<HeroReachedFloorData>().hitCushion;
}
bool hitSpikes(const EventArgs& args, Context& context) { return !hitCushion(args, context); }

using enum E_GameEvent;
using enum E_BoardEvent;

const BoardEventSource sources[] = {
    // The course of a board
    {EGE_BoardStart, {BoardBeginning}, tell<BoardStartData>},
    {EGE_RoundIntroBeginning, {RoundIntroBeginning}},
    {EGE_LoadSaveGameIntoBoardComplete, {LoadSaveBoardComplete}},
    {EGE_RoundBeginning, {RoundBeginning}, tellRoundBeginning},
    {EGE_PostBuffApplication, {PostBuffApplication}},
    {EGE_HeroLaunchStarted, {HeroLaunchStarted}},
    {EGE_HeroReachedFloor, {HeroHitCushion}, hitCushion},
    {EGE_HeroReachedFloor, {HeroHitSpikes}, hitSpikes},
    {EGE_RoundEnding, {RoundEnding}},
    {EGE_ScoreModified, {ScoreModified}, tell<ScoreModifiedData>},
    {EGE_DialogEntryEvent, {DialogEntryTriggeredEvent}, tell<DialogEntryEventData>},
    {EGE_EndlessVictoryTriggered, {EndlessVictoryTriggered}},

    // A contact, in the order of its events
    {EGE_ActorCollisionPreEvadeTest, {ActorCollisionPreEvadeTest}, tellBeforeEvasion},
    {EGE_ActorCollisionPreOnEnter, {ActorPreEnterCollision}, tell<ActorCollisionOnEnterData>},
    {EGE_ActorCollisionOnEnter, {ActorEnterCollision}, tell<ActorCollisionOnEnterData>},
    {EGE_ActorPerformHit, {ActorPerformHit}, tell<ActorPerformHitData>},
    {EGE_ActorPostPerformHit, {ActorPostPerformHit}, tell<ActorPerformHitData>},
    {EGE_ActorCollisionPostOnEnter, {ActorPostEnterCollision}, tell<ActorCollisionOnEnterData>},
    {EGE_ActorCollided,
     {DONTUSEActorPreCollided, DONTUSEActorCollided, DONTUSEActorPostCollided},
     tell<ActorCollidedData>},
    {EGE_ActorCollisionOnExit, {ActorExitCollision}, tell<ActorCollisionOnExitData>},
    {EGE_ActorCollisionWithNonActorOnEnter,
     {ActorEnterNonActorCollision},
     tell<ActorCollisionWithNonActorOnEnterData>},

    // Health, mana, abilities and buffs
    {EGE_ActorHealthModified, {ActorHealthModified}, tell<ActorHealthModifiedData>},
    {EGE_ActorHealthModificationPassedThrough,
     {ActorHealthModificationPassedThrough},
     tell<ActorHealthModifiedData>},
    {EGE_ActorManaModified, {ActorManaModified}, tell<ActorManaModifiedData>},
    {EGE_ActorDodged, {ActorDodged}, tell<ActorDodgedData>},
    {EGE_ImmuneActorBlockedDamage, {ImmuneActorBlockedDamage}, tell<ImmuneActorBlockedDamageData>},
    {EGE_AbilityUsed, {AbilityUsed}, tellAbilityUsed},
    {EGE_AbilityReady, {AbilityReady}, tell<AbilityReadyData>},
    {EGE_AbilityDeactivated, {AbilityDeactivated}, tell<AbilityDeactivatedData>},
    {EGE_BuffApplied, {BuffApplied}, tell<BuffAppliedData>},
    {EGE_BuffRemoved, {BuffRemoved}, tell<BuffRemovedData>},
    {EGE_BuffStacksRemoved, {BuffStacksRemoved}, tell<BuffStacksRemovedData>},
    {EGE_BuffFailed, {BuffFailed}, tell<BuffFailedData>},

    // Who comes and goes
    {EGE_PegCreated, {PegCreated}, tellPegCreated},
    {EGE_PegInitialized, {PegInitialized}, tell<PegInitializedData>},
    {EGE_PegScored, {PegScored}, tell<PegScoredData>},
    {EGE_PegRemoved, {PegRemoved}, tellPegRemoved},
    {EGE_ActorSpawned, {ActorSpawned}, tell<ActorSpawnedData>},
    {EGE_SproutSpawned, {SproutSpawned}},
    {EGE_BloomConsumed, {BloomConsumed}, tell<BloomConsumedData>},
    {EGE_ScarabTriggered, {ScarabTriggered}, tell<ScarabTriggeredData>},
};

}  // namespace

std::span<const BoardEventSource> BoardEventSource::all() { return sources; }

}  // namespace N_game
