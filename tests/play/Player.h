#pragma once

#include "TestBed.h"
#include "app/flow/ApplicationStateMachine.h"
#include "autoplay/ForgetsGame.h"
#include "run/definitions/TestInfo.h"

// What most who play also look at
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace engine {
class Widget;
}  // namespace engine

ENGINE_ENUM(Way, int, Keys, Pad, Mouse, Touch, TouchAtTheDesk)

// Somebody who plays the whole game, by its devices only. Time stands still between the frames, so
// an hour of play passes in seconds.
class Player {
  // These outlive the bed.
  N_game::ForgetsGame _forgets;
  N_game::TestInfo _test;

 public:
  explicit Player(const std::filesystem::path& content = CONTENT_FOLDER);

  // With a phone in hand, or at a desk.
  static std::unique_ptr<Player> with(Way way);

  // Begins a run on a board of this kind of room, with nothing before it.
  struct OnBoard {
    std::string node;
    std::string dialog;  // spoken before it
    std::filesystem::path content = CONTENT_FOLDER;
    int world = 0;
    int depth = 1;
    std::vector<N_game::E_Relic> relics;
    bool hasTutorials = false;
    N_game::E_RunType runType = N_game::E_RunType::Normal;
    N_game::E_Hero hero = N_game::E_Hero::EH_Warrior;
    Way way = Way::Keys;
    std::string scene = "";  // empty: any board of the room
  };
  explicit Player(const OnBoard& board);
  ~Player();

  // Ends the program and starts it again, with the player's files.
  void restart(const char* scene = "splashscreens");

  // Plays on until it is so. A minute is more than anything takes.
  bool wait(const std::function<bool()>& isSo);

  template <class State>
  bool isIn() const {
    const auto* application = N_game::ApplicationStateMachine::singleton();
    return application && application->states().isStateTypeActive<State>();
  }
  // Reads what is said on the way.
  template <class State>
  bool reaches() {
    return wait([this] {
      readOn();
      return isIn<State>();
    });
  }

  // Says "go on" twice a second until the game is there. On a board that shoots.
  template <class State>
  bool goesOnTo() {
    return goesOnTo([this] { return isIn<State>(); });
  }
  bool goesOnTo(const std::function<bool()>& isSo);

  void readOn();  // twice a second while somebody talks, or there is news
  static bool hasNews();

  // To a dialog, a hero or a chest; or lets go the hero in the ballista.
  void goOn();

  bool choose(const std::string& name);   // by the player's device, as soon as a menu offers it
  bool pressOn(const std::string& name);  // by the mouse or a finger, on anything that notices them
  void shootAtMonster();                  // points at one with the mouse, and lets go

  // The game's own keys for testing, which the shipped game doesn't know
  void defeatMonsters();
  void exhaustHero();
  // What the hero wears does nothing any more, for a test of bare rules.
  static void undressHero();

  // The widget that the keys are on, in the menu that is open; none while menus move.
  engine::Widget* selected() const;

  void tap(engine::Key key);

  std::optional<TestBed> bed;
  int presses = 0;  // to go on or to choose, all in all

 private:
  explicit Player(Way way) : _way(way) {}

  void begin(const std::filesystem::path& content, const char* scene,
             const std::map<std::string, engine::Bytes>& files = {});
  void allowEverything();
  void pressWithControl(engine::Key key);
  void step(bool isDown);  // or to the right
  void press(engine::Vec2 place);
  template <class Target>
  std::optional<engine::Vec2> find(const std::string& name) const;

  Way _way;
  std::filesystem::path _content;
  int _framesOfTalk = 0;
};
