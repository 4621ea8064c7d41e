#pragma once

#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/start/StateTitle.h"
#include "autoplay/ForgetsGame.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundDevice.h"
#include "engine/system/Clock.h"
#include "engine/system/Display.h"
#include "engine/system/Files.h"
#include "engine/system/Machine.h"
#include "engine/system/Preferences.h"
#include "engine/system/Random.h"

namespace N_game {

// A game without window, sound or files, for simulated players and whoever else tries many runs.
// Time stands still between its frames, so they may come as fast as they can.
class GameForOneRun {
 public:
  GameForOneRun(const engine::Content& content, std::uint32_t seed)
      : _random(seed),
        _engine({_clock, _random, files, _preferences, display, _machine, hands, _sound}, content) {
    _clock.local += engine::Ticks(seed);  // a run takes its seed from the time
  }

  void frame() {
    hands.nextFrame();
    _engine.frame();
    _sound.frame(_clock.frameTime());
  }
  void open(const char* scene) {
    const engine::SceneLoadRef load = _engine.load(scene);
    while (!load->isDone()) frame();
  }
  void openTitle() {
    open("splashscreens");
    goOnTo<StateTitle>();
  }
  // Says "go on" until the game is there, and waits for its scene to open.
  template <class State>
  void goOnTo(int framesToOpen = 60) {
    const auto isThere = [] {
      const auto* application = ApplicationStateMachine::singleton();
      return application && application->states().isStateTypeActive<State>();
    };
    for (int i = 0; i < 60 * 60 && !isThere(); ++i) {
      if (i % 30 == 0) hands.tap(engine::Key::Space);
      frame();
    }
    if (!isThere()) throw std::runtime_error("the game doesn't begin");
    for (int i = 0; i < framesToOpen; ++i) frame();
  }

  engine::ScriptedHands hands;
  engine::StillDisplay display;
  engine::StillFiles files;

 private:
  ForgetsGame _forgets;  // destroyed last, after all else
  engine::StillClock _clock;
  engine::RealRandom _random;
  engine::Preferences _preferences{files};
  engine::StillMachine _machine;
  engine::SilentSound _sound;
  engine::Engine _engine;
};

}  // namespace N_game
