#include "monsters/elites/GutWormBitSpawner.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContactEvents.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Drawable.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"
#include "monsters/helpers/CurveFollowController.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

using N_application::Curve;
using Key = ContextNamespace;

const engine::Registered<GutWormBitSpawner> registered{"GutWormBitSpawner"};

// How many segments the head still has. Without it, all of them.
const ContextKey lengthKey = "SEGMENTS_LEFT";

}  // namespace

void GutWormBitSpawner::describe(engine::Describe<GutWormBitSpawner>& type) {
  using Self = GutWormBitSpawner;
  type.base<engine::Component>()
      .required("spawnBoardAction", &Self::_spawnBoardAction)
      .required("finalSpawnBoardAction", &Self::_finalSpawnBoardAction)
      .required("animation", &Self::_animation)
      .required("curveFollowController", &Self::_curveFollowController)
      .field("renderer", &Self::_renderer)
      .field("physics", &Self::_physics)
      .required("curveOffsetPerIndex", &Self::_curveOffsetPerIndex)
      .field("defaultSortingOrder", &Self::_defaultSortingOrder)
      .field("hitAnimationName", &Self::_hitAnimationName)
      .field("selfDestructDelay", &Self::_selfDestructDelay)
      .field("shouldSelfDestruct", &Self::_shouldSelfDestruct);
}

void GutWormBitSpawner::onCreated() {
  using Self = GutWormBitSpawner;
  _events.join<&Self::onActorSpawned>(E_GameEvent::EGE_ActorSpawned, this);
  _events.join<&Self::onActorPerformHit>(E_GameEvent::EGE_ActorPerformHit, this);
  _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
}

void GutWormBitSpawner::onDestroyed() {
  _events.leave();
  if (_mySpawner) _mySpawner->OnSelfDestruct.remove(parentListener());
}

engine::Delegate<> GutWormBitSpawner::parentListener() {
  return engine::Delegate<>::to<&GutWormBitSpawner::handleParentSelfDestructing>(this);
}

// --- Its growth

void GutWormBitSpawner::onStart() {
  _selfActor = object().get<BoardActor>();
  if (!_selfActor) return;
  if (const PegState* head = _selfActor->peg()) _rootPegIndex = head->index();
  spawnNext();
}

void GutWormBitSpawner::spawnNext() {
  const BoardActor* head = rootActor();
  const bool isWhole = _index >= std::min(lastIndex, rememberedLength() - 1);
  if (isWhole || _isDestructed || !head || !head->hasHealth()) return;
  BoardEventContext context;
  const engine::Ref<BoardActor> self = _selfActor;
  context.set(Key::KEY_SOURCE, self);
  context.set(Key::KEY_INSTIGATOR, self);
  context.set(Key::KEY_LEVEL, _selfActor->level());
  _isSpawningChildActor = true;
  (_index == lastIndex - 1 ? _finalSpawnBoardAction : _spawnBoardAction)->trigger(context);
  _isSpawningChildActor = false;
}

BoardActor* GutWormBitSpawner::rootActor() const {
  const PegState* head = ObjectMan::getPeg(_rootPegIndex);
  return head ? head->boardActor() : nullptr;
}

int GutWormBitSpawner::rememberedLength() const {
  const BoardActor* head = rootActor();
  const ContextEntry* length = head ? head->findContextEntry(lengthKey) : nullptr;
  return length ? length->getIntValue() : lastIndex + 1;
}

void GutWormBitSpawner::onActorSpawned(const ActorSpawnedData& spawning) {
  if (!_isSpawningChildActor || !spawning.actor) return;
  auto* next = spawning.actor->object().get<GutWormBitSpawner>();
  if (!next) return;
  _isSpawningChildActor = false;
  next->initialize(_index + 1, *this, _curveFollowController->curve(),
                   _curveFollowController->currentT(), _rootPegIndex);
}

void GutWormBitSpawner::initialize(int index, GutWormBitSpawner& spawner, Curve* curve,
                                   float spawnerOffset, int rootPegIndex) {
  object().setName("Butt " + std::to_string(index));
  _mySpawner = &spawner;
  _index = index;
  _rootPegIndex = rootPegIndex;
  if (_renderer) _renderer->setOrder(_defaultSortingOrder - index);
  spawner.OnSelfDestruct.add(parentListener());
  joinRide(*spawner._curveFollowController, curve, spawnerOffset);
}

// Rides behind its lead. On a line, a segment that would lie beyond an end is still on its way to
// that end.
void GutWormBitSpawner::joinRide(CurveFollowController& lead, Curve* curve, float spawnerOffset) {
  CurveFollowController& rider = *_curveFollowController;
  const float sign = lead.currentSign();
  rider.setLead(&lead);
  rider.setSign(sign);
  rider.setCurve(curve);
  if (!curve || curve->getLength() <= 0) return;
  const bool isCircle = curve->type() == Curve::E_Type::Circle;
  float t = sign * _curveOffsetPerIndex / curve->getLength() + spawnerOffset;
  if (t < 0) {
    if (!isCircle) rider.setSign(-sign);
    t = isCircle ? t + 1 : -t;
  }
  if (t > 1) {
    if (!isCircle) rider.setSign(-sign);
    t = isCircle ? t - 1 : 2 - t;
  }
  rider.setStartingOffset(t);
}

// --- Its end

void GutWormBitSpawner::onActorPerformHit(const ActorPerformHitData& hit) {
  if (!_shouldSelfDestruct || !_selfActor || hit.target != _selfActor) return;
  if (hit.source && hit.source->shouldTriggerProjectiles()) selfDestruct();
}

void GutWormBitSpawner::onPegDefeated(const PegDefeatedData& defeat) {
  if (_index == 0 && defeat.pegIndex == _rootPegIndex) selfDestruct();
}

void GutWormBitSpawner::selfDestruct() {
  if (std::exchange(_isDestructed, true)) return;
  if (BoardActor* head = rootActor()) {
    head->setIntContextEntry(lengthKey, std::min(_index, rememberedLength()));
  }
  _curveFollowController->setEnabled(false);
  _needsDisablePhysics = true;
  _animation->play(_hitAnimationName);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DestroyActorRequested,
      DestroyActorRequestedData{
          .actor = _selfActor, .owner = _selfActor, .delay = _selfDestructDelay});
  OnSelfDestruct();
}

void GutWormBitSpawner::onFrame(float) {
  if (!std::exchange(_needsDisablePhysics, false)) return;
  if (_physics) _physics->object().setActive(false);
}

}  // namespace N_game
