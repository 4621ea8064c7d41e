#pragma once

#include <map>
#include <memory>
#include <vector>

#include "board/DamageTypes.h"
#include "board/events/ContextEntry.h"
#include "board/events/Trigger.h"
#include "heroes/buffs/BuffDefinition.h"

namespace N_saveData {
struct BoardActorReferenceSaveData;
struct BoardActorSaveData;
}  // namespace N_saveData

namespace N_game {

class AbilityCaster;
class BoardEventContext;
class EnginePhysicsObject;
class HeroState;
class IDamageable;
class IStatCollection;
class PegState;
struct ActorCollisionOnEnterData;
struct ActorPerformHitData;
struct CollisionInfo;
struct CollisionPair;
struct DamageInfo;
struct ManaInfo;

ENGINE_ENUM(E_ActorTag, int, INVALID = -1, Wisp, AbilityPortalStart, AbilityPortalEnd, Sprout,
            Bloom, COUNT)
ENGINE_ENUM(E_BloomType, int, INVALID = -1, Health, Mana, Shock, Thorn, Barkskin, Frog, Poison,
            Weak, HealthUpgraded, COUNT)

// An actor's answer to an event, by name: for the report of an exception.
struct BoardEventProcessing {
  E_BoardEvent event = E_BoardEvent::INVALID;
  std::string actor;
  std::string condition;  // being asked
  std::string action;     // being played
  std::string context;
};

// What takes part in the board's events: the hero, every peg, and whatever they bring into play. It
// answers events by its triggers, and remembers things by name.
class BoardActor final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardActor>&);

  // Who it is
  HeroState* hero() const { return _hero.get(); }
  void setHero(HeroState* hero);
  PegState* peg() const { return _peg.get(); }
  void setPeg(PegState* peg);
  IStatCollection* statCollection() const;
  IDamageable* damageable() const;
  AbilityCaster* abilityCaster() const;
  int level() const;
  float health() const;
  float maxHealth() const;
  bool hasHealth() const;
  float mana() const;
  float maxMana() const;
  bool isValidLifestealTarget() const;
  bool isValidExecuteTarget() const { return isValidLifestealTarget(); }
  bool canBeEvaded() const;
  bool isInterruptedByDamage() const;
  bool isInterruptedByHealthModificationPassThrough() const;
  bool canCollide() const;
  EnginePhysicsObject* physics() const { return _physics.get(); }
  const std::vector<engine::Ref<EnginePhysicsObject>>& secondaryPhysicsObjects() const {
    return _secondaryPhysicsObjects;
  }
  unsigned collisionId() const { return _collisionId; }
  float collisionCooldown() const { return _collisionCooldown; }
  void setCollisionCooldown(float seconds) { _collisionCooldown = seconds; }
  bool shouldTriggerProjectiles() const { return _shouldTriggerProjectiles; }
  void setShouldTriggerProjectiles(bool should) { _shouldTriggerProjectiles = should; }
  bool needsSpecialSimVisTracking() const { return _needsSpecialSimVisTracking; }
  bool dontDisplayBuffImmuneCallouts() const { return _dontDisplayBuffImmuneCallouts; }
  void setDontDisplayBuffImmuneCallouts(bool dont) { _dontDisplayBuffImmuneCallouts = dont; }
  E_ActorTag tag() const { return _tag; }
  E_BloomType bloomType() const { return _bloomType; }
  void setExecuted() { _wasExecuted = true; }
  bool getWasExecuted() const { return _wasExecuted; }

  // What it remembers
  const ContextEntry* findContextEntry(const ContextKey& id) const;
  void setContextEntry(ContextEntry entry);
  void setBoolContextEntry(const ContextKey& id, bool value) { setContextEntry({id, value}); }
  void setIntContextEntry(const ContextKey& id, int value) { setContextEntry({id, value}); }
  void setFloatContextEntry(const ContextKey& id, float value) { setContextEntry({id, value}); }
  void setStringContextEntry(const ContextKey& id, std::string value) {
    setContextEntry({id, std::move(value)});
  }
  void setBoardActorContextEntry(const ContextKey& id, BoardActor* value) {
    setContextEntry({id, value});
  }
  void setSceneObjectContextEntry(const ContextKey& id, engine::SceneObject* value) {
    setContextEntry({id, value});
  }
  void setComponentContextEntry(const ContextKey& id, engine::Component* value) {
    setContextEntry({id, value});
  }
  void removeContextEntry(const ContextKey& id);
  const std::vector<ContextEntry>& contextEntries() const { return *_contextEntries; }
  bool applyContextEntries(BoardEventContext& context) const;  // false: it has none to push

  // What it does. Changes while its triggers play take effect after the event.
  void addTriggerBlock(TriggerBlock block, int level);
  void removeTriggerBlock(const std::string& id, int level);
  void removeTriggerBlock(const TriggerBlock& block, int level) {
    removeTriggerBlock(block.id, level);
  }
  const std::vector<TriggerBlock>& triggerBlocks() const { return _triggerBlocks; }
  void activateTrigger(E_BoardEvent boardEvent, BoardEventContext& context);
  // False when no trigger can answer: most wait only for what happens to this very actor.
  bool mightAnswer(E_BoardEvent boardEvent, const BoardEventContext& context) const;
  // What any actor does just now, or did when an error ended the last event.
  static BoardEventProcessing describeProcessing();
  // The first action of that very class in a trigger for the event.
  template <class T>
  const T* findTriggerAction(E_BoardEvent boardEvent) const {
    return static_cast<const T*>(findTriggerAction(boardEvent, typeid(T)));
  }

  void addImmunity(BuffDefinition::E_Type type);
  void removeImmunity(BuffDefinition::E_Type type);
  bool hasImmunity(BuffDefinition::E_Type type) const;

  // Health and mana. With a pass-through target it is that one who loses or gains.
  void modifyHealth(const DamageInfo& change);
  void modifyOwnHealth(E_HealthModificationReason reason, float healthDelta);  // nobody else did it
  void modifyMana(ManaInfo change);
  void setHealthModificationPassthroughTarget(BoardActor* actor) {
    _healthModificationPassthroughTarget = actor;
  }
  void setManaModificationPassthroughTarget(BoardActor* actor) {
    _manaModificationPassthroughTarget = actor;
  }

  // Contacts
  static BoardActor* getBoardActorFromChildSceneObject(const engine::SceneObject& child);
  static BoardActor* getOtherActor(const CollisionInfo& collision);
  EnginePhysicsObject* getMyPhysicsObject(const CollisionPair& pair) const;
  EnginePhysicsObject* getOtherPhysicsObject(const CollisionPair& pair) const;
  static bool testEvasion(const BoardActor& actor);
  void performHit(BoardActor& target);  // without a touch
  void onEnter(const CollisionInfo& collision);
  void onCollision(const CollisionInfo& collision);
  void onExit(const CollisionPair& pair);

  // Saves
  flatbuffers::Offset<N_saveData::BoardActorSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  flatbuffers::Offset<N_saveData::BoardActorReferenceSaveData> serializeReference(
      flatbuffers::FlatBufferBuilder& builder) const;
  static BoardActor* getBoardActor(const std::optional<SavedActorReference>& reference);
  void deserialize(const N_saveData::BoardActorSaveData* saved);
  void finalizeDeserialization();  // when all actors of the board are there

  bool Equals(const BoardActor* other) const { return this == other; }

 protected:
  void onCreated() override;
  void onDestroyed() override;

 private:
  struct Reached;  // the actors that one change of health has come by
  class Turn;

  std::vector<ContextEntry>& changeContextEntries();
  void playBlock(const TriggerBlock& block, Turn& turn);
  void addTriggerBlock(TriggerBlock block);  // at its own level
  void applyPendingTriggerBlocks();
  void leaveEvents(const TriggerBlock& block);
  void removeTriggerBlockAtIndex(std::size_t index);
  const Action* findTriggerAction(E_BoardEvent boardEvent, const std::type_info& type) const;
  void changeHealth(DamageInfo change, const Reached* before);
  static void takeChange(const DamageInfo& change);
  void takePhysicsObject(EnginePhysicsObject& physics);
  void leavePhysicsObject(EnginePhysicsObject* physics);
  ActorPerformHitData tryConstructHitData(BoardActor& other, EnginePhysicsObject* sourcePhysics,
                                          EnginePhysicsObject* targetPhysics);
  void exchangeHits(BoardActor& other, const ActorCollisionOnEnterData& data);

  // Authored
  float _collisionCooldown = 0;  // seconds in which a pair meets only once
  bool _needsSpecialSimVisTracking = false;
  E_ActorTag _tag = E_ActorTag::INVALID;
  E_BloomType _bloomType = E_BloomType::INVALID;
  TriggerBlock _startingTriggers;  // of what is spawned; pegs and heroes have theirs elsewhere

  // Running
  engine::Ref<HeroState> _hero;  // one of the two, or neither
  engine::Ref<PegState> _peg;
  unsigned _collisionId = 0;
  bool _shouldTriggerProjectiles = true;
  bool _dontDisplayBuffImmuneCallouts = false;
  std::vector<TriggerBlock> _triggerBlocks;
  std::shared_ptr<std::vector<ContextEntry>> _contextEntries =  // shared with contexts
      std::make_shared<std::vector<ContextEntry>>();
  std::map<BuffDefinition::E_Type, int> _immunityCounts;
  engine::Ref<EnginePhysicsObject> _physics;
  std::vector<engine::Ref<EnginePhysicsObject>> _secondaryPhysicsObjects;
  std::vector<TriggerBlock> _pendingTriggerBlockAdditions;
  std::vector<std::size_t> _pendingTriggerBlockDeletions;
  engine::Ref<BoardActor> _healthModificationPassthroughTarget;
  engine::Ref<BoardActor> _manaModificationPassthroughTarget;
  bool _isProcessingTriggers = false;
  bool _wasExecuted = false;
  static inline const Turn* _turn = nullptr;  // none between events
  static inline BoardEventProcessing _failure;
};

}  // namespace N_game
