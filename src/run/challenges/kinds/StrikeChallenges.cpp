// Challenges that count who is hit, hurt and felled, and by whom.
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/ContactEvents.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegEvents.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityEvents.h"
#include "run/challenges/CountingChallenge.h"
#include "run/challenges/kinds/Who.h"

namespace N_game {
namespace {

// Damage to monsters, whoever deals it.
class DamageDealtChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<DamageDealtChallenge>& type) {
    using Self = DamageDealtChallenge;
    type.base<Challenge>()
        .required("requiredDamageAmount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .field("shockOnly", &Self::_shockOnly)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("inOneBoard", &Self::_inOneBoard);
  }
  DamageDealtChallenge() : CountingChallenge("damageAmount") {}
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = DamageDealtChallenge;
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified);
    mine.registerGameEvent<&Self::onShockDamageDealt>(E_GameEvent::EGE_ShockDamageDealt);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
  }

 private:
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    const bool counts = !_shockOnly && isMonster(change.target) && change.delta < 0;
    if (counts) add(mine, static_cast<int>(-change.delta));
  }
  void onShockDamageDealt(ChallengeInstance& mine, const ShockDamageDealtData& shock) const {
    if (_shockOnly) add(mine, shock.amount);
  }

  bool _shockOnly = false;
};
const engine::Registered<DamageDealtChallenge> registered{"DamageDealtChallenge"};

// A board is won with few touches, or none, of some pegs.
class DontHitPegTypeChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<DontHitPegTypeChallenge>& type) {
    using Self = DontHitPegTypeChallenge;
    type.base<Challenge>()
        .field("requiredHitCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .required("requiredPegDefintion", &Self::_requiredPegDefintion)
        .field("additionalRequiredPegDefintions", &Self::_additionalRequiredPegDefintions);
  }
  DontHitPegTypeChallenge() : CountingChallenge("count") { _inOneBoard = true; }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = DontHitPegTypeChallenge;
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&Self::onActorCollided>(E_GameEvent::EGE_ActorCollisionOnEnter);
    mine.registerGameEvent<&Self::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted);
  }

 private:
  void onActorCollided(ChallengeInstance& mine, const ActorCollisionOnEnterData& contact) const {
    const auto meets = [&](const PegDefinition* kind) {
      return (isOf({kind}, contact.actor0) && isHero(contact.actor1)) ||
             (isOf({kind}, contact.actor1) && isHero(contact.actor0));
    };
    const auto& others = _additionalRequiredPegDefintions;
    mine[_counter] += meets(_requiredPegDefintion) +
                      static_cast<int>(std::count_if(others.begin(), others.end(), meets));
    if (mine[_counter] > _goal) failIfOverdue();
  }
  void onSessionCompleted(ChallengeInstance& mine, const SessionCompletedData& session) const {
    if (session.isVictory && mine[_counter] <= _goal) succeed();
  }

  const PegDefinition* _requiredPegDefintion = nullptr;
  PegKinds _additionalRequiredPegDefintions;
};
const engine::Registered<DontHitPegTypeChallenge> registered{"DontHitPegTypeChallenge"};

class EnemiesDefeatEachOtherChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<EnemiesDefeatEachOtherChallenge>& type) {
    type.base<Challenge>().required("requiredFriendlyFireKills",
                                    &EnemiesDefeatEachOtherChallenge::_goal);
  }
  EnemiesDefeatEachOtherChallenge() : CountingChallenge("killedByFriendly") {}
  void registerEvents(ChallengeInstance& mine) const override {
    mine.registerGameEvent<&EnemiesDefeatEachOtherChallenge::onActorHealthModified>(
        E_GameEvent::EGE_ActorHealthModified);
  }

 private:
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    const bool isFelled = change.prevHealthPercent > 0 && change.finalHealthPercent == 0;
    if (!isFelled || !isMonster(change.target) || !isMonster(change.instigator)) return;
    GameAchievements::onChallengeProgress(challengeAchievement(), mine[_counter] + 1, _goal);
    add(mine, 1);
  }
};
const engine::Registered<EnemiesDefeatEachOtherChallenge> registered{
    "EnemiesDefeatEachOtherChallenge"};

class HitEnemiesInAShotChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<HitEnemiesInAShotChallenge>& type) {
    using Self = HitEnemiesInAShotChallenge;
    type.base<Challenge>()
        .required("requiredEnemyCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI);
  }
  HitEnemiesInAShotChallenge() : CountingChallenge("count") { _inOneTurn = true; }
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&HitEnemiesInAShotChallenge::onActorHealthModified>(
        E_GameEvent::EGE_ActorHealthModified);
    mine.registerGameEvent<&Challenge::failAfterVictory>(E_GameEvent::EGE_SessionCompleted);
  }

 private:
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    if (isMonster(change.target) && change.delta < 0) add(mine, 1);
  }
};
const engine::Registered<HitEnemiesInAShotChallenge> registered{"HitEnemiesInAShotChallenge"};

// Counts touches of some kinds of pegs, or how many of them fall. An ability may have to be active.
class HitPegTypeChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<HitPegTypeChallenge>& type) {
    using Self = HitPegTypeChallenge;
    type.base<Challenge>()
        .required("requiredHitCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .required("requiredPegDefintions", &Self::_requiredPegDefintions)
        .field("requiredAbilityActive", &Self::_requiredAbilityActive)
        .field("inOneAbilityUse", &Self::_inOneAbilityUse)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("pegMustDie", &Self::_pegMustDie)
        .field("useAbilityCompletedEvent", &Self::_useAbilityCompletedEvent)
        .field("mustBeHitByHero", &Self::_mustBeHitByHero);
  }
  HitPegTypeChallenge() : CountingChallenge("count") { _inOneBoard = true; }
  void init(ChallengeInstance& mine) const override {
    CountingChallenge::init(mine);
    mine.isReadyToCount = !_requiredAbilityActive;
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = HitPegTypeChallenge;
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&Self::onActorCollided>(E_GameEvent::EGE_ActorCollisionOnEnter);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
    mine.registerGameEvent<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed);
    mine.registerGameEvent<&Self::onAbilityDeactivated>(E_GameEvent::EGE_AbilityDeactivated);
    mine.registerGameEvent<&Self::onAbilityComplete>(E_GameEvent::EGE_AbilityComplete);
    mine.registerGameEvent<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified);
  }

 private:
  void onActorCollided(ChallengeInstance& mine, const ActorCollisionOnEnterData& contact) const {
    if (!mine.isReadyToCount || _pegMustDie) return;
    if (_mustBeHitByHero && !isHero(contact.actor0) && !isHero(contact.actor1)) return;
    const auto isHit = [](const ActorRef& actor, const PegDefinition* kind) {
      return isOf({kind}, actor) && (!actor->peg()->isDamageable() || actor->peg()->isAlive());
    };
    add(mine, countKinds([&](const PegDefinition* kind) {
          return isHit(contact.actor0, kind) || isHit(contact.actor1, kind);
        }));
  }
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    if (!mine.isReadyToCount || !_pegMustDie) return;
    if (_mustBeHitByHero && !isHero(change.instigator)) return;
    add(mine, countKinds([&](const PegDefinition* kind) {
          return isOf({kind}, change.target) && change.finalHealthPercent <= 0;
        }));
  }
  template <class IsMeant>
  int countKinds(const IsMeant& isMeant) const {
    return static_cast<int>(
        std::count_if(_requiredPegDefintions.begin(), _requiredPegDefintions.end(), isMeant));
  }

  void onAbilityUsed(ChallengeInstance& mine, const AbilityUsedData& use) const {
    if (!_requiredAbilityActive || use.ability != _requiredAbilityActive) return;
    mine.isReadyToCount = true;
    if (_inOneAbilityUse) mine[_counter] = 0;
  }
  void onAbilityDeactivated(ChallengeInstance& mine, const AbilityDeactivatedData& end) const {
    const bool isIt = _requiredAbilityActive && end.ability == _requiredAbilityActive;
    if (isIt && !_useAbilityCompletedEvent) mine.isReadyToCount = false;
  }
  void onAbilityComplete(ChallengeInstance& mine) const {
    if (_useAbilityCompletedEvent) mine.isReadyToCount = false;
  }

  PegKinds _requiredPegDefintions;
  const Ability* _requiredAbilityActive = nullptr;
  bool _inOneAbilityUse = false;
  bool _pegMustDie = false;
  bool _useAbilityCompletedEvent = false;
  bool _mustBeHitByHero = false;
};
const engine::Registered<HitPegTypeChallenge> registered{"HitPegTypeChallenge"};

// Without kinds it is about any monster.
class KillEnemiesByTypeChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<KillEnemiesByTypeChallenge>& type) {
    using Self = KillEnemiesByTypeChallenge;
    type.base<Challenge>()
        .required("requiredEnemyCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .field("requiredEnemyPegDefintions", &Self::_requiredEnemyPegDefintions)
        .field("requireAnyEnemy", &Self::_requireAnyEnemy)
        .field("requireExecution", &Self::_requireExecution)
        .field("turnLimitPerBoard", &Self::_turnLimitPerBoard);
  }
  KillEnemiesByTypeChallenge() : CountingChallenge("count") {}
  void init(ChallengeInstance& mine) const override {
    CountingChallenge::init(mine);
    mine.resume(turns);
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = KillEnemiesByTypeChallenge;
    mine.registerGameEvent<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated);
    mine.registerGameEvent<&Self::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted);
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning);
  }

 private:
  static constexpr auto turns = "turns";

  void onBoardStart(ChallengeInstance& mine) const {
    if (_turnLimitPerBoard > 0) mine[_counter] = mine[turns] = 0;
  }
  void onRoundBeginning(ChallengeInstance& mine) const {
    if (_turnLimitPerBoard > 0 && ++mine[turns] > _turnLimitPerBoard) failIfOverdue();
  }
  void onPegDefeated(ChallengeInstance& mine, const PegDefeatedData& defeat) const {
    const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
    if (!peg || !isMeant(*peg)) return;
    GameAchievements::onChallengeProgress(challengeAchievement(), ++mine[_counter], _goal);
    const bool isInTime = _turnLimitPerBoard <= 0 || mine[turns] <= _turnLimitPerBoard;
    if (mine[_counter] < _goal || !isInTime) return;
    succeed();
    if (isAchievement()) mine[_counter] = mine[turns] = 0;  // to be earned again
  }
  // The goal was reached too late, and those monsters won't come again.
  void onSessionCompleted(ChallengeInstance& mine, const SessionCompletedData& session) const {
    if (session.isVictory && mine[_counter] >= _goal) return fail();
    failAfterVictory(mine, session);
  }
  bool isMeant(const PegState& peg) const {
    if (_requireExecution && !peg.boardActor()->getWasExecuted()) return false;
    return _requiredEnemyPegDefintions.empty()
               ? _requireAnyEnemy && peg.isMonster()
               : isOf(_requiredEnemyPegDefintions, peg.boardActor());
  }

  PegKinds _requiredEnemyPegDefintions;
  bool _requireAnyEnemy = false;
  bool _requireExecution = false;
  int _turnLimitPerBoard = 0;
};
const engine::Registered<KillEnemiesByTypeChallenge> registered{"KillEnemiesByTypeChallenge"};

class KillEnemiesInAShotChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<KillEnemiesInAShotChallenge>& type) {
    using Self = KillEnemiesInAShotChallenge;
    type.base<Challenge>()
        .required("requiredEnemyCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI);
  }
  KillEnemiesInAShotChallenge() : CountingChallenge("count") { _inOneTurn = true; }
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&KillEnemiesInAShotChallenge::onPegDefeated>(
        E_GameEvent::EGE_PegDefeated);
    mine.registerGameEvent<&Challenge::failAfterVictory>(E_GameEvent::EGE_SessionCompleted);
  }

 private:
  void onPegDefeated(ChallengeInstance& mine, const PegDefeatedData& defeat) const {
    if (defeat.wasMonster) add(mine, 1);
  }
};
const engine::Registered<KillEnemiesInAShotChallenge> registered{"KillEnemiesInAShotChallenge"};

}  // namespace
}  // namespace N_game
