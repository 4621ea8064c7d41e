#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "physics/preview/SimBoard.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

class BallLauncher;
class BuffDefinition;
struct ActorRemovedData;
struct ActorSpawnedData;
struct PegCreatedData;
struct PegRemovedData;

// Shows where the hero would fly at the present aim: a row of dots, and a cap where it first meets
// something.
//
// The flight is tried out in a world of its own, some dots a frame. Weak machines first get a cheap
// one, past spheres and all at once, that the true one replaces when it is done; unless the way
// meets something that moves.
class SimVisualizer final : public engine::Component {
 public:
  // Online is what the player sees first; Offline the true flight behind a cheap one.
  enum class E_SimDataType { Online, Offline };
  enum class E_SimType { Cheap, Physics };

  // A prediction, done or under way.
  struct SimData {
    E_SimType type = E_SimType::Physics;
    std::vector<engine::Vec3> dataPoints;  // one per dot, the first where the hero lets go
    int nextDotToRefresh = 0;              // the number of dots: it is done
    int lastDot = 0;                       // where the path ends so far; 0: nowhere yet
    std::optional<engine::Vec3> bounce;    // where it first met something and went on
    std::optional<SimContact> end;

    int dotCount() const { return static_cast<int>(dataPoints.size()); }
    bool isComplete() const { return nextDotToRefresh == dotCount(); }
    bool collidedWithMover() const { return end && end->other && end->other->isKinematic(); }
  };

  static const engine::Vec3 C_HIDDEN_POSITION;

  static void describe(engine::Describe<SimVisualizer>&);

  void forceRefresh();  // the next frame predicts anew
  void modifyDotCountToTarget(int count);
  const engine::Vec3& getFineAimFocalPoint() const { return _fineAimFocalPoint; }
  const SimData& SD(E_SimDataType type) const {
    return type == E_SimDataType::Online ? _online : _offline;
  }
  int dotCount() const { return static_cast<int>(_dots.size()); }
  // What the hero would touch first; none: nothing that far.
  const EnginePhysicsObject* whatIsMet() const {
    return _online.end ? _online.end->other.get() : nullptr;
  }

 protected:
  void onCreated() override;
  void onStart() override;
  void onLateFrame(float) override;
  void onDestroyed() override { _board.reset(); }

 private:
  void check(const engine::Value& where) const;

  // What happens on the board
  void onPegCreated(const PegCreatedData& created);
  void onPegRemoved(const PegRemovedData& removal);
  void onActorSpawned(const ActorSpawnedData& spawn);
  void onActorRemoved(const ActorRemovedData& removal);
  void onRoundBeginning();
  void onGameInitialized() { _isGameInitialized = true; }
  void updateSimDataTypes();

  // Predictions
  bool isCheap() const { return _online.type == E_SimType::Cheap; }
  bool predictCheaply();
  void predict(SimData& data, bool hasMoverChanged);
  void showBest(const SimData& full);
  void startRefreshPoints(SimData& data);
  void incrementRefreshPoints(SimData& data);
  void refreshNextDot(SimData& data);
  std::optional<SimContact> flyCheaply(int dot) const;
  float timePerDot() const { return _timeStep * _physicsStepsPerDot; }
  void finishRefreshPoints(SimData& data);
  void updateCachedDotPositions();

  // Dots
  engine::SceneObject& makeDot(const engine::Template& from);
  void show(const SimData& data);
  void manipulateDots();

  // Authored
  engine::Ref<BallLauncher> _launcher;
  const engine::Template* _dotPrefab = nullptr;
  const engine::Template* _capPrefab = nullptr;
  float _shrinkPerDot = 1;  // each is this much of the one before
  int C_DOT_COUNT = 100;
  bool _useThisDotCountNotPerf = false;
  float _timeStep = 0;  // seconds; whole sub-steps, or the dots would stand unevenly
  int _physicsStepsPerDot = 1;
  bool _stopAfterCollision = true;
  const BuffDefinition* _buffToCheckForBonusDots = nullptr;
  int _dotCountWithBuff = 0;
  const BuffDefinition* _buffToCheckForFewerDotsRule = nullptr;
  int _dotCountWithFewerRuleBuff = 0;
  const BuffDefinition* _buffToCheckForBounceDisplay = nullptr;
  bool _testEnableLiveDotManipulation = false;
  int _dotDeltaPerButtonPress = 10;

  // Running
  std::optional<SimBoard> _board;
  SimData _online, _offline;
  std::vector<engine::Vec2> _cachedDotPositions;  // the cheap path
  int _dotCountOriginal = 0;
  std::vector<engine::Ref<engine::SceneObject>> _dots;
  engine::Ref<engine::SceneObject> _cap;
  engine::Vec3 _fineAimFocalPoint{0};
  float _predictedAngle = 0;  // of the launcher, when the flight was last begun
  unsigned _idleFramesSinceLastUpdate = 0;
  bool _isLookingAgain = false;  // at the same aim; until that is done the dots stay
  bool _isGameInitialized = false;
  Subscriptions _events;
};

}  // namespace N_game
