#include <SDL.h>
#include <malloc.h>

#include <chrono>
#include <cstdio>
#include <ctime>
#include <iostream>
#include <stdexcept>

#include "RunOptions.h"
#include "app/Log.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/Simulation.h"
#include "autoplay/players/Prompter.h"
#include "autoplay/players/Wanderer.h"
#include "autoplay/surveys/CardSheets.h"
#include "autoplay/surveys/LayoutSurvey.h"
#include "autoplay/surveys/MapSurvey.h"
#include "autoplay/surveys/ScreenSurvey.h"
#include "engine/data/ClassList.h"
#include "engine/data/Content.h"
#include "engine/draw/renderer/Renderer.h"
#include "engine/input/DeviceHands.h"
#include "engine/input/HandScript.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneReader.h"
#include "engine/sound/OpenAlSound.h"
#include "engine/sound/SoundRecorder.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/system/Random.h"
#include "engine/system/RealMachine.h"
#include "engine/system/Window.h"
#include "run/definitions/GameParams.h"
#include "services/kiosk/PlayerInfoClient.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/GameSpecificProperties.h"

using namespace engine;
using N_game::RunOptions;

namespace {

using Names = N_game::GameSpecificProperties;

// The content lies beside the program or in a folder above it, as in the project, or where packages
// put it.
std::filesystem::path contentFolder() {
  const std::unique_ptr<char, decltype(&SDL_free)> base(SDL_GetBasePath(), &SDL_free);
  std::filesystem::path folder = base ? base.get() : "./";
  do {
    folder = folder.parent_path();
    for (const char* place : {"content", "share/games/duskbanner"}) {
      if (std::filesystem::exists(folder / place / "scenes")) return folder / place;
    }
  } while (folder != folder.parent_path());
  throw std::runtime_error("the content folder is missing");
}

// A developer hears of a mistake in any scene at once, not only when that scene is opened.
void check(const Content& content) {
  const N_game::GameForOneRun game(content, 1);
  checkScenes(content);
}

std::filesystem::path savesFolder(const RunOptions& options) {
  if (!options.saves.empty()) return options.saves;
  const std::unique_ptr<char, decltype(&SDL_free)> folder(
      SDL_GetPrefPath(nullptr, Names::GameTitle), &SDL_free);
  if (!folder)
    throw std::runtime_error(std::string("There is no place for saves: ") + SDL_GetError());
  return folder.get();
}

// Two games on one folder would write over one another's saves.
std::unique_ptr<RealFiles> openSaves(const std::filesystem::path& folder) {
  auto files = std::make_unique<RealFiles>(folder);
  files->createFolder("");
  try {
    files->claim();
  } catch (const FileError& error) {
    throw std::runtime_error(std::string("Duskbanner is open already: ") + error.what());
  }
  return files;
}

// A run that is tried out, as a scene of its own. Only who names a day wants its season's rules.
std::string sceneOf(const RunOptions& options) {
  const std::string hasSeason = options.today.empty() ? "false" : "true";
  return R"({ "objects": [{ "name": "Practice", "components": [{ "TestHelper": {
    "hasSeasonalRules": )" +
         hasSeason + R"(, "testInfo": )" + options.run + "}}]}]}";
}

void useSwitches(const Content& content, const std::string& name) {
  const auto* switches = content.find<N_game::TestDefinition>(name);
  if (!switches) throw std::runtime_error("there is no TestDefinition \"" + name + "\"");
  N_game::GameParams::useTestDefinition(*switches);
  N_application::Log::setLevelOfOthers(N_application::E_Level::EL_Warn);
}

void setDate(StillClock& clock, const std::string& text) {
  using namespace std::chrono;
  int year = 0;
  unsigned month = 0, day = 0;
  const bool isRead = std::sscanf(text.c_str(), "%d-%u-%u", &year, &month, &day) == 3;
  const year_month_day date{std::chrono::year(year), std::chrono::month(month),
                            std::chrono::day(day)};
  if (!isRead || !date.ok()) throw std::runtime_error("a day is written 2026-10-25");
  clock.local = local_days(date) + hours(12);
}

// What only the running game can open.
void refuseParts(const std::string& scene) {
  if (scene.starts_with("board_")) {
    throw std::runtime_error("\"" + scene + "\" is a part of a room: " +
                             R"(see "boardSceneId" in "--classes TestInfo" and --run)");
  }
  for (const char* part :
       {"title", "character_select", "town", "game", "gameUI", "exits", "gear-screen"}) {
    if (scene != part) continue;
    throw std::runtime_error("\"" + scene +
                             "\" needs the game around it: play there by a --script");
  }
}

void open(Engine& engine, const std::string& scene) {
  const SceneLoadRef load = engine.load(scene);
  while (!load->isDone()) engine.frame();
  if (load->hasFailed()) throw std::runtime_error("the game can't start");
}

void frame(Engine& engine, Window& window) {
  const Services& services = engine.services();
  window.takeEvents(engine);
  services.input.nextFrame();
  engine.frame();
  services.sound.frame(services.clock.frameTime());
}

bool play(const RunOptions& options, Files& files, const Content& content, Window& window,
          Renderer& renderer) {
  RealClock clock;
  RealRandom random;
  Preferences preferences(files);
  RealMachine machine;
  DeviceHands hands(window);
  setenv("ALSOFT_CONF", (content.folder() / "sounds/device.conf").c_str(), 0);
  const std::unique_ptr<SoundDevice> sound = OpenAlSound::open();
  Engine engine({clock, random, files, preferences, window, machine, hands, *sound}, content);
  open(engine, options.scene);
  while (!engine.wantsToQuit()) {
    frame(engine, window);
    if (window.isSeen()) {
      renderer.draw(engine, window.pixels());
      window.show();
    }
    window.waitForNextFrame();
  }
  return !engine.hasGivenUp();
}

// How long the frames take, and how much work they are. Where other programs keep the processors
// busy, only the work can be compared.
class Pace {
 public:
  void frameEnds() {
    const auto now = steady_clock::now();
    _milliseconds.push_back(std::chrono::duration<double, std::milli>(now - _frameStart).count());
    _frameStart = now;
  }

  void tell(int frame) {
    std::ranges::sort(_milliseconds);
    const std::size_t count = _milliseconds.size();
    const double work = 1000.0 * static_cast<double>(std::clock() - _workBefore) / CLOCKS_PER_SEC;
    std::printf("frame %d: %.1f ms, one in ten over %.1f ms; %.1f ms of work\n", frame,
                _milliseconds[count / 2], _milliseconds[count * 9 / 10],
                work / static_cast<double>(count));
    _milliseconds.clear();
    _workBefore = std::clock();
  }

 private:
  using steady_clock = std::chrono::steady_clock;

  std::vector<double> _milliseconds;  // of each frame since it was last told
  steady_clock::time_point _frameStart = steady_clock::now();
  std::clock_t _workBefore = std::clock();  // of all processors
};

// Somebody looks on, or measures. Otherwise only what is saved needs to be drawn.
bool isWatched(const HandScript& script) {
  return std::string_view(SDL_GetCurrentVideoDriver()) != "offscreen" || script.tellsPace();
}

// Every run of the same script is the same.
bool rehearse(const RunOptions& options, Files& files, const Content& content, Window& window,
              Renderer& renderer) {
  StillClock clock;
  if (!options.today.empty()) setDate(clock, options.today);
  RealRandom random(1);
  Preferences preferences(files);
  StillDisplay display;
  display.size = options.size;
  StillMachine machine;
  ScriptedHands hands;
  std::unique_ptr<SoundDevice> sound = std::make_unique<SilentSound>();
  if (!options.sound.empty()) sound = std::make_unique<SoundRecorder>(options.sound);
  HandScript script;
  if (options.script == "-") {
    script = HandScript(std::cin, options.size.y);
  } else if (!options.script.empty()) {
    script = HandScript(options.script, options.size.y);
  }
  const int last = options.frames > 0 ? options.frames : std::max(1, script.lastFrame());

  Engine engine({clock, random, files, preferences, display, machine, hands, *sound}, content);
  open(engine, options.scene);
  Pace pace;
  for (int i = 1; (i <= last || script.isTold()) && !engine.wantsToQuit(); ++i) {
    if (!script.listen(i)) break;
    script.perform(i, hands);
    frame(engine, window);
    if (N_game::isPlayersTurn()) script.turnHasCome(i);
    if (script.tellsSceneAt(i)) std::fputs(N_game::tellScene().c_str(), stdout);
    std::vector<std::string> pictures = script.picturesOf(i);
    if (i == last && !options.picture.empty()) pictures.push_back(options.picture);
    if (pictures.empty() && !isWatched(script)) continue;
    renderer.draw(engine, display.pixels(),
                  pictures.empty() ? Renderer::Quality::Play : Renderer::Quality::Whole);
    for (const std::string& file : pictures) renderer.savePicture(file);
    window.show();
    renderer.waitUntilDrawn();
    pace.frameEnds();
    if (script.tellsPaceAt(i)) pace.tell(i);
  }
  return !engine.hasGivenUp();
}

// Simulated players and surveys. False when they found mistakes.
bool playByItself(const RunOptions& options, Content& content) {
  if (options.surveyedMaps > 0) return N_game::surveyMaps(content, options.surveyedMaps);
  if (!options.surveyedScreen.empty()) {
    return N_game::surveyScreens(content, options.surveyedScreen);
  }
  if (options.laidOutLanguage) {
    return N_game::surveyLayouts(content, *options.laidOutLanguage, options.picture);
  }
  if (!options.cardsFolder.empty()) {
    N_game::saveCardSheets(content, options.cardsFolder);
    return true;
  }
  if (options.presses > 0) return N_game::surveyWandering(content, options.presses, options.seed);
  if (options.roundsToMeet > 0) {
    return N_game::meetEverybody(content, options.roundsToMeet, options.seed, options.board,
                                 options.atOnce);
  }
  return N_game::simulate(content, {.runs = options.simulatedRuns,
                                    .seed = static_cast<std::uint32_t>(options.seed),
                                    .board = options.board,
                                    .world = options.world - 1,
                                    .gear = options.run,
                                    .player = options.player,
                                    .atOnce = options.atOnce});
}

// Pictures on their way to the screen need much memory for a moment. By itself the C library would
// keep it for later ones.
void giveBackLargeMemory() {
#ifdef __GLIBC__
  mallopt(M_MMAP_THRESHOLD, 128 * 1024);
#endif
}

// Whoever opens the game by its icon sees no terminal.
void tellPlayer(const char* mistake) {
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, Names::GameTitle, mistake, nullptr);
}

}  // namespace

int main(int count, char** words) {
  bool isPlayed = count == 1;
  try {
    RunOptions options(count, words);
    isPlayed = !options.isRehearsal() && !options.playsByItself() && !options.classes;
    if (options.isHelp) return 0;
    if (options.classes) {
      std::fputs((options.classes->empty() ? tellClasses() : tellClass(*options.classes)).c_str(),
                 stdout);
      return 0;
    }
    N_game::ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    Content content(contentFolder());
    content.load();
    if (count > 1) check(content);
    if (options.playsByItself()) return playByItself(options, content) ? 0 : 1;
    std::unique_ptr<Files> files = std::make_unique<StillFiles>();
    if (!options.isRehearsal() || !options.saves.empty()) files = openSaves(savesFolder(options));
    refuseParts(options.scene);
    if (!options.test.empty()) useSwitches(content, options.test);
    if (!options.run.empty()) content.addScene(options.scene = "run", sceneOf(options));
    if (options.isAtShow) {
      N_game::PlayerInfoClient::station = {options.stationIp, options.stationPort};
    }
    giveBackLargeMemory();
    Window window(Names::GameTitle, options.size);
    Renderer renderer;
    const auto run = options.isRehearsal() ? rehearse : play;
    return run(options, *files, content, window, renderer) ? 0 : 1;
  } catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    if (isPlayed) tellPlayer(error.what());
    return 1;
  }
}
