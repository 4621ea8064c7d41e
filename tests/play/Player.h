#pragma once

#include "TestBed.h"
#include "app/Settings.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/ui/WidgetSelection.h"
#include "physics/SimulationTime.h"
#include "run/GameParams.h"
#include "run/MapParams.h"
#include "run/NodeDefinition.h"
#include "run/Profile.h"
#include "run/SimParams.h"
#include "run/TestInfo.h"
#include "services/ConsoleHelper.h"

// Somebody who plays the whole game, by its devices only. Time stands still between the frames, so
// an hour of play passes in seconds.
class Player {
  N_game::TestInfo _test;  // outlives the bed

 public:
  explicit Player(const std::filesystem::path& content = CONTENT_FOLDER) {
    N_game::ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    bed.emplace(content);
    bed->open("splashscreens");
  }

  // Begins a run on a board of this kind of room, with nothing before it.
  struct OnBoard {
    std::string node;
  };
  explicit Player(const OnBoard& board) {
    N_game::ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    bed.emplace(CONTENT_FOLDER);
    bed->open("transition_curtains");
    _test.node = bed->content.find<N_game::NodeDefinition>(board.node);
    N_game::Profile::TESTinstantiateNewSingleton(_test);
    bed->open("app");
  }

  // Ends the program and starts it again, with the player's files.
  void restart() {
    const auto files = bed->files.files;
    bed.reset();
    bed.emplace(CONTENT_FOLDER);
    bed->files.files = files;
    bed->open("splashscreens");
  }
  // The next test finds nothing of this game.
  ~Player() {
    bed.reset();
    N_game::Settings::reset();
    N_game::SimulationTime::reset();
    N_game::GameParams::init(nullptr, nullptr);
    N_game::SimParams::setDefinition(nullptr);
    N_game::MapParams::setParameters(nullptr);
    N_game::ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
  }

  // Plays on until it is so. A minute is more than anything takes.
  bool wait(const std::function<bool()>& isSo) {
    for (int frame = 0; frame < 60 * 60; ++frame) {
      if (isSo()) return true;
      bed->frames();
    }
    return false;
  }

  template <class State>
  bool isIn() const {
    const auto* application = N_game::ApplicationStateMachine::singleton();
    return application && application->states().isStateTypeActive<State>();
  }
  template <class State>
  bool reaches() {
    return wait([this] { return isIn<State>(); });
  }

  void tap(engine::Key key) {
    bed->hands.tap(key);
    bed->frames(3);
  }

  // Presses twice a second until it is so.
  bool tapUntil(engine::Key key, const std::function<bool()>& isSo) {
    int frame = 0;
    return wait([&] {
      if (isSo()) return true;
      if (frame++ % 30 == 0) bed->hands.tap(key);
      return false;
    });
  }

  // The widget that the keys are on, in the menu that is open; none while menus move.
  engine::Widget* selected() const {
    for (auto* menu : bed->engine->findAll<engine::WidgetSelection>()) {
      if (menu->isRunning() && menu->selected()) return menu->selected();
    }
    return nullptr;
  }

  // By keyboard, as soon as a menu offers it.
  bool choose(const std::string& name) {
    int steps = 0;
    const bool isThere = wait([&] {
      if (selected() && selected()->object().name() == name) return true;
      if (selected()) tap(steps++ % 2 ? engine::Key::Right : engine::Key::Down);
      return false;
    });
    if (isThere) tap(engine::Key::Enter);
    return isThere;
  }

  std::optional<TestBed> bed;
};
