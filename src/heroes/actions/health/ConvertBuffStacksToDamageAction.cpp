#include "board/BoardActor.h"
#include "heroes/Damage.h"
#include "heroes/IDamageable.h"
#include "heroes/actions/health/DamageAction.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// Hurts the target by as much as there are stacks on the source.
class ConvertBuffStacksToDamageAction final : public ActorAction {
 public:
  static void describe(engine::Describe<ConvertBuffStacksToDamageAction>& type) {
    using Self = ConvertBuffStacksToDamageAction;
    type.base<ActorAction>()
        .required("buffDefinition", &Self::_buffDefinition)
        .field("uniqueID", &Self::_uniqueID)
        .field("clearBuffStacksAfterDamage", &Self::_clearBuffStacksAfterDamage)
        .required("healthModificationReason", &Self::_healthModificationReason)
        .field("canLifeSteal", &Self::_canLifeSteal);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    BoardActor *holder = roles.source, &target = roles.target;
    const int stacks = holder ? BuffMan::getStacksOnTarget(holder, _buffDefinition, _uniqueID) : 0;
    if (stacks <= 0 || !target.damageable()) return;
    float amount = Damage::afterDodge(target, static_cast<float>(stacks));
    amount = Damage::afterProtection(target, amount, E_DamageType::Physical);
    if (amount <= 0) return;

    const DamageInfo damage{
        .reason = _healthModificationReason,
        .amount = -amount,
        .instigator = roles.instigator,
        .source = holder,
        .target = &target,
        .damagedSceneObject = DamageAction::getDamagedSceneObject(target, context)};
    if (_canLifeSteal) Damage::stealLife(damage);
    target.damageable()->takeDamage(damage);
    if (!_clearBuffStacksAfterDamage) return;
    BuffMan::removeBuff({.definition = _buffDefinition,
                         .uniqueId = _buffDefinition->name(),
                         .stackCount = static_cast<int>(amount),
                         .target = holder});
  }

  const BuffDefinition* _buffDefinition = nullptr;
  std::string _uniqueID;
  bool _clearBuffStacksAfterDamage = false;  // as many as hurt
  E_HealthModificationReason _healthModificationReason = E_HealthModificationReason::INVALID;
  bool _canLifeSteal = true;
};
const engine::Registered<ConvertBuffStacksToDamageAction> registered{
    "ConvertBuffStacksToDamageAction"};

}  // namespace
}  // namespace N_game
