#pragma once

#include "board/DamageTypes.h"
#include "heroes/actions/ActorAction.h"
#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

// Hurts the target, as far as it lets itself be hurt.
class DamageAction final : public ActorAction {
 public:
  ENGINE_MEMBER_ENUM(E_DamageDerivationMethod, int, INVALID, ActionStat, SourceActorStat,
                     UsePercentOfMaxHealth)
  struct DamageCalculationResult {
    float damageAmount = 0;
    bool isExecution = false;
  };

  static void describe(engine::Describe<DamageAction>&);

  // What a hit would do before the target dodges. One that hits an invulnerable target is
  // announced as blocked.
  DamageCalculationResult calculatePotentialDamageAgainstTarget(const BoardActor* source,
                                                                BoardActor& target, int level,
                                                                float stackCount) const;
  bool shouldBeConsideredBasicImpactDamage() const { return _shouldBeConsideredBasicImpactDamage; }
  void getStats(std::vector<const Stat*>& stats) const override;

  // Which of the target's bodies the event is about.
  static engine::SceneObject* getDamagedSceneObject(const BoardActor& target,
                                                    const BoardEventContext& context);

 private:
  void act(const Roles& roles, BoardEventContext& context) const override;
  float baseAmount(const BoardActor* source, const BoardActor& target, int level) const;
  bool isExecution(const BoardActor& target, int level) const;

  E_DamageDerivationMethod _damageDerivationMethod = E_DamageDerivationMethod::INVALID;
  float _percentOfMaxHealthAmount = 0;  // 1: all of it
  Stat _damage;
  Stat::E_Type _damageStat = Stat::E_Type::AttackPower;
  E_HealthModificationReason _healthModificationReason = E_HealthModificationReason::INVALID;
  E_DamageType _damageType = E_DamageType::Physical;
  bool _scalesWithStackCount = false;
  bool _canLifeSteal = true;
  bool _shouldBeConsideredBasicImpactDamage = false;
  bool _hasExecuteThreshold = false;
  Stat _executeThreshold;  // the health at which the target falls at once
  const engine::Template* _executeCallout = nullptr;
};

}  // namespace N_game
