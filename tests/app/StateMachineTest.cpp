#include <gmock/gmock.h>

#include "app/StateMachine.h"
#include "app/events/ApplicationEvent.h"
#include "engine/system/Log.h"

using namespace N_application;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> diary;

// Writes down its hooks, and does as it is told in one of them.
template <int Number>
class Witness : public State {
 public:
  std::function<void(StateMachine&)> inStart, inEvent;
  bool handlesEvents = false;

 protected:
  void note(const std::string& what) { diary.push_back(std::to_string(Number) + " " + what); }
  void onEnter(const EventArgs& args) override {
    note("enter" + (args.isEmpty() ? "" : " " + args.get<std::string>()));
  }
  void start() override {
    note("start");
    if (inStart) inStart(stateMachine());
  }
  void update() override { note("update"); }
  bool onEvent(const StateMachineEvent& event, const EventArgs&) override {
    note(event.friendlyName());
    if (inEvent) inEvent(stateMachine());
    return handlesEvents;
  }
  void onExit() override { note("exit"); }
};

class Derived : public Witness<4> {};

// 0 ─┬─ 1 ─┬─ 11
//    │     └─ 12
//    ├─ 2 ─── 21
//    └─ Derived, a kind of 4
class StateTree : public testing::Test {
 protected:
  StateTree() { diary.clear(); }
  static std::vector<std::string> take() { return std::exchange(diary, {}); }

  StateMachine machine;
  Witness<0>& root = machine.setRoot<Witness<0>>();
  Witness<1>& one = root.addChild<Witness<1>>();
  Witness<11>& eleven = one.addChild<Witness<11>>();
  Witness<12>& twelve = one.addChild<Witness<12>>();
  Witness<2>& two = root.addChild<Witness<2>>();
  Witness<21>& twentyOne = two.addChild<Witness<21>>();
  Derived& derived = root.addChild<Derived>();
};

const N_game::ApplicationEvent restart(N_game::E_ApplicationEvent::EAE_Restart);

}  // namespace

TEST_F(StateTree, LeavesAndEntersOnlyWhatIsNotShared) {
  machine.goToState<Witness<11>>(std::string("with care"));
  EXPECT_THAT(take(), ElementsAre("0 enter with care", "1 enter with care", "11 enter with care"));
  machine.update();
  EXPECT_THAT(take(),
              ElementsAre("0 start", "0 update", "1 start", "1 update", "11 start", "11 update"));
  machine.goToState<Witness<11>>();
  EXPECT_THAT(take(), IsEmpty());
  machine.goToState(typeid(Witness<21>));
  EXPECT_THAT(take(), ElementsAre("11 exit", "1 exit", "2 enter", "21 enter"));
  machine.goToState<Witness<2>>();
  EXPECT_THAT(take(), ElementsAre("21 exit"));
  machine.update();
  EXPECT_THAT(take(), ElementsAre("0 update", "2 start", "2 update"));
}

TEST_F(StateTree, AStartMayMoveOnWithinTheSameUpdate) {
  machine.goToState<Witness<1>>();
  one.inStart = [](StateMachine& m) { m.goToState<Witness<11>>(); };
  take();
  machine.update();
  EXPECT_THAT(take(), ElementsAre("0 start", "0 update", "1 start", "11 enter", "1 update",
                                  "11 start", "11 update"));

  // A sibling gets one update before its start.
  machine.goToState<Witness<12>>();
  twelve.inStart = [](StateMachine& m) { m.goToState<Witness<11>>(); };
  take();
  machine.update();
  EXPECT_THAT(take(),
              ElementsAre("0 update", "1 update", "12 start", "12 exit", "11 enter", "11 update"));
  machine.update();
  EXPECT_THAT(take(), ElementsAre("0 update", "1 update", "11 start", "11 update"));

  // Nothing may be left where the walk stands.
  machine.goToState<Witness<12>>();
  twelve.inStart = [](StateMachine& m) { m.goToState<Witness<0>>(); };
  machine.update();
  machine.goToState<Witness<21>>();
  two.inStart = [](StateMachine& m) { m.stop(); };
  take();
  machine.update();
  EXPECT_THAT(take(), ElementsAre("0 update", "2 start"));
  machine.goToState<Witness<1>>();
  machine.fireEvent(restart);
  EXPECT_THAT(take(), IsEmpty());
}

TEST_F(StateTree, OffersEventsFromTheDeepestUpUntilOneDealsWithIt) {
  machine.fireEvent(restart);
  machine.goToState<Witness<21>>();
  two.handlesEvents = true;
  take();
  machine.fireEvent(restart);
  EXPECT_THAT(take(), ElementsAre("21 EAE_Restart", "2 EAE_Restart"));

  // Moved on and not dealt with: the walk goes on upwards in the changed chain.
  twentyOne.inEvent = [](StateMachine& m) { m.goToState<Witness<11>>(); };
  machine.fireEvent(restart);
  EXPECT_THAT(take(), ElementsAre("21 EAE_Restart", "21 exit", "2 exit", "1 enter", "11 enter",
                                  "1 EAE_Restart", "0 EAE_Restart"));
}

TEST_F(StateTree, GoesOnlyToTheClassItselfButKnowsItsKind) {
  machine.goToState<Derived>();
  EXPECT_TRUE(machine.isStateTypeActive<Witness<4>>());
  EXPECT_FALSE(machine.isStateTypeActive<Witness<1>>());
  take();
  engine::log().setPrinting(false);
  machine.goToState<Witness<4>>();
  engine::log().setPrinting(true);
  EXPECT_THAT(take(), IsEmpty());
  EXPECT_TRUE(machine.isStateTypeActive<Derived>());
}
