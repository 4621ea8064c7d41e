/*
 * Tests how BuffMan lays buffs on actors, counts them, lets them act and run out, and saves them.
 * The fixture makes one monster and one poison, venom, which tests adapt before applying it.
 * Rounds pass by firing the game events that endRound() and beginRound() stand for. Buffs act
 * through note(), which writes a word and the stack count into the diary, so the order of the
 * calls can be compared as a list; played() empties it.
 */
#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "board/Reactions.h"
#include "board/events/BoardEventContext.h"
#include "board/events/StageEvents.h"
#include "board/pegs/PegEvents.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "profile_generated.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using Type = BuffDefinition::E_Type;
using Behavior = BuffDefinition::E_StackingBehavior;
using Result = E_StackAdditionResult;

namespace {

class Buffs : public LittleBoard {
 protected:
  Buffs() {
    // Nightmare gives no duration of its own and has Nap as its parent, which the test of saving
    // makes use of.
    folder.add("definitions/buffs.json", R"({
      "Nap": { "BuffDefinition": { "types": ["Sleep"], "durationInRounds": { "baseValue": 2 } } },
      "Nightmare": { "BuffDefinition": { "parentBuffDefinition": "Nap" } } })");
    open();
    engine::SceneObject::make("Buffs").add<BuffMan>();
    engine::SceneObject::make("Rules").add<RuleMan>();
    monster = &makePeg("Monster");
    venom.types = {Type::Poison};
  }
  ~Buffs() override { BuffMan::reset(); }  // the definitions go first

  const BuffDefinition* find(const char* name) { return bed->content.find<BuffDefinition>(name); }
  void apply(BoardActor* target, const BuffDefinition& buff, int stacks, const char* id = "test") {
    BuffMan::applyBuff(&buff, id, heroActor, heroActor, target, 0, stacks);
  }
  // A stack count of 0 removes whatever matches instead of nothing.
  static void remove(BoardActor* target, const BuffDefinition& buff, int stacks,
                     const char* id = "test") {
    BuffMan::removeBuff(
        {.definition = &buff, .uniqueId = id, .stackCount = stacks, .target = target});
  }
  // An action that writes down its name and the stacks that it hears of.
  const Action* note(const std::string& word) {
    // The word is captured by value, since the action runs long after this call has returned. It
    // counts on STACKCOUNT being in the context.
    return act([this, word](BoardEventContext& context) {
      diary.push_back(word + " " + std::to_string(*context.get<int>("STACKCOUNT")));
    });
  }
  // The definitions hold plain pointers, so the fixture owns the actions. Each sits in its own
  // allocation and stays where it is when the vector grows.
  const Action* act(Do::Deed deed) {
    return actions.emplace_back(std::make_unique<Do>(std::move(deed))).get();
  }
  std::vector<std::string> played() { return std::exchange(diary, {}); }
  static int poison(const BoardActor* target) {
    return BuffMan::getStacksAppliedTo(target, Type::Poison);
  }
  // Effects on pegs come with the first event and rounds are counted down with the second, so the
  // order matters. Passing false leaves out the monsters' part.
  static void endRound(bool hasMonsterPhase = true) {
    using Event = E_GameEvent;
    if (hasMonsterPhase) {
      GameEventDispatcher::fireEvent(Event::EGE_RoundEnding_MonsterBuffEffectApplication);
    }
    GameEventDispatcher::fireEvent(Event::EGE_RoundEnding_BuffApplicationCompleted);
  }
  static void beginRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning_BuffEffectApplication);
  }

  BuffDefinition venom;
  BoardActor* monster = nullptr;
  std::vector<std::unique_ptr<Do>> actions;
  std::vector<std::string> diary;
};

}  // namespace

TEST_F(Buffs, LieInStacksOnTheirActor) {
  GameEventDiary events;
  apply(monster, venom, 2);
  apply(monster, venom, 3);
  apply(heroActor, venom, 7);
  EXPECT_EQ(poison(monster), 5);
  EXPECT_EQ(BuffMan::getTotalStacksActive(&venom), 12);
  EXPECT_FALSE(BuffMan::hasBuffApplied(monster, Type::Sleep));
  EXPECT_THAT(events.take(), ElementsAre("BuffApplied", "BuffApplied", "BuffApplied"));

  // The stacks lie in two records, of 2 and of 3. Taking 4 touches both, hence two events, and
  // leaves 1.
  remove(monster, venom, 4);
  EXPECT_EQ(poison(monster), 1);
  EXPECT_THAT(events.take(), ElementsAre("BuffStacksRemoved", "BuffStacksRemoved"));
  // Asking for more than there is takes the last stack and ends the buff. The second call finds
  // nothing and stays silent.
  remove(monster, venom, 4);
  remove(monster, venom, 4);
  EXPECT_FALSE(BuffMan::hasBuffApplied(monster, &venom, ""));
  EXPECT_THAT(events.take(), ElementsAre("BuffStacksRemoved", "BuffRemoved"));
  EXPECT_EQ(poison(heroActor), 7);
}

TEST_F(Buffs, HideWhatGoesOverTheCap) {
  venom.maxStackCount = Stat(Stat::E_Type::Transient, 3);
  venom.onApplyActions = {note("applied")};
  apply(monster, venom, 3);
  // These 2 go over the cap of 3. They are kept but don't count yet, and the apply action isn't
  // run for them.
  apply(monster, venom, 2);
  EXPECT_EQ(poison(monster), 3);
  EXPECT_THAT(played(), ElementsAre("applied 3"));
  remove(monster, venom, 3);
  EXPECT_EQ(poison(monster), 2) << "what was hidden shows";

  // Now 10 lie here and 3 of them show. If immunity took only those 3, others would move up and
  // the count would be 3 again.
  apply(monster, venom, 8);
  monster->addImmunity(Type::Poison);
  EXPECT_EQ(poison(monster), 0) << "immunity takes the hidden ones too";
}

TEST_F(Buffs, TakeMoreStacksEachInItsWay) {
  struct Case {
    Behavior behavior;
    int stacks;
    int roundsLeft;
  };
  // The buff starts with 2 stacks for 3 rounds and one round passes before a third is added. The
  // numbers are the stacks afterwards and the rounds left in the first record: only refreshing
  // sets it back to 3, and that adds no stack.
  for (const Case& c :
       {Case{Behavior::AddNewStack, 3, 2}, Case{Behavior::RefreshStackDuration, 2, 3},
        Case{Behavior::IncrementExistingStack, 3, 2}}) {
    SCOPED_TRACE(engine::enumName(c.behavior));
    BuffDefinition buff;
    buff.types = {Type::Weak};
    buff.durationInRounds = Stat(Stat::E_Type::Transient, 3);
    buff.stackingBehavior = c.behavior;
    apply(monster, buff, 2);
    endRound();
    apply(monster, buff, 1);
    const auto lying = BuffMan::getBuffInstancesOnTarget(monster);
    ASSERT_EQ(lying.size(), 1u);
    EXPECT_EQ(lying[0]->currentStackCount(), c.stacks);
    EXPECT_EQ(lying[0]->stackRecords()[0]->roundsRemaining, c.roundsLeft);
    // The definition lives for one turn of the loop only, and the next case expects a monster with
    // nothing but its own buff.
    remove(monster, buff, 0);
  }
}

TEST_F(Buffs, CountByTheHeroAndTheRules) {
  const auto strengthen = [&](float multiplier) {
    const_cast<Stat*>(ObjectMan::getHeroState()->getStat(Stat::E_Type::PoisonMultiplier))
        ->setBaseValue(multiplier);
  };
  RuleDefinition doubles, hardly, onlyBleed;
  doubles.globalBuffStackMultiplier = 2;
  hardly.globalBuffStackMultiplier = 1.0005f;
  onlyBleed.globalBuffStackMultiplier = 10;
  onlyBleed.buffTypesToApplyStackMultiplierTo = {Type::Bleed};
  strengthen(1.5f);
  for (auto* rule : {&doubles, &hardly, &onlyBleed}) RuleMan::singleton()->addActiveRule(rule);
  // 3 times 1.5 is 4.5, cut to 4, and doubled that is 8. Without the first cut it would be 9. The
  // factor of 1.0005 is too small to add a stack, and the rule for bleeding leaves poison alone.
  apply(monster, venom, 3);
  EXPECT_EQ(poison(monster), 8) << "4.5 stacks are 4 before the rules";

  // The rules are locals whose addresses the manager was given, so they are taken out before the
  // test ends.
  RuleMan::singleton()->resetActiveRules();
  strengthen(0.5f);
  GameEventDiary events;
  apply(heroActor, venom, 1);
  EXPECT_FALSE(BuffMan::hasBuffApplied(heroActor, Type::Poison)) << "half a stack is none";
  EXPECT_THAT(events.take(), IsEmpty());
}

TEST_F(Buffs, ActForTheHeroWhenARoundBeginsAndForPegsWhenItEnds) {
  venom.durationInRounds = Stat(Stat::E_Type::Transient, 2);
  venom.onRoundEndingActions = {note("hurts")};
  apply(monster, venom, 1);
  EXPECT_TRUE(BuffMan::hasRoundEffectsFor(E_BuffTargetType::Peg));
  EXPECT_FALSE(BuffMan::hasRoundEffectsFor(E_BuffTargetType::Hero));
  // The monster is hurt at both endings and not at the beginning between them. Its two rounds are
  // then over and the buff is gone.
  endRound();
  beginRound();
  endRound();
  EXPECT_THAT(played(), ElementsAre("hurts 1", "hurts 1"));
  EXPECT_FALSE(BuffMan::hasActiveBuffs());

  venom.durationInRounds = Stat(Stat::E_Type::Transient, 1);
  apply(heroActor, venom, 2);
  // For the hero the effect waits for the next beginning. A buff of one round must therefore
  // outlast this ending, or it would never act.
  endRound(false);
  EXPECT_THAT(played(), IsEmpty());
  beginRound();
  EXPECT_THAT(played(), ElementsAre("hurts 2"));
  EXPECT_FALSE(BuffMan::hasActiveBuffs());

  RuleDefinition forGood;
  forGood.buffTypesToMakePermanent = {Type::Poison};
  RuleMan::singleton()->addActiveRule(&forGood);
  apply(monster, venom, 1);
  // The duration is still 1, so without the rule the first of these endings would be the last.
  for (int i = 0; i < 5; ++i) endRound();
  EXPECT_TRUE(BuffMan::hasActiveBuffs());
  RuleMan::singleton()->resetActiveRules();
}

TEST_F(Buffs, HoldTheStacksOfTheirVariants) {
  BuffDefinition strong;
  strong.parentBuffDefinition = &venom;
  strong.onApplyActions = {note("strong")};
  strong.onRemoveActions = {note("strong ends")};
  venom.onApplyActions = {note("venom")};
  venom.onApplyPerStackActions = {note("each")};
  venom.onRemovePerStackActions = {note("each ends")};
  venom.onRemoveActions = {note("ends")};
  apply(monster, venom, 2, "a");
  apply(monster, strong, 1, "b");
  // A variant joins the instance of its parent, so the third stack is announced as 3 in all. The
  // parent's actions come before the variant's own, and those for single stacks hear 1 each time.
  EXPECT_THAT(played(),
              ElementsAre("venom 2", "each 1", "each 1", "venom 3", "each 1", "strong 3"));
  EXPECT_EQ(BuffMan::getBuffInstancesOnTarget(monster).size(), 1u);

  remove(monster, strong, 0, "a");
  EXPECT_THAT(played(), IsEmpty()) << "that one has another id";
  remove(monster, strong, 0, "b");
  // Removal tells the count from before it, so 3 although one stack goes.
  EXPECT_THAT(played(), ElementsAre("each ends 1", "ends 3", "strong ends 3"));
  remove(monster, venom, 0, "whoever");
  // The parent is taken whatever the id. The closing "ends 0" comes when the instance itself goes,
  // after the 2 stacks have been announced.
  EXPECT_THAT(played(), ElementsAre("each ends 1", "each ends 1", "ends 2", "ends 0"));
}

// As when the harm that wakes somebody is done by the waking itself.
TEST_F(Buffs, MayBeTakenAndGivenByTheirOwnActions) {
  // Keeps the action from giving the buff back more than once. The removal inside it must find the
  // stack already gone, or "ends" would be written again, and the 5 new stacks must survive the
  // removal that is still under way.
  bool wakes = true;
  venom.onRemoveActions = {note("ends"), act([&](BoardEventContext&) {
                             remove(monster, venom, 0);
                             if (std::exchange(wakes, false)) apply(monster, venom, 5);
                           })};
  apply(monster, venom, 1);
  remove(monster, venom, 0);
  EXPECT_THAT(played(), ElementsAre("ends 1"));
  EXPECT_EQ(poison(monster), 5);
}

TEST_F(Buffs, StayAwayFromTheImmuneAndThePetrified) {
  GameEventDiary events;
  monster->addImmunity(Type::Poison);
  apply(monster, venom, 2);
  EXPECT_THAT(events.take(), ElementsAre("BuffFailed"));
  monster->setDontDisplayBuffImmuneCallouts(true);
  apply(monster, venom, 2);
  monster->removeImmunity(Type::Poison);

  BuffDefinition plaster, mark;
  plaster.types = {Type::Petrified};
  apply(monster, plaster, 1);
  events.take();
  // A petrified actor turns the buff away without even the BuffFailed that an immune one causes.
  apply(monster, venom, 2);
  EXPECT_THAT(events.take(), IsEmpty());
  apply(monster, mark, 1);
  EXPECT_TRUE(BuffMan::hasBuffApplied(monster, &mark, "")) << "it is of no kind";
  EXPECT_EQ(poison(monster), 0);
}

TEST_F(Buffs, EndWithTheirPegAndStayWithTheHero) {
  venom.onRemoveActions = {note("ends")};
  BoardActor& other = makePeg("Monster");
  for (BoardActor* target : {monster, &other, heroActor}) apply(target, venom, 1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegDefeated,
                                 PegDefeatedData{.pegIndex = monster->peg()->index()});
  // Only the defeated peg's buff ends, with one line for its stack and one for the instance. The
  // other monster and the hero keep theirs.
  EXPECT_THAT(played(), ElementsAre("ends 1", "ends 0"));

  // This peg vanishes without a defeat. The next board start clears its buff away without running
  // the remove actions, and the hero's single stack is what remains.
  other.object().destroyNow();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BoardStart, BoardStartData{});
  EXPECT_THAT(played(), IsEmpty());
  EXPECT_EQ(BuffMan::getTotalStacksActive(&venom), 1);
}

TEST_F(Buffs, AreSavedWithAllTheirRecords) {
  apply(monster, *find("Nap"), 2, "a");
  apply(monster, *find("Nightmare"), 1, "b");
  apply(heroActor, *find("Nap"), 1);
  endRound();
  const std::string before = BuffMan::describeBuffsForTarget(monster);
  flatbuffers::FlatBufferBuilder builder;
  // The vector has to be finished before the RunSaveDataBuilder begins, because FlatBuffers can't
  // build one object while a table is open.
  const auto buffs = builder.CreateVector(BuffMan::serialize(builder));
  N_saveData::RunSaveDataBuilder run(builder);
  run.add_Buffs(buffs);
  builder.Finish(run.Finish());
  BuffMan::reset();
  BuffMan::deserialize(flatbuffers::GetRoot<N_saveData::RunSaveData>(builder.GetBufferPointer()));

  EXPECT_EQ(BuffMan::describeBuffsForTarget(monster), before);
  EXPECT_EQ(BuffMan::getStacksAppliedTo(heroActor, Type::Sleep), 1);
  // The Naps had one of their two rounds left when they were saved, so this ending takes both
  // stacks from the monster.
  endRound();
  EXPECT_EQ(BuffMan::getStacksAppliedTo(monster, Type::Sleep), 1) << "the variant lasts for good";
}
