#pragma once

#include "board/events/ContextEntry.h"
#include "board/events/ContextNamespace.h"
#include "board/events/Trigger.h"
#include "engine/data/Math.h"
#include "heroes/actions/Action.h"

namespace engine {
class SceneObject;
class Template;
}  // namespace engine

namespace N_game {

class BoardActor;
class Condition;

// Brings something into play that takes part in the board's events: what is thrown, dropped or
// called. The event, and its instigator, can remember it by a name.
class SpawnBoardActorAction final : public Action {
 public:
  // After a spawned actor's action, the name of the entry in which it keeps its own number.
  static constexpr auto UNIQUE_ID_SUFFIX = "_UID";

  // Another actor, when the action's own condition doesn't hold.
  struct SpawnActorConditionPair {
    static void describe(engine::Describe<SpawnActorConditionPair>&);

    const Condition* condition = nullptr;
    const engine::Template* boardActorPrefab = nullptr;
    bool useAdditionalTriggers = false;
    TriggerBlock additionalTriggers;
  };

  static void describe(engine::Describe<SpawnBoardActorAction>&);

  void trigger(BoardEventContext& context) const override;
  void getStats(std::vector<const Stat*>& stats) const override;
  const TriggerBlock& initialTriggers() const { return _initialTriggers; }

 private:
  struct Place;

  SpawnActorConditionPair choose(const BoardEventContext& context) const;
  bool isAtAnchor() const { return _spawnAtInstigator || _spawnAtSource || _spawnAtCustom; }
  bool isAttached() const { return _attachToInstigator || _attachToSource; }
  engine::SceneObject& findAnchor(BoardActor& source, BoardActor* instigator,
                                  const BoardEventContext& context) const;
  Place findPlace(const engine::SceneObject& anchor, const BoardActor& source,
                  const BoardEventContext& context) const;
  void fit(BoardActor& actor, engine::SceneObject& anchor) const;
  void equip(BoardActor& actor, BoardActor* instigator, int level,
             const BoardEventContext& context) const;
  void remember(BoardActor& actor, BoardActor* instigator, BoardEventContext& context) const;

  ContextKey _directionActorKey = ContextNamespace::KEY_DIRECTION;
  ContextKey _instigatorKey = ContextNamespace::KEY_INSTIGATOR;
  ContextKey _sourceKey = ContextNamespace::KEY_SOURCE;
  ContextKey _levelKey = ContextNamespace::KEY_LEVEL;

  // What
  const Condition* _condition = nullptr;
  const engine::Template* _boardActorPrefab = nullptr;
  std::vector<SpawnActorConditionPair> _additionalSpawnActorConditionPairs;
  TriggerBlock _initialTriggers;
  std::vector<ContextEntryDefinition> _startingContextEntries;

  // Where. At an actor it takes its rotation and scale too.
  std::string _parentTransformName;  // of a part of that actor
  bool _attachToInstigator = false;
  bool _attachToSource = false;
  bool _spawnAtInstigator = false;
  bool _spawnAtSource = false;
  bool _spawnAtCustom = false;
  ContextKey _spawnAtCustomKey;
  bool _spawnAtPosOverride = false;
  ContextKey _spawnAtPosOverrideKey;
  bool _rotateObjectToMatchDirection = false;
  bool _ignoreSpawnerRotation = false;
  bool _ignoreSpawnerScale = false;
  bool _powerCyclePhysics = false;  // its body takes the new scale
  engine::Vec3 _initialOffset{0};   // these two not at an actor
  float _offsetAlongDirection = 0;

  // How it is found again
  ContextKey _storeCustomActorAt;    // it remembers there whom it was spawned at
  std::string _contextReferenceKey;  // with a "$" at its end each gets a number of its own
  bool _addToDramaCamTracking = false;
};

}  // namespace N_game
