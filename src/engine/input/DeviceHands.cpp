#include "engine/input/DeviceHands.h"

#include <SDL.h>

#include "engine/system/Log.h"
#include "engine/system/Window.h"

namespace engine {
namespace {

const std::map<int, Key> keysBySymbol{
    {SDLK_ESCAPE, Key::Escape},       {SDLK_SPACE, Key::Space},
    {SDLK_RETURN, Key::Enter},        {SDLK_KP_ENTER, Key::Enter},
    {SDLK_BACKSPACE, Key::Backspace}, {SDLK_TAB, Key::Tab},
    {SDLK_DELETE, Key::Delete},       {SDLK_PERIOD, Key::Period},
    {SDLK_BACKSLASH, Key::Backslash}, {SDLK_UP, Key::Up},
    {SDLK_DOWN, Key::Down},           {SDLK_LEFT, Key::Left},
    {SDLK_RIGHT, Key::Right},         {SDLK_LSHIFT, Key::LeftShift},
    {SDLK_RSHIFT, Key::RightShift},   {SDLK_LCTRL, Key::LeftControl},
    {SDLK_RCTRL, Key::RightControl},  {SDLK_LGUI, Key::LeftCommand},
    {SDLK_RGUI, Key::RightCommand},
};

// How far a finger may roll in a tap and still count as resting, in parts of the picture's shorter
// side.
constexpr float tremble = 0.01f;

Key keyAfter(Key first, int steps) { return static_cast<Key>(static_cast<int>(first) + steps); }

// Letters go by what is printed on them. Where the layout has no Latin letters, and for the digits,
// which some layouts have only with shift, the place on the keyboard decides.
Key keyOf(int symbol, int place) {
  if (place >= SDL_SCANCODE_1 && place <= SDL_SCANCODE_9) {
    return keyAfter(Key::Digit1, place - SDL_SCANCODE_1);
  }
  if (place == SDL_SCANCODE_0) return Key::Digit0;
  if (symbol >= SDLK_a && symbol <= SDLK_z) return keyAfter(Key::A, symbol - SDLK_a);
  if (const auto found = keysBySymbol.find(symbol); found != keysBySymbol.end()) {
    return found->second;
  }
  const bool isForeign = symbol > 0x7f && !(symbol & SDLK_SCANCODE_MASK);
  if (isForeign && place >= SDL_SCANCODE_A && place <= SDL_SCANCODE_Z) {
    return keyAfter(Key::A, place - SDL_SCANCODE_A);
  }
  return Key::None;
}

constexpr SDL_GameControllerButton padButtons[] = {
    SDL_CONTROLLER_BUTTON_A,
    SDL_CONTROLLER_BUTTON_B,
    SDL_CONTROLLER_BUTTON_X,
    SDL_CONTROLLER_BUTTON_Y,
    SDL_CONTROLLER_BUTTON_LEFTSHOULDER,
    SDL_CONTROLLER_BUTTON_RIGHTSHOULDER,
    SDL_CONTROLLER_BUTTON_LEFTSTICK,
    SDL_CONTROLLER_BUTTON_RIGHTSTICK,
    SDL_CONTROLLER_BUTTON_START,
    SDL_CONTROLLER_BUTTON_BACK,
    SDL_CONTROLLER_BUTTON_DPAD_UP,
    SDL_CONTROLLER_BUTTON_DPAD_DOWN,
    SDL_CONTROLLER_BUTTON_DPAD_LEFT,
    SDL_CONTROLLER_BUTTON_DPAD_RIGHT,
};
static_assert(std::size(padButtons) == static_cast<int>(PadButton::Count));
static_assert(static_cast<int>(SDL_CONTROLLER_AXIS_LEFTY) == static_cast<int>(PadAxis::LeftY) &&
              static_cast<int>(SDL_CONTROLLER_AXIS_TRIGGERRIGHT) ==
                  static_cast<int>(PadAxis::RightTrigger));

}  // namespace

DeviceHands::DeviceHands(const Window& window) : _window(window) {
  // A button is named by its place, whatever is printed on it, and a touch is not a mouse.
  SDL_SetHint(SDL_HINT_GAMECONTROLLER_USE_BUTTON_LABELS, "0");
  SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
  if (SDL_InitSubSystem(SDL_INIT_GAMECONTROLLER) != 0) {
    log().warning(std::string("controllers can't be used: ") + SDL_GetError());
  }
}

DeviceHands::~DeviceHands() {
  _controllers.clear();
  SDL_QuitSubSystem(SDL_INIT_GAMECONTROLLER);
}

void DeviceHands::expectText(bool isExpected) {
  if (isExpected) return SDL_StartTextInput();
  SDL_StopTextInput();
}

void DeviceHands::nextFrame() {
  forgetChanges();
  restFingers();
  SDL_PumpEvents();
  SDL_Event event;
  while (SDL_PeepEvents(&event, 1, SDL_PEEKEVENT, SDL_KEYDOWN, SDL_LASTEVENT) > 0) {
    if (event.type == SDL_FINGERDOWN && isAnyFingerLifted()) break;
    SDL_PeepEvents(&event, 1, SDL_GETEVENT, SDL_KEYDOWN, SDL_LASTEVENT);
    switch (event.type) {
      case SDL_KEYDOWN:
      case SDL_KEYUP:
        takeKey(event.key.keysym.sym, event.key.keysym.scancode, event.type == SDL_KEYDOWN);
        break;
      case SDL_TEXTINPUT:
        _typedText += event.text.text;
        break;
      case SDL_MOUSEMOTION:
        _mousePosition = _window.toPixels(Vec2(event.motion.x, event.motion.y));
        break;
      case SDL_MOUSEBUTTONDOWN:
      case SDL_MOUSEBUTTONUP:
        _mousePosition = _window.toPixels(Vec2(event.button.x, event.button.y));
        takeMouseButton(event.button.button, event.type == SDL_MOUSEBUTTONDOWN);
        break;
      case SDL_MOUSEWHEEL:
        _wheel += event.wheel.direction == SDL_MOUSEWHEEL_FLIPPED ? -event.wheel.preciseY
                                                                  : event.wheel.preciseY;
        break;
      case SDL_FINGERDOWN:
        takeFinger(event.tfinger.fingerId, Touch::Phase::Began, {event.tfinger.x, event.tfinger.y});
        break;
      case SDL_FINGERMOTION:
        takeFinger(event.tfinger.fingerId, Touch::Phase::Moved, {event.tfinger.x, event.tfinger.y});
        break;
      case SDL_FINGERUP:
        takeFinger(event.tfinger.fingerId, Touch::Phase::Ended, {event.tfinger.x, event.tfinger.y});
        break;
      case SDL_CONTROLLERDEVICEADDED:
        plugIn(event.cdevice.which);
        break;
      case SDL_CONTROLLERDEVICEREMOVED:
        unplug(event.cdevice.which);
        break;
      case SDL_CONTROLLERBUTTONDOWN:
      case SDL_CONTROLLERBUTTONUP:
        takePadButton(event.cbutton.which, event.cbutton.button,
                      event.type == SDL_CONTROLLERBUTTONDOWN);
        break;
      case SDL_CONTROLLERAXISMOTION:
        takePadAxis(event.caxis.which, event.caxis.axis, event.caxis.value);
        break;
      default:
        break;
    }
  }
}

void DeviceHands::takeKey(int symbol, int place, bool isDown) {
  const Key key = keyOf(symbol, place);
  if (key != Key::None) _keys[static_cast<int>(key)].set(isDown);
}

void DeviceHands::takeMouseButton(int button, bool isDown) {
  if (button == SDL_BUTTON_LEFT) _mouse[static_cast<int>(MouseButton::Left)].set(isDown);
  if (button == SDL_BUTTON_RIGHT) _mouse[static_cast<int>(MouseButton::Right)].set(isDown);
  if (button == SDL_BUTTON_MIDDLE) _mouse[static_cast<int>(MouseButton::Middle)].set(isDown);
}

// --- Touches

// A finger rests until it is moved, and is gone one frame after it was lifted.
void DeviceHands::restFingers() {
  std::erase_if(_touches, [](const Touch& t) { return t.phase >= Touch::Phase::Ended; });
  for (Touch& touch : _touches) {
    const bool wasLifted = std::erase(_liftedEarly, touch.finger) > 0;
    touch.phase = wasLifted ? Touch::Phase::Ended : Touch::Phase::Stationary;
    touch.movement = Vec2(0);
  }
}

// Most of the game follows only the first touch. So a finger that lands while another one is being
// lifted waits for the next frame, with all events after it.
bool DeviceHands::isAnyFingerLifted() const {
  return !_liftedEarly.empty() || std::ranges::any_of(_touches, [](const Touch& t) {
    return t.phase >= Touch::Phase::Ended;
  });
}

void DeviceHands::takeFinger(std::int64_t finger, Touch::Phase phase, Vec2 part) {
  const Vec2 picture(_window.pixels());
  const Vec2 position(part.x * picture.x, (1 - part.y) * picture.y);
  if (phase == Touch::Phase::Began) {
    _touches.push_back({finger, phase, position, Vec2(0)});
    _landings[finger] = position;
    return;
  }
  const float most = tremble * std::min(picture.x, picture.y);
  const auto landing = _landings.find(finger);
  const bool rests = phase == Touch::Phase::Moved && landing != _landings.end() &&
                     glm::distance(landing->second, position) < most;
  if (!rests) _landings.erase(finger);
  for (Touch& touch : _touches) {
    if (touch.finger != finger || touch.phase >= Touch::Phase::Ended) continue;
    touch.movement += position - touch.position;
    touch.position = position;
    if (rests) continue;
    if (touch.phase != Touch::Phase::Began) {
      touch.phase = phase;
    } else if (phase == Touch::Phase::Ended) {
      _liftedEarly.push_back(finger);
    }
  }
}

// --- Controllers

void DeviceHands::Close::operator()(SDL_GameController* controller) const {
  SDL_GameControllerClose(controller);
}

void DeviceHands::plugIn(int deviceIndex) {
  SDL_GameController* controller = SDL_GameControllerOpen(deviceIndex);
  if (!controller) {
    log().warning(std::string("a controller can't be used: ") + SDL_GetError());
    return;
  }
  Pad pad;
  pad.id = SDL_JoystickInstanceID(SDL_GameControllerGetJoystick(controller));
  const char* name = SDL_GameControllerName(controller);
  pad.name = name ? name : "";
  if (!_controllers.try_emplace(pad.id, controller).second) {
    return SDL_GameControllerClose(controller);  // opened twice: one handle is enough
  }
  _pads.push_back(pad);
}

void DeviceHands::unplug(int id) {
  std::erase_if(_pads, [&](const Pad& pad) { return pad.id == id; });
  _controllers.erase(id);
}

InputSource::Pad* DeviceHands::padOf(int id) {
  const auto found = std::find_if(_pads.begin(), _pads.end(), [&](auto& p) { return p.id == id; });
  return found == _pads.end() ? nullptr : &*found;
}

void DeviceHands::takePadButton(int id, int button, bool isDown) {
  Pad* pad = padOf(id);
  const auto place = std::find(std::begin(padButtons), std::end(padButtons), button);
  if (!pad || place == std::end(padButtons)) return;
  const std::uint32_t bit = 1u << (place - std::begin(padButtons));
  _lastUsed = id;
  if (isDown) {
    pad->pressed |= bit & ~pad->held;
    pad->held |= bit;
  } else {
    pad->released |= bit & pad->held;
    pad->held &= ~bit;
  }
}

void DeviceHands::takePadAxis(int id, int axis, int value) {
  Pad* pad = padOf(id);
  if (!pad || axis < 0 || axis >= static_cast<int>(PadAxis::Count)) return;
  const bool pointsDown = axis == SDL_CONTROLLER_AXIS_LEFTY || axis == SDL_CONTROLLER_AXIS_RIGHTY;
  const float amount = std::max(-1.0f, static_cast<float>(value) / SDL_JOYSTICK_AXIS_MAX);
  pad->axes[axis] = pointsDown ? -amount : amount;
  if (std::abs(amount) > 0.5f) _lastUsed = id;
}

void DeviceHands::rumble(float heavy, float light) {
  constexpr Uint32 longest = 5000;  // ms, in case nobody stops it
  const auto found = _controllers.find(_lastUsed);
  if (found == _controllers.end()) return;
  const auto force = [](float part) {
    return static_cast<Uint16>(std::clamp(part, 0.0f, 1.0f) * 0xffff);
  };
  SDL_GameControllerRumble(found->second.get(), force(heavy), force(light), longest);
}

}  // namespace engine
