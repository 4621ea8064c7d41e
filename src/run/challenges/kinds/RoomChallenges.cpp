// Challenges about how a board is left, and what the hero has then.
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "run/challenges/CountingChallenge.h"
#include "run/challenges/kinds/Who.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/ScoreEvents.h"

namespace N_game {
namespace {

template <class Is>
bool anyPeg(const Is& is) {
  const auto pegs = ObjectMan::getPegs();
  return std::any_of(pegs.begin(), pegs.end(), [&](const PegState* peg) { return is(*peg); });
}

bool isInTreasureRoom() {
  const MapState* map = Profile::singleton()->mapState();
  return map && map->currentRoom() && map->currentRoom()->isTreasureRoom();
}

// Asks for a board on which no peg that can be removed is left, or none of some kinds.
class ClearBoardChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<ClearBoardChallenge>& type) {
    type.base<Challenge>()
        .field("pegDefinitionsToClear", &ClearBoardChallenge::_pegDefinitionsToClear)
        .field("turnLimitPerBoard", &ClearBoardChallenge::_turnLimitPerBoard);
  }
  void init(ChallengeInstance& mine) const override { mine[turns]; }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = ClearBoardChallenge;
    mine.registerGameEvent<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning);
  }

 private:
  static constexpr auto turns = "turns";

  void onBoardStart(ChallengeInstance& mine) const {
    if (_turnLimitPerBoard > 0) mine[turns] = 0;
  }
  void onRoundBeginning(ChallengeInstance& mine) const {
    if (_turnLimitPerBoard > 0 && ++mine[turns] > _turnLimitPerBoard) failIfOverdue();
  }
  void onPegDefeated(ChallengeInstance& mine) const {
    const bool isOneLeft = anyPeg([&](const PegState& peg) {
      return peg.definition()->canBeRemoved && peg.health() > 0 &&
             (_pegDefinitionsToClear.empty() || isOf(_pegDefinitionsToClear, peg.boardActor()));
    });
    const bool isInTime = _turnLimitPerBoard <= 0 || mine[turns] <= _turnLimitPerBoard;
    if (!isOneLeft && isInTime) succeed();
  }

  PegKinds _pegDefinitionsToClear;
  int _turnLimitPerBoard = 0;
};
const engine::Registered<ClearBoardChallenge> registered{"ClearBoardChallenge"};

// Asks for several rounds in a row that end in the cushion.
class ConsecutiveExitChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<ConsecutiveExitChallenge>& type) {
    type.base<Challenge>()
        .required("requiredExits", &ConsecutiveExitChallenge::_requiredExits)
        .field("displayCountInUI", &ConsecutiveExitChallenge::_displayCountInUI);
  }
  void init(ChallengeInstance& mine) const override { mine[exitedLastRound], mine[exits]; }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = ConsecutiveExitChallenge;
    mine.registerGameEvent<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning);
    mine.registerGameEvent<&Self::onHeroExited>(E_GameEvent::EGE_HeroExited);
    mine.registerGameEvent<&Challenge::failAfterVictory>(E_GameEvent::EGE_SessionCompleted);
  }
  std::string playerFacingUICount(const ChallengeInstance& mine) const override {
    return _displayCountInUI ? countText(mine.get(exits), _requiredExits) : "";
  }

 private:
  static constexpr auto exits = "exits";
  static constexpr auto exitedLastRound = "exitedLastRound";

  void onRoundBeginning(ChallengeInstance& mine) const {
    if (!mine[exitedLastRound]) mine[exits] = 0;
    mine[exitedLastRound] = 0;
  }
  void onHeroExited(ChallengeInstance& mine) const {
    mine[exitedLastRound] = 1;
    if (++mine[exits] == _requiredExits) succeed();
  }

  int _requiredExits = 0;
  bool _displayCountInUI = false;
};
const engine::Registered<ConsecutiveExitChallenge> registered{"ConsecutiveExitChallenge"};

// Only words: nothing ends it.
class DefaultChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<DefaultChallenge>& type) { type.base<Challenge>(); }
  void registerEvents(ChallengeInstance&) const override {}
};
const engine::Registered<DefaultChallenge> registered{"DefaultChallenge"};

// Gold that the hero loses or spends is subtracted.
class GetGoldChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<GetGoldChallenge>& type) {
    using Self = GetGoldChallenge;
    type.base<Challenge>()
        .required("requiredGoldCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("inOneBoard", &Self::_inOneBoard);
  }
  GetGoldChallenge() : CountingChallenge("count") {}
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
    mine.registerGameEvent<&GetGoldChallenge::onScoreModified>(E_GameEvent::EGE_ScoreModified);
  }

 private:
  void onScoreModified(ChallengeInstance& mine, const ScoreModifiedData& gold) const {
    add(mine, gold.delta);
  }
};
const engine::Registered<GetGoldChallenge> registered{"GetGoldChallenge"};

class HealAmountChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<HealAmountChallenge>& type) {
    using Self = HealAmountChallenge;
    type.base<Challenge>()
        .required("requiredHealAmount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("inOneBoard", &Self::_inOneBoard)
        .field("optionalRequiredEnemyPegDefintions", &Self::_optionalRequiredEnemyPegDefintions);
  }
  HealAmountChallenge() : CountingChallenge("healAmount") {}
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&HealAmountChallenge::onActorHealthModified>(
        E_GameEvent::EGE_ActorHealthModified);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
  }

 private:
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (!hero || !hero->isActive() || change.delta <= 0 || !isHero(change.target)) return;
    const PegKinds& healers = _optionalRequiredEnemyPegDefintions;
    if (healers.empty() || isOf(healers, change.instigator)) {
      add(mine, static_cast<int>(change.delta));
    }
  }

  PegKinds _optionalRequiredEnemyPegDefintions;
};
const engine::Registered<HealAmountChallenge> registered{"HealAmountChallenge"};

class HeroFinalHealthChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<HeroFinalHealthChallenge>& type) {
    type.base<Challenge>().required("requiredHealthPercentage",
                                    &HeroFinalHealthChallenge::_requiredHealthPercentage);
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = HeroFinalHealthChallenge;
    mine.registerGameEvent<&Self::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted);
    mine.registerGameEvent<&Self::onPegTallyComplete>(E_GameEvent::EGE_PegTallyComplete);
  }

 private:
  bool isReached() const {
    const HeroState& hero = *ObjectMan::getHeroState();
    return hero.health() / hero.maxHealth() * 100 >= _requiredHealthPercentage;
  }
  void onSessionCompleted(ChallengeInstance&, const SessionCompletedData& session) const {
    if (session.isVictory && !isInTreasureRoom() && isReached()) succeed();
  }
  void onPegTallyComplete(ChallengeInstance&, const PegTallyCompleteData& tally) const {
    if (!tally.isBoardExitTally) return;
    if (isReached()) return succeed();
    failIfOverdue();
  }

  float _requiredHealthPercentage = 0;
};
const engine::Registered<HeroFinalHealthChallenge> registered{"HeroFinalHealthChallenge"};

class ProjectilesStuckInHeroChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<ProjectilesStuckInHeroChallenge>& type) {
    type.base<Challenge>().required("requiredProjectileCount",
                                    &ProjectilesStuckInHeroChallenge::_goal);
  }
  ProjectilesStuckInHeroChallenge() : CountingChallenge("projectileCount") { _inOneTurn = true; }
  void init(ChallengeInstance& mine) const override { mine[_counter] = 0; }
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&ProjectilesStuckInHeroChallenge::onProjectileStuckInHero>(
        E_GameEvent::EGE_ProjectileStuckInHero);
  }

 private:
  void onProjectileStuckInHero(ChallengeInstance& mine) const { add(mine, 1); }
};
const engine::Registered<ProjectilesStuckInHeroChallenge> registered{
    "ProjectilesStuckInHeroChallenge"};

class TurnLimitChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<TurnLimitChallenge>& type) {
    type.base<Challenge>()
        .required("maxTurnCount", &TurnLimitChallenge::_maxTurnCount)
        .field("displayCountInUI", &TurnLimitChallenge::_displayCountInUI);
  }
  void init(ChallengeInstance& mine) const override {
    mine.resume(turns);
    mine[hasMonsters] = 0;
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = TurnLimitChallenge;
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning);
    mine.registerGameEvent<&Self::onEndBuffsComplete>(
        E_GameEvent::EGE_RoundEnding_BuffApplicationCompleted);
    mine.registerGameEvent<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated);
  }
  std::string playerFacingUICount(const ChallengeInstance& mine) const override {
    return _displayCountInUI ? countText(mine.get(turns), _maxTurnCount) : "";
  }

 private:
  static constexpr auto turns = "count";
  static constexpr auto hasMonsters = "hasMonsters";

  static bool boardHasMonsters() {
    return anyPeg([](const PegState& peg) { return peg.isDefeatRequiredToExit(); });
  }
  void onBoardStart(ChallengeInstance& mine) const {
    mine[turns] = 0;
    mine[hasMonsters] = boardHasMonsters();
  }
  void onRoundBeginning(ChallengeInstance& mine) const {
    ++mine[turns];
    mine[hasMonsters] = boardHasMonsters();
  }
  void onEndBuffsComplete(ChallengeInstance& mine) const {
    if (mine[hasMonsters] && mine[turns] >= _maxTurnCount) failIfOverdue();
  }
  void onPegDefeated(ChallengeInstance& mine, const PegDefeatedData& defeat) const {
    if (!defeat.wasDefeatRequiredToExit || !ObjectMan::hasDefeatedRequiredEnemies()) return;
    if (mine[turns] <= _maxTurnCount) succeed();
  }

  int _maxTurnCount = 0;
  bool _displayCountInUI = false;
};
const engine::Registered<TurnLimitChallenge> registered{"TurnLimitChallenge"};

class WinRoomWithoutTakingDamageChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<WinRoomWithoutTakingDamageChallenge>& type) {
    type.base<Challenge>();
  }
  void init(ChallengeInstance& mine) const override { mine[damaged]; }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = WinRoomWithoutTakingDamageChallenge;
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified);
    mine.registerGameEvent<&Self::onExit>(E_GameEvent::EGE_HeroReachedExit);
  }

 private:
  static constexpr auto damaged = "damagedThisBoard";

  void onBoardStart(ChallengeInstance& mine) const { mine[damaged] = 0; }
  void onActorHealthModified(ChallengeInstance& mine, const ActorHealthModifiedData& change) const {
    if (change.delta < 0 && isHero(change.target)) mine[damaged] = 1;
  }
  void onExit(ChallengeInstance& mine) const {
    const bool isPractice = Profile::singleton()->isPractising();
    if (!mine[damaged] && !isPractice && !isInTreasureRoom()) succeed();
  }
};
const engine::Registered<WinRoomWithoutTakingDamageChallenge> registered{
    "WinRoomWithoutTakingDamageChallenge"};

}  // namespace
}  // namespace N_game
