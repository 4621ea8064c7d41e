#include "TestBed.h"

using namespace engine;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> diary;

// Writes down each of its hooks, and does as it is told in one of them.
class Witness : public Component {
 public:
  static void describe(Describe<Witness>& type) {
    type.base<Component>()
        .field("name", &Witness::_name)
        .field("friend", &Witness::_friend)
        .method("greet", &Witness::greet);
  }
  void greet(std::string whom) { diary.push_back(_name + " greets " + whom); }

  std::string _name = "witness";
  Ref<Witness> _friend;
  std::function<void(const std::string& hook)> inHook;

 protected:
  void onCreated() override { note("created"); }
  void onEnabled() override { note("enabled"); }
  void onStart() override { note("started"); }
  void onDisabled() override { note("disabled"); }
  void onDestroyed() override { note("destroyed"); }

  void note(const std::string& hook) {
    diary.push_back(_name + " " + hook);
    if (inHook) inHook(hook);
  }
};
const Registered<Witness> registered{"Witness"};

class Runner : public Witness {
 public:
  static void describe(Describe<Runner>& type) { type.base<Witness>(); }

 protected:
  void onFrame(float) override { note("frame"); }
};
const Registered<Runner> registered{"Runner"};

class ObjectLife : public testing::Test {
 protected:
  ObjectLife() { diary.clear(); }
  ContentFolder folder;
};

std::vector<std::string> takeDiary() { return std::exchange(diary, {}); }

}  // namespace

TEST_F(ObjectLife, WiresASceneBeforeItsFirstHookAndStartsItLater) {
  folder.add("scenes/one.json", R"({ "objects": [
    { "name": "A", "components": [ { "Witness": { "name": "a", "friend": "/B/C" } } ],
      "children": [ { "name": "Hidden", "active": false,
                      "components": [ { "Witness": { "name": "hidden" } } ] } ] },
    { "name": "B", "children": [
      { "name": "C", "components": [ { "Runner": { "name": "c", "friend": "../C" } } ] } ] }
  ] })");
  TestBed bed(folder.path());
  bed.open("one");
  EXPECT_THAT(takeDiary(), ElementsAre("a created", "a enabled", "c created", "c enabled",
                                       "a started", "c started", "c frame"));

  SceneObject& a = *bed.engine->findRoot("A");
  EXPECT_EQ(a.get<Witness>()->_friend->_name, "c");
  a.findChild("Hidden")->setActive(true);
  EXPECT_THAT(takeDiary(), ElementsAre("hidden created", "hidden enabled"));
  a.setActive(false);
  EXPECT_THAT(takeDiary(), ElementsAre("a disabled", "hidden disabled"));
  bed.frames();
  EXPECT_THAT(takeDiary(), ElementsAre("c frame"));
}

TEST_F(ObjectLife, ADyingObjectIsPassedOverAtOnceAndGoesAtTheEndOfTheFrame) {
  TestBed bed(folder.path());
  SceneObject& parent = SceneObject::make("Parent");
  SceneObject& child = SceneObject::make("Child", &parent);
  Witness& witness = child.add<Witness>();
  bed.frames();
  takeDiary();

  const Ref<Witness> ref = &witness;
  bool wasReadable = false;
  witness.inHook = [&](const std::string&) { wasReadable = ref.get() == &witness; };
  child.destroy();
  EXPECT_EQ(parent.findChild("Child"), nullptr);
  EXPECT_EQ(parent.getInChildren<Witness>(), nullptr);
  EXPECT_THAT(parent.children(), IsEmpty());
  EXPECT_EQ(child.parent(), &parent);
  EXPECT_TRUE(ref);
  bed.frames();
  EXPECT_THAT(takeDiary(), ElementsAre("witness disabled", "witness destroyed"));
  EXPECT_TRUE(wasReadable);
  EXPECT_FALSE(ref);
}

TEST_F(ObjectLife, DestroyingAtOnceIsSafeInsideEveryHook) {
  for (const std::string hook : {"created", "enabled", "started", "frame", "disabled"}) {
    TestBed bed(folder.path());
    SceneObject& object = SceneObject::make("Object");
    object.setActive(false);
    Runner& runner = object.add<Runner>();
    object.add<Witness>()._name = "neighbour";
    runner.inHook = [&](const std::string& now) {
      if (now == hook) object.destroyNow();
    };
    takeDiary();
    object.setActive(true);
    if (hook == "disabled") object.setActive(false);
    bed.frames(2);
    EXPECT_THAT(bed.engine->roots(), IsEmpty()) << hook;
    EXPECT_EQ(std::count(diary.begin(), diary.end(), "witness destroyed"), 1) << hook;
    EXPECT_NE(diary.back(), "witness frame") << hook;
  }
}

TEST_F(ObjectLife, NothingBeginsUnderWhatIsBeingDestroyed) {
  TestBed bed(folder.path());
  for (const char* when : {"disabled", "destroyed"}) {
    SceneObject& parent = SceneObject::make("Parent");
    SceneObject& friendly = SceneObject::make("Friend");
    Witness& witness = parent.add<Witness>();
    witness.inHook = [&](const std::string& hook) {
      if (hook != when) return;
      SceneObject::make("Late", &parent).add<Runner>()._name = "late";
      parent.add<Runner>()._name = "late";
      friendly.setParent(&parent);
    };
    bed.frames();
    takeDiary();
    parent.destroy();
    bed.frames(3);
    EXPECT_THAT(takeDiary(), ElementsAre("witness disabled", "witness destroyed")) << when;
    EXPECT_TRUE(bed.engine->findRoot("Friend")) << when;
    friendly.destroyNow();
  }
}

TEST_F(ObjectLife, AComponentDestroyedInItsOwnCreationIsNeverEnabled) {
  TestBed bed(folder.path());
  SceneObject& object = SceneObject::make("Object");
  object.setActive(false);
  Witness& witness = object.add<Witness>();
  witness.inHook = [&](const std::string& hook) {
    if (hook == "created") witness.destroyNow();
  };
  object.setActive(true);
  bed.frames(2);
  EXPECT_THAT(takeDiary(), ElementsAre("witness created", "witness destroyed"));
  EXPECT_THAT(object.components(), IsEmpty());
}

TEST_F(ObjectLife, AnErrorInAHookIsLoggedAndTheOthersGoOn) {
  TestBed bed(folder.path());
  SceneObject& object = SceneObject::make("Bow");
  object.add<Runner>().inHook = [](const std::string& hook) {
    if (hook == "frame") throw std::runtime_error("torn string");
  };
  object.add<Runner>()._name = "second";
  bed.frames();
  EXPECT_EQ(diary.back(), "second frame");
  EXPECT_THAT(bed.messages, ElementsAre("Runner on \"Bow\": torn string"));
}

TEST_F(ObjectLife, OnlySurvivorsOutliveASceneAndWhatIsPutUnderThem) {
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Old" }, { "name": "Hero" } ] })");
  folder.add("scenes/two.json", R"({ "objects": [ { "name": "New" } ] })");
  folder.add("scenes/also.json", R"({ "objects": [ { "name": "More" } ] })");
  folder.add("scenes/broken.json", R"({ "objects": [ { "nmae": "Typo" } ] })");
  TestBed bed(folder.path());
  bed.open("one");
  SceneObject& keeper = SceneObject::make("Keeper");
  keeper.keepAcrossScenes();
  bed.engine->findRoot("Hero")->setParent(&keeper);

  const SceneLoadRef two = bed.engine->load("two");
  const SceneLoadRef also = bed.engine->loadAlso("also");
  const SceneLoadRef broken = bed.engine->loadAlso("broken");
  const SceneLoadRef missing = bed.engine->load("missing");
  EXPECT_FALSE(two->isDone());
  bed.frames(8);
  EXPECT_TRUE(two->isDone() && also->isDone() && broken->hasFailed() && missing->hasFailed());
  EXPECT_THAT(bed.messages, ElementsAre(testing::HasSubstr("scenes/broken.json:1"),
                                        testing::HasSubstr("missing")));

  std::vector<std::string> names;
  for (SceneObject* root : bed.engine->roots()) names.push_back(root->name());
  EXPECT_THAT(names, ElementsAre("Keeper", "New", "More"));
  EXPECT_NE(keeper.findPath("Hero"), nullptr);
  EXPECT_EQ(bed.engine->findRoot("More"), nullptr);  // not in the active scene
}

namespace {

class Worker : public Component {
 public:
  Routine outer() {
    diary.push_back("outer begins");
    co_await inner();
    diary.push_back("outer goes on");
    co_await seconds(0.03f);
    diary.push_back("outer ends");
  }
  Routine inner() {
    diary.push_back("inner begins");
    co_await nextFrame();
    co_await until([this] { return isReady; });
    diary.push_back("inner ends");
  }
  Routine failing() {
    co_await failingPart();
    diary.push_back("never");
  }
  Routine failingPart() {
    co_await nextFrame();
    throw std::runtime_error("lost thread");
  }
  Routine vanishing() {
    co_await endOfFrame();
    object().destroyNow();
    diary.push_back("last words");
    co_await nextFrame();
    diary.push_back("never");
  }
  void ring() { diary.push_back("ring"); }
  bool isReady = false;
};

}  // namespace

TEST_F(ObjectLife, RoutinesRunToTheirFirstWaitAndThenOnceAFrame) {
  TestBed bed(folder.path());
  Worker& worker = SceneObject::make("Worker").add<Worker>();
  worker.start(worker.outer());
  EXPECT_THAT(takeDiary(), ElementsAre("outer begins", "inner begins"));
  bed.frames(3);
  EXPECT_THAT(takeDiary(), IsEmpty());
  worker.isReady = true;
  bed.frames();
  EXPECT_THAT(takeDiary(), ElementsAre("inner ends", "outer goes on"));
  bed.frames();
  EXPECT_THAT(takeDiary(), IsEmpty());
  bed.frames();
  EXPECT_THAT(takeDiary(), ElementsAre("outer ends"));
}

TEST_F(ObjectLife, RoutinesAndDelayedCallsEndWithTheirObject) {
  TestBed bed(folder.path());
  SceneObject& object = SceneObject::make("Worker");
  Worker& worker = object.add<Worker>();
  worker.callLater(0.03f, Delegate<>::to<&Worker::ring>(&worker));
  worker.stop(worker.callLater(0.01f, Delegate<>::to<&Worker::ring>(&worker)));
  bed.frames(2);
  EXPECT_THAT(takeDiary(), ElementsAre("ring"));

  worker.callLater(0.01f, Delegate<>::to<&Worker::ring>(&worker));
  object.setActive(false);
  bed.frames(2);
  object.setActive(true);
  bed.frames(2);
  EXPECT_THAT(takeDiary(), IsEmpty());

  worker.start(worker.failing());
  worker.start(worker.vanishing());
  bed.frames(3);
  EXPECT_THAT(takeDiary(), ElementsAre("last words"));
  EXPECT_THAT(bed.messages, ElementsAre("Worker on \"Worker\": lost thread"));
}
