#pragma once

#include "app/texts/TextId.h"
#include "heroes/E_Hero.h"
#include "heroes/abilities/ActionPattern.h"
#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

class BuffDefinition;

// Something a hero or monster can do: when it may be used, for how long, and what happens then.
class Ability final : public engine::Asset {
 public:
  static void describe(engine::Describe<Ability>&);

  // When the hero may use it. A monster's is asked for when a round begins (LoadedInBallista), for
  // as long as the hero flies (Falling), or only by actions.
  ENGINE_MEMBER_ENUM(E_ActivationWindow, int, INVALID = -1, LoadedInBallista, Falling, Anytime)
  ENGINE_MEMBER_ENUM(E_ManaCostEvent, int, Activation, Deactivation)
  // A whole round ends by letting go, by an interruption, or with the hero on the floor.
  ENGINE_MEMBER_ENUM(E_PerformanceDurationType, int, INVALID, Timed, WholeRound)
  ENGINE_MEMBER_ENUM(E_AbilityUseTrigger, int, INVALID = -1, OnActivation, OnSpecifiedActionPattern,
                     COUNT)
  ENGINE_MEMBER_ENUM(E_ActivationDirectionType, int, INVALID, HeroRadialTarget,
                     TowardNearestMonster, ContextSceneObjectRotation, ForwardUpHeroRelative,
                     HeroDirection, TreeStrideTarget, ThornBlastTarget, EntangleTarget)
  template <class T>
  using List = std::vector<const T*>;

  struct ConditionalAction {
    static void describe(engine::Describe<ConditionalAction>&);
    const Condition* condition = nullptr;  // none: always
    const Action* action = nullptr;
  };

  // Texts
  std::string playerFacingName() const;
  std::string playerFacingDescription() const;
  std::string playerFacingFlavorText() const;
  bool isEmptySlot() const;                              // stands where a hero has no skill yet
  void getStats(std::vector<const Stat*>& stats) const;  // the amounts that its actions work with

  E_Hero heroType = E_Hero::EH_INVALID;
  int assetIndex = 0;            // names it on the leaderboards, with the hero; 0: not at all
  std::string stringVariableID;  // of the stat that stands for "^" in the description
  const engine::Template* iconPrefab = nullptr;
  const engine::Template* lootPrefab = nullptr;

  // When it may be used, and at what cost
  E_ActivationWindow activationWindow = E_ActivationWindow::LoadedInBallista;
  bool shouldContinuouslyRequestUse = false;
  E_ManaCostEvent manaCostEvent = E_ManaCostEvent::Activation;
  Stat manaCost;
  bool requiresIdleState = false;  // of the monster's model
  List<PegDefinition> requiresPegs;
  float requiredProximityToHero = 0;  // of a monster; 0: anywhere
  List<Condition> requiredConditionsForActivation;
  List<BuffDefinition> ignoreRequestsWhileBuffIsActive;
  bool clearPendingRequestOnOtherAbilityUse = false;

  // How long it takes
  E_PerformanceDurationType performanceDurationType = E_PerformanceDurationType::Timed;
  E_Time timeFrame = E_Time::ET_Game;
  float initialActivationDelay = 0;  // seconds, as all that follow
  float performanceTime = 0;
  float cooldownTime = 0;
  const BuffDefinition* buffToUseAltCooldown = nullptr;
  float altCooldownTime = 0;
  bool shouldDeactivateOnRelease = false;  // it lasts while the button is held
  float shortestWay = 0;                   // units that the hero flies before letting go counts

  // What else goes on meanwhile
  bool isExclusiveDuringPerformance = true;
  bool interruptedByInterruptingAbilities = false;
  bool isInterruptingAbility = false;
  bool requiresValidSproutTarget = false;   // when it ends; otherwise it counts as interrupted
  bool requiresValidGoldPotTarget = false;  // likewise
  List<BuffDefinition> interruptedBySelfReceivesBuff;
  List<BuffDefinition> interruptedByHeroReceivesBuff;

  // What it does
  E_AbilityUseTrigger abilityUseTrigger = E_AbilityUseTrigger::OnActivation;
  List<ActionPattern> activationActionPatterns;
  List<ActionPattern> interruptionActionPatterns;
  List<ActionPattern> deactivationActionPatterns;
  List<Action> otherActionsInText;              // done by others; the text shows their amounts
  std::vector<ConditionalAction> equipActions;  // on the hero who gets it
  std::vector<ConditionalAction> unequipActions;

  // Where it is aimed
  bool showAimReticle = false;
  bool showTimer = false;
  E_ActivationDirectionType activationDirectionType = E_ActivationDirectionType::INVALID;
  List<PegDefinition> additionalPegDefsToTarget;  // that count like monsters
  bool onlyUseAdditionalTargetsIfNoPrimaryTargetsAlive = false;
  std::string rotationSceneObjectContextKey;

 private:
  TextId _playerFacingName, _playerFacingDescription, _playerFacingFlavorText;
};

}  // namespace N_game
