#include "autoplay/surveys/ScreenSurvey.h"

#include <cstdio>
#include <functional>
#include <set>

#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "autoplay/GameForOneRun.h"
#include "board/ObjectMan.h"
#include "engine/data/Content.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "physics/world/SimulationTime.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/dialogs/DialogSequencer.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::Key;

void offer(const char* name) {
  const ItemDefinition* definition = GameParams::getItemDefinition(name);
  const auto item = std::make_shared<ItemInstance>(definition, Owned::BonusProperties(), 0);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{.item = item, .source = E_LootReceivedSources::GrantItemAction});
}

void offerSkill() {
  const auto skill = std::make_shared<HeroAbilityInstance>(
      GameParams::getAbilityDefinition("CoinFever"), Owned::BonusProperties(), 0, -1);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{.ability = skill, .source = E_LootReceivedSources::GrantItemAction});
}

void talk() {
  const DialogSequenceData* greeting = DialogSequenceDatabase::getDialogSequenceById("HOST_INTRO");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStartRequested,
                                 DialogSequenceStartRequestedData{.dialogSequence = greeting});
}

void openSettings() { UIEventDispatcher::fireEvent(E_UIEvent::TitleScreenMenuRequestSettingsOpen); }

// A player opens some screens; others come by themselves, but only while play goes on. Weapons are
// offered only by chests, so their screen has neither a key nor a call.
struct Screen {
  const char* name;  // of its panel
  Key opens;
  void (*comes)();
  Key closes;
  const char* within = nullptr;  // the screen whose button opens it
};
const Screen screens[] = {
    {"PauseMenu", Key::Escape, nullptr, Key::Escape},
    {"Map", Key::M, nullptr, Key::Escape},
    {"Gear", Key::I, nullptr, Key::Escape},
    {"ModifiersMenu", Key::R, nullptr, Key::Escape},
    {"Armor", Key::None, [] { offer("StewPot"); }, Key::Backspace},
    {"Weapon", Key::None, nullptr, Key::Backspace},
    {"Skill", Key::None, offerSkill, Key::Backspace},
    {"Trinket", Key::None, [] { offer("RottenTomato"); }, Key::Enter},
    {"Dialog", Key::None, talk, Key::Escape},
    {"Settings", Key::None, openSettings, Key::Escape, "PauseMenu"},
};

// The end of a board, from the last blow to the curtain.
struct Moment {
  const char* name;
  E_GameEvent event;
};
const Moment endOfBoard[] = {{"the last blow", E_GameEvent::EGE_FinaleStarted},
                             {"the landing", E_GameEvent::EGE_HeroReachedFinalePlatform},
                             {"the chest", E_GameEvent::EGE_LootChestPresentationRequested},
                             {"the doors' coming", E_GameEvent::EGE_ExitsRequested},
                             {"the doors", E_GameEvent::EGE_ExitsRevealed},
                             {"the way through a door", E_GameEvent::EGE_HeroReachedExit}};

bool canBeOpened(const Screen& screen) { return screen.opens != Key::None || screen.comes; }
bool isOfPlayer(const Screen& screen) { return screen.opens != Key::None || screen.within; }

const Screen& screenOf(const std::string& name) {
  const auto* found = std::find_if(std::begin(screens), std::end(screens),
                                   [&](const Screen& screen) { return screen.name == name; });
  if (found == std::end(screens)) throw std::runtime_error("there is no screen \"" + name + "\"");
  return *found;
}

bool isUp(const Screen& screen) {
  if (screen.name == std::string("Dialog")) return DialogSequencer::singleton()->isPlaying();
  const auto panels = engine::current().findAll<UIAnimatedPanel>();
  return std::any_of(panels.begin(), panels.end(), [&](const UIAnimatedPanel* panel) {
    return panel->object().name() == screen.name &&
           (panel->isRevealed() || !panel->isFinishedAnimating());
  });
}

// One board, and somebody who opens and closes things there.
class Visitor : public engine::Living {
 public:
  explicit Visitor(const engine::Content& content, std::uint32_t seed = 1) : _game(content, seed) {
    static TestInfo test;  // the profile refers to it
    test.node = content.find<NodeDefinition>("Meadow");
    _game.open("transition_curtains");
    Profile::TESTinstantiateNewSingleton(test);
    _game.open("app");
    static TestDefinition withoutTutorials;
    withoutTutorials.disableTutorials = true;
    GameParams::init(&GameParams::definition(), &withoutTutorials);
    _game.goOnTo<StatePlaying>();
    _events.join<&Visitor::onLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
    for (const Moment& moment : endOfBoard) {
      _events.join(moment.event, EventHandler(this, lifeKey(), &moment,
                                              [](void* self, const void* one, const EventArgs&) {
                                                static_cast<Visitor*>(self)->_past.insert(one);
                                              }));
    }
  }

  void open(const Screen& screen) {
    if (screen.within) {
      open(screenOf(screen.within));
      wait(60);
      if (isUp(screenOf(screen.within))) screen.comes();
    } else if (!screen.comes) {
      _game.hands.tap(screen.opens);
    } else if (SimulationTime::getSimulationSpeed() > 0) {
      screen.comes();
    }
  }
  void wait(int frames) {
    for (int i = 0; i < frames; ++i) _game.frame();
  }

  // By the keys of whatever is up, one after the other.
  bool closesAll() {
    for (int tries = 0; tries < 40; ++tries) {
      bool isAnyUp = false;
      for (const Screen& screen : screens) {
        if (!isUp(screen)) continue;
        isAnyUp = true;
        _game.hands.tap(screen.closes);
        wait(45);
      }
      if (isAnyUp) continue;
      if (!GamePresentationCoordinator::singleton()->isPresenting()) return true;
      wait(45);
    }
    return false;
  }

  bool shoots() {
    const int before = _launches;
    return goesOnUntil([&] { return _launches > before; });
  }
  bool reaches(const Moment& moment) {
    return goesOnUntil([&] { return _past.contains(&moment); });
  }
  bool goesOnUntil(const std::function<bool()>& isSo) {
    for (int frame = 0; frame < 40 * 60 && !isSo(); ++frame) {
      if (frame % 30 == 0) _game.hands.tap(Key::Space);
      _game.frame();
    }
    return isSo();
  }

  // By the key for developers, until nobody is left: some have others inside.
  void defeatAll() {
    _game.hands.press(Key::LeftControl);
    for (int dolls = 0; dolls < 5 && !ObjectMan::hasDefeatedRequiredEnemies(); ++dolls) {
      _game.hands.tap(Key::Y);
      wait(3);
    }
    _game.hands.release(Key::LeftControl);
  }

 private:
  void onLaunch() { ++_launches; }

  GameForOneRun _game;
  int _launches = 0;
  std::set<const void*> _past;  // moments of this board
  Subscriptions _events;
};

std::string tell(const ScreenPair& pair) {
  return pair.second + " over " + pair.first + ", " + std::to_string(pair.pause) + " frames later" +
         (pair.isInFlight ? ", in flight" : "");
}

}  // namespace

void bringUpScreen(const std::string& screen) { screenOf(screen).comes(); }

std::string tryScreens(const engine::Content& content, const ScreenPair& pair) {
  Visitor player(content);
  if (pair.isInFlight) {
    player.shoots();
    player.wait(25);
  }
  const float speed = SimulationTime::getSimulationSpeed();
  player.open(screenOf(pair.first));
  player.wait(pair.pause);
  player.open(screenOf(pair.second));
  player.wait(60);
  if (!player.closesAll()) return tell(pair) + ": can't be closed";
  if (SimulationTime::getSimulationSpeed() != speed) return tell(pair) + ": play stays frozen";
  if (!player.shoots()) return tell(pair) + ": nobody can shoot any more";
  player.wait(5);
  player.open(screenOf("PauseMenu"));
  player.wait(60);
  if (!isUp(screenOf("PauseMenu"))) return tell(pair) + ": there is no pause any more";
  return "";
}

std::string tryScreenAtEnd(const engine::Content& content, const ScreenAtEnd& one) {
  Visitor player(content, static_cast<std::uint32_t>(one.pause));  // finds something else each time
  const int room = Profile::singleton()->getCurrentLevelIndex();
  player.shoots();
  player.wait(25);
  player.defeatAll();
  for (const Moment& moment : endOfBoard) {
    const std::string when =
        one.screen + " " + std::to_string(one.pause) + " frames after " + moment.name;
    if (!player.reaches(moment)) return when + ": it never comes to that";
    player.wait(one.pause);
    player.open(screenOf(one.screen));
    player.wait(60);
    if (!player.closesAll()) return when + ": can't be closed";
  }
  const auto hasLeft = [room] { return Profile::singleton()->getCurrentLevelIndex() != room; };
  if (player.goesOnUntil(hasLeft)) return "";
  return one.screen + " at the end of a board, " + std::to_string(one.pause) + ": no way on";
}

std::vector<ScreenPair> screenPairs(const std::string& screen) {
  const auto isNamed = [&](const Screen& one) { return one.name == screen; };
  const bool isOne = std::any_of(std::begin(screens), std::end(screens), isNamed);
  std::vector<ScreenPair> pairs;
  for (const Screen& first : screens) {
    for (const Screen& second : screens) {
      if (!canBeOpened(first) || !canBeOpened(second)) continue;
      if (isOne && !isNamed(first) && !isNamed(second)) continue;
      for (const int pause : {1, 8, 25, 70}) {
        for (const bool isInFlight : {false, true}) {
          pairs.push_back({first.name, second.name, pause, isInFlight});
        }
      }
    }
  }
  return pairs;
}

std::vector<ScreenAtEnd> screensAtEnd(const std::string& screen) {
  std::vector<ScreenAtEnd> all;
  for (const Screen& one : screens) {
    if (!isOfPlayer(one)) continue;
    for (const int pause : {1, 6, 12, 20, 30, 42, 54, 75, 100}) all.push_back({one.name, pause});
  }
  const auto isNamed = [&](const ScreenAtEnd& one) { return one.screen == screen; };
  if (std::ranges::any_of(all, isNamed)) std::erase_if(all, std::not_fn(isNamed));
  return all;
}

bool surveyScreens(const engine::Content& content, const std::string& screen) {
  engine::log().setPrinting(false);
  if (screen != "all") screenOf(screen);  // throws if there is no such screen
  int mistakes = 0;
  const auto report = [&](const std::string& mistake) {
    if (mistake.empty()) return;
    std::printf("%s\n", mistake.c_str());
    std::fflush(stdout);
    ++mistakes;
  };
  const std::vector<ScreenAtEnd> ends = screensAtEnd(screen);
  const std::vector<ScreenPair> pairs = screenPairs(screen);
  for (const ScreenAtEnd& one : ends) report(tryScreenAtEnd(content, one));
  for (const ScreenPair& pair : pairs) report(tryScreens(content, pair));
  std::printf("%d of %zu ways to open screens go wrong\n", mistakes, ends.size() + pairs.size());
  engine::log().setPrinting(true);
  return mistakes == 0;
}

}  // namespace N_game
