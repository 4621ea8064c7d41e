#pragma once

#include <array>

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Template;
}

namespace N_game {

class Action;
class BoardActor;
class BoardEventContext;
class BuffDefinition;
class Condition;
class PegState;
struct ActorHealthModifiedData;
struct ActorRemovedData;
struct ActorSpawnedData;
struct PegInitializedData;

// Ivy that bursts a gold pot, then runs on to the nearest one in reach, and on. It knows the pots
// of the board, lets one be aimed at, and may be at work in several places at once.
class EntangleAbilityHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<EntangleAbilityHelper>&);

  // The reticle asks for these while the ivy is aimed. None: there is no pot that way.
  void aimingStarted();
  void aimingEnded() { _aimingActive = false; }
  PegState* getClosestPotToInputDir(const engine::Vec3& heroPos, engine::Vec2 inputDir);
  PegState* getNextPotInDirection(const engine::Vec3& heroPos, engine::Vec2 aimDir,
                                  engine::Vec2 nextDir);
  bool hasValidPotTarget() const;

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  using Pots = std::vector<engine::Ref<PegState>>;

  struct EntangleSequenceInfo {
    bool active = false;
    engine::Ref<PegState> potToBreakDelayedUpdate;  // that is aimed at, or the next to burst
    int connectionActiveCount = 0;
    engine::Vec3 lastEntangledPotPos{0};
    float blastSequenceDelayTimer = 0;
  };

  void onBoardStart();
  void onActorSpawned(const ActorSpawnedData& spawn);
  void onPegInitialized(const PegInitializedData& peg);
  void onActorRemoved(const ActorRemovedData& removal);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onAbilitySlotted();
  void onTryEntangleStart(const BoardEventContext& cast);

  bool isPot(const PegState& peg) const;
  bool isSkull(const PegState& peg) const;
  bool hasSkullTargets() const;
  void add(PegState* peg);
  void refreshAngles();
  EntangleSequenceInfo* aimedSequence();
  PegState* commit(EntangleSequenceInfo& aimed);
  void consumePeg(EntangleSequenceInfo& sequence);
  void burst(PegState& pot);
  void tryNextTarget(EntangleSequenceInfo& sequence);
  engine::Ref<PegState> findNearestPot(const engine::Vec3& start) const;
  int maxConnections() const;
  void growVine(const engine::Vec3& from, const engine::Vec3& to) const;
  void endWhenAllIsDone() const;
  void letTimeGoOn() const;

  // Authored
  float _maxTargetingAngle = 0;      // degrees to either side of the aim
  float _maxKBMTargetingRadius = 0;  // about the cursor
  float _targetingRadius = 0;        // about the hero
  float _connectionRadius = 0;
  int _maxConnections = 0;                // pots after the first one
  float _testTimeBetweenConnections = 0;  // seconds
  float _delayForTargetingUpdateTime = 0;
  const Condition* _targetPegCondition = nullptr;
  const Action* _aoeSpawnActorAction = nullptr;
  const Action* _slowMoRemoveAction = nullptr;
  const Action* _zoomRemoveAction = nullptr;
  const engine::Template* _vinePrefab = nullptr;  // 10 long, along x
  const BuffDefinition* _bonusMaxChainBuff = nullptr;
  const BuffDefinition* _bonusMaxChainBuffTrinket = nullptr;  // counts twice
  const BuffDefinition* _skullTargetsBuff = nullptr;          // with it other pegs count as well
  const Condition* _targetPegConditionSkulls = nullptr;

  // Running
  Pots _goldPots;
  Pots _goldPotsOrderedByAngle;
  engine::Ref<PegState> _potToBreak;  // what is highlighted
  std::array<EntangleSequenceInfo, 20> _sequences;
  int _abilityLevel = 0;
  bool _aimingActive = false;
  int _aimedSequenceIndex = -1;
  float _delayForTargetingUpdateTimer = 0;
  Subscriptions _events;
};

}  // namespace N_game
