#include "TestBed.h"
#include "engine/animation/AnimatedPanel.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/animation/Animator.h"

using namespace engine;
using testing::ElementsAre;
using testing::FloatNear;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> told;

// Hears the events of clips, and does as it is told in them.
class Prompter : public Component {
 public:
  static void describe(Describe<Prompter>& type) {
    type.base<Component>()
        .field("light", &Prompter::light)
        .field("frame", &Prompter::frame)
        .field("isLit", &Prompter::isLit)
        .method("tell", &Prompter::tell);
  }
  void tell(const std::string& what) {
    told.push_back(what);
    if (inEvent) inEvent(what);
  }
  Color light;
  int frame = 0;
  bool isLit = false;
  std::function<void(const std::string&)> inEvent;

 protected:
  void onEnabled() override { told.push_back("on"); }
  void onDisabled() override { told.push_back("off"); }
};
const Registered<Prompter> registered{"Prompter"};

class Animation : public testing::Test {
 protected:
  // A template with a player of those clips, or an animator of those states; both hear a prompter.
  void makePuppet(const std::string& clips, const std::string& component) {
    folder.add("definitions/clips.json", "{" + clips + "}");
    folder.add("templates/puppet.json", R"({ "name": "Puppet", "position": [10, 0],
      "components": [ { "Prompter": {} }, )" +
                                            component + R"( ],
      "children": [ { "name": "Arm", "scale": [-1, 1, 1], "components": [ { "Prompter": {} } ] } ] })");
    bed.emplace(folder.path());
    bed->clock.step = 0.25f;
    puppet = &bed->engine->instantiate(*bed->content.find<Template>("puppet"));
    told.clear();
  }
  std::vector<std::string> framesTell(int count) {
    told.clear();
    bed->frames(count);
    return std::exchange(told, {});
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  Ref<SceneObject> puppet;
};

constexpr auto twoClips = R"(
  "wave": { "AnimationClip": { "length": 1, "tracks": [
    { "property": "position.y", "keys": [[0, 0], [1, 8]] } ] } },
  "idle": { "AnimationClip": { "length": 1, "loops": true, "tracks": [
    { "path": "Arm", "property": "angle", "keys": [[0, 0], [1, 90]] } ] } })";

}  // namespace

TEST_F(Animation, AnEventIsCalledOnceAPassHoweverLongTheFrame) {
  struct Case {
    bool loops;
    float step;
    int frames;
    std::vector<std::string> told;
  };
  // The first frame shows the clip's start.
  const Case cases[] = {
      {false, 0.3f, 9, {"start", "middle", "end", "also end"}},
      {false, 60, 4, {"start", "middle", "end", "also end"}},
      {false, 0.5f, 3, {"start", "middle", "end", "also end"}},
      {true, 0.125f, 9, {"start", "middle", "end", "also end", "start"}},
      {true, 1.6f, 2, {"start", "middle", "end", "also end", "start", "middle"}},
  };
  for (const Case& the : cases) {
    makePuppet(R"("act": { "AnimationClip": { "length": 1, "loops": )" +
                   std::string(the.loops ? "true" : "false") + R"(, "events": [
        { "at": 0, "do": "Prompter.tell", "with": "start" },
        { "at": 0.5, "do": "Prompter.tell", "with": "middle", "to": "Arm" },
        { "do": "Prompter.tell", "with": "end" }, { "do": "Prompter.tell", "with": "also end" }
      ] } })",
               R"({ "AnimationPlayer": { "clips": ["act"], "playsOnStart": true } })");
    puppet->get<Prompter>()->setEnabled(false);
    bed->clock.step = the.step;
    EXPECT_EQ(framesTell(the.frames), the.told) << the.loops << the.step;
    bed.reset();
  }
}

// What all components can do is done to the one that is named.
TEST_F(Animation, ALoopBegunBehindItsLastEventHasItAgainInTheNextPass) {
  makePuppet(R"(
    "hum": { "AnimationClip": { "length": 1, "loops": true, "events": [
      { "at": 0.25, "do": "Prompter.tell", "with": "hum" } ] } },
    "singer": { "AnimatorDefinition": { "states": [{ "name": "hums", "clip": "hum" }] } })",
             R"({ "Animator": { "definition": "singer" } })");
  puppet->get<Animator>()->play("hums", 0.5f);
  EXPECT_THAT(framesTell(9), testing::ElementsAre("hum", "hum"));
}

TEST_F(Animation, AnEventCallsTheComponentThatItNames) {
  makePuppet(R"("act": { "AnimationClip": { "length": 1, "events": [
                 { "at": 0, "do": "AnimationPlayer.setEnabled", "with": false }] } })",
             R"({ "AnimationPlayer": { "clips": ["act"], "playsOnStart": true } })");
  bed->frames(2);
  EXPECT_FALSE(puppet->get<AnimationPlayer>()->isEnabled());
  EXPECT_TRUE(puppet->get<Prompter>()->isEnabled());
}

TEST_F(Animation, APlayedClipHoldsItsEndAndAnEndedOneStartsAnew) {
  makePuppet(twoClips, R"({ "AnimationPlayer": { "clips": ["wave", "idle"] } })");
  AnimationPlayer& player = *puppet->get<AnimationPlayer>();
  ClipState& wave = *player.state("wave");

  EXPECT_TRUE(player.play("wave"));
  bed->frames(3);
  EXPECT_FLOAT_EQ(puppet->position().y, 4);
  player.play("wave");  // goes on
  bed->frames(1);
  EXPECT_FLOAT_EQ(puppet->position().y, 6);
  bed->frames(3);
  EXPECT_FALSE(player.isPlaying());
  EXPECT_FLOAT_EQ(wave.normalizedTime(), 1);
  EXPECT_FLOAT_EQ(puppet->position().y, 8);

  player.play("wave");
  bed->frames(2);
  EXPECT_FLOAT_EQ(puppet->position().y, 2);
  player.play("idle");
  EXPECT_FALSE(wave.isEnabled);
  bed->frames(11);
  EXPECT_FLOAT_EQ(puppet->position().y, 2);  // what no clip moves stays
  EXPECT_FLOAT_EQ(player.state("idle")->normalizedTime(), 2.5f);
  EXPECT_FLOAT_EQ(puppet->findChild("Arm")->angle(), 45);

  player.stop();
  wave.isEnabled = true;
  wave.setNormalizedTime(0.75f);
  player.sample();
  wave.isEnabled = false;
  EXPECT_FLOAT_EQ(puppet->position().y, 6);
  EXPECT_FALSE(player.play("wade"));
  EXPECT_THAT(bed->messages, ElementsAre(HasSubstr("wade")));
}

TEST_F(Animation, AddingClipsGoOnFromWhereTheGameMovesTheObject) {
  makePuppet(R"("lift": { "AnimationClip": { "length": 1, "loops": true, "tracks": [
      { "property": "position.x", "adds": true, "keys": [[0, 0], [1, 4]] },
      { "path": "Arm", "property": "scale", "adds": true, "keys": [[0, 0], [1, 1]] } ] } })",
             R"({ "AnimationPlayer": { "clips": ["lift"], "playsOnStart": true } },
                { "AnimationPlayer": { "clips": ["lift"], "playsOnStart": true } })");
  puppet->setPosition({20, 0, 0});
  bed->frames(403);  // two players at 0.5, long after
  EXPECT_FLOAT_EQ(puppet->position().x, 20 + 2 + 2);
  EXPECT_THAT(puppet->findChild("Arm")->scale().x, FloatNear(-1 * 1.5f * 1.5f, 0.001f));
  puppet->setPosition(puppet->position() + Vec3(5, 0, 0));
  bed->frames(2);
  EXPECT_FLOAT_EQ(puppet->position().x, 25);
}

TEST_F(Animation, WhatTwoAddToIsAsBeforeAfterwardsEvenIfOneWasBlending) {
  makePuppet(
      R"(
    "still": { "AnimationClip": { "length": 1, "loops": true, "tracks": [{ "property": "scale", "adds": true, "keys": [[0, 0]] }] } },
    "swell": { "AnimationClip": { "length": 1, "loops": true, "tracks": [{ "property": "scale", "adds": true, "keys": [[0, 0.5]] }] } },
    "jump": { "AnimationClip": { "length": 3, "tracks": [{ "property": "scale", "adds": true, "keys": [[0, 0], [1.5, -0.4], [3, 0]] }] } },
    "singer": { "AnimatorDefinition": { "states": [{ "name": "still", "clip": "still" }, { "name": "swell", "clip": "swell" }] } })",
      R"({ "Animator": { "definition": "singer" } }, { "AnimationPlayer": { "clips": ["jump"] } })");
  bed->frames(1);
  puppet->get<AnimationPlayer>()->play("jump");
  puppet->get<Animator>()->play("swell", 1);
  bed->frames(6);
  puppet->get<Animator>()->play("still", 1);
  bed->frames(12);
  EXPECT_THAT(puppet->scale().x, FloatNear(1, 0.001f));
}

TEST_F(Animation, ClipsMoveFieldsAndSwitchesThroughTheirHooks) {
  makePuppet(R"("lights": { "AnimationClip": { "length": 1, "tracks": [
      { "property": "Prompter.enabled", "keys": [[0, 1], [0.25, 0], [0.75, 1]] },
      { "property": "Prompter.light.a", "keys": [[0, 0], [1, 1]] },
      { "property": "Prompter.frame", "keys": [[0, 0], [1, 8]] },
      { "property": "Prompter.isLit", "keys": [[0, 0], [0.5, 1]] },
      { "path": "Arm", "property": "active", "keys": [[0, 1], [0.5, 0]] } ] } })",
             R"({ "AnimationPlayer": { "clips": ["lights"], "playsOnStart": true } })");
  const Prompter& prompter = *puppet->get<Prompter>();
  EXPECT_THAT(framesTell(2), ElementsAre("off"));
  EXPECT_FALSE(prompter.isEnabled());
  EXPECT_FALSE(prompter.isLit);
  EXPECT_FLOAT_EQ(prompter.light.a, 0.25f);
  EXPECT_EQ(prompter.frame, 2);
  EXPECT_THAT(framesTell(1), ElementsAre("off"));  // the arm
  EXPECT_TRUE(prompter.isLit);
  EXPECT_THAT(framesTell(4), ElementsAre("on"));
  EXPECT_FALSE(puppet->findChild("Arm")->isActive());
}

TEST_F(Animation, AnEventMayEndTheObjectThatPlays) {
  struct Case {
    std::function<void(SceneObject&)> deed;
    std::vector<std::string> told;
  };
  const Case cases[] = {
      {[](SceneObject& object) { object.destroyNow(); }, {"one", "off", "off"}},
      {[](SceneObject& object) { object.get<AnimationPlayer>()->destroyNow(); }, {"one"}},
      {[](SceneObject& object) { object.get<AnimationPlayer>()->stop(); }, {"one", "same"}},
      {[](SceneObject& object) { object.setActive(false); }, {"one", "off", "off", "same", "two"}},
  };
  for (const Case& the : cases) {
    makePuppet(R"("act": { "AnimationClip": { "length": 1,
        "tracks": [ { "property": "angle", "keys": [[0, 0]] } ], "events": [
        { "at": 0.5, "do": "Prompter.tell", "with": "one" },
        { "at": 0.5, "do": "Prompter.tell", "with": "same" },
        { "at": 0.6, "do": "Prompter.tell", "with": "two" } ] } })",
               R"({ "AnimationPlayer": { "clips": ["act"], "playsOnStart": true } })");
    puppet->get<Prompter>()->inEvent = [&](const std::string& what) {
      if (what == "one") the.deed(*puppet);
    };
    bed->clock.step = 0.7f;
    EXPECT_EQ(framesTell(4), the.told);
    EXPECT_THAT(bed->messages, IsEmpty());
    bed.reset();
  }
}

namespace {

constexpr auto actor = R"("actor": { "AnimatorDefinition": {
    "states": [
      { "name": "idle", "clip": "idle", "next": [
        { "to": "wave", "on": "Wave", "when": { "Awake": true, "Mood": ">0.5" } } ] },
      { "name": "wave", "clip": "wave", "next": [ { "to": "idle", "atEnd": true } ] },
      { "name": "led", "clip": "wave", "time": "Progress" },
      { "name": "soft", "clip": "wave", "blend": 0.5 } ],
    "any": [ { "to": "wave", "on": "Again" } ] } })";

}  // namespace

TEST_F(Animation, AnAnimatorFollowsTriggersEvenWhenItStandsStill) {
  makePuppet(twoClips + std::string(",") + actor, R"({ "Animator": { "definition": "actor" } })");
  Animator& animator = *puppet->get<Animator>();
  animator.setSpeed(0);
  animator.setTrigger("Wave");
  animator.setBool("Awake", true);
  bed->frames();
  EXPECT_EQ(animator.state(), "idle");
  animator.setNumber("Mood", 0.6f);  // the trigger has waited
  bed->frames();
  EXPECT_EQ(animator.state(), "wave");
  bed->frames(9);
  EXPECT_FLOAT_EQ(animator.normalizedTime(), 0);

  animator.setSpeed(1);
  bed->frames(2);
  animator.play("wave");  // goes on
  bed->frames(1);
  EXPECT_FLOAT_EQ(puppet->position().y, 6);
  animator.setTrigger("Again");  // from any state, itself too
  bed->frames(2);
  EXPECT_FLOAT_EQ(puppet->position().y, 2);
  bed->frames(4);
  EXPECT_EQ(animator.state(), "idle");

  animator.setTrigger("Wave");
  animator.resetTrigger("Wave");
  bed->frames(2);
  EXPECT_EQ(animator.state(), "idle");

  animator.play("led");
  animator.setSpeed(0);
  animator.setNumber("Progress", 0.75f);
  bed->frames(1);
  EXPECT_FLOAT_EQ(puppet->position().y, 6);
  animator.setNumber("Progress", 0.25f);
  bed->frames(1);
  EXPECT_FLOAT_EQ(puppet->position().y, 2);

  puppet->setPosition({0, 10, 0});
  animator.setSpeed(1);
  animator.play("soft");
  for (const float y : {10.0f, (10 + 2) / 2.0f, 4.0f}) {
    bed->frames(1);
    EXPECT_FLOAT_EQ(puppet->position().y, y);
  }
}

TEST_F(Animation, AnAnimatorAtRestHoldsWhatOthersMoveUntilSomethingStirsIt) {
  makePuppet(twoClips + std::string(R"(, "sleeper": { "AnimatorDefinition": { "states": [
      { "name": "wave", "clip": "wave", "next": [{ "to": "idle", "when": { "Awake": true } }] },
      { "name": "idle", "clip": "idle" } ] } })"),
             R"({ "Animator": { "definition": "sleeper" } })");
  bed->frames(9);
  puppet->setPosition({3, 1, 0});
  bed->frames(1);
  EXPECT_EQ(puppet->position(), Vec3(3, 8, 0));
  bed->frames(9);
  puppet->get<Animator>()->setBool("Awake", true);
  bed->frames(1);
  EXPECT_EQ(puppet->get<Animator>()->state(), "idle");
}

TEST_F(Animation, AnObjectActivatedAgainHasItsAnimatorInTheFirstState) {
  makePuppet(twoClips + std::string(",") + actor, R"({ "Animator": { "definition": "actor" } })");
  Animator& animator = *puppet->get<Animator>();
  animator.play("wave", 0.5f);
  animator.setBool("Awake", true);
  animator.setEnabled(false);
  animator.setEnabled(true);
  bed->frames(1);
  EXPECT_EQ(animator.state(), "wave");
  EXPECT_FLOAT_EQ(puppet->position().y, 4);

  puppet->setActive(false);
  puppet->setActive(true);
  EXPECT_EQ(animator.state(), "idle");
  EXPECT_TRUE(animator.getBool("Awake"));

  puppet->setActive(false);
  animator.play("wave");  // what is asked for meanwhile counts
  puppet->setActive(true);
  EXPECT_EQ(animator.state(), "wave");
}

TEST_F(Animation, MistakesInContentAreFoundWhenItIsRead) {
  const auto clip = [](const std::string& track) {
    return R"("AnimationClip": { "length": 1, "tracks": [ {)" + track + "} ] }";
  };
  const std::pair<std::string, std::string> cases[] = {
      {clip(R"("property": "position", "keys": [[0, 0]])"), "nothing that moves"},
      {clip(R"("property": "Prompter.lihgt.a", "keys": [[0, 0]])"), "no field \"lihgt\""},
      {clip(R"("property": "Prompter.light", "keys": [[0, 0]])"), "expected a part"},
      {clip(R"("property": "angle", "keys": [[0, 0], [2, 1]])"), "after the clip's end"},
      {clip(R"("property": "angle", "keys": [[0, 0], [1, 1, "bouncy"]])"), "bounce"},
      {R"("AnimatorDefinition": { "states": [ { "name": "a", "next": [ { "to": "b", "on": "x" } ] } ] })",
       "no state \"b\""},
  };
  for (const auto& [asset, mistake] : cases) {
    folder.add("definitions/clips.json", R"({ "c": { )" + asset + "} }");
    try {
      Content(folder.path()).load();
      ADD_FAILURE() << asset;
    } catch (const ContentError& error) {
      EXPECT_THAT(error.what(), HasSubstr(mistake));
    }
  }

  folder.add("definitions/clips.json", R"({ "c": { "AnimationClip": { "tracks": [
    { "path": "Leg", "property": "angle", "keys": [[0, 0]] } ] } } })");
  folder.add("scenes/one.json", R"({ "objects": [ { "name": "Puppet", "components": [
    { "AnimationPlayer": { "clips": ["c"] } } ] } ] })");
  bed.emplace(folder.path());
  bed->engine->load("one");
  bed->frames(3);
  EXPECT_THAT(bed->messages, ElementsAre(HasSubstr("there is no \"Leg\"")));
}

namespace {

class TestPanel final : public AnimatedPanel {
 public:
  static void describe(Describe<TestPanel>& type) { type.base<AnimatedPanel>(); }
  void enterCompleted() override { told.push_back("entered"); }
  void exitCompleted() override { told.push_back("left"); }
};
const Registered<TestPanel> registered{"TestPanel"};

}  // namespace

TEST_F(Animation, TheGamesPanelsEnterAndExitByTheirDefaultClips) {
  std::filesystem::create_directories(folder.path() / "definitions");
  std::filesystem::copy(CONTENT_FOLDER "/definitions/animation.json",
                        folder.path() / "definitions/animation.json");
  folder.add("templates/panel.json", R"({ "name": "Panel", "position": [3, 5], "components": [
    { "TestPanel": {} }, { "Animator": { "definition": "panel" } } ] })");
  bed.emplace(folder.path());
  SceneObject& panel = bed->engine->instantiate(*bed->content.find<Template>("panel"));
  told.clear();
  bed->frames(2);
  EXPECT_GT(panel.position().y, 100);
  panel.get<Animator>()->play("enter");
  EXPECT_THAT(framesTell(60), ElementsAre("entered"));
  EXPECT_FLOAT_EQ(panel.position().y, 5);
  panel.get<Animator>()->play("exit");
  EXPECT_THAT(framesTell(60), ElementsAre("left"));
  EXPECT_GT(panel.position().y, 100);
}
