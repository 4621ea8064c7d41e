#include "TestBed.h"
#include "board/BoardActor.h"
#include "board/Reactions.h"
#include "board/events/BoardEventContext.h"
#include "board/events/BoardEventCoordinator.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

constexpr auto hit = E_BoardEvent::ActorPerformHit;

class Triggers : public testing::Test {
 protected:
  const Action* note(const std::string& word) {
    return act([this, word](BoardEventContext&) { diary.push_back(word); });
  }
  const Action* act(std::function<void(BoardEventContext&)> deed) {
    return actions.emplace_back(std::make_unique<Do>(std::move(deed))).get();
  }
  static Trigger when(const Condition& condition, std::vector<const Action*> actions) {
    return {.boardEvent = hit, .condition = &condition, .actions = std::move(actions)};
  }
  std::vector<std::string> activate() {
    actor.activateTrigger(hit, context);
    return std::exchange(diary, {});
  }

  ContentFolder folder;
  TestBed bed{folder.path()};
  std::vector<std::unique_ptr<Do>> actions;
  std::vector<std::string> diary;
  BoardActor& actor = engine::SceneObject::make("Peg").add<BoardActor>();
  BoardEventContext context;
};

}  // namespace

TEST_F(Triggers, TheirOwnChangesOfBlocksWaitForTheEndOfTheEvent) {
  const TriggerBlock added{"added", {when(yes, {note("added")})}};
  const Action* swap = act([&](BoardEventContext&) {
    actor.removeTriggerBlock("first", 2);
    actor.addTriggerBlock(added, 1);
  });
  actor.addTriggerBlock({"first", {when(yes, {swap}), when(yes, {note("still there")})}}, 2);
  actor.addTriggerBlock({"second", {when(yes, {note("second")})}}, 0);
  EXPECT_THAT(activate(), ElementsAre("still there", "second"));
  EXPECT_THAT(activate(), ElementsAre("second", "added"));
}

TEST_F(Triggers, EachRemovalTakesOneOfEqualBlocks) {
  const TriggerBlock twin{"twin", {when(yes, {note("twin")})}};
  const Action* removeBoth = act([&](BoardEventContext&) {
    for (int i = 0; i < 2; ++i) actor.removeTriggerBlock("twin", 1);
  });
  for (int level : {1, 2, 1}) actor.addTriggerBlock(twin, level);
  actor.addTriggerBlock({"remover", {when(yes, {removeBoth})}}, 0);
  EXPECT_THAT(activate(), ElementsAre("twin", "twin", "twin"));
  EXPECT_THAT(activate(), ElementsAre("twin"));
  EXPECT_EQ(actor.triggerBlocks()[0].level, 2);
}

TEST_F(Triggers, AnExclusiveOneEndsItsBlockWhenItsConditionHolds) {
  Trigger exclusive = when(no, {note("never")});
  exclusive.shouldBeExclusiveWithinBlock = true;
  Trigger holding = when(yes, {note("exclusive")});
  holding.shouldBeExclusiveWithinBlock = true;
  actor.addTriggerBlock({"a", {exclusive, holding, when(yes, {note("skipped")})}}, 0);
  actor.addTriggerBlock({"b", {when(yes, {note("other block")})}}, 0);
  EXPECT_THAT(activate(), ElementsAre("exclusive", "other block"));
}

TEST_F(Triggers, SeeTheActorsEntriesAsTheyWereUntilOneRefreshesThem) {
  const Action* count = act([&](BoardEventContext&) {
    const ContextEntry* known = actor.findContextEntry("COUNT");
    actor.setIntContextEntry("COUNT", known ? known->getIntValue() + 1 : 1);
  });
  const Action* read = act([&](BoardEventContext& now) {
    diary.push_back(std::to_string(now.get<int>("COUNT").value_or(-1)) + " at level " +
                    std::to_string(*now.get<int>("LEVEL")));
  });
  Trigger refreshing = when(yes, {count});
  refreshing.refreshEventContextOnTrigger = true;
  actor.addTriggerBlock({"a", {when(yes, {count, read}), refreshing, when(yes, {read})}}, 3);
  EXPECT_THAT(activate(), ElementsAre("-1 at level 3", "2 at level 3"));
  EXPECT_FALSE(context.ContainsKey("COUNT"));
  EXPECT_THAT(activate(), ElementsAre("2 at level 3", "4 at level 3"));
}

TEST_F(Triggers, AnErrorEndsTheEventButNotTheActor) {
  const Action* fail = act([&](BoardEventContext&) {
    actor.removeTriggerBlock("failing", 0);
    throw std::runtime_error("torn string");
  });
  actor.setIntContextEntry("COUNT", 7);
  actor.addTriggerBlock({"failing", {when(yes, {fail})}}, 0);
  actor.addTriggerBlock({"other", {when(yes, {note("other")})}}, 0);
  EXPECT_THROW(activate(), std::runtime_error);
  EXPECT_THAT(BoardActor::describeProcessing().context, testing::HasSubstr("COUNT : 7"));
  EXPECT_FALSE(context.ContainsKey("COUNT"));
  EXPECT_THAT(activate(), ElementsAre("other"));
}

TEST_F(Triggers, NothingMoreIsDoneByAnActorThatIsGone) {
  const Action* vanish = act([&](BoardEventContext&) { actor.object().destroyNow(); });
  actor.addTriggerBlock({"a", {when(yes, {vanish, note("never")}), when(yes, {note("never")})}}, 0);
  actor.addTriggerBlock({"b", {when(yes, {note("never")})}}, 0);
  EXPECT_THAT(activate(), IsEmpty());
}
