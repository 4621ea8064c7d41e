#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "board/Reactions.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> played;

class Note final : public Action {
 public:
  static void describe(engine::Describe<Note>& type) {
    type.base<Action>().required("word", &Note::_word);
  }
  void trigger(BoardEventContext&) const override { played.push_back(_word); }

 private:
  std::string _word;
};
const engine::Registered<Note> registered{"AbilityNote"};

// A monster with an ability that it always wants to use, 2 seconds long with 3 to cool down.
class Abilities : public LittleBoard {
 protected:
  Abilities() {
    folder.add("definitions/abilities.json", R"({
      "Cast": { "ActionPattern": { "sequenceActions": [{ "action": "SayCast" }] } },
      "Slow": { "ActionPattern": { "duration": 9, "sequenceActions": [{ "time": 5, "action": "SayLate" }] } },
      "Stop": { "ActionPattern": { "sequenceActions": [{ "action": "SayStopped" }] } },
      "End": { "ActionPattern": { "sequenceActions": [{ "action": "SayEnded" }] } },
      "SayCast": { "AbilityNote": { "word": "cast" } },
      "SayLate": { "AbilityNote": { "word": "late" } },
      "SayStopped": { "AbilityNote": { "word": "stopped" } },
      "SayEnded": { "AbilityNote": { "word": "ended" } },
      "Spell": { "Ability": { "shouldContinuouslyRequestUse": true, "performanceTime": 2, "cooldownTime": 3,
        "activationActionPatterns": ["Cast"], "interruptionActionPatterns": ["Stop"],
        "deactivationActionPatterns": ["End"] } },
      "Witch": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true, "abilities": ["Spell"] } },
      "TwoMinds": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "abilities": ["Spell", "Spell"] } } })");
    open();
    engine::SceneObject::make("Buffs").add<BuffMan>();
    engine::SceneObject::make("Rules").add<RuleMan>();
    witch = &makePeg("Witch");
    caster = witch->abilityCaster();
    spell = const_cast<Ability*>(bed->content.find<Ability>("Spell"));
    played.clear();
  }
  ~Abilities() override { BuffMan::reset(); }

  const ActionPattern* pattern(const char* name) { return bed->content.find<ActionPattern>(name); }
  static std::vector<std::string> takePlayed() { return std::exchange(played, {}); }
  static void apply(const BuffDefinition& buff, BoardActor* target) {
    BuffMan::applyBuff(&buff, "", nullptr, nullptr, target, 0, 1);
  }
  // Whether the spell begins within a frame.
  bool begins() {
    caster->getAbility(0)->reset();
    caster->process(0.1f, 0);
    return caster->hasActiveAbility();
  }

  BoardActor* witch = nullptr;
  AbilityCaster* caster = nullptr;
  Ability* spell = nullptr;
};

}  // namespace

TEST_F(Abilities, PerformCoolDownAndStartAgain) {
  GameEventDiary events({E_GameEvent::EGE_AbilityUsed, E_GameEvent::EGE_AbilityDeactivated,
                         E_GameEvent::EGE_AbilityReady});
  const auto pass = [&](float seconds) {
    caster->process(seconds, 0);
    return events.take();
  };
  EXPECT_THAT(pass(1), ElementsAre("AbilityUsed"));
  EXPECT_FALSE(caster->canUseAbility());
  EXPECT_THAT(pass(1), IsEmpty());
  EXPECT_THAT(pass(1), ElementsAre("AbilityDeactivated"));
  EXPECT_THAT(pass(2), IsEmpty());
  EXPECT_THAT(pass(1), ElementsAre("AbilityReady"));
  EXPECT_THAT(pass(1), ElementsAre("AbilityUsed"));
  EXPECT_THAT(takePlayed(), ElementsAre("cast", "ended", "cast"));
}

TEST_F(Abilities, AreInterruptedByWhatTheyMind) {
  BuffDefinition glue;
  Ability shout;
  shout.isInterruptingAbility = true;
  spell->interruptedBySelfReceivesBuff = {&glue};
  spell->activationActionPatterns = {pattern("Slow")};
  ASSERT_TRUE(begins());
  apply(glue, heroActor);
  EXPECT_TRUE(caster->hasActiveAbility());
  apply(glue, witch);
  EXPECT_FALSE(caster->hasActiveAbility());
  caster->process(0.5f, 0);
  EXPECT_THAT(takePlayed(), ElementsAre("late", "stopped")) << "what was begun is done at once";

  const auto hearShout = [&] {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityUsed,
                                   AbilityUsedData{.user = heroActor, .ability = &shout});
  };
  ASSERT_TRUE(begins());
  hearShout();
  EXPECT_TRUE(caster->hasActiveAbility());
  spell->interruptedByInterruptingAbilities = true;
  hearShout();
  EXPECT_FALSE(caster->hasActiveAbility());
}

// None of them gives back what another one still keeps.
TEST_F(Abilities, WaitUntilEveryBuffThatBlocksThemIsGone) {
  BuffDefinition glue, plaster;
  glue.blocksAbilities = plaster.blocksAbilities = true;
  const auto remove = [&](const BuffDefinition& buff) {
    BuffMan::removeBuff({.definition = &buff, .target = witch});
  };
  ASSERT_TRUE(begins());
  apply(glue, witch);
  EXPECT_FALSE(caster->hasActiveAbility()) << "it was interrupted";
  apply(plaster, witch);
  EXPECT_FALSE(begins());
  remove(plaster);
  EXPECT_FALSE(begins());
  remove(glue);
  EXPECT_TRUE(begins());
}

TEST_F(Abilities, BeginOnlyWhenTheyMay) {
  EXPECT_TRUE(begins());
  caster->setCastingBlocked(true, false);
  EXPECT_FALSE(begins());
  caster->setCastingBlocked(false, false);

  const Ask never(false);
  spell->requiredConditionsForActivation = {&never};
  EXPECT_FALSE(begins());
  spell->requiredConditionsForActivation.clear();

  spell->requiredProximityToHero = 5;
  witch->object().setPosition(heroActor->object().worldPosition() + engine::Vec3(9, 0, 0));
  EXPECT_FALSE(begins());
  witch->object().setPosition(heroActor->object().worldPosition() + engine::Vec3(4, 0, 0));
  EXPECT_TRUE(begins());

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExclusivePresentationStarted);
  EXPECT_FALSE(begins());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExclusivePresentationCompleted);
  spell->initialActivationDelay = 1;
  EXPECT_FALSE(begins());
  caster->process(1, 0);
  EXPECT_TRUE(caster->hasActiveAbility());
}

TEST_F(Abilities, ThatAreExclusiveLetNoOtherBegin) {
  AbilityCaster& both = *makePeg("TwoMinds").abilityCaster();
  const auto doBothBegin = [&] {
    both.resetAbilities();
    both.process(0.1f, 0);
    return both.getAbility(0)->isActive() && both.getAbility(1)->isActive();
  };
  EXPECT_FALSE(doBothBegin());
  spell->isExclusiveDuringPerformance = false;
  EXPECT_TRUE(doBothBegin());
}

TEST_F(Abilities, OfMonstersWaitForTheRound) {
  BuffDefinition nap;
  Ability patient;
  patient.ignoreRequestsWhileBuffIsActive = {&nap};
  patient.performanceTime = 1;
  AbilityCaster own(*witch, {&patient}, 0);
  const auto beginsAfterRoundBegins = [&] {
    own.resetAbilities();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    own.process(0.1f, 0);
    return own.hasActiveAbility();
  };
  own.process(0.1f, 0);
  EXPECT_FALSE(own.hasActiveAbility());
  EXPECT_TRUE(beginsAfterRoundBegins());
  apply(nap, witch);
  EXPECT_FALSE(beginsAfterRoundBegins());
  BuffMan::removeBuff({.definition = &nap, .target = witch});
  EXPECT_TRUE(beginsAfterRoundBegins());
}

TEST_F(Abilities, CostTheHeroManaOrHealth) {
  Ability skill;
  skill.manaCost = Stat(Stat::E_Type::Transient, 8);
  skill.shouldContinuouslyRequestUse = true;
  HeroAbilityInstance known(&skill, {}, 0, 0);
  known.setOwner(heroActor);
  EXPECT_EQ(known.calculateCost(), 8);
  RuleDefinition tired;
  tired.shouldAbilitiesCostHealth = true;
  RuleMan::singleton()->addActiveRule(&tired);
  EXPECT_EQ(known.calculateCost(), 20) << "a fifth of the greatest health";
  RuleMan::singleton()->resetActiveRules();
}
