#pragma once

#include <vector>

#include "app/events/Subscriptions.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegReplacePassThroughData.h"
#include "engine/objects/Component.h"
#include "heroes/IDamageable.h"
#include "heroes/stats/IStatCollection.h"
#include "heroes/stats/StatEvents.h"

namespace N_saveData {
struct PegSaveData;
}

namespace N_game {

class AbilityCaster;
class BoardActor;
class EnginePhysicsObject;
class PegModel;
struct PegRemovedData;

// A peg or monster on the board: what it is, and how well. When its health is gone it counts as
// alive to the frame's end, then as defeated; it stays where it is until the shot's tally, an
// action or too many more hits take it off the board.
class PegState final : public engine::Component, public IStatCollection, public IDamageable {
 public:
  // Without the default loadout, the triggers that the room's rules give come with the save.
  void init(int pegIndex, const PegDefinition& definition, int level,
            bool assignDefaultLoadout = true);

  int index() const { return _index; }
  const PegDefinition* definition() const { return _definition; }
  const std::string& definitionId() const { return _definition->name(); }
  // The kind that the panels beside the board count it among.
  const std::string& getUIDefinitionID() const { return _definition->uiDefinitionId(); }
  const std::string& placeholderId() const { return _placeholderId; }
  void setPlaceholderId(std::string id) { _placeholderId = std::move(id); }
  int level() const { return _level; }
  int playerFacingLevel() const { return _level + 1; }
  float health() const { return _health; }
  float maxHealth() const { return getStatValue(Stat::E_Type::MaxHealth); }
  void setHealth(float health) { _health = health; }
  int defeatValue() const { return static_cast<int>(_defeatValue.getValue(_level)); }
  int defeatXpValue() const { return static_cast<int>(_defeatXpValue.getValue(_level)); }
  BoardActor* boardActor() const { return _boardActor.get(); }
  PegModel* model() const { return _model.get(); }
  AbilityCaster* abilityCaster() const { return _abilityCaster.get(); }  // none without abilities
  bool isMonster() const { return _definition->isMonster; }
  bool isDefeatRequiredToExit() const { return _definition->isDefeatRequiredToExit; }
  bool isBoss() const { return _definition->isBoss; }
  bool canHaveBuffsApplied() const { return _definition->canHaveBuffsApplied; }
  bool isScarabPerch() const { return _definition->isScarabPerch; }
  bool isDamageable() const { return _definition->isDamageable; }
  bool isCurrentScarabTarget() const { return _isCurrentScarabTarget; }
  void setScarabTarget(bool isTarget) { _isCurrentScarabTarget = isTarget; }
  float getRadius() const;        // as large as it stands there
  bool isPhysicsEnabled() const;  // one of its bodies is in its world
  bool isColliderEnabled() const;
  bool getIsActive() const;  // one of them is switched on

  std::vector<TriggerBlock> triggersByRules() const;  // that every monster in this room has

  using IStatCollection::getStat;
  const Stat* getStat(Stat::E_Type type) const override;
  float getStatValue(Stat::E_Type type) const override;

  bool isAlive() const override { return _health > 0 || _killedThisFrame; }
  bool killedThisFrame() const { return _killedThisFrame; }
  void takeDamage(const DamageInfo& info) override;
  void takeHeal(const HealInfo& info) override;
  // Exactly this change. Hits go by way of the peg's actor, where rules and thorns count.
  void modifyHealth(const DamageInfo& change, bool alreadySentDefeatMessage);
  void announceDefeat() const;

  // Its removal
  void trackCollision();  // with the hero; those after its defeat clear it away in the end
  void setReadyForEarlyRemoval() { _removeEarly = true; }  // also of a kind that would stay
  void setReplacementPeg(const PegDefinition* next) { _replacementPegOnRemovalOverride = next; }
  bool hasReplacementPegThatsRequiredForExit() const;

  flatbuffers::Offset<N_saveData::PegSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::PegSaveData& saved);  // its definition must be known
  void finalizeDeserialization();

 protected:
  void onEnabled() override;
  void onFrame(float) override;
  void onLateFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  static auto savedFields();

  void onActorStatModified(const ActorStatModifiedData& change);
  void onExitsRevealed();
  void onOverrideHitsToRemovePegs(int count);
  void onPegRemoved(const PegRemovedData& removal);
  void lowerHitsToClearByRules();
  void beKilled(const DamageInfo& change, float before);
  void beDefeated();
  void becomePlainPeg();
  bool shouldBeClearedAway() const;
  void leaveBoard();

  int _index = -1;
  const PegDefinition* _definition = nullptr;
  std::string _placeholderId;
  Stat _maxHealth, _attackPower, _defense, _poisonResist, _bleedResist, _shockResist;
  Stat _defeatValue, _defeatXpValue, _dodge, _invulnerability;
  int _level = 0;
  float _health = 0;
  bool _killedThisFrame = false;
  bool _alreadySentDefeatMessage = false;
  bool _isCurrentScarabTarget = false;

  int _postDeathCollisionCount = 0;
  int _hitsToClear = 0;  // more than these clear it away
  std::optional<int> _hitsToClearBeforeOverride;
  bool _removeEarly = false;
  bool _needsRemoval = false;
  const PegDefinition* _replacementPegOnRemovalOverride = nullptr;
  PegReplacePassThroughData _pegReplacePassThroughData;

  std::vector<engine::Ref<EnginePhysicsObject>> _physics;
  engine::Ref<BoardActor> _boardActor;
  engine::Ref<PegModel> _model;
  std::shared_ptr<AbilityCaster> _abilityCaster;
  Subscriptions _events;
};

}  // namespace N_game
