#include "heroes/actions/spawning/SpawnBoardActorAction.h"

#include "app/Angles.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

struct SpawnBoardActorAction::Place {
  engine::Vec3 position;
  engine::Quat rotation;
};

namespace {

const engine::Registered<SpawnBoardActorAction> registered{"SpawnBoardActorAction"};

void addStats(const TriggerBlock& block, std::vector<const Stat*>& stats) {
  for (const Trigger& trigger : block.triggers) {
    for (const Action* action : trigger.actions) action->getStats(stats);
  }
}

}  // namespace

void SpawnBoardActorAction::SpawnActorConditionPair::describe(
    engine::Describe<SpawnActorConditionPair>& type) {
  using Self = SpawnActorConditionPair;
  type.required("condition", &Self::condition)
      .required("boardActorPrefab", &Self::boardActorPrefab)
      .field("useAdditionalTriggers", &Self::useAdditionalTriggers)
      .field("additionalTriggers", &Self::additionalTriggers);
}

void SpawnBoardActorAction::describe(engine::Describe<SpawnBoardActorAction>& type) {
  using Self = SpawnBoardActorAction;
  type.base<Action>()
      .field("directionActorKey", &Self::_directionActorKey)
      .field("instigatorKey", &Self::_instigatorKey)
      .field("sourceKey", &Self::_sourceKey)
      .field("levelKey", &Self::_levelKey)
      .field("condition", &Self::_condition)
      .required("boardActorPrefab", &Self::_boardActorPrefab)
      .field("additionalSpawnActorConditionPairs", &Self::_additionalSpawnActorConditionPairs)
      .field("initialTriggers", &Self::_initialTriggers)
      .field("startingContextEntries", &Self::_startingContextEntries)
      .field("parentTransformName", &Self::_parentTransformName)
      .field("attachToInstigator", &Self::_attachToInstigator)
      .field("attachToSource", &Self::_attachToSource)
      .field("spawnAtInstigator", &Self::_spawnAtInstigator)
      .field("spawnAtSource", &Self::_spawnAtSource)
      .field("spawnAtCustom", &Self::_spawnAtCustom)
      .field("spawnAtCustomKey", &Self::_spawnAtCustomKey)
      .field("spawnAtPosOverride", &Self::_spawnAtPosOverride)
      .field("spawnAtPosOverrideKey", &Self::_spawnAtPosOverrideKey)
      .field("rotateObjectToMatchDirection", &Self::_rotateObjectToMatchDirection)
      .field("ignoreSpawnerRotation", &Self::_ignoreSpawnerRotation)
      .field("ignoreSpawnerScale", &Self::_ignoreSpawnerScale)
      .field("powerCyclePhysics", &Self::_powerCyclePhysics)
      .field("initialOffset", &Self::_initialOffset)
      .field("offsetAlongDirection", &Self::_offsetAlongDirection)
      .field("storeCustomActorAt", &Self::_storeCustomActorAt)
      .field("contextReferenceKey", &Self::_contextReferenceKey)
      .field("addToDramaCamTracking", &Self::_addToDramaCamTracking);
}

void SpawnBoardActorAction::getStats(std::vector<const Stat*>& stats) const {
  const auto* thrown = _boardActorPrefab->prototype().get<ProjectileController>();
  if (thrown) thrown->getStats(stats);
  addStats(_initialTriggers, stats);
  for (const SpawnActorConditionPair& pair : _additionalSpawnActorConditionPairs) {
    addStats(pair.additionalTriggers, stats);
  }
}

void SpawnBoardActorAction::trigger(BoardEventContext& context) const {
  const SpawnActorConditionPair choice = choose(context);
  BoardActor* source = context.getActor(_sourceKey);
  if (!choice.boardActorPrefab || !source || !context.ContainsKey(_instigatorKey)) return;
  BoardActor* instigator = context.getActor(_instigatorKey);

  engine::SceneObject& anchor = findAnchor(*source, instigator, context);
  const Place place = findPlace(anchor, *source, context);
  engine::SceneObject& object =
      engine::current().instantiate(*choice.boardActorPrefab, place.position, place.rotation);
  BoardActor* actor = object.get<BoardActor>();
  if (!actor) return object.destroy();

  const int level = context.get<int>(_levelKey).value_or(0);
  equip(*actor, instigator, level, context);
  if (choice.useAdditionalTriggers) actor->addTriggerBlock(choice.additionalTriggers, level);
  remember(*actor, instigator, context);
  fit(*actor, anchor);
  if (PegState* peg = actor->peg()) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegCreated,
        PegCreatedData{.pegState = peg,
                       .pegIndex = peg->index(),
                       .isDefeatRequiredToExit = peg->isDefeatRequiredToExit(),
                       .radius = peg->definition()->radius()});
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorSpawned,
                                 ActorSpawnedData{actor, _addToDramaCamTracking});
}

SpawnBoardActorAction::SpawnActorConditionPair SpawnBoardActorAction::choose(
    const BoardEventContext& context) const {
  if (!_condition || _condition->evaluate(context)) return {.boardActorPrefab = _boardActorPrefab};
  for (const SpawnActorConditionPair& pair : _additionalSpawnActorConditionPairs) {
    if (pair.condition->evaluate(context)) return pair;
  }
  return {};
}

// --- Where

engine::SceneObject& SpawnBoardActorAction::findAnchor(BoardActor& source, BoardActor* instigator,
                                                       const BoardEventContext& context) const {
  if (!_parentTransformName.empty()) {
    const bool isOfInstigator = instigator && (_spawnAtInstigator || _attachToInstigator);
    engine::SceneObject& base = isOfInstigator ? instigator->object() : source.object();
    engine::SceneObject* part = base.findChild(_parentTransformName);
    return part ? *part : base;
  }
  if (_spawnAtSource || _attachToSource) return source.object();
  BoardActor* custom = _spawnAtCustom ? context.getActor(_spawnAtCustomKey) : nullptr;
  if (custom) return custom->object();
  return instigator ? instigator->object() : source.object();
}

SpawnBoardActorAction::Place SpawnBoardActorAction::findPlace(
    const engine::SceneObject& anchor, const BoardActor& source,
    const BoardEventContext& context) const {
  const engine::Vec2 direction =
      context.get<engine::Vec2>(_directionActorKey).value_or(engine::Vec2(0));
  Place place{source.object().worldPosition(),
              _rotateObjectToMatchDirection ? facing(direction) : engine::noRotation};
  if (isAtAnchor()) {
    place.position = anchor.worldPosition();
    if (!_ignoreSpawnerRotation) place.rotation = anchor.worldRotation();
    return place;
  }
  if (_spawnAtPosOverride) {
    const auto position = context.get<engine::Vec3>(_spawnAtPosOverrideKey);
    if (position) place.position = *position;
  }
  place.position += _initialOffset + engine::Vec3(direction * _offsetAlongDirection, 0);
  return place;
}

void SpawnBoardActorAction::fit(BoardActor& actor, engine::SceneObject& anchor) const {
  engine::SceneObject& object = actor.object();
  if (isAtAnchor() && !_ignoreSpawnerScale) {
    object.setScale(anchor.scale());
    auto* physics = object.get<EnginePhysicsObject>();
    if (physics && _powerCyclePhysics) {
      physics->setEnabled(false);
      physics->setEnabled(true);
    }
  }
  if (!isAttached()) return;
  object.setParent(&anchor, false);
  object.setPosition(engine::Vec3(0));
}

// --- What it knows, and who knows it

void SpawnBoardActorAction::equip(BoardActor& actor, BoardActor* instigator, int level,
                                  const BoardEventContext& context) const {
  if (_initialTriggers.isValid()) actor.addTriggerBlock(_initialTriggers, level);
  actor.setBoardActorContextEntry(ContextNamespace::KEY_INSTIGATOR, instigator);
  actor.setIntContextEntry(ContextNamespace::KEY_LEVEL, level);
  for (const ContextEntryDefinition& entry : _startingContextEntries) entry.apply(actor);
  if (!_spawnAtCustomKey.isEmpty() && !_storeCustomActorAt.isEmpty()) {
    actor.setBoardActorContextEntry(_storeCustomActorAt, context.getActor(_spawnAtCustomKey));
  }
}

void SpawnBoardActorAction::remember(BoardActor& actor, BoardActor* instigator,
                                     BoardEventContext& context) const {
  if (_contextReferenceKey.empty()) return;
  std::string key = _contextReferenceKey;
  if (key.find('$') != std::string::npos) {
    const int id = BoardEventContext::claimNextUniqueId();
    context.set("VAR", id);
    actor.setIntContextEntry(name() + UNIQUE_ID_SUFFIX, id);
    key = BoardEventContext::constructUniqueKey(key, id);
  }
  if (instigator) instigator->setBoardActorContextEntry(key, &actor);
  context.set(key, engine::Ref<BoardActor>(&actor));
}

}  // namespace N_game
