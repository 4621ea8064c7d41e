#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include "TestBed.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/RunWatcher.h"
#include "autoplay/SimulatedRun.h"
#include "autoplay/players/AutoPlayer.h"
#include "engine/draw/renderer/OffscreenScreen.h"
#include "engine/draw/renderer/Renderer.h"
#include "menus/front/Transition.h"
#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

// The first ten minutes of a run with their last blows, where the camera comes nearest, on small
// and large screens. Nothing is filled: it shows what pictures cost the game's thread. While the
// curtain is open no frame may take longer than 16 ms.

using namespace N_game;

namespace {

// By this thread alone, so that a busy machine doesn't count.
double workedMilliseconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) * 1e3 + static_cast<double>(time.tv_nsec) / 1e6;
}

void lastBlows(benchmark::State& state) {
  const auto height = static_cast<int>(state.range(0));
  const glm::ivec2 pixels(height * 16 / 9, height);
  N_game::ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
  engine::log().setPrinting(false);
  engine::Content content(CONTENT_FOLDER);
  content.load();
  engine::useOffscreenScreen(pixels);
  glEnable(GL_RASTERIZER_DISCARD);
  for (auto _ : state) {
    engine::Renderer renderer;
    GameForOneRun game(content, 3);
    game.display.size = pixels;
    game.openTitle();
    renderer.draw(engine::current(), pixels);
    std::this_thread::sleep_for(std::chrono::seconds(5));  // nobody sets out sooner
    openHeroes(game);
    setOutAs(E_Hero::EH_Warrior);
    RunWatcher watcher;
    AutoPlayer player(E_Care::Careful, 3, game.hands);
    double longest = 0, longestBehindCurtain = 0;
    while (Profile::singleton()->hasActiveRun() && !watcher.isStuck()) {
      if (watcher.seconds() > 60 * static_cast<double>(state.range(1))) break;
      player.frame();
      game.frame();
      watcher.frame();
      const double start = workedMilliseconds();
      renderer.draw(engine::current(), pixels);
      const double took = workedMilliseconds() - start;
      const bool isOpen = Transition::singleton()->state() == Transition::E_State::Open;
      double& most = isOpen ? longest : longestBehindCurtain;
      most = std::max(most, took);
    }
    state.counters["longest_ms"] = longest;
    state.counters["behindCurtain_ms"] = longestBehindCurtain;
  }
  glDisable(GL_RASTERIZER_DISCARD);
}
BENCHMARK(lastBlows)
    ->Unit(benchmark::kMillisecond)
    ->Iterations(1)
    ->ArgNames({"height", "minutes"})
    ->ArgsProduct({{720, 1080, 2160}, {10}});

}  // namespace
