#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace engine {
class Animator;
class SoundClip;
}  // namespace engine

namespace N_game {

class BoardActor;
class NodeDefinition;
class SpikeTrap;
struct DialogEntryEventData;
struct HeroReachedFloorData;

// The floor of a board: whether its spikes are up, how much they hurt, and which of them the hero
// has met.
class SpikeTrapScheduler final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeTrapScheduler>&);

  bool isActive() const { return _active; }  // its spikes are up
  void process(float deltaSimTime);
  void disable();  // for good, except on the very first board

  void initializeState();
  void broadcastStartingDamage();

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const;
  void onPopulatePegsRequested();
  void onBoardLoaded();
  void onFinaleStarted();
  void onFinalBossStage2();
  void onDialogEntry(const DialogEntryEventData& entry);
  void onHeroReachedFloor(const HeroReachedFloorData& landing);

  bool takesPart() const;
  bool shouldRise() const;
  void raise();
  void drop();
  void stopAmbience();
  void hurtHero();
  SpikeTrap& nearestTrap(float x) const;
  void endSession();

  // Authored
  std::vector<engine::Ref<SpikeTrap>> _traps;
  engine::Ref<engine::Animator> _animator;  // has the states "spikes-rise" and "spikes-drop"
  int _worldIndex = 0;                      // -1: the first board of a hero's first run
  bool _isFinalBossFloor = false;
  int _damage = 0;  // in the first world
  const engine::SoundClip* _ambientLoop = nullptr;
  const engine::SoundClip* _finalBossStage2AmbientLoop = nullptr;
  const engine::SoundClip* _deathCrowdSound = nullptr;
  std::string _specialFloorID;

  // Running
  bool _active = false;
  const NodeDefinition* _currentNodeDef = nullptr;
  int _currentWorldDamage = 0;
  int _currentFinalDamage = 0;
  Subscriptions _events;
};

}  // namespace N_game
