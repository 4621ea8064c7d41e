#include "board/pegs/PegState.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "physics/world/EnginePhysicsObject.h"
#include "save_generated.h"

namespace N_game {

using N_saveData::PegSaveData;
using N_saveData::PegSaveDataBuilder;
using N_saveData::StatSaveData;

// Each stat of a peg that a save keeps, with its field there.
struct PegState::SavedStat {
  Stat PegState::*stat;
  void (PegSaveDataBuilder::*add)(flatbuffers::Offset<StatSaveData>);
  const StatSaveData* (PegSaveData::*get)() const;
};
constexpr PegState::SavedStat PegState::savedStats[] = {
    {&PegState::_maxHealth, &PegSaveDataBuilder::add_MaxHealth, &PegSaveData::MaxHealth},
    {&PegState::_attackPower, &PegSaveDataBuilder::add_AttackPower, &PegSaveData::AttackPower},
    {&PegState::_defense, &PegSaveDataBuilder::add_Defense, &PegSaveData::Defense},
    {&PegState::_dodge, &PegSaveDataBuilder::add_Dodge, &PegSaveData::Dodge},
    {&PegState::_invulnerability, &PegSaveDataBuilder::add_Invulnerability,
     &PegSaveData::Invulnerability},
    {&PegState::_defeatValue, &PegSaveDataBuilder::add_DefeatValue, &PegSaveData::DefeatValue},
    {&PegState::_defeatXpValue, &PegSaveDataBuilder::add_DefeatXpValue,
     &PegSaveData::DefeatXpValue}};

void PegState::init(int pegIndex, const PegDefinition& definition, int level) {
  _index = pegIndex;
  _definition = &definition;
  _level = level;
  _boardActor = object().get<BoardActor>();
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
                      .definitionId = definitionId(),
                      .defeatLootValue = static_cast<int>(_defeatValue.getValue(_level)),
                      .wasMonster = isMonster(),
                      .wasDefeatRequiredToExit = isDefeatRequiredToExit()});
}

void PegState::onPegRemoved(const PegRemovedData& removal) {
  if (removal.pegIndex == _index) _needsRemoval = true;
}

// --- Saves

flatbuffers::Offset<PegSaveData> PegState::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  const auto definition = builder.CreateString(definitionId());
  std::array<flatbuffers::Offset<StatSaveData>, std::size(savedStats)> stats;
  for (std::size_t i = 0; i < stats.size(); ++i) {
    stats[i] = (this->*savedStats[i].stat).serialize(builder);
  }
  PegSaveDataBuilder table(builder);
  table.add_Index(static_cast<std::uint32_t>(_index));
  table.add_Definition(definition);
  table.add_Level(static_cast<std::uint32_t>(_level));
  for (std::size_t i = 0; i < stats.size(); ++i) (table.*savedStats[i].add)(stats[i]);
  table.add_Health(_health);
  return table.Finish();
}

void PegState::deserialize(const PegSaveData& saved) {
  _level = static_cast<int>(saved.Level());
  for (const SavedStat& entry : savedStats) (this->*entry.stat).deserialize(*(saved.*entry.get)());
  _health = saved.Health();
}

void PegState::finalizeDeserialization() { _boardActor->finalizeDeserialization(); }

}  // namespace N_game
