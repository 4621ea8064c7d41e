// Challenges that count skills, buffs and what grows and flies by them.
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/StageEvents.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "run/challenges/CountingChallenge.h"
#include "run/challenges/kinds/Who.h"

namespace N_game {
namespace {

// Buffs handed out, or the most stacks of one that lay somewhere at once.
class ApplyBuffChallenge final : public Challenge {
 public:
  ENGINE_MEMBER_ENUM(E_BuffCountType, int, Instances, MaxStacksOnSingleTarget, MaxStacksTotalInRoom)
  ENGINE_MEMBER_ENUM(E_BuffTargetType, int, MonsterOnly, HeroOnly, Any)

  static void describe(engine::Describe<ApplyBuffChallenge>& type) {
    using Self = ApplyBuffChallenge;
    type.base<Challenge>()
        .field("countType", &Self::_countType)
        .field("requireUniqueInstances", &Self::_requireUniqueInstances)
        .field("requiredBuffCount", &Self::_requiredBuffCount)
        .field("requiredStackCount", &Self::_requiredStackCount)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .required("requiredBuffDefintion", &Self::_requiredBuffDefintion)
        .field("additionalRequiredBuffDefintions", &Self::_additionalRequiredBuffDefintions)
        .field("targetType", &Self::_targetType)
        .field("requiredAbilityActive", &Self::_requiredAbilityActive)
        .field("inOneAbilityUse", &Self::_inOneAbilityUse)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("inOneBoard", &Self::_inOneBoard)
        .field("requiredPegDefinitions", &Self::_requiredPegDefinitions);
  }
  void init(ChallengeInstance& mine) const override {
    mine.resume(instances);
    mine.resume(stacks);
    mine.isReadyToCount = !_requiredAbilityActive;
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = ApplyBuffChallenge;
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onBuffApplied>(E_GameEvent::EGE_BuffApplied);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
    mine.registerGameEvent<&Self::onRoundStart>(E_GameEvent::EGE_RoundBeginning);
    mine.registerGameEvent<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed);
    mine.registerGameEvent<&Self::onAbilityDeactivated>(E_GameEvent::EGE_AbilityDeactivated);
  }
  std::string playerFacingUICount(const ChallengeInstance& mine) const override {
    return _displayCountInUI ? countText(mine.get(counter()), goal()) : "";
  }

 private:
  static constexpr auto instances = "count";
  static constexpr auto stacks = "stackCount";

  const char* counter() const {
    return _countType == E_BuffCountType::Instances ? instances : stacks;
  }
  int goal() const {
    return _countType == E_BuffCountType::Instances ? _requiredBuffCount : _requiredStackCount;
  }
  void succeedIfReached(ChallengeInstance& mine) const {
    if (mine[counter()] >= goal()) succeed();
  }

  void onBoardStart(ChallengeInstance& mine) const {
    if (_inOneBoard) mine[instances] = mine[stacks] = 0;
  }
  void onRoundStart(ChallengeInstance& mine) const {
    if (_inOneTurn) {
      mine[instances] = mine[stacks] = 0;
    } else if (!_inOneAbilityUse) {
      succeedIfReached(mine);
    }
  }
  void onAbilityUsed(ChallengeInstance& mine, const AbilityUsedData& use) const {
    if (!_requiredAbilityActive || use.ability != _requiredAbilityActive) return;
    mine.isReadyToCount = true;
    if (_inOneAbilityUse) mine[stacks] = 0;
  }
  void onAbilityDeactivated(ChallengeInstance& mine, const AbilityDeactivatedData& end) const {
    if (_requiredAbilityActive && end.ability == _requiredAbilityActive) {
      mine.isReadyToCount = false;
    }
  }
  void onBuffApplied(ChallengeInstance& mine, const BuffAppliedData& buff) const {
    if (!mine.isReadyToCount || !counts(buff)) return;
    const auto reach = [&](int count) { mine[stacks] = std::max(mine[stacks], count); };
    switch (_countType) {
      case E_BuffCountType::Instances:
        mine[instances] +=
            !_requireUniqueInstances || buff.result == E_StackAdditionResult::NewStackAdded;
        break;
      case E_BuffCountType::MaxStacksOnSingleTarget:
        reach(BuffMan::getStacksOnTarget(buff.target.get(), _requiredBuffDefintion, ""));
        break;
      case E_BuffCountType::MaxStacksTotalInRoom:
        reach(BuffMan::getTotalStacksActive(_requiredBuffDefintion));
        break;
    }
    succeedIfReached(mine);
  }
  bool counts(const BuffAppliedData& buff) const {
    using N_extensions::ListEx;
    if (buff.definition != _requiredBuffDefintion &&
        !ListEx::Contains(_additionalRequiredBuffDefintions, buff.definition)) {
      return false;
    }
    if (_targetType == E_BuffTargetType::MonsterOnly && !isMonster(buff.target)) return false;
    if (_targetType == E_BuffTargetType::HeroOnly && !isHero(buff.target)) return false;
    return _requiredPegDefinitions.empty() || isOf(_requiredPegDefinitions, buff.target);
  }

  E_BuffCountType _countType = E_BuffCountType::Instances;
  bool _requireUniqueInstances = false;
  int _requiredBuffCount = 0;
  int _requiredStackCount = 0;
  bool _displayCountInUI = false;
  const BuffDefinition* _requiredBuffDefintion = nullptr;
  std::vector<const BuffDefinition*> _additionalRequiredBuffDefintions;
  E_BuffTargetType _targetType = E_BuffTargetType::MonsterOnly;
  const Ability* _requiredAbilityActive = nullptr;
  bool _inOneAbilityUse = false;
  bool _inOneTurn = false;
  bool _inOneBoard = false;
  PegKinds _requiredPegDefinitions;
};
const engine::Registered<ApplyBuffChallenge> registered{"ApplyBuffChallenge"};

// A skill, some skills, or any.
class UseSkillChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<UseSkillChallenge>& type) {
    using Self = UseSkillChallenge;
    type.base<Challenge>()
        .required("requiredSkillUseCount", &Self::_goal)
        .field("displayCountInUI", &Self::_displayCountInUI)
        .field("requiredSkillDefinition", &Self::_requiredSkillDefinition)
        .field("optionalAdditionalSkillDefinitions", &Self::_optionalAdditionalSkillDefinitions)
        .field("requiresEnemyToUse", &Self::_requiresEnemyToUse)
        .field("inOneTurn", &Self::_inOneTurn)
        .field("inOneBoard", &Self::_inOneBoard);
  }
  UseSkillChallenge() : CountingChallenge("count") {}
  void registerEvents(ChallengeInstance& mine) const override {
    CountingChallenge::registerEvents(mine);
    mine.registerGameEvent<&UseSkillChallenge::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed);
    mine.registerGameEvent<&Challenge::failAfterTally>(E_GameEvent::EGE_PegTallyComplete);
  }

 private:
  void onAbilityUsed(ChallengeInstance& mine, const AbilityUsedData& use) const {
    if (use.isAimedAgain) return;
    const bool isMeant =
        !_requiredSkillDefinition || use.ability == _requiredSkillDefinition ||
        N_extensions::ListEx::Contains(_optionalAdditionalSkillDefinitions, use.ability);
    if (isMeant && (_requiresEnemyToUse ? isPeg(use.user) : isHero(use.user))) add(mine, 1);
  }

  const Ability* _requiredSkillDefinition = nullptr;
  std::vector<const Ability*> _optionalAdditionalSkillDefinitions;
  bool _requiresEnemyToUse = false;
};
const engine::Registered<UseSkillChallenge> registered{"UseSkillChallenge"};

class UseEachHeroSkillChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<UseEachHeroSkillChallenge>& type) {
    type.base<Challenge>().required("skillDefinitions",
                                    &UseEachHeroSkillChallenge::_skillDefinitions);
  }
  void init(ChallengeInstance& mine) const override {
    for (const char* skill : skills) mine[skill];
  }
  void registerEvents(ChallengeInstance& mine) const override {
    mine.registerGameEvent<&UseEachHeroSkillChallenge::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed);
  }

 private:
  static constexpr const char* skills[] = {
      "skill1Used",  "skill2Used",  "skill3Used",  "skill4Used",  "skill5Used",  "skill6Used",
      "skill7Used",  "skill8Used",  "skill9Used",  "skill10Used", "skill11Used", "skill12Used",
      "skill13Used", "skill14Used", "skill15Used", "skill16Used"};

  static int countUsed(const ChallengeInstance& mine) {
    const auto& data = mine.data();
    return static_cast<int>(std::count_if(data.begin(), data.end(),
                                          [](const auto& entry) { return entry.second > 0; }));
  }
  void onAbilityUsed(ChallengeInstance& mine, const AbilityUsedData& use) const {
    if (!isHero(use.user)) return;
    for (std::size_t i = 0; i < std::min(_skillDefinitions.size(), std::size(skills)); ++i) {
      if (_skillDefinitions[i] == use.ability) ++mine[skills[i]];
    }
    const int used = countUsed(mine), all = static_cast<int>(_skillDefinitions.size());
    GameAchievements::onChallengeProgress(challengeAchievement(), used, all);
    if (used >= all) succeed();
  }

  std::vector<const Ability*> _skillDefinitions;
};
const engine::Registered<UseEachHeroSkillChallenge> registered{"UseEachHeroSkillChallenge"};

class WinWithoutSkillsChallenge final : public Challenge {
 public:
  static void describe(engine::Describe<WinWithoutSkillsChallenge>& type) {
    type.base<Challenge>();
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = WinWithoutSkillsChallenge;
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed);
    mine.registerGameEvent<&Self::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted);
    mine.registerGameEvent<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding);
  }

 private:
  static constexpr auto abilityUsed = "ability_used";
  static constexpr auto hasMonsters = "hasMonsters";

  void onBoardStart(ChallengeInstance& mine) const {
    const auto pegs = ObjectMan::getPegs();
    mine[abilityUsed] = 0;
    mine[hasMonsters] = std::any_of(pegs.begin(), pegs.end(), [](const PegState* peg) {
      return peg->isDefeatRequiredToExit();
    });
  }
  void onAbilityUsed(ChallengeInstance& mine, const AbilityUsedData& use) const {
    if (isHero(use.user)) mine[abilityUsed] = 1;
  }
  void onRoundEnding(ChallengeInstance& mine) const {
    if (mine[abilityUsed] && mine[hasMonsters]) failIfOverdue();
  }
  void onSessionCompleted(ChallengeInstance& mine, const SessionCompletedData& session) const {
    if (!session.isVictory) return;
    if (!mine[abilityUsed] && mine[hasMonsters]) return succeed();
    failIfOverdue();
  }
};
const engine::Registered<WinWithoutSkillsChallenge> registered{"WinWithoutSkillsChallenge"};

// --- What grows

class CollectBloomsChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<CollectBloomsChallenge>& type) {
    type.base<Challenge>().required("requiredBloomCount", &CollectBloomsChallenge::_goal);
  }
  CollectBloomsChallenge() : CountingChallenge("count") { _displayCountInUI = true; }
  void registerEvents(ChallengeInstance& mine) const override {
    mine.registerGameEvent<&CollectBloomsChallenge::onBloomConsumed>(
        E_GameEvent::EGE_BloomConsumed);
  }

 private:
  void onBloomConsumed(ChallengeInstance& mine) const { add(mine, 1); }
};
const engine::Registered<CollectBloomsChallenge> registered{"CollectBloomsChallenge"};

// Sprouts that are there before the next shot don't count. `_inOneTurn` means a board's first turn.
class CreateSproutsChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<CreateSproutsChallenge>& type) {
    type.base<Challenge>()
        .required("requiredSproutCount", &CreateSproutsChallenge::_goal)
        .field("inOneTurn", &CreateSproutsChallenge::_inOneTurn);
  }
  CreateSproutsChallenge() : CountingChallenge("count") { _displayCountInUI = true; }
  void init(ChallengeInstance& mine) const override {
    CountingChallenge::init(mine);
    mine.resume(turns);
    mine.isReadyToCount = false;
  }
  void registerEvents(ChallengeInstance& mine) const override {
    using Self = CreateSproutsChallenge;
    mine.registerGameEvent<&Self::onActorSpawned>(E_GameEvent::EGE_ActorSpawned);
    mine.registerGameEvent<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart);
    mine.registerGameEvent<&Self::onRoundStart>(E_GameEvent::EGE_RoundBeginning);
  }

 private:
  static constexpr auto turns = "turns";

  void onBoardStart(ChallengeInstance& mine) const {
    mine[turns] = 0;
    if (_inOneTurn) mine[_counter] = 0;
  }
  void onRoundStart(ChallengeInstance& mine) const {
    if (_inOneTurn && ++mine[turns] > 1) mine[_counter] = 0;
    mine.isReadyToCount = true;
  }
  void onActorSpawned(ChallengeInstance& mine, const ActorSpawnedData& spawned) const {
    if (!mine.isReadyToCount || !spawned.actor || spawned.actor->tag() != E_ActorTag::Sprout)
      return;
    if (_inOneTurn && mine[turns] > 1) return void(++mine[_counter]);
    add(mine, 1);
  }
};
const engine::Registered<CreateSproutsChallenge> registered{"CreateSproutsChallenge"};

class LaunchThornbirdsChallenge final : public CountingChallenge {
 public:
  static void describe(engine::Describe<LaunchThornbirdsChallenge>& type) {
    type.base<Challenge>()
        .required("requiredBirdCount", &LaunchThornbirdsChallenge::_goal)
        .field("displayCountInUI", &LaunchThornbirdsChallenge::_displayCountInUI);
  }
  LaunchThornbirdsChallenge() : CountingChallenge("count") {}
  void registerEvents(ChallengeInstance& mine) const override {
    mine.registerGameEvent<&LaunchThornbirdsChallenge::onLaunchedThornbirds>(
        E_GameEvent::EGE_LaunchedThornbirds);
  }

 private:
  void onLaunchedThornbirds(ChallengeInstance& mine, const LaunchedThornbirdsData& birds) const {
    add(mine, std::max(0, birds.count - mine[_counter]));  // the most of one throw
  }
};
const engine::Registered<LaunchThornbirdsChallenge> registered{"LaunchThornbirdsChallenge"};

}  // namespace
}  // namespace N_game
