#pragma once

#include "TestBed.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "autoplay/GameForOneRun.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/ui/WidgetSelection.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

ENGINE_ENUM(Way, int, Keys, Pad, Mouse, Touch, TouchAtTheDesk)

// Somebody who plays the whole game, by its devices only. Time stands still between the frames, so
// an hour of play passes in seconds.
class Player {
  // These outlive the bed.
  N_game::ForgetsGame _forgets;
  N_game::TestInfo _test;

 public:
  explicit Player(const std::filesystem::path& content = CONTENT_FOLDER) : Player(Way::Keys) {
    begin(content, "splashscreens");
  }

  // With a phone in hand, or at a desk.
  static std::unique_ptr<Player> with(Way way) {
    std::unique_ptr<Player> player(new Player(way));
    player->begin(CONTENT_FOLDER, "splashscreens");
    if (way == Way::Pad) player->bed->hands.plugInPad();
    return player;
  }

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
  explicit Player(const OnBoard& board) : Player(board.way) {
    begin(board.content, "transition_curtains");
    _test.node = bed->content.find<N_game::NodeDefinition>(board.node);
    _test.heroType = board.hero;
    _test.boardSceneId = board.scene;
    _test.dialogId = board.dialog;
    _test.worldIndex = board.world;
    _test.depth = board.depth;
    for (const N_game::E_Relic relic : board.relics) _test.activeRelics.push_back({relic});
    _test.runType = board.runType;
    N_game::Profile::TESTinstantiateNewSingleton(_test);
    bed->open("app");
    if (!board.hasTutorials) allowEverything();
  }

  // Ends the program and starts it again, with the player's files.
  void restart(const char* scene = "splashscreens") {
    const auto files = bed->files.files;
    bed.reset();
    begin(_content, scene, files);
  }

  ~Player() {
    bed.reset();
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
  bool goesOnTo(const std::function<bool()>& isSo) {
    int frame = 0;
    return wait([&] {
      if (isSo()) return true;
      if (frame++ % 30 == 0) goOn();
      return false;
    });
  }

  // Twice a second while somebody talks, or there is news.
  void readOn() {
    const auto* dialogs = N_game::DialogSequencer::singleton();
    const bool isAddressed = (dialogs && dialogs->isPlaying()) || hasNews();
    if (isAddressed && ++_framesOfTalk % 30 == 0) goOn();
  }
  static bool hasNews() {
    const auto& sets = N_game::Control::actionSets();
    return !sets.empty() && sets.back() == "PopupMenu";
  }

  // To a dialog, a hero or a chest; or lets go the hero in the ballista.
  void goOn() {
    ++presses;
    if (_way == Way::Keys) return bed->hands.tap(engine::Key::Space);
    if (_way == Way::Pad) return bed->hands.tap(engine::PadButton::South);
    for (const char* name : {"Ok", "Start"}) {
      if (const std::optional<engine::Vec2> place = find(name)) return press(*place);
    }
    press(engine::Vec2(bed->display.size) / 2.0f);
  }

  // By the player's device, as soon as a menu offers it.
  bool choose(const std::string& name) {
    if (_way >= Way::Mouse) {
      std::optional<engine::Vec2> before;
      const bool isThere = wait([&] {  // until it rests
        readOn();
        const std::optional<engine::Vec2> last = std::exchange(before, find(name));
        return before && before == last && !hasNews();
      });
      if (isThere) {
        ++presses;
        press(*find(name));
      }
      bed->frames(3);
      return isThere;
    }
    int steps = 0;
    const bool isThere = wait([&] {
      readOn();
      if (selected() && selected()->object().name() == name) return true;
      if (!selected()) return false;
      // Down and right in turn; where that goes round in a circle, farther to the right.
      const int inTurn = 2 + steps / 12;
      step(steps++ % inTurn ? engine::Direction::Right : engine::Direction::Down);
      return false;
    });
    if (isThere) goOn();
    bed->frames(3);
    return isThere;
  }

  // By the mouse or a finger, on anything that notices them.
  bool pressOn(const std::string& name) {
    const std::optional<engine::Vec2> place = find<engine::PointerTarget>(name);
    if (place) press(*place);
    return place.has_value();
  }

  // Points at a monster with the mouse, and lets go.
  void shootAtMonster() {
    const auto* monster = N_game::ObjectMan::getNearestMonsterPeg({0, 90, 0});
    const engine::Vec2 place = engine::Camera::main()->toPixels(monster->object().worldPosition());
    bed->hands.moveMouse(place);
    bed->frames(10);
    bed->hands.click(place);
    bed->frames(60);
  }

  // The game's own keys for testing, which the shipped game doesn't know
  void defeatMonsters() {  // some have others inside
    for (int dolls = 0; dolls < 5 && !N_game::ObjectMan::hasDefeatedRequiredEnemies(); ++dolls) {
      pressWithControl(engine::Key::Y);
    }
  }
  // What the hero wears does nothing any more, for a test of bare rules.
  static void undressHero() {
    N_game::HeroState& hero = *N_game::ObjectMan::getHeroState();
    N_game::BoardActor& actor = *N_game::ObjectMan::getHeroActor();
    const float health = hero.maxHealth();
    for (const N_game::ItemInstance* item : {hero.getCurrentArmor(), hero.getCurrentWeapon()}) {
      item->removeFrom(hero, actor);
    }
    hero.getStat(N_game::Stat::E_Type::MaxHealth)->setBaseValue(health);
    N_game::BuffMan::reset();
    hero.getStat(N_game::Stat::E_Type::Dodge)->reset();
  }
  void exhaustHero() {
    while (N_game::ObjectMan::getHeroState()->health() > 0) pressWithControl(engine::Key::D);
  }

  // The widget that the keys are on, in the menu that is open; none while menus move.
  engine::Widget* selected() const {
    if (hasNews()) return nullptr;
    for (auto* menu : bed->engine->findAll<engine::WidgetSelection>()) {
      if (menu->isRunning() && menu->selected()) return menu->selected();
    }
    return nullptr;
  }

  void tap(engine::Key key) {
    bed->hands.tap(key);
    bed->frames(3);
  }

  std::optional<TestBed> bed;
  int presses = 0;  // to go on or to choose, all in all

 private:
  explicit Player(Way way) : _way(way) {}

  void begin(const std::filesystem::path& content, const char* scene,
             const std::map<std::string, engine::Bytes>& files = {}) {
    N_game::ConsoleHelper::PlatformSpecificProperties =
        _way == Way::Touch ? N_platform::phone : N_platform::desktop;
    _content = content;
    bed.emplace(content);
    bed->files.files = files;
    bed->open(scene);
  }

  // Cheats; and boards begin without a word.
  void allowEverything() {
    static N_game::TestDefinition everythingAllowed;
    everythingAllowed.disableTutorials = true;
    N_game::GameParams::init(&N_game::GameParams::definition(), &everythingAllowed);
  }

  void pressWithControl(engine::Key key) {
    allowEverything();
    bed->hands.press(engine::Key::LeftControl);
    tap(key);
    bed->hands.release(engine::Key::LeftControl);
    bed->frames();
  }

  void step(engine::Direction direction) {
    ++presses;
    const bool isDown = direction == engine::Direction::Down;
    if (_way == Way::Pad) {
      bed->hands.tap(isDown ? engine::PadButton::Down : engine::PadButton::Right);
    } else {
      bed->hands.tap(isDown ? engine::Key::Down : engine::Key::Right);
    }
    bed->frames(3);
  }

  void press(engine::Vec2 place) {
    _way == Way::Mouse ? bed->hands.click(place) : bed->hands.tapTouch(place);
  }

  bool isOnScreen(engine::Vec2 place) const {
    const engine::Vec2 size(bed->display.size);
    return place.x > 0 && place.y > 0 && place.x < size.x && place.y < size.y;
  }

  // Where on the screen a widget of that name waits to be pressed.
  template <class Target = engine::Widget>
  std::optional<engine::Vec2> find(const std::string& name) const {
    for (const Target* widget : bed->engine->findAll<Target>()) {
      if (widget->object().name() != name || !widget->isRunning()) continue;
      if constexpr (std::is_same_v<Target, engine::Widget>) {
        if (!widget->canBeChosen()) continue;
      }
      for (const engine::Camera* camera : engine::Camera::all()) {
        const engine::Vec2 place = camera->toPixels(widget->object().worldPosition());
        if (camera->sees(widget->object()) && isOnScreen(place)) return place;
      }
    }
    return std::nullopt;
  }

  Way _way;
  std::filesystem::path _content;
  int _framesOfTalk = 0;
};
