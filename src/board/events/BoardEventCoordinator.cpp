#include "board/events/BoardEventCoordinator.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventSource.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/system/Log.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

constexpr int mostEventsOfFrame = 10'000;

void BoardEventCoordinator::describe(engine::Describe<BoardEventCoordinator>& type) {
  type.base<engine::Component>().frameOrder(engine::FrameOrder::Board);
}

void BoardEventCoordinator::onCreated() {
  if (!_singleton) _singleton = this;
}

void BoardEventCoordinator::onEnabled() {
  using Self = BoardEventCoordinator;
  for (const BoardEventSource& source : BoardEventSource::all()) {
    _events.join(source.gameEvent,
                 EventHandler(this, lifeKey(), &source,
                              [](void* self, const void* from, const EventArgs& args) {
                                static_cast<Self*>(self)->onGameEvent(
                                    *static_cast<const BoardEventSource*>(from), args);
                              }));
  }
  for (const E_GameEvent begin :
       {E_GameEvent::EGE_BeginPerformHitPair, E_GameEvent::EGE_BeginPostPerformHitPair}) {
    _events.join<&Self::onBeginPerformHitPair>(begin, this);
  }
  for (const E_GameEvent end :
       {E_GameEvent::EGE_FinalizePerformHitPair, E_GameEvent::EGE_FinalizePostPerformHitPair}) {
    _events.join<&Self::onFinalizePerformHitPair>(end, this);
  }
  _events.join<&Self::onDestroyActorRequested>(E_GameEvent::EGE_DestroyActorRequested, this);
}

void BoardEventCoordinator::onFrame(float) {
  _eventsOfFrame = 0;
  processPendingDestroyActorRequests();
}

void BoardEventCoordinator::reset() {
  for (BoardActorEvents& actors : _eventActorRegistry) actors.clear();
  _pendingEvents.clear();
  _pendingActorRegistrations.clear();
  _pendingActorUnregistrations.clear();
  _pendingDestroyActorRequests.clear();
}

// --- Who waits for what

BoardEventCoordinator::BoardActorEvents& BoardEventCoordinator::actorsFor(E_BoardEvent boardEvent) {
  return _eventActorRegistry[static_cast<std::size_t>(boardEvent)];
}

void BoardEventCoordinator::addActorEvent(E_BoardEvent boardEvent, BoardActor& actor) {
  if (_isProcessingEvent) {
    _pendingActorRegistrations.push_back({boardEvent, &actor});
  } else {
    addNow(boardEvent, &actor);
  }
}

void BoardEventCoordinator::removeActorEvent(E_BoardEvent boardEvent, BoardActor& actor) {
  if (_isProcessingEvent) {
    _pendingActorUnregistrations.push_back({boardEvent, &actor});
  } else {
    removeNow(boardEvent, &actor);
  }
}

void BoardEventCoordinator::addNow(E_BoardEvent boardEvent, const engine::Ref<BoardActor>& actor) {
  if (!actor) return;
  BoardActorEvents& actors = actorsFor(boardEvent);
  const auto known = std::find_if(actors.begin(), actors.end(), [&](const BoardActorEvent& entry) {
    return entry.actor == actor;
  });
  if (known == actors.end()) {
    actors.push_back({actor});
  } else {
    ++known->eventCount;
  }
}

// References to actors that are gone are all equal, so those leave together.
void BoardEventCoordinator::removeNow(E_BoardEvent boardEvent,
                                      const engine::Ref<BoardActor>& actor) {
  std::erase_if(actorsFor(boardEvent), [&](BoardActorEvent& entry) {
    return !entry.actor || (entry.actor == actor && --entry.eventCount == 0);
  });
}

void BoardEventCoordinator::applyRegistrationChanges() {
  for (const auto& [boardEvent, actor] : _pendingActorRegistrations) addNow(boardEvent, actor);
  _pendingActorRegistrations.clear();
  for (const auto& [boardEvent, actor] : _pendingActorUnregistrations) removeNow(boardEvent, actor);
  _pendingActorUnregistrations.clear();
}

// --- Events

void BoardEventCoordinator::onGameEvent(const BoardEventSource& source, const EventArgs& args) {
  const auto& events = source.boardEvents;
  const auto isHeard = [this](E_BoardEvent boardEvent) { return canBeHeard(boardEvent); };
  if (std::none_of(events.begin(), events.end(), isHeard)) return;
  const std::shared_ptr<BoardEventContext> context = claimContext();
  if (source.tell && !source.tell(args, *context)) return;
  for (const E_BoardEvent boardEvent : events) {
    if (boardEvent != E_BoardEvent::INVALID) triggerEvent(boardEvent, context);
  }
}

// Reuses a context that nobody holds any more, since a single contact causes many events.
std::shared_ptr<BoardEventContext> BoardEventCoordinator::claimContext() {
  for (const auto& context : _contexts) {
    if (context.use_count() > 1) continue;
    context->clear();
    return context;
  }
  return _contexts.emplace_back(std::make_shared<BoardEventContext>());
}

// Actors that are about to join do so before the event has its turn, so they count as well.
bool BoardEventCoordinator::canBeHeard(E_BoardEvent boardEvent) {
  return _isProcessingEvent || !_pendingEvents.empty() || !_pendingActorRegistrations.empty() ||
         !_pendingActorUnregistrations.empty() || !actorsFor(boardEvent).empty();
}

void BoardEventCoordinator::triggerEvent(E_BoardEvent boardEvent,
                                         std::shared_ptr<BoardEventContext> context) {
  if (isEndless(boardEvent, *context)) return;
  _pendingEvents.push_back({boardEvent, std::move(context)});
  if (!_isProcessingEvent) dispatchPendingEvents();
}

// Content may answer an event by raising it again: an actor that hurts itself whenever it is hurt.
bool BoardEventCoordinator::isEndless(E_BoardEvent boardEvent, const BoardEventContext& context) {
  if (++_eventsOfFrame == mostEventsOfFrame) {
    const BoardActor* target = context.getActor(ContextNamespace::KEY_TARGET);
    engine::log().error(std::string(engine::enumName(boardEvent)) +
                        " is answered by itself without end" +
                        (target ? ", at \"" + target->object().name() + "\"" : ""));
  }
  return _eventsOfFrame >= mostEventsOfFrame;
}

// Both sides know of their hits before either answers.
void BoardEventCoordinator::onFinalizePerformHitPair() {
  _isProcessingEvent = false;
  dispatchPendingEvents();
}

void BoardEventCoordinator::dispatchPendingEvents() {
  while (!_pendingEvents.empty()) {
    const PendingEvent next = std::move(_pendingEvents.front());
    _pendingEvents.erase(_pendingEvents.begin());
    dispatch(next);
  }
}

void BoardEventCoordinator::dispatch(const PendingEvent& event) {
  struct End {  // an error ends this event, not the board
    BoardEventCoordinator& self;
    ~End() {
      self._isProcessingEvent = false;
      self.applyRegistrationChanges();
    }
  } end{*this};
  _isProcessingEvent = true;

  const BoardActorEvents& actors = actorsFor(event.boardEvent);
  BoardActor* passedOver = nullptr;
  for (std::size_t i = 0; i < actors.size(); ++i) {  // a reset empties the list
    BoardActor* actor = actors[i].actor.get();
    if (!actor) continue;
    if (!actor->mightAnswer(event.boardEvent, *event.context)) {
      passedOver = actor;
      continue;
    }
    // An actor may leave OTHER as it was for the one before it, so that one's context comes first.
    if (passedOver) prepareContextForActor(*event.context, *std::exchange(passedOver, nullptr));
    prepareContextForActor(*event.context, *actor);
    actor->activateTrigger(event.boardEvent, *event.context);
  }
}

void BoardEventCoordinator::prepareContextForActor(BoardEventContext& context,
                                                   BoardActor& selfActor) {
  using Key = ContextNamespace;
  context.set(Key::KEY_SELF, engine::Ref<BoardActor>(&selfActor));
  context.set(Key::KEY_LEVEL, selfActor.level());
  context.assignKeyOther(selfActor);

  // In a collision, the body by which the actor was touched
  EnginePhysicsObject* physics = selfActor.physics();
  if (context.getActor(Key::KEY_ACTOR0) == &selfActor) {
    physics = context.getObject<EnginePhysicsObject>(Key::KEY_PHYSICS0);
  } else if (context.getActor(Key::KEY_ACTOR1) == &selfActor) {
    physics = context.getObject<EnginePhysicsObject>(Key::KEY_PHYSICS1);
  }
  context.set(Key::KEY_SELFPHYSICS, engine::Ref<EnginePhysicsObject>(physics));
}

// --- Actors that are to go

void BoardEventCoordinator::onDestroyActorRequested(const DestroyActorRequestedData& request) {
  _pendingDestroyActorRequests.push_back(request);
}

void BoardEventCoordinator::processPendingDestroyActorRequests() {
  while (!_pendingDestroyActorRequests.empty()) {
    const DestroyActorRequestedData request = std::move(_pendingDestroyActorRequests.front());
    _pendingDestroyActorRequests.pop_front();
    if (request.actor) destroyActor(request);
  }
}

void BoardEventCoordinator::destroyActor(const DestroyActorRequestedData& request) {
  engine::SceneObject& object = request.actor->object();
  if (!request.actorContextKey.empty()) {
    if (request.owner) {
      // Another one may have taken its place meanwhile.
      const ContextEntry* known = request.owner->findContextEntry(request.actorContextKey);
      const BoardActor* child = known ? known->getBoardActorValue() : nullptr;
      if (!child || child == request.actor) {
        request.owner->removeContextEntry(request.actorContextKey);
      }
    } else {
      engine::log().error("Invalid owning actor for destroy request! " + object.name());
    }
  }
  // A peg removes itself when it hears of this.
  const PegState* peg = request.actor->peg();
  if (peg) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegRemoved,
        PegRemovedData{peg->index(), object.worldPosition(),
                       request.replacementPegOnRemovalOverride, request.replacePassThroughData});
  }
  if (peg || announceLeaving(request.actor)) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorRemoved, ActorRemovedData{request.actor});
  }
  if (peg) return;
  if (request.delay > 0) {
    object.destroy(request.delay);
  } else {
    object.destroyNow();
  }
}

// False when the actor is on its way out already, so that nobody counts it twice.
bool BoardEventCoordinator::announceLeaving(const engine::Ref<BoardActor>& actor) {
  std::erase_if(_leavingActors, [](const auto& gone) { return !gone; });
  const bool isNew = !N_extensions::ListEx::Contains(_leavingActors, actor);
  if (isNew) _leavingActors.push_back(actor);
  return isNew;
}

}  // namespace N_game
