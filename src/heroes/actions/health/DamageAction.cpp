#include "heroes/actions/health/DamageAction.h"

#include "board/BoardActor.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Template.h"
#include "heroes/Damage.h"
#include "heroes/IDamageable.h"
#include "heroes/stats/IStatCollection.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

const engine::Registered<DamageAction> registered{"DamageAction"};

constexpr float leastDamage = 0.1f;  // less is none

}  // namespace

void DamageAction::describe(engine::Describe<DamageAction>& type) {
  using Self = DamageAction;
  type.base<ActorAction>()
      .required("damageDerivationMethod", &Self::_damageDerivationMethod)
      .field("percentOfMaxHealthAmount", &Self::_percentOfMaxHealthAmount)
      .field("damage", &Self::_damage)
      .field("damageStat", &Self::_damageStat)
      .required("healthModificationReason", &Self::_healthModificationReason)
      .field("damageType", &Self::_damageType)
      .field("scalesWithStackCount", &Self::_scalesWithStackCount)
      .field("canLifeSteal", &Self::_canLifeSteal)
      .field("shouldBeConsideredBasicImpactDamage", &Self::_shouldBeConsideredBasicImpactDamage)
      .field("hasExecuteThreshold", &Self::_hasExecuteThreshold)
      .field("executeThreshold", &Self::_executeThreshold)
      .field("executeCallout", &Self::_executeCallout);
}

void DamageAction::act(const Roles& roles, BoardEventContext& context) const {
  BoardActor& target = roles.target;
  IDamageable* damageable = target.damageable();
  if (!damageable) return;
  const auto [whole, isExecution] = calculatePotentialDamageAgainstTarget(
      roles.source, target, roles.level, static_cast<float>(roles.stacks));
  float amount = whole;
  if (isExecution) {
    CalloutMan::spawnCallout(_executeCallout, &target, "");
    target.setExecuted();
  } else if (amount > leastDamage) {
    amount = Damage::afterDodge(target, amount);
  }
  if (amount <= leastDamage) return;

  const DamageInfo damage{.reason = _healthModificationReason,
                          .amount = -amount,
                          .type = _damageType,
                          .instigator = roles.instigator,
                          .source = roles.source,
                          .target = &target,
                          .damagedSceneObject = getDamagedSceneObject(target, context)};
  if (_canLifeSteal) Damage::stealLife(damage);
  damageable->takeDamage(damage);
}

DamageAction::DamageCalculationResult DamageAction::calculatePotentialDamageAgainstTarget(
    const BoardActor* source, BoardActor& target, int level, float stackCount) const {
  if (Damage::isBlocked(target)) return {};
  if (isExecution(target, level)) {
    return {.damageAmount = Damage::toFell(target), .isExecution = true};
  }
  float amount = baseAmount(source, target, level);
  if (_scalesWithStackCount) amount *= stackCount;
  return {.damageAmount = Damage::afterProtection(target, amount, _damageType)};
}

float DamageAction::baseAmount(const BoardActor* source, const BoardActor& target,
                               int level) const {
  const IStatCollection* stats = source ? source->statCollection() : nullptr;
  switch (_damageDerivationMethod) {
    case E_DamageDerivationMethod::UsePercentOfMaxHealth:
      return target.maxHealth() * _percentOfMaxHealthAmount;
    case E_DamageDerivationMethod::SourceActorStat:
      return stats ? stats->getStatValue(_damageStat) : 0;
    case E_DamageDerivationMethod::ActionStat:
      return _damage.getValue(level);
    default:
      return 0;
  }
}

bool DamageAction::isExecution(const BoardActor& target, int level) const {
  return _hasExecuteThreshold && target.isValidExecuteTarget() &&
         target.health() <= _executeThreshold.getValue(level);
}

engine::SceneObject* DamageAction::getDamagedSceneObject(const BoardActor& target,
                                                         const BoardEventContext& context) {
  using Key = ContextNamespace;
  const std::pair<const ContextKey&, const ContextKey&> sides[] = {
      {Key::KEY_ACTOR0, Key::KEY_PHYSICS0}, {Key::KEY_ACTOR1, Key::KEY_PHYSICS1}};
  for (const auto& [actor, physics] : sides) {
    if (context.getActor(actor) != &target) continue;
    if (auto* body = context.getObject<EnginePhysicsObject>(physics)) return &body->object();
  }
  return &target.object();
}

void DamageAction::getStats(std::vector<const Stat*>& stats) const {
  if (_damageDerivationMethod == E_DamageDerivationMethod::ActionStat) stats.push_back(&_damage);
  stats.push_back(&_executeThreshold);
}

}  // namespace N_game
