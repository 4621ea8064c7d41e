#include "board/BoardActor.h"
#include "heroes/IDamageable.h"
#include "heroes/actions/ActorAction.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

class HealAction final : public ActorAction {
 public:
  ENGINE_MEMBER_ENUM(E_HealDerivationMethod, int, INVALID, ActionStat, SourceActorStat)

  static void describe(engine::Describe<HealAction>& type) {
    using Self = HealAction;
    type.base<ActorAction>()
        .required("healDerivationMethod", &Self::_healDerivationMethod)
        .field("heal", &Self::_heal)
        .field("healStat", &Self::_healStat)
        .required("healthModificationReason", &Self::_healthModificationReason)
        .field("scalesWithStackCount", &Self::_scalesWithStackCount);
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    if (_healDerivationMethod == E_HealDerivationMethod::ActionStat) stats.push_back(&_heal);
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    IDamageable* damageable = roles.target.damageable();
    const float amount = amountFor(roles);
    if (!damageable || amount <= 0.001f) return;
    damageable->takeHeal({.reason = _healthModificationReason,
                          .amount = amount,
                          .instigator = roles.instigator,
                          .source = roles.source,
                          .target = &roles.target});
  }

  float amountFor(const Roles& roles) const {
    const auto stacks = static_cast<float>(_scalesWithStackCount ? roles.stacks : 1);
    const bool isOwn = _healDerivationMethod == E_HealDerivationMethod::ActionStat;
    return stacks * (isOwn ? _heal.getValue(roles.level) : sourceValue(roles));
  }

  // At the level of the event, whatever the source's own is.
  float sourceValue(const Roles& roles) const {
    const bool isAsked = _healDerivationMethod == E_HealDerivationMethod::SourceActorStat;
    const IStatCollection* stats =
        isAsked && roles.source ? roles.source->statCollection() : nullptr;
    const Stat* stat = stats ? stats->getStat(_healStat) : nullptr;
    return stat ? stat->getValue(roles.level) : 0;
  }

  E_HealDerivationMethod _healDerivationMethod = E_HealDerivationMethod::INVALID;
  Stat _heal;
  Stat::E_Type _healStat = Stat::E_Type::AttackPower;
  E_HealthModificationReason _healthModificationReason = E_HealthModificationReason::INVALID;
  bool _scalesWithStackCount = false;
};
const engine::Registered<HealAction> registered{"HealAction"};

}  // namespace
}  // namespace N_game
