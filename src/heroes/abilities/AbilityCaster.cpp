#include "heroes/abilities/AbilityCaster.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/abilities/MonsterAbilityInstance.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/OwnedRecord.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using N_extensions::ListEx;
using Buffs = Ability::List<BuffDefinition>;

bool lists(const Buffs& buffs, const BuffAppliedData& applied) {
  return ListEx::Contains(buffs, applied.definition) ||
         ListEx::Contains(buffs, applied.childDefinition);
}

DialogFilter filterOf(const AbilityInstance& ability) {
  return {"HASABILITY" + ability.definition()->name(), ""};
}

}  // namespace

// Walks by index and holds each ability, since what one does may put another into its slot.
template <class Visit>
void AbilityCaster::forEachAbility(const Visit& visit) {
  for (std::size_t i = 0; i < _abilities.size(); ++i) {
    if (const Ability ability = _abilities[i]) visit(*ability);
  }
}

AbilityCaster::AbilityCaster(BoardActor& monster,
                             const N_game::Ability::List<N_game::Ability>& abilities, int level) {
  for (const N_game::Ability* ability : abilities) {
    _abilities.push_back(AbilityCaster::makeAbility(ability, {}, level, slotCount()));
  }
  setOwner(monster);
}

void AbilityCaster::setOwner(BoardActor& owner) {
  using Self = AbilityCaster;
  _owner = &owner;
  forEachAbility([&](AbilityInstance& ability) { ability.setOwner(&owner); });
  _events.leave();
  _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&Self::onActorHealthModificationPassedThrough>(
      E_GameEvent::EGE_ActorHealthModificationPassedThrough, this);
  _events.join<&Self::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(E_GameEvent::EGE_BuffRemoved, this);
  _events.join<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
  _events.join<&Self::onPresentationStarted>(E_GameEvent::EGE_ExclusivePresentationStarted, this);
  _events.join<&Self::onPresentationCompleted>(E_GameEvent::EGE_ExclusivePresentationCompleted,
                                               this);
}

void AbilityCaster::process(float deltaGameTime, float deltaSimTime) {
  if (_isBlockedByPresentation) return;
  forEachAbility([&](AbilityInstance& ability) { ability.process(deltaGameTime, deltaSimTime); });
}

void AbilityCaster::setAbility(int index, Ability ability) {
  const Ability old = std::exchange(_abilities[index], ability);
  if (old && _owner) old->removeFrom(*_owner);
  if (!ability) return;
  ability->setIndex(index);
  if (_owner) ability->applyTo(*_owner);
}

bool AbilityCaster::hasIdenticalAbility(const AbilityInstance& ability) const {
  return std::any_of(_abilities.begin(), _abilities.end(),
                     [&](const Ability& held) { return held && held->isIdenticalTo(ability); });
}

// --- Interruptions

void AbilityCaster::interrupt(const N_game::Ability* definition) {
  forEachAbility([&](AbilityInstance& ability) {
    if (ability.definition() == definition) ability.interrupt();
  });
}

void AbilityCaster::interruptAll() {
  forEachAbility([](AbilityInstance& ability) { ability.interrupt(); });
}
void AbilityCaster::resetAbilities() {
  forEachAbility([](AbilityInstance& ability) { ability.reset(); });
}
void AbilityCaster::onRoundReset() {
  forEachAbility([](AbilityInstance& ability) { ability.onRoundReset(); });
}

void AbilityCaster::setCastingBlocked(bool isBlocked, bool interruptActiveAbilities) {
  _isCastingBlocked = isBlocked;
  if (interruptActiveAbilities) interruptAll();
}

bool AbilityCaster::isCastingBlocked() const {
  return _isCastingBlocked || BuffMan::areAbilitiesBlocked(_owner.get());
}

bool AbilityCaster::canUseAbility() const {
  return std::none_of(_abilities.begin(), _abilities.end(), [](const Ability& ability) {
    return ability && ability->isActive() && ability->isExclusive();
  });
}

bool AbilityCaster::hasActiveAbility() const {
  return std::any_of(_abilities.begin(), _abilities.end(),
                     [](const Ability& ability) { return ability && ability->isActive(); });
}

void AbilityCaster::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (change.target == _owner && change.delta < 0 && _owner->isInterruptedByDamage()) {
    interruptAll();
  }
}

void AbilityCaster::onActorHealthModificationPassedThrough(const ActorHealthModifiedData& change) {
  if (change.source == _owner && change.delta < 0 &&
      _owner->isInterruptedByHealthModificationPassThrough()) {
    interruptAll();
  }
}

void AbilityCaster::onBuffApplied(const BuffAppliedData& buff) {
  if (buff.target == _owner && buff.definition->blocksAbilities) interruptAll();
  forEachAbility([&](AbilityInstance& ability) {
    interruptOnBuff(ability, buff);
    const Buffs& silencing = ability.definition()->ignoreRequestsWhileBuffIsActive;
    if (buff.target == _owner && lists(silencing, buff)) ability.setIgnoreRequests(true);
  });
}

void AbilityCaster::interruptOnBuff(AbilityInstance& ability, const BuffAppliedData& buff) const {
  const Buffs& own = ability.definition()->interruptedBySelfReceivesBuff;
  const Buffs& heros = ability.definition()->interruptedByHeroReceivesBuff;
  const bool isOwn = buff.target == _owner && !own.empty();
  const bool isHeros = buff.target && buff.target->hero();
  if (isOwn ? lists(own, buff) : isHeros && lists(heros, buff)) ability.interrupt();
}

void AbilityCaster::onBuffRemoved(const BuffRemovedData& buff) {
  if (buff.target != _owner || BuffMan::hasBuffApplied(_owner.get(), buff.definition, "")) return;
  forEachAbility([&](AbilityInstance& ability) {
    const Buffs& silencing = ability.definition()->ignoreRequestsWhileBuffIsActive;
    if (ListEx::Contains(silencing, buff.definition)) ability.setIgnoreRequests(false);
  });
}

void AbilityCaster::onAbilityUsed(const AbilityUsedData& use) {
  const auto* used = use.ability;
  if (!used->isInterruptingAbility) return;
  forEachAbility([&](AbilityInstance& ability) {
    const bool isInterruptible = ability.definition()->interruptedByInterruptingAbilities;
    if (isInterruptible && ability.definition() != used) ability.interrupt();
  });
}

// --- Saves

AbilityCaster::Ability AbilityCaster::makeAbility(const N_game::Ability* definition,
                                                  AbilityInstance::BonusProperties bonusProperties,
                                                  int level, int index) const {
  return std::make_shared<MonsterAbilityInstance>(definition, std::move(bonusProperties), level,
                                                  index);
}

flatbuffers::Offset<N_saveData::AbilityCasterSaveData> AbilityCaster::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<AbilityRecord> slots;
  for (const Ability& ability : _abilities) slots.emplace_back(ability.get());
  using Stored = flatbuffers::Vector<flatbuffers::Offset<N_saveData::AbilitySaveData>>;
  return N_saveData::CreateAbilityCasterSaveData(
      builder, N_saveData::store<flatbuffers::Offset<Stored>>(builder, slots));
}

void AbilityCaster::deserialize(const N_saveData::AbilityCasterSaveData& saved) {
  std::vector<AbilityRecord> slots;
  N_saveData::restore(saved.Abilities(), slots);
  if (slots.size() != _abilities.size()) {
    throw SaveError("AbilityCaster::deserialize mismatch between stored abilities length (" +
                    std::to_string(slots.size()) + ") and abilities array length (" +
                    std::to_string(_abilities.size()) + ")");
  }
  for (int slot = 0; slot < slotCount(); ++slot) {
    const auto& [definition, level, bonusProperties] = slots[slot];
    _abilities[slot] = definition ? makeAbility(definition, bonusProperties, level, slot) : nullptr;
    if (_abilities[slot]) _abilities[slot]->setOwner(_owner.get());
  }
}

// --- The hero's

AbilityCaster::Ability HeroAbilityCaster::makeAbility(
    const N_game::Ability* definition, AbilityInstance::BonusProperties bonusProperties, int level,
    int index) const {
  return std::make_shared<HeroAbilityInstance>(definition, std::move(bonusProperties), level,
                                               index);
}

void HeroAbilityCaster::setAbility(int index, Ability ability) {
  if (Profile* profile = Profile::singleton()) {
    const AbilityInstance *old = getAbility(index), *other = getAbility(1 - index);
    const bool isStillThere = old && other && old->definition() == other->definition();
    if (old && !isStillThere) profile->removeRunDialogFilter(filterOf(*old).key);
    if (ability) profile->setRunDialogFilter(filterOf(*ability));
  }
  AbilityCaster::setAbility(index, std::move(ability));
}

}  // namespace N_game
