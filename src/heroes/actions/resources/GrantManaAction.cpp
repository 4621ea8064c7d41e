#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "heroes/DamageInfo.h"
#include "heroes/actions/ActorAction.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

class GrantManaAction final : public ActorAction {
 public:
  ENGINE_MEMBER_ENUM(E_GrantManaDerivationMethod, int, INVALID, ActionStat, SourceActorStat)

  static void describe(engine::Describe<GrantManaAction>& type) {
    using Self = GrantManaAction;
    type.base<ActorAction>()
        .required("grantManaDerivationMethod", &Self::_grantManaDerivationMethod)
        .field("mana", &Self::_mana)
        .field("manaStat", &Self::_manaStat)
        .field("manaModificationReason", &Self::_reason)
        .field("scalesWithStackCount", &Self::_scalesWithStackCount)
        .field("heroBuff_InvertAmountIfActive", &Self::_heroBuff_InvertAmountIfActive);
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    if (_grantManaDerivationMethod == E_GrantManaDerivationMethod::ActionStat) {
      stats.push_back(&_mana);
    }
  }

 private:
  void act(const Roles& roles, BoardEventContext&) const override {
    float amount = baseAmount(roles);
    if (_scalesWithStackCount) amount *= static_cast<float>(roles.stacks);
    if (isInverted()) amount = -amount;
    if (std::abs(amount) <= 0.001f) return;
    roles.target.modifyMana({.reason = _reason,
                             .amount = amount,
                             .instigator = roles.instigator,
                             .source = roles.source,
                             .target = &roles.target});
  }

  float baseAmount(const Roles& roles) const {
    using Method = E_GrantManaDerivationMethod;
    if (_grantManaDerivationMethod == Method::ActionStat) return _mana.getValue(roles.level);
    const IStatCollection* stats = roles.source ? roles.source->statCollection() : nullptr;
    const bool isAsked = stats && _grantManaDerivationMethod == Method::SourceActorStat;
    return isAsked ? stats->getStatValue(_manaStat) : 0;
  }

  bool isInverted() const {
    const BuffDefinition* buff = _heroBuff_InvertAmountIfActive;
    return buff && BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), buff, "");
  }

  E_GrantManaDerivationMethod _grantManaDerivationMethod = E_GrantManaDerivationMethod::INVALID;
  Stat _mana;
  Stat::E_Type _manaStat = Stat::E_Type::AttackPower;
  E_ManaModificationReason _reason = E_ManaModificationReason::Impact;  // GameInit shows no number
  bool _scalesWithStackCount = false;
  const BuffDefinition* _heroBuff_InvertAmountIfActive = nullptr;
};
const engine::Registered<GrantManaAction> registered{"GrantManaAction"};

}  // namespace
}  // namespace N_game
