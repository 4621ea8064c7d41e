#pragma once

#include <vector>

#include "app/events/Subscriptions.h"
#include "board/pegs/PegDefinition.h"
#include "engine/objects/Component.h"
#include "heroes/IDamageable.h"
#include "heroes/stats/IStatCollection.h"

namespace N_saveData {
struct PegSaveData;
}

namespace N_game {

class AbilityCaster;
class BoardActor;
class EnginePhysicsObject;
class PegModel;
struct PegRemovedData;

// A peg or monster on the board: what it is, and how well.
class PegState final : public engine::Component, public IStatCollection, public IDamageable {
 public:
  void init(int pegIndex, const PegDefinition& definition, int level);

  int index() const { return _index; }
  const PegDefinition* definition() const { return _definition; }
  const std::string& definitionId() const { return _definition->name(); }
  // The kind that the panels beside the board count it among.
  const std::string& getUIDefinitionID() const { return _definition->uiDefinitionId(); }
  int level() const { return _level; }
  float health() const { return _health; }
  float maxHealth() const { return getStatValue(Stat::E_Type::MaxHealth); }
  void setHealth(float health) { _health = health; }
  BoardActor* boardActor() const { return _boardActor.get(); }
  PegModel* model() const { return _model.get(); }
  AbilityCaster* abilityCaster() const { return nullptr; }  // pegs have no abilities yet
  bool isMonster() const { return _definition->isMonster; }
  bool isDefeatRequiredToExit() const { return _definition->isDefeatRequiredToExit; }
  bool isBoss() const { return _definition->isBoss; }
  bool isScarabPerch() const { return _definition->isScarabPerch; }
  bool isDamageable() const { return _definition->isDamageable; }
  bool isCurrentScarabTarget() const { return _isCurrentScarabTarget; }
  void setScarabTarget(bool isTarget) { _isCurrentScarabTarget = isTarget; }
  bool hasReplacementPegThatsRequiredForExit() const;
  bool isPhysicsEnabled() const;  // one of its bodies is in its world
  bool getIsActive() const;       // one of them is switched on

  using IStatCollection::getStat;
  const Stat* getStat(Stat::E_Type type) const override;
  float getStatValue(Stat::E_Type type) const override;

  bool isAlive() const override { return _health > 0 || _killedThisFrame; }
  void takeDamage(const DamageInfo& info) override;
  void takeHeal(const HealInfo& info) override;
  // The change itself; it comes by way of the peg's actor.
  void modifyHealth(const DamageInfo& change, bool alreadySentDefeatMessage);

  flatbuffers::Offset<N_saveData::PegSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::PegSaveData& saved);
  void finalizeDeserialization();
  void announceDefeat() const;

 protected:
  void onEnabled() override;
  void onLateFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  static auto savedFields();

  void onPegRemoved(const PegRemovedData& removal);
  void beDefeated();
  void becomePlainPeg();

  const PegDefinition* _definition = nullptr;
  int _index = -1;
  int _level = 0;
  Stat _maxHealth, _attackPower, _defense, _dodge, _invulnerability, _defeatValue, _defeatXpValue;
  float _health = 0;
  bool _killedThisFrame = false;  // it counts as alive until the frame's end
  bool _alreadySentDefeatMessage = false;
  bool _needsRemoval = false;
  bool _isCurrentScarabTarget = false;
  Subscriptions _events;
  std::vector<engine::Ref<EnginePhysicsObject>> _physics;
  engine::Ref<BoardActor> _boardActor;
  engine::Ref<PegModel> _model;
};

}  // namespace N_game
