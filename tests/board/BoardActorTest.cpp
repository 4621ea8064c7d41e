#include "GameEventDiary.h"
#include "TestBed.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board_generated.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

class SavedAsk final : public Condition {
 public:
  static void describe(engine::Describe<SavedAsk>& type) { type.base<Condition>(); }
  bool evaluate(const BoardEventContext&) const override { return true; }
};
const engine::Registered<SavedAsk> registered{"SavedAsk"};

int deeds = 0;
class SavedDeed final : public Action {
 public:
  static void describe(engine::Describe<SavedDeed>& type) { type.base<Action>(); }
  void trigger(BoardEventContext&) const override { ++deeds; }
};
const engine::Registered<SavedDeed> registered{"SavedDeed"};

class Actors : public testing::Test {
 protected:
  Actors() {
    folder.add("definitions/triggers.json",
               R"({ "Always": { "SavedAsk": {} }, "Count": { "SavedDeed": {} } })");
    bed.emplace(folder.path());
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<ObjectMan>();
    board.add<GameEventDispatcher>();
    rules = &board.add<RuleMan>();
    definition.stats = {Stat(Stat::E_Type::MaxHealth, 1000), Stat(Stat::E_Type::MaxMana, 100)};
    state.emplace(definition, 0);
    state->modifyHealth({.amount = -500});
    hero = makeActor("hero");
    hero->setHero(&*state);
    ObjectMan::registerHeroActor(hero);
  }
  static BoardActor* makeActor(const std::string& name) {
    return &engine::SceneObject::make(name).add<BoardActor>();
  }
  static void hurt(BoardActor& actor, float delta) {
    actor.modifyOwnHealth(E_HealthModificationReason::Impact, delta);
  }

  // Written, and read into another actor.
  static void copyBySave(const BoardActor& from, BoardActor& to) {
    flatbuffers::FlatBufferBuilder builder;
    builder.Finish(from.serialize(builder));
    to.deserialize(
        flatbuffers::GetRoot<N_saveData::BoardActorSaveData>(builder.GetBufferPointer()));
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  RuleMan* rules = nullptr;
  HeroDefinition definition;
  std::optional<HeroState> state;
  BoardActor* hero = nullptr;
};

}  // namespace

TEST_F(Actors, HandOnChangesOfHealthAndMana) {
  BoardActor &shield = *makeActor("shield"), &bubble = *makeActor("bubble");
  shield.setHealthModificationPassthroughTarget(&bubble);
  bubble.setHealthModificationPassthroughTarget(hero);
  shield.setManaModificationPassthroughTarget(hero);
  GameEventDiary diary;
  hurt(shield, -20);
  EXPECT_EQ(state->health(), 480);
  EXPECT_THAT(diary.take(),
              ElementsAre("ActorHealthModified", "ActorHealthModificationPassedThrough",
                          "ActorHealthModificationPassedThrough"));
  hurt(shield, 0);
  EXPECT_THAT(diary.take(), ElementsAre());
  shield.modifyMana({.amount = -30, .target = &shield});
  EXPECT_EQ(state->mana(), 70);
}

TEST_F(Actors, ARingOfLinksEndsAtTheLastOneReached) {
  BoardActor& shield = *makeActor("shield");
  shield.setHealthModificationPassthroughTarget(hero);
  shield.setManaModificationPassthroughTarget(hero);
  for (BoardActor* back : {&shield, hero}) {
    hero->setHealthModificationPassthroughTarget(back);
    hero->setManaModificationPassthroughTarget(back);
    const float health = state->health(), mana = state->mana();
    hurt(shield, -20);
    shield.modifyMana({.amount = -10, .target = &shield});
    EXPECT_EQ(state->health(), health - 20) << back->object().name();
    EXPECT_EQ(state->mana(), mana - 10) << back->object().name();
  }
}

TEST_F(Actors, EveryRuleThatDoublesHealingDoublesItAgain) {
  RuleDefinition one, two;
  one.doubleAllHealing = two.doubleAllHealing = true;
  rules->addActiveRule(&one);
  rules->addActiveRule(&two);
  hurt(*hero, 10);
  EXPECT_EQ(state->health(), 540);
  hurt(*hero, -10);
  EXPECT_EQ(state->health(), 530);
}

TEST_F(Actors, ComeBackFromASave) {
  const TriggerBlock block{"ring",
                           {{.boardEvent = E_BoardEvent::PegScored,
                             .condition = bed->content.find<Condition>("Always"),
                             .actions = std::vector(2, bed->content.find<Action>("Count")),
                             .shouldBeExclusiveWithinBlock = true}}};
  BoardActor &before = *makeActor("before"), &after = *makeActor("after");
  before.addTriggerBlock(block, 3);
  before.setIntContextEntry("COUNT", 5);
  before.setFloatContextEntry("SPEED", 0.5f);
  before.setStringContextEntry("NAME", "Mott");
  before.setBoardActorContextEntry("FRIEND", hero);
  BoardActor* ghost = makeActor("ghost");
  before.setBoardActorContextEntry("LOST", ghost);
  ghost->object().destroyNow();
  before.setIntContextEntry("LIGHTNING_BUG_COUNT", 2);
  before.setSceneObjectContextEntry("LAMP", &hero->object());
  before.addImmunity(BuffDefinition::E_Type::Poison);
  before.addImmunity(BuffDefinition::E_Type::Shock);
  before.removeImmunity(BuffDefinition::E_Type::Shock);
  after.setIntContextEntry("COUNT", 1);
  copyBySave(before, after);
  after.finalizeDeserialization();

  ASSERT_EQ(after.triggerBlocks().size(), 1u);
  EXPECT_EQ(after.triggerBlocks()[0].level, 3);
  BoardEventContext context;
  deeds = 0;
  after.activateTrigger(E_BoardEvent::PegScored, context);
  EXPECT_EQ(deeds, 2);

  std::vector<std::string> entries;
  for (const ContextEntry& entry : after.contextEntries()) entries.push_back(entry.ToString());
  EXPECT_THAT(entries, ElementsAre("COUNT : 5(Int)", "SPEED : 0.500000(Float)",
                                   "NAME : Mott(String)", "FRIEND : hero(BoardActor)", "LOST : "));
  EXPECT_TRUE(after.hasImmunity(BuffDefinition::E_Type::Poison));
  EXPECT_FALSE(after.hasImmunity(BuffDefinition::E_Type::Shock));
}

TEST_F(Actors, TriggersOutliveTheAssetsThatASaveNames) {
  SavedAsk goneCondition;  // without a name, as those that are gone
  SavedDeed goneAction;
  const Action* count = bed->content.find<Action>("Count");
  const Condition* always = bed->content.find<Condition>("Always");
  constexpr auto event = E_BoardEvent::PegScored;
  BoardActor &before = *makeActor("before"), &after = *makeActor("after");
  BoardActor& again = *makeActor("again");
  before.addTriggerBlock(
      {"a", {{event, &goneCondition, {count}}, {event, always, {&goneAction, count}}}}, 0);
  copyBySave(before, after);
  copyBySave(after, again);
  BoardEventContext context;
  deeds = 0;
  again.activateTrigger(event, context);
  EXPECT_EQ(deeds, 1);
  EXPECT_NE(again.findTriggerAction<SavedDeed>(event), nullptr);
}

TEST_F(Actors, ChildrenSpawnedAfterALoadTakeNoOldNumbers) {
  const int next = BoardEventContext::claimNextUniqueId() + 1;
  BoardActor &before = *makeActor("before"), &after = *makeActor("after");
  before.setIntContextEntry("SpawnWisp_UID", next + 40);
  before.setIntContextEntry("COUNT", next + 1000);
  copyBySave(before, after);
  EXPECT_EQ(BoardEventContext::claimNextUniqueId(), next + 41);
  before.setIntContextEntry("SpawnWisp_UID", 0);
  copyBySave(before, after);
  EXPECT_EQ(BoardEventContext::claimNextUniqueId(), next + 42);
}
