/*
 * Runs timed lists of actions through an ActionActivator and checks which of them ran, at whom,
 * and in what order. The patterns are JSON in open(); start() activates one by name, and the test
 * drives it on with process(), complete() or deactivate(). What ran lands as lines in the global
 * done, which take() hands over and empties, so a check sees just what came since the last one.
 */
#include "board/Reactions.h"
#include "heroes/ActionBoard.h"
#include "heroes/abilities/ActionActivator.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Writes down whom it is done to, and how it would go on.
std::vector<std::string> done;
// Called once, after the next WriteDown has made its entry, so that a test can step in while a
// pattern is still going through its actions.
std::function<void()> afterwards;

class WriteDown final : public Action {
 public:
  static void describe(engine::Describe<WriteDown>& type) {
    type.base<Action>().field("what", &WriteDown::_what);
  }
  void trigger(BoardEventContext& context) const override {
    const BoardActor* target = context.getActor("TARGET");
    done.push_back(_what + (target ? " " + target->object().name() : ""));
    // SEEN counts the earlier actions on this same context. A line without "after" therefore shows
    // that the action got a fresh one.
    if (const auto seen = context.get<int>("SEEN"))
      done.back() += " after " + std::to_string(*seen);
    context.set("SEEN", context.get<int>("SEEN").value_or(0) + 1);
    if (afterwards) std::exchange(afterwards, {})();
  }

 private:
  std::string _what;
};
const engine::Registered<WriteDown> registered{"WriteDown"};

class Patterns : public ActionBoard {
 protected:
  void open() {
    folder.add("templates/imp.json", R"({ "name": "Imp", "components": [
      { "SphereCollider": { "radius": 1 } }, { "EnginePhysicsObject": {} }] })");
    ActionBoard::open(R"(
      "a": { "WriteDown": { "what": "a" } }, "b": { "WriteDown": { "what": "b" } }, "c": { "WriteDown": { "what": "c" } },
      "No": { "ConditionNot": { "condition": "Yes" } }, "Yes": { "ConditionTrue": {} },
      "Three": { "ActionPattern": { "duration": 1, "shouldSkipEventsOnInterruption": true, "sequenceActions": [
        { "time": 0, "action": "a" },
        { "time": 0.5, "action": "b" },
        { "time": 1, "action": "c" }] } },
      "Open": { "ActionPattern": { "duration": -1, "timeFrame": "ET_Simulation", "sequenceActions": [
        { "time": 1, "action": "a", "targetAcquisition": "ContextEntry", "optionalContextEntryKey": "FRIEND" },
        { "time": 1, "action": "b", "optionalCondition": "No" },
        { "time": 3, "action": "c" }] } },
      "Bolt": { "ActionPattern": { "sequenceActions": [
        { "action": "a", "targetAcquisition": "RandomMonster" },
        { "action": "b", "targetAcquisition": "RandomMonster" }] } })");
    // A global outlives the fixture, so lines left by an earlier test would turn up in this one.
    done.clear();
  }

  ActionActivator start(const char* pattern) {
    ActionActivator activator(*heroActor, 3, targeted, E_ActionActivationPhase::AbilityActivated,
                              *bed->content.find<ActionPattern>(pattern), {});
    activator.activate();
    return activator;
  }
  // The :: below is needed because the fixture's own makePeg would hide the free function.
  void makeActiveMonster(int index) {
    engine::SceneObject& imp = bed->engine->instantiate(*bed->content.find<engine::Template>("imp"),
                                                        {}, engine::noRotation);
    imp.setName("imp " + std::to_string(index));
    ::makePeg(imp, 10 + index, *bed->content.find<PegDefinition>("Monster"));
  }
  std::vector<std::string> take() { return std::exchange(done, {}); }

  // Shared by the activations of one test, so that a later Bolt knows whom the earlier ones went
  // for.
  TargetedMonsters targeted;
};

}  // namespace

TEST_F(Patterns, DoWhatIsDueByTheirClock) {
  open();
  ActionActivator three = start("Three");
  EXPECT_THAT(take(), IsEmpty()) << "no moment has passed";
  // An action due exactly where the clock stands waits for the next step: at 0.5 only a has run,
  // and b comes with the step to 0.75. The 9 belongs to the other clock, which Three doesn't
  // follow.
  three.process(0.5f, 9);
  EXPECT_THAT(take(), ElementsAre("a hero"));
  three.process(0.25f, 0);
  EXPECT_THAT(take(), ElementsAre("b hero"));
  three.process(0.25f, 0);
  EXPECT_THAT(take(), IsEmpty());
  ASSERT_TRUE(three.isComplete());
  three.complete();
  EXPECT_THAT(take(), ElementsAre("c hero"));

  heroActor->setBoardActorContextEntry("FRIEND", &makePeg("Peg"));
  ActionActivator open = start("Open");
  // Open goes by the second number. At 2 the actions due at 1 have their turn and c, due at 3,
  // does not, though the first number is 9.
  open.process(9, 2);
  EXPECT_THAT(take(), ElementsAre("a Peg")) << "the condition of b doesn't hold";
  open.process(0, 100);
  EXPECT_THAT(take(), ElementsAre("c hero"));
  EXPECT_FALSE(open.isComplete());
}

TEST_F(Patterns, ShareWhatTheyLeaveBehind) {
  open();
  ActionActivator three = start("Three");
  // No time has passed, yet ending without an interruption runs what is still due later, in order
  // and on one context.
  three.deactivate(false);
  EXPECT_THAT(take(), ElementsAre("a hero", "b hero after 1", "c hero after 2"));
}

TEST_F(Patterns, StopWhereOneOfTheirOwnActionsInterruptsThem) {
  open();
  ActionActivator three = start("Three");
  afterwards = [&] { three.deactivate(true); };
  // At 0.9 b is due as well, but a has interrupted the pattern by then, so neither b nor c may
  // follow.
  three.process(0.9f, 0);
  EXPECT_THAT(take(), ElementsAre("a hero"));
  EXPECT_TRUE(three.wasInterrupted());
}

TEST_F(Patterns, GoForAnotherMonsterEachTime) {
  open();
  start("Bolt").deactivate(false);
  EXPECT_THAT(take(), ElementsAre("a", "b after 1")) << "there is none";
  for (int i = 0; i < 3; ++i) makeActiveMonster(i);
  std::set<std::string> hit;
  for (int i = 0; i < 3; ++i) {
    start("Bolt").deactivate(false);
    ASSERT_EQ(done.size(), 2);
    // With "a imp 1" first, the second line has to be "b imp 1 after 1".
    EXPECT_EQ(done[1], "b" + done[0].substr(1) + " after 1") << "both at one";
    hit.insert(take()[0]);
  }
  EXPECT_EQ(hit.size(), 3);
  start("Bolt").deactivate(false);
  EXPECT_THAT(take(), testing::SizeIs(2)) << "again";
}
