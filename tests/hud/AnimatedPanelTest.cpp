#include "TestBed.h"
#include "hud/frame/UIAnimatedPanel.h"

using namespace N_game;
using engine::SceneObject;
using testing::HasSubstr;
using testing::SizeIs;

namespace {

// A front that waits for its back to come, and a back that waits for its front to go. Their clips
// take a few frames.
struct AnimatedPanel : testing::Test {
  AnimatedPanel() {
    folder
        .add("definitions/panel.json", R"({
          "comes": { "AnimationClip": { "length": 0.05, "events": [{ "do": "AnimatedPanel.enterCompleted" }] } },
          "goes": { "AnimationClip": { "length": 0.05, "events": [{ "do": "AnimatedPanel.exitCompleted" }] } },
          "panel": { "AnimatorDefinition": { "states": [
            { "name": "hidden" }, { "name": "enter", "clip": "comes" }, { "name": "exit", "clip": "goes" }] } } })")
        .add("scenes/stage.json", R"({ "objects": [
          { "name": "Front", "components": [{ "Animator": { "definition": "panel" } },
            { "UIAnimatedPanel": { "animator": ".", "enterDependencies": ["/Back"] } }] },
          { "name": "Back", "components": [{ "Animator": { "definition": "panel" } },
            { "UIAnimatedPanel": { "animator": ".", "exitDependencies": ["/Front"] } }] } ] })");
    bed.emplace(folder.path());
    bed->open("stage");
    front = bed->engine->findRoot("Front")->get<UIAnimatedPanel>();
    back = bed->engine->findRoot("Back")->get<UIAnimatedPanel>();
  }
  static bool isIn(const UIAnimatedPanel& panel, const char* state) {
    return panel.object().get<engine::Animator>()->isIn(state);
  }
  int framesUntil(const std::function<bool()>& isSo) {
    int frames = 0;
    for (; !isSo() && frames < 100; ++frames) bed->frames();
    return frames;
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
  UIAnimatedPanel* front = nullptr;
  UIAnimatedPanel* back = nullptr;
};

}  // namespace

TEST_F(AnimatedPanel, ComesOnceThoseItWaitsForAreThere) {
  EXPECT_TRUE(front->isFinishedAnimating());
  front->enter();
  EXPECT_FALSE(front->isFinishedAnimating());
  framesUntil([&] { return back->isRevealed(); });
  EXPECT_TRUE(isIn(*front, "hidden"));
  framesUntil([&] { return front->isRevealed(); });
  EXPECT_TRUE(front->isFinishedAnimating());

  back->exit();
  framesUntil([&] { return !front->isRevealed(); });
  EXPECT_TRUE(back->isRevealed());
  framesUntil([&] { return !back->isRevealed(); });
  EXPECT_TRUE(back->isFinishedAnimating());
}

TEST_F(AnimatedPanel, EndsAMovementBeforeItTurnsRoundUnlessItsClipsWereNamed) {
  for (const bool areNamed : {false, true}) {
    if (areNamed) back->setAnimationIds("enter", "exit");
    back->enter();
    framesUntil([&] { return isIn(*back, "enter"); });
    back->exit();
    const int frames = framesUntil([&] { return isIn(*back, "exit"); });
    EXPECT_EQ(frames <= 1, areNamed) << frames;
    framesUntil([&] { return back->isFinishedAnimating(); });
    EXPECT_FALSE(back->isRevealed());
  }
}

TEST_F(AnimatedPanel, TwoThatWaitForEachOtherStillMove) {
  front->addExitDependency(back);
  front->exit();
  EXPECT_THAT(bed->messages, SizeIs(1));
  EXPECT_THAT(bed->messages.at(0), HasSubstr("waits for Front"));
  front->enter();
  framesUntil([&] { return front->isRevealed(); });
  front->exit();
  framesUntil([&] { return !front->isRevealed(); });
  EXPECT_TRUE(front->isFinishedAnimating() && back->isFinishedAnimating());
}
