#include "autoplay/players/Wanderer.h"

#include <cstdio>

#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "autoplay/GameForOneRun.h"
#include "engine/draw/Camera.h"
#include "engine/system/Log.h"
#include "engine/ui/Widget.h"
#include "engine/ui/WidgetSelection.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::Key;
using engine::PadButton;
using engine::Vec2;

constexpr int pressesInVain = 300;  // then it is time to find out whether there is a way on
constexpr int sensiblePresses = 400;

const Key keys[] = {Key::Space,  Key::Enter,  Key::Escape, Key::Backspace,   Key::Tab,
                    Key::Up,     Key::Down,   Key::Left,   Key::Right,       Key::W,
                    Key::A,      Key::S,      Key::D,      Key::Q,           Key::E,
                    Key::R,      Key::F,      Key::G,      Key::I,           Key::M,
                    Key::C,      Key::X,      Key::Z,      Key::LeftControl, Key::LeftShift,
                    Key::Digit1, Key::Digit2, Key::Delete};

// One evening at the game, until they quit.
class Evening : public engine::Living {
 public:
  Evening(const engine::Content& content, std::uint32_t seed, engine::RealRandom& random,
          const std::map<std::string, engine::Bytes>& files)
      : _game(content, seed), _random(random) {
    _game.files.files = files;
    _game.display.size = random.range(0, 3) ? glm::ivec2(1280, 720) : glm::ivec2(480, 800);
    _game.hands.plugInPad();
    _game.open("splashscreens");
  }

  bool isOver() const { return engine::current().wantsToQuit(); }
  bool wasCaught() const { return !_mistake.empty(); }
  const std::string& mistake() const { return _mistake; }
  const std::map<std::string, engine::Bytes>& files() const { return _game.files.files; }

  void pressAnything() {
    if (_random.range(0, 40) == 0) disturb();
    switch (_random.range(0, 8)) {
      case 0:
      case 1:
        _game.hands.tap(keys[_random.range(0, static_cast<int>(std::size(keys)))]);
        break;
      case 2:
        _game.hands.tap(
            static_cast<PadButton>(_random.range(0, static_cast<int>(PadButton::Count))));
        break;
      case 3:
        _game.hands.tilt(static_cast<engine::PadAxis>(
                             _random.range(0, static_cast<int>(engine::PadAxis::Count))),
                         static_cast<float>(_random.range(-1, 2)));
        break;
      case 4:
        _game.hands.tapTouch(anyPlace());
        break;
      case 5:
        _game.hands.moveMouse(anyPlace());
        _game.hands.turnWheel(_random.range(-1.0f, 1.0f));
        break;
      default:
        _game.hands.click(anyPlace());
    }
    // Mostly at once, sometimes when all has come to rest
    wait(_random.range(0, 4) ? _random.range(1, 20) : 90);
    if (++_pressesInVain > pressesInVain) findWayOn();
  }

 private:
  // What happens to a desk: a cable is pulled, another window opens, this one takes a new size.
  void disturb() {
    switch (_random.range(0, 6)) {
      case 0:
        _game.hands.unplugPads();
        break;
      case 1:
        _game.hands.unplugPads();
        _game.hands.plugInPad();
        break;
      case 2:
        engine::current().setFocus(false);
        break;
      case 3:
        engine::current().setFocus(true);
        break;
      default:
        _game.display.size = {_random.range(320, 2600), _random.range(240, 1500)};
    }
  }

  void wait(int frames) {
    for (int i = 0; i < frames && !isOver(); ++i) {
      _game.frame();
      joinEvents();
      watch();
    }
  }

  // Some notices restart the whole game, which has then forgotten its listeners.
  void joinEvents() {
    const auto* application = ApplicationStateMachine::singleton();
    if (application == _joined) return;
    _joined = application;
    _events.reset();
    if (!application) return;
    _events.emplace();
    _events->join<&Evening::onLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events->join<&Evening::onAsked>(E_UIEvent::NewRunPromptOpenedRequested, this);
    _events->join<&Evening::onAsked>(E_UIEvent::SaveSlotMenuOpened, this);
    _events->join<&Evening::onRefused>(E_UIEvent::NewRunPromptCanceled, this);
  }
  void onLaunch() { _pressesInVain = 0; }
  void onAsked() { _wasAsked = true; }
  void onRefused() { _wasAsked = false; }

  template <class State>
  bool isIn() const {
    return _joined && _joined->states().isStateTypeActive<State>();
  }

  void watch() {
    const Profile* profile = _joined ? Profile::singleton() : nullptr;
    if (!profile) return;
    if (isIn<StateTitle>() && selected()) _pressesInVain = 0;
    const bool hasRun = profile->hasActiveRun();
    // The first run with a hero is a lesson, which begins anew when it is broken off.
    const bool isKept = _hadRun && _wasLearned;
    const bool isEnding = isIn<StateDemoEndFlow>();
    if (isKept && !hasRun && !_wasAsked && !isEnding && !_hasEnded) {
      _mistake = "lost a run without being asked, " + where();
    }
    _hasEnded = isEnding || (_hasEnded && hasRun);
    if (hasRun && !_hadRun) _wasAsked = false;
    _hadRun = hasRun;
    const E_Hero hero = profile->heroType();
    if (hero != E_Hero::EH_INVALID) {
      _wasLearned = profile->hasCompletedFirstRunTutorial() && !profile->needsHeroTutorial(hero);
    }
  }

  static engine::Widget* selected() {
    for (auto* menu : engine::current().findAll<engine::WidgetSelection>()) {
      if (menu->isRunning() && menu->selected()) return menu->selected();
    }
    return nullptr;
  }

  // Mostly of something that can be pressed
  Vec2 anyPlace() {
    const Vec2 size(_game.display.size);
    const std::vector<Vec2> places = buttons();
    if (!places.empty() && _random.range(0, 4)) {
      return places[_random.range(0, static_cast<int>(places.size()))];
    }
    return size * Vec2(_random.unit(), _random.unit());
  }
  static std::vector<Vec2> buttons() {
    std::vector<Vec2> places;
    for (const auto* widget : engine::current().findAll<engine::Widget>()) {
      const engine::Camera* camera = engine::Camera::showing(widget->object());
      if (!widget->canBeChosen() || !camera) continue;
      const Vec2 place = camera->toPixels(widget->object().worldPosition());
      const Vec2 size(camera->pixels());
      if (place.x > 0 && place.y > 0 && place.x < size.x && place.y < size.y) {
        places.push_back(place);
      }
    }
    return places;
  }

  // Calmly, with one device: on, or back, or by whatever button is there.
  void findWayOn() {
    engine::current().setFocus(true);
    _game.display.size = {1280, 720};
    for (int axis = 0; axis < static_cast<int>(engine::PadAxis::Count); ++axis) {
      _game.hands.tilt(static_cast<engine::PadAxis>(axis), 0);
    }
    for (int i = 0; i < sensiblePresses && _pressesInVain > 0 && !isOver(); ++i) {
      const std::vector<Vec2> places = buttons();
      if (i % 3 == 0) _game.hands.tap(Key::Space);
      if (i % 3 == 1) _game.hands.tap(i % 2 ? Key::Escape : Key::Enter);
      if (i % 3 == 2 && !places.empty()) _game.hands.click(places[i / 3 % places.size()]);
      wait(45);
    }
    if (_pressesInVain > 0 && !isOver()) _mistake = "no way on, " + where();
  }

  std::string where() const {
    std::string text = "with the hands on";
    for (const std::string& set : Control::actionSets()) text += " " + set;
    if (_joined) {
      for (const N_application::State* state : _joined->states().activeStates()) {
        text += ", " + engine::readableName(typeid(*state));
      }
    }
    if (const engine::Widget* widget = selected()) text += ", at " + widget->object().name();
    return text;
  }

  GameForOneRun _game;
  engine::RealRandom& _random;
  const ApplicationStateMachine* _joined = nullptr;
  std::optional<Subscriptions> _events;
  int _pressesInVain = 0;  // since the title or a shot
  bool _hadRun = false;
  bool _hasEnded = false;  // was played to its end, and goes a moment later
  bool _wasLearned = false;
  bool _wasAsked = false;  // whether the run may go
  std::string _mistake;
};

}  // namespace

std::vector<std::string> wander(const engine::Content& content, int presses, std::uint32_t seed) {
  engine::RealRandom random(seed);
  std::vector<std::string> mistakes;
  std::map<std::string, engine::Bytes> files;
  for (int press = 0; press < presses;) {
    Evening evening(content, seed++, random, files);
    while (press < presses && !evening.isOver() && !evening.wasCaught()) {
      evening.pressAnything();
      ++press;
    }
    files = evening.files();
    if (!evening.wasCaught()) continue;
    mistakes.push_back("press " + std::to_string(press) + ": " + evening.mistake());
  }
  return mistakes;
}

bool surveyWandering(const engine::Content& content, int presses, std::uint32_t seed) {
  engine::log().setPrinting(false);
  const std::vector<std::string> mistakes = wander(content, presses, seed);
  for (const std::string& mistake : mistakes) std::printf("%s\n", mistake.c_str());
  std::printf("%d presses, caught %zu times\n", presses, mistakes.size());
  engine::log().setPrinting(true);
  return mistakes.empty();
}

}  // namespace N_game
