#include "TestBed.h"
#include "app/events/UIEventDispatcher.h"
#include "engine/animation/AnimationPlayer.h"
#include "services/platform/AndroidNavBarDisplayHelper.h"
#include "services/platform/InternetMonitor.h"

namespace {

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using States = AndroidNavBarDisplayHelper::States;

struct WrittenWindow final : SystemWindow {
  WrittenWindow() { service = this; }
  ~WrittenWindow() override { service = nullptr; }
  void setFlags(std::uint32_t flags) override { write("flags", flags); }
  void setSystemUiVisibility(std::uint32_t flags) override { write("ui", flags); }
  void setBarColors(std::uint32_t status, std::uint32_t navigation) override {
    write("status", status);
    write("navigation", navigation);
  }
  void write(const char* what, std::uint32_t value) {
    char text[40];
    std::snprintf(text, sizeof(text), "%s %X", what, value);
    lines.push_back(text);
  }
  std::vector<std::string> take() { return std::exchange(lines, {}); }
  std::vector<std::string> lines;
};

TEST(SystemBars, TellTheWindowOnlyWhatChanges) {
  WrittenWindow window;
  auto& bars = AndroidNavBarDisplayHelper::singleton();
  EXPECT_THAT(window.take(), ElementsAre("status FF000000", "navigation FF000000"));
  bars.setStatusBarState(States::Unknown);
  EXPECT_THAT(window.take(), IsEmpty());

  bars.setStatusBarState(States::TranslucentOverContent);
  EXPECT_THAT(window.take(), ElementsAre("flags 4000900", "ui 400"));
  bars.setStatusBarState(States::Hidden);
  EXPECT_THAT(window.take(), ElementsAre("flags 4000500", "ui 0")) << "stays translucent";
  bars.setStatusBarState(States::Visible);
  EXPECT_THAT(window.take(), ElementsAre("flags 800"));
  bars.setNavigationBarState(States::Hidden);
  EXPECT_THAT(window.take(), ElementsAre("ui 1006"));
  bars.setDimmed(true);
  EXPECT_THAT(window.take(), ElementsAre("ui 1007"));
  bars.setNavigationBarColor(0xFF4B3B6B);
  EXPECT_THAT(window.take(),
              ElementsAre("status FF000000", "navigation FF4B3B6B", "flags 80000800"));
}

TEST(SplashVideo, IsTheFirstThatSuitsTheScreen) {
  ContentFolder folder;
  folder.add("definitions/clips.json", R"({ "square": { "AnimationClip": { "length": 9 } },
    "wide": { "AnimationClip": { "length": 9 } }, "fine": { "AnimationClip": { "length": 9 } } })");
  folder.add("scenes/a.json", R"({ "objects": [{ "name": "Video", "components": [
    { "Camera": {} }, { "AnimationPlayer": { "clips": ["square"], "playsOnStart": true } },
    { "AppleSplashScreenVideoHelper": { "camera": ".", "videoPlayer": ".", "videos": [
      { "clip": "fine", "aspectRatio": 1.6, "resolutionWidthMin": 1920 },
      { "clip": "wide", "aspectRatio": 1.6 }] } }] }] })");
  const std::pair<glm::ivec2, const char*> screens[] = {
      {{1024, 768}, "square"}, {{1920, 1080}, "wide"}, {{2560, 1440}, "fine"}};
  for (const auto& [size, clip] : screens) {
    TestBed bed(folder.path());
    bed.display.size = size;
    bed.open("a");
    bed.frames(2);
    EXPECT_TRUE(bed.engine->findRoot("Video")->get<engine::AnimationPlayer>()->isPlaying(clip))
        << clip;
  }
}

struct ScriptedConnection final : Connection {
  ScriptedConnection() { service = this; }
  ~ScriptedConnection() override { service = nullptr; }
  bool isReachable() const override { return hasNetwork; }
  void getCheckPage(float, std::function<void(const std::string&)> answer) override {
    pages.push_back(answer);
  }
  bool hasNetwork = true;
  std::vector<std::function<void(const std::string&)>> pages;
};

class Monitor : public testing::Test {
 protected:
  InternetMonitor& open() {
    folder.add("scenes/a.json", R"({ "objects": [{ "name": "A", "components": [
      { "UIEventDispatcher": {} }, { "InternetMonitor": {} }] }] })");
    bed.emplace(folder.path());
    bed->open("a");
    return *bed->engine->findRoot("A")->get<InternetMonitor>();
  }
  ContentFolder folder;
  std::optional<TestBed> bed;
};

TEST_F(Monitor, RestsWhereTheGameHasNoBusinessOnTheInternet) {
  InternetMonitor& monitor = open();
  monitor.StartMonitor();
  EXPECT_FALSE(monitor.isMonitoring());
  EXPECT_EQ(monitor.status(), InternetMonitor::Status::Unknown);
}

TEST_F(Monitor, TellsWhetherThePageCameAsItShould) {
  using enum InternetMonitor::Status;
  ScriptedConnection internet;
  InternetMonitor& monitor = open();
  const std::pair<const char*, InternetMonitor::Status> answers[] = {
      {"<HTML>Success</HTML>", Connected}, {"", NotConnected}, {"Please log in", NotConnected}};
  for (const auto& [body, status] : answers) {
    ASSERT_EQ(internet.pages.size(), 1u) << "one at a time";
    const auto answer = internet.pages.front();
    internet.pages.clear();
    answer(body);
    EXPECT_EQ(monitor.status(), status) << body;
    answer("Success");
    EXPECT_EQ(monitor.status(), status) << "it has answered already";
    bed->frames(60 * 10 + 2);
  }
  const auto late = internet.pages.front();
  internet.hasNetwork = false;
  UIEventDispatcher::fireEvent(E_UIEvent::TitleScreenFinished);
  late("Success");
  bed->frames(60 * 10);
  EXPECT_EQ(monitor.status(), Unknown);
  EXPECT_FALSE(monitor.isMonitoring());
}

}  // namespace
