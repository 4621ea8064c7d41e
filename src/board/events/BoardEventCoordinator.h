#pragma once

#include <array>
#include <deque>
#include <memory>
#include <vector>

#include "app/events/Subscriptions.h"
#include "board/events/ActorEvents.h"
#include "board/events/E_BoardEvent.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
class BoardEventContext;
struct BoardEventSource;

// Turns game events into events of the board, and hands each to the actors that wait for it. An
// event raised meanwhile comes after all of them; who joins or leaves meanwhile does so after it.
class BoardEventCoordinator final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardEventCoordinator>&);
  static BoardEventCoordinator* singleton() { return _singleton.get(); }

  // An actor counts as often as it was added, and is called once.
  void addActorEvent(E_BoardEvent boardEvent, BoardActor& actor);
  void removeActorEvent(E_BoardEvent boardEvent, BoardActor& actor);
  void triggerEvent(E_BoardEvent boardEvent, std::shared_ptr<BoardEventContext> context);
  void reset();

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  struct BoardActorEvent {
    engine::Ref<BoardActor> actor;
    int eventCount = 1;
  };
  using BoardActorEvents = std::vector<BoardActorEvent>;
  struct PendingEvent {
    E_BoardEvent boardEvent = E_BoardEvent::INVALID;
    std::shared_ptr<BoardEventContext> context;
  };
  struct PendingActorRegistrationChange {
    E_BoardEvent boardEvent;
    engine::Ref<BoardActor> boardActor;
  };
  static constexpr auto eventCount = static_cast<int>(E_BoardEvent::EndlessVictoryTriggered) + 1;

  // From the game's events
  void onGameEvent(const BoardEventSource& source, const EventArgs& args);
  void onBeginPerformHitPair() { _isProcessingEvent = true; }
  void onFinalizePerformHitPair();
  void onDestroyActorRequested(const DestroyActorRequestedData& request);

  BoardActorEvents& actorsFor(E_BoardEvent boardEvent);
  void addNow(E_BoardEvent boardEvent, const engine::Ref<BoardActor>& actor);
  void removeNow(E_BoardEvent boardEvent, const engine::Ref<BoardActor>& actor);
  void applyRegistrationChanges();
  std::shared_ptr<BoardEventContext> claimContext();
  bool canBeHeard(E_BoardEvent boardEvent);
  bool isEndless(E_BoardEvent boardEvent, const BoardEventContext& context);
  void dispatchPendingEvents();
  void dispatch(const PendingEvent& event);
  static void prepareContextForActor(BoardEventContext& context, BoardActor& selfActor);
  void processPendingDestroyActorRequests();
  void destroyActor(const DestroyActorRequestedData& request);
  bool announceLeaving(const engine::Ref<BoardActor>& actor);

  std::array<BoardActorEvents, eventCount> _eventActorRegistry;
  std::vector<PendingEvent> _pendingEvents;
  std::vector<std::shared_ptr<BoardEventContext>> _contexts;  // all that were ever needed at once
  int _eventsOfFrame = 0;
  bool _isProcessingEvent = false;  // also while both sides of a hit are being told
  std::vector<PendingActorRegistrationChange> _pendingActorRegistrations;
  std::vector<PendingActorRegistrationChange> _pendingActorUnregistrations;
  std::deque<DestroyActorRequestedData> _pendingDestroyActorRequests;
  std::vector<engine::Ref<BoardActor>> _leavingActors;  // to be destroyed after a delay; no pegs
  Subscriptions _events;
  static inline engine::Ref<BoardEventCoordinator> _singleton;
};

}  // namespace N_game
