#include "board/pegs/PegState.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegModel.h"
#include "board/population/PegPlaceholder.h"
#include "board_generated.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/SimParams.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedFields.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {

using N_extensions::ListEx;

void PegState::init(int pegIndex, const PegDefinition& definition, int level,
                    bool assignDefaultLoadout) {
  _boardActor = object().get<BoardActor>();
  _model = object().get<PegModel>();
  _index = pegIndex;
  _definition = &definition;
  _level = level;
  _maxHealth = definition.maxHealth;
  _attackPower = definition.attackPower;
  _defense = definition.defense;
  _poisonResist = definition.poisonResist;
  _bleedResist = definition.bleedResist;
  _shockResist = definition.shockResist;
  _defeatValue = definition.defeatValue;
  _defeatXpValue = definition.defeatXPValue;
  _dodge = Stat(Stat::E_Type::Dodge);
  _invulnerability = Stat(Stat::E_Type::Invulnerability);
  _health = maxHealth();
  for (auto* physics : object().getAllInChildren<EnginePhysicsObject>(true)) {
    _physics.emplace_back(physics);
  }
  if (!definition.abilities.empty()) {
    _abilityCaster = std::make_shared<AbilityCaster>(*_boardActor, definition.abilities, level);
  }
  _hitsToClear = SimParams::maximumHeroCollisionsWithDeadPeg();
  if (!isMonster()) lowerHitsToClearByRules();
  if (!assignDefaultLoadout) return;
  for (TriggerBlock& block : triggersByRules()) {
    _boardActor->addTriggerBlock(std::move(block), _level);
  }
}

std::vector<TriggerBlock> PegState::triggersByRules() const {
  std::vector<TriggerBlock> blocks;
  if (!isMonster()) return blocks;
  const auto add = [&](const RuleDefinition& rule) {
    if (!rule.monsterStartingTriggerBlock.isValid()) return;
    blocks.push_back(rule.monsterStartingTriggerBlock);
    blocks.back().level = _level;
  };
  RuleMan::forEachActiveRule(add, RuleMan::Here);
  return blocks;
}

void PegState::onEnabled() {
  using Event = E_GameEvent;
  _events.join<&PegState::onExitsRevealed>(Event::EGE_ExitsRevealed, this);
  _events.join<&PegState::onPegRemoved>(Event::EGE_PegRemoved, this);
  _events.join<&PegState::onActorStatModified>(Event::EGE_ActorStatModified, this);
  _events.join<&PegState::onOverrideHitsToRemovePegs>(Event::EGE_OverrideHitsToRemovePegs, this);
}

// --- What it is

float PegState::getRadius() const { return _definition->radius() * object().scale().x; }

bool PegState::isPhysicsEnabled() const {
  return std::any_of(_physics.begin(), _physics.end(),
                     [](const auto& body) { return body && body->isPhysicsEnabled(); });
}
bool PegState::isColliderEnabled() const {
  return std::any_of(_physics.begin(), _physics.end(),
                     [](const auto& body) { return body && body->isColliderEnabled(); });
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
    case Stat::E_Type::PoisonResistance:
      return &_poisonResist;
    case Stat::E_Type::BleedResistance:
      return &_bleedResist;
    case Stat::E_Type::ShockResistance:
      return &_shockResist;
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
    if (isMonster()) beKilled(change, before);
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorHealthModified,
      ActorHealthModifiedData::Create(change, before, _health, maxHealth()));
}

void PegState::beKilled(const DamageInfo& change, float before) {
  if (const engine::Template* effect = GameParams::monsterDeathFeedbackParticle()) {
    engine::current().instantiate(*effect, object().worldPosition(), engine::noRotation);
  }
  const float overkill = before + change.amount;
  if (!isDefeatRequiredToExit() || overkill >= 0) return;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    BoardActor* hero = ObjectMan::getHeroActor();
    if (!rule.shouldOverkillHurtHero || !hero) return;
    hero->modifyOwnHealth(E_HealthModificationReason::Buff, overkill);
  });
}

// A higher maximum adds to the health as well; a lower one only takes what is above it.
void PegState::onActorStatModified(const ActorStatModifiedData& change) {
  if (change.type != Stat::E_Type::MaxHealth || !change.target || change.target != _boardActor) {
    return;
  }
  const float before = _health;
  const float growth = change.newValue - change.previousValue;
  if (growth > 0) {
    _health += growth;
  } else if (change.newValue < _health) {
    _health = change.newValue;
  } else {
    return;
  }
  const DamageInfo info{.reason = E_HealthModificationReason::StatModification,
                        .amount = _health - before,
                        .instigator = change.instigator,
                        .source = change.source,
                        .target = change.target};
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorHealthModified,
      ActorHealthModifiedData::Create(info, before, _health, maxHealth()));
}

// --- Its defeat

// At the frame's end, when everything that it did in this frame is over.
void PegState::onLateFrame(float) {
  if (std::exchange(_killedThisFrame, false)) beDefeated();
}

void PegState::beDefeated() {
  if (isBoss()) {
    DuskbannerTracker::post({E_TrackerEvent::DefeatedBoss, {_definition->bossIndex}, {}});
  }
  if (isMonster()) {
    becomePlainPeg();
    ConsoleHelper::OnHeroStatisticIncrementInteger(HeroStatisticType::MonstersDefeated, 1);
  }
  if (!_alreadySentDefeatMessage) announceDefeat();
  if (HeroState* hero = ObjectMan::getHeroState()) {
    hero->modifyXp(defeatXpValue(), E_Source::ES_Peg, _index);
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
                      .defeatLootValue = defeatValue(),
                      .wasMonster = isMonster(),
                      .wasDefeatRequiredToExit = isDefeatRequiredToExit()});
}

// --- Its removal

bool PegState::hasReplacementPegThatsRequiredForExit() const {
  const PegDefinition* next = _replacementPegOnRemovalOverride ? _replacementPegOnRemovalOverride
                                                               : _definition->pegToSpawnOnRemoval;
  return next && next->isDefeatRequiredToExit;
}

void PegState::trackCollision() {
  if (_health <= 0) ++_postDeathCollisionCount;
}

void PegState::lowerHitsToClearByRules() {
  RuleMan::forEachActiveRule([this](const RuleDefinition& rule) {
    const auto& kinds = rule.hitsToClearOverridePegs;
    if (rule.hitsToClearDeadPegsOverride < 0) return;
    if (!kinds.empty() && !ListEx::Contains(kinds, _definition)) return;
    _hitsToClear = std::min(_hitsToClear, rule.hitsToClearDeadPegsOverride);
  });
}

void PegState::onExitsRevealed() {
  _hitsToClear = 1;
  lowerHitsToClearByRules();
}

// A count of -1 ends the override.
void PegState::onOverrideHitsToRemovePegs(int count) {
  if (count != -1) {
    if (!_hitsToClearBeforeOverride) _hitsToClearBeforeOverride = _hitsToClear;
    _hitsToClear = count;
  } else if (_hitsToClearBeforeOverride) {
    _hitsToClear = *std::exchange(_hitsToClearBeforeOverride, std::nullopt);
  }
}

void PegState::onPegRemoved(const PegRemovedData& removal) {
  if (removal.pegIndex != _index) return;
  _needsRemoval = true;
  if (!removal.replacementPegOnRemovalOverride) return;
  _replacementPegOnRemovalOverride = removal.replacementPegOnRemovalOverride;
  _pegReplacePassThroughData = removal.replacePassThroughData;
}

void PegState::onFrame(float) {
  if (_killedThisFrame) return;
  if (shouldBeClearedAway()) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegRemoved,
        PegRemovedData{.pegIndex = _index, .position = object().worldPosition()});
    if (AudioMan* audio = AudioMan::singleton()) {
      audio->playSFXClip(audio->pegRemovedEarlyClip(), 0.9f, 1.1f, 0.6f);
    }
  }
  if (std::exchange(_needsRemoval, false)) leaveBoard();
}

bool PegState::shouldBeClearedAway() const {
  return _health <= 0 && _postDeathCollisionCount > _hitsToClear &&
         (_definition->isRemovableBeforeRoundEnd || _removeEarly) && getIsActive();
}

// Another peg may take its place, under the same index.
void PegState::leaveBoard() {
  ObjectMan::unregisterPeg(_index);
  object().destroy();
  const PegDefinition* next = _replacementPegOnRemovalOverride ? _replacementPegOnRemovalOverride
                                                               : _definition->pegToSpawnOnRemoval;
  if (!next) return;
  PegPlaceholder::createPegHelper(*next, _index, object().parent(), object().worldPosition(),
                                  _placeholderId, {}, _pegReplacePassThroughData);
}

// --- Saves

auto PegState::savedFields() {
  // clang-format off
  return N_saveData::fields<N_saveData::PegSaveData>(
      SAVED(Index, _index),
      SAVED(Definition, _definition),
      SAVED(PlaceholderId, _placeholderId),
      SAVED(Level, _level),
      SAVED(Health, _health),
      SAVED(MaxHealth, _maxHealth).required(),
      SAVED(AttackPower, _attackPower).required(),
      SAVED(Defense, _defense).required(),
      SAVED(Dodge, _dodge).required(),
      SAVED(Invulnerability, _invulnerability).required(),
      SAVED(DefeatValue, _defeatValue).required(),
      SAVED(DefeatXpValue, _defeatXpValue).required(),
      SAVED(ReplacementOverrideDefinition, _replacementPegOnRemovalOverride));
  // clang-format on
}

flatbuffers::Offset<N_saveData::PegSaveData> PegState::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  const auto caster = _abilityCaster ? _abilityCaster->serialize(builder) : 0;
  auto table = savedFields().begin(builder, *this);
  table.add_AbilityCaster(caster);
  return table.Finish();
}

void PegState::deserialize(const N_saveData::PegSaveData& saved) {
  savedFields().read(saved, *this);
  const auto* abilities = saved.AbilityCaster();
  const auto count = abilities ? flatbuffers::VectorLength(abilities->Abilities()) : 0;
  // Otherwise the abilities of its kind have changed since the save, and those of today count.
  const bool isAsSaved = _abilityCaster && static_cast<int>(count) == _abilityCaster->slotCount();
  if (isAsSaved) _abilityCaster->deserialize(*abilities);
}

void PegState::finalizeDeserialization() { _boardActor->finalizeDeserialization(); }

}  // namespace N_game
