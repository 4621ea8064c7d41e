#include "board/pegs/PegState.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegModel.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "physics/world/EnginePhysicsObject.h"
#include "save/SavedFields.h"

namespace N_game {

void PegState::init(int pegIndex, const PegDefinition& definition, int level) {
  _index = pegIndex;
  _definition = &definition;
  _level = level;
  _boardActor = object().get<BoardActor>();
  _model = object().get<PegModel>();
  _maxHealth = definition.maxHealth;
  _attackPower = definition.attackPower;
  _defense = definition.defense;
  _dodge = Stat(Stat::E_Type::Dodge);
  _invulnerability = Stat(Stat::E_Type::Invulnerability);
  _defeatValue = definition.defeatValue;
  _defeatXpValue = definition.defeatXPValue;
  _health = maxHealth();
  for (auto* physics : object().getAllInChildren<EnginePhysicsObject>(true)) {
    _physics.emplace_back(physics);
  }
}

void PegState::onEnabled() {
  _events.join<&PegState::onPegRemoved>(E_GameEvent::EGE_PegRemoved, this);
}

bool PegState::hasReplacementPegThatsRequiredForExit() const {
  const PegDefinition* next = _definition->pegToSpawnOnRemoval;
  return next && next->isDefeatRequiredToExit;
}

bool PegState::isPhysicsEnabled() const {
  return std::any_of(_physics.begin(), _physics.end(),
                     [](const auto& body) { return body && body->isPhysicsEnabled(); });
}

bool PegState::getIsActive() const {
  return std::any_of(_physics.begin(), _physics.end(),
                     [](const auto& body) { return body && body->isEnabled(); });
}

const Stat* PegState::getStat(Stat::E_Type type) const {
  switch (type) {
    case Stat::E_Type::MaxHealth:
      return &_maxHealth;
    case Stat::E_Type::AttackPower:
      return &_attackPower;
    case Stat::E_Type::Defense:
      return &_defense;
    case Stat::E_Type::Dodge:
      return &_dodge;
    case Stat::E_Type::Invulnerability:
      return &_invulnerability;
    default:
      return nullptr;
  }
}

float PegState::getStatValue(Stat::E_Type type) const {
  const Stat* stat = getStat(type);
  return stat ? stat->getValue(_level) : 0;
}

// --- Health

void PegState::takeDamage(const DamageInfo& info) {
  if (_health > 0) _boardActor->modifyHealth(info);
}

void PegState::takeHeal(const HealInfo& info) {
  if (isAlive()) _boardActor->modifyHealth(info);
}

void PegState::modifyHealth(const DamageInfo& change, bool alreadySentDefeatMessage) {
  if (_health <= 0) return;
  const float before = _health;
  _health = std::max(0.0f, std::min(maxHealth(), _health + change.amount));
  if (change.amount < 0 && _health == 0) {
    _killedThisFrame = true;
    _alreadySentDefeatMessage = alreadySentDefeatMessage;
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorHealthModified,
      ActorHealthModifiedData::Create(change, before, _health, maxHealth()));
}

// --- Its end

// Who hears of the removal may still ask for the peg, so it goes at the end of a frame.
void PegState::onLateFrame(float) {
  if (_killedThisFrame) {
    _killedThisFrame = false;
    beDefeated();
  } else if (_needsRemoval) {
    _needsRemoval = false;
    ObjectMan::unregisterPeg(_index);
    object().destroy();
  }
}

void PegState::beDefeated() {
  if (isMonster()) becomePlainPeg();
  if (!_alreadySentDefeatMessage) announceDefeat();
  if (HeroState* hero = ObjectMan::getHeroState()) {
    hero->modifyXp(static_cast<int>(_defeatXpValue.getValue(_level)), E_Source::ES_Peg, _index);
  }
}

// Only the hero meets it from now on.
void PegState::becomePlainPeg() {
  for (const auto& body : _physics) {
    if (!body) continue;
    body->setCollisionGroup(CollisionGroup::Peg);
    body->removeCollisionGroupFromMask(CollisionGroup::WorldMonster);
  }
}

void PegState::announceDefeat() const {
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PegDefeated,
      PegDefeatedData{.pegIndex = _index,
                      .position = object().worldPosition(),
                      .definitionId = getUIDefinitionID(),
                      .defeatLootValue = static_cast<int>(_defeatValue.getValue(_level)),
                      .wasMonster = isMonster(),
                      .wasDefeatRequiredToExit = isDefeatRequiredToExit()});
}

void PegState::onPegRemoved(const PegRemovedData& removal) {
  if (removal.pegIndex == _index) _needsRemoval = true;
}

// --- Saves

auto PegState::savedFields() {
  // clang-format off
  return N_saveData::fields<N_saveData::PegSaveData>(
      SAVED(Index, _index),
      SAVED(Definition, _definition),
      SAVED(Level, _level),
      SAVED(Health, _health),
      SAVED(MaxHealth, _maxHealth).required(),
      SAVED(AttackPower, _attackPower).required(),
      SAVED(Defense, _defense).required(),
      SAVED(Dodge, _dodge).required(),
      SAVED(Invulnerability, _invulnerability).required(),
      SAVED(DefeatValue, _defeatValue).required(),
      SAVED(DefeatXpValue, _defeatXpValue).required());
  // clang-format on
}

flatbuffers::Offset<N_saveData::PegSaveData> PegState::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return savedFields().create(builder, *this);
}

void PegState::deserialize(const N_saveData::PegSaveData& saved) {
  savedFields().read(saved, *this);
}

void PegState::finalizeDeserialization() { _boardActor->finalizeDeserialization(); }

}  // namespace N_game
