// Conditions on an actor that the event names.

#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

// False without a living actor under the key.
class ActorCondition : public Condition {
 public:
  static void describe(engine::Describe<ActorCondition>& type) {
    type.base<Condition>().field("actorKey", &ActorCondition::_actorKey);
  }
  bool evaluate(const BoardEventContext& context) const final {
    const BoardActor* actor = context.getActor(_actorKey);
    return actor && holdsFor(*actor);
  }

 protected:
  virtual bool holdsFor(const BoardActor& actor) const = 0;

  ContextKey _actorKey;
};

class ConditionIsHero final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionIsHero>& type) {
    type.base<ActorCondition>().field("optionalMustBeType", &ConditionIsHero::_optionalMustBeType);
  }

 private:
  bool holdsFor(const BoardActor& actor) const override {
    return actor.hero() && (_optionalMustBeType == E_Hero::EH_INVALID ||
                            actor.hero()->getType() == _optionalMustBeType);
  }

  E_Hero _optionalMustBeType = E_Hero::EH_INVALID;  // any
};
const engine::Registered<ConditionIsHero> registered{"ConditionIsHero"};

class ConditionIsMonster final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionIsMonster>& type) { type.base<ActorCondition>(); }

 private:
  bool holdsFor(const BoardActor& actor) const override {
    return actor.peg() && actor.peg()->isMonster();
  }
};
const engine::Registered<ConditionIsMonster> registered{"ConditionIsMonster"};

class ConditionIsPeg final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionIsPeg>& type) {
    type.base<ActorCondition>().field("allowablePegTypes", &ConditionIsPeg::_allowablePegTypes);
  }

 private:
  bool holdsFor(const BoardActor& actor) const override {
    return actor.peg() && (_allowablePegTypes.empty() ||
                           ListEx::Contains(_allowablePegTypes, actor.peg()->definition()));
  }

  std::vector<const PegDefinition*> _allowablePegTypes;  // none: all
};
const engine::Registered<ConditionIsPeg> registered{"ConditionIsPeg"};

class ConditionIsAlive final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionIsAlive>& type) { type.base<ActorCondition>(); }
  ConditionIsAlive() { _actorKey = ContextNamespace::KEY_SELF; }

 private:
  bool holdsFor(const BoardActor& actor) const override {
    const IDamageable* damageable = actor.damageable();
    return damageable && damageable->isAlive();
  }
};
const engine::Registered<ConditionIsAlive> registered{"ConditionIsAlive"};

class ConditionActorTagEquals final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionActorTagEquals>& type) {
    type.base<ActorCondition>().required("tag", &ConditionActorTagEquals::_tag);
  }

 private:
  bool holdsFor(const BoardActor& actor) const override { return actor.tag() == _tag; }

  E_ActorTag _tag = E_ActorTag::INVALID;
};
const engine::Registered<ConditionActorTagEquals> registered{"ConditionActorTagEquals"};

class ConditionActorShouldTriggerProjectiles final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionActorShouldTriggerProjectiles>& type) {
    type.base<ActorCondition>();
  }

 private:
  bool holdsFor(const BoardActor& actor) const override { return actor.shouldTriggerProjectiles(); }
};
const engine::Registered<ConditionActorShouldTriggerProjectiles> registered{
    "ConditionActorShouldTriggerProjectiles"};

class ConditionHasContextEntry final : public ActorCondition {
 public:
  static void describe(engine::Describe<ConditionHasContextEntry>& type) {
    using Self = ConditionHasContextEntry;
    type.base<ActorCondition>()
        .required("contextEntryToFind", &Self::_contextEntryToFind)
        .field("requireValidValue", &Self::_requireValidValue);
  }

 private:
  bool holdsFor(const BoardActor& actor) const override {
    const ContextEntry* entry = actor.findContextEntry(_contextEntryToFind);
    return entry && (!_requireValidValue || entry->hasValidValue());
  }

  ContextKey _contextEntryToFind;
  bool _requireValidValue = false;  // what it refers to must be there
};
const engine::Registered<ConditionHasContextEntry> registered{"ConditionHasContextEntry"};

// --- Buffs and abilities

class ConditionHasBuff final : public Condition {
 public:
  static void describe(engine::Describe<ConditionHasBuff>& type) {
    using Self = ConditionHasBuff;
    type.base<Condition>()
        .field("buffTargetKey", &Self::_buffTargetKey)
        .required("buffDefinition", &Self::_buffDefinition)
        .field("optionalUniqueId", &Self::_optionalUniqueId)
        .field("additionalBuffDefinitions", &Self::_additionalBuffDefinitions);
  }
  bool evaluate(const BoardEventContext& context) const override {
    const BoardActor* target = context.getActor(_buffTargetKey);
    const auto isApplied = [&](const BuffDefinition* buff) {
      return BuffMan::hasBuffApplied(target, buff, {});
    };
    return target && (BuffMan::hasBuffApplied(target, _buffDefinition, _optionalUniqueId) ||
                      std::any_of(_additionalBuffDefinitions.begin(),
                                  _additionalBuffDefinitions.end(), isApplied));
  }

 private:
  ContextKey _buffTargetKey = ContextNamespace::KEY_TARGET;
  const BuffDefinition* _buffDefinition = nullptr;
  std::string _optionalUniqueId;
  std::vector<const BuffDefinition*> _additionalBuffDefinitions;  // any of them will do
};
const engine::Registered<ConditionHasBuff> registered{"ConditionHasBuff"};

class ConditionBuffEqualsFromList final : public Condition {
 public:
  static void describe(engine::Describe<ConditionBuffEqualsFromList>& type) {
    using Self = ConditionBuffEqualsFromList;
    type.base<Condition>()
        .field("buffKey", &Self::_buffKey)
        .required("buffDefinitions", &Self::_buffDefinitions);
  }
  bool evaluate(const BoardEventContext& context) const override {
    const auto* buff = context.getAsset<BuffDefinition>(_buffKey);
    return buff && ListEx::Contains(_buffDefinitions, buff);
  }

 private:
  ContextKey _buffKey = ContextNamespace::KEY_BUFF_DEFINITION;
  std::vector<const BuffDefinition*> _buffDefinitions;
};
const engine::Registered<ConditionBuffEqualsFromList> registered{"ConditionBuffEqualsFromList"};

// Only the hero has abilities, so whoever stands under the key, it is the hero who is asked.
class ConditionHasAbility final : public Condition {
 public:
  static void describe(engine::Describe<ConditionHasAbility>& type) {
    type.base<Condition>()
        .field("abilityTargetKey", &ConditionHasAbility::_abilityTargetKey)
        .required("abilityDefinition", &ConditionHasAbility::_abilityDefinition);
  }
  bool evaluate(const BoardEventContext& context) const override {
    const BoardActor* hero = ObjectMan::getHeroActor();
    return hero && context.ContainsKey(_abilityTargetKey) &&
           hero->hero()->hasAbility(_abilityDefinition);
  }

 private:
  ContextKey _abilityTargetKey = ContextNamespace::KEY_TARGET;
  const Ability* _abilityDefinition = nullptr;
};
const engine::Registered<ConditionHasAbility> registered{"ConditionHasAbility"};

}  // namespace
}  // namespace N_game
