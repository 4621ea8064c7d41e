#include "heroes/Damage.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/stats/IStatCollection.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game::Damage {
namespace {

// Nothing when the actor has no such stat.
std::optional<float> statOf(const BoardActor& actor, Stat::E_Type type) {
  const IStatCollection* stats = actor.statCollection();
  const Stat* stat = stats ? stats->getStat(type) : nullptr;
  return stat ? std::optional(stat->getValue(actor.level())) : std::nullopt;
}

float afterStat(const BoardActor& target, float amount, Stat::E_Type stat) {
  const std::optional<float> protection = statOf(target, stat);
  if (!protection) return amount;
  return *protection > 0 ? 100 / *protection * amount : target.health();
}

Stat::E_Type resistanceTo(E_DamageType type) {
  switch (type) {
    case E_DamageType::Shock:
      return Stat::E_Type::ShockResistance;
    case E_DamageType::Bleed:
      return Stat::E_Type::BleedResistance;
    default:
      return Stat::E_Type::PoisonResistance;
  }
}

}  // namespace

bool isBlocked(BoardActor& target) {
  if (statOf(target, Stat::E_Type::Invulnerability).value_or(0) <= 0) return false;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ImmuneActorBlockedDamage,
                                 ImmuneActorBlockedDamageData{.target = &target});
  return true;
}

float afterProtection(const BoardActor& target, float amount, E_DamageType type) {
  amount = afterStat(target, amount, Stat::E_Type::Defense);
  if (type != E_DamageType::Physical) amount = afterStat(target, amount, resistanceTo(type));
  return std::nearbyint(amount);
}

float toFell(const BoardActor& target) { return std::nearbyint(target.health()); }

float afterDodge(BoardActor& target, float amount) {
  const float dodged = std::min(amount, statOf(target, Stat::E_Type::Dodge).value_or(0));
  if (dodged <= 0) return amount;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_ActorDodged,
      ActorDodgedData{.actor = &target, .dodgedAmount = static_cast<int>(std::nearbyint(dodged))});
  return amount - dodged;
}

void stealLife(const DamageInfo& damage) {
  const BoardActor* target = damage.target.get();
  BoardActor* source = damage.source.get();
  if (!source || !source->statCollection() || !target->isValidLifestealTarget()) return;
  const float share = source->statCollection()->getStatValue(Stat::E_Type::LifeStealPercentage);
  if (share <= 0) return;
  source->modifyHealth({.reason = E_HealthModificationReason::Lifesteal,
                        .amount = std::nearbyint(-damage.amount * (share / 100)),
                        .instigator = damage.instigator,
                        .source = source,
                        .target = source});
}

float changeFor(const BoardActor* target, float change) {
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (rule.doubleAllHealing && change > 0) change *= 2;
  });
  if (change >= 0 || !target) return change;
  return change -
         static_cast<float>(BuffMan::getStacksAppliedTo(target, BuffDefinition::E_Type::Thorns));
}

}  // namespace N_game::Damage
