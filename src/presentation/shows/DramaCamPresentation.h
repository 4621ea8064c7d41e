#pragma once

#include <set>

#include "app/events/Subscriptions.h"
#include "engine/data/Curve.h"
#include "engine/objects/SceneObject.h"
#include "physics/preview/SimBoard.h"

namespace N_game {

class PegState;
struct ActorRemovedData;
struct ActorSpawnedData;
struct BroadcastSpikeDamageData;
struct HeroCreatedData;
struct PegCreatedData;
struct PegDefeatedData;
struct PegRemovedData;
struct ProjectileHasCollidedData;

// Leans in when a shot is about to decide the board: somebody will fell the last monster, or the
// hero falls with too little health for the spikes. Who will hit is found out by trying the flight
// in a world of its own, or on weak machines along a straight line.
class DramaCamPresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<DramaCamPresentation>&);

 protected:
  void onCreated() override;
  void onLateFrame(float) override;
  void onDisabled() override;
  void onDestroyed() override { _board.reset(); }

 private:
  enum class E_Type { Peg, Floor };

  struct DramaSession {
    engine::Ref<BoardActor> actor;
    std::string name;  // of what it asks of camera and clock
    E_Type type = E_Type::Peg;
    bool isInterrupted = false;    // it goes on to its end at once
    bool zoomInterrupted = false;  // the player needs to see the board; the slow motion stays
    bool isTense = true;           // until it eases off

    // What it watches
    float requiredDistance = 0;
    float previousDistance = 0;
    bool hasEntered = false;
    int movingAwayCount = 0;
  };

  // How near, how slow and how long, for the hero or for somebody else
  struct Staging {
    static void describe(engine::Describe<Staging>&);

    engine::KeyedCurve zoomIntro, zoomOutro;        // factors by seconds
    engine::KeyedCurve simTimeIntro, simTimeOutro;  // 0 is slow, 1 as fast as ever
    float dramaStartDistance = 20;                  // along the flight
    float dramaZoomedDistance = 10;                 // that the camera stays near
    float cheapDistance = 8;
  };

  struct TrackedActor {
    engine::Ref<BoardActor> actor;
    int framesSinceSimulation = 999;
  };

  void check(const engine::Value& where) const;

  void onPegCreated(const PegCreatedData& created);
  void onPegRemoved(const PegRemovedData& removal);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onActorSpawned(const ActorSpawnedData& spawn);
  void onActorRemoved(const ActorRemovedData& removal);
  void onProjectileHasCollided(const ProjectileHasCollidedData& hit);
  void onHeroCreated(const HeroCreatedData& created);
  void onRoundBeginning();
  void onFinaleStarted();
  void onHeroLaunchCompleted();
  void onHeroLanded();
  void onBroadcastSpikeDamage(const BroadcastSpikeDamageData& damage);

  void assignFinalPeg(int ignoredPegIndex);
  PegState* finalPeg() const;
  void track(BoardActor* actor);
  void stopTrackingActor(const BoardActor* actor);
  void interrupt(const std::function<bool(const DramaSession&)>& isMeant);

  void testFloor(float time);
  void testPeg();
  static bool canDealLethalDamage(const BoardActor& trackedActor, const PegState& peg);
  float calculateDramaDistance(const BoardActor& actor) const;
  bool willHit(BoardActor& actor);
  bool willHitCheaply(const BoardActor& actor) const;
  const Staging& stagingOf(const BoardActor* actor) const;

  void queueDramaSession(BoardActor& actor, E_Type type);
  engine::Routine present(std::shared_ptr<DramaSession> session);
  static void lookFromNear(const DramaSession& session, float zoom);
  void easeOff(DramaSession& session);
  void watch(DramaSession& session) const;

  // Authored
  Staging _hero{.cheapDistance = 12}, _other;
  float CHEAP_DRAMA_CAM_COSTHETA = 0.9f;  // how straight it must fly there
  int CHEAP_DRAMA_CAM_STEP_COUNT = 10;
  float CHEAP_DRAMA_CAM_DISTANCE_SCALE = 2;
  int CHEAP_CAM_MOVING_AWAY_FRAMES_CUTOFF = 15;
  float timeStep = 0;  // seconds; 0: no flight is tried
  bool _drawDebug = false;

  // Running
  std::optional<SimBoard> _board;
  std::vector<TrackedActor> _trackedActors;
  std::vector<std::shared_ptr<DramaSession>> _activeDramaSessions;
  int _nextSessionId = 0;
  std::set<int> _requiredPegs;  // those that must fall
  int _finalPegId = -1;
  bool _hasFinaleStarted = false;
  bool _shouldConsiderFrame = false;  // the hero is in flight
  float _spikeDamage = 0;
  float _secondsFalling = 0;  // towards deadly spikes, in this flight
  Subscriptions _events;
};

}  // namespace N_game
