#include "app/input/Control.h"

#include "app/input/ControlDefinition.h"
#include "app/input/devices/ConsoleControlSource.h"
#include "app/input/devices/InputMapControlSource.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "engine/system/Log.h"
#include "engine/ui/Pointers.h"
#include "heroes/HeroEvents.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using N_platform::Platform;
using Signal = ControlActionDefinition::DeviceMapping::E_SignalType;

constexpr int frameBufferSize = 2;            // the newest frame and the one before
constexpr float leastPointerMotion = 0.001f;  // parts of the screen

engine::Ref<Control> theOne;

Platform platform() { return ConsoleHelper::PlatformSpecificProperties.Platform; }

bool isPlayedWithControllersOnly() {
  return platform() == Platform::XboxOne || platform() == Platform::Switch ||
         platform() == Platform::PS4 || platform() == Platform::iiRcade;
}

bool hasMoved(engine::Vec2 from, engine::Vec2 to) {
  const engine::Vec2 distance = glm::abs(to - from);
  return distance.x > leastPointerMotion || distance.y > leastPointerMotion;
}

}  // namespace

void Control::describe(engine::Describe<Control>& type) {
  type.frameOrder(engine::FrameOrder::Actions);
}
static const engine::Registered<Control> registered{"Control"};

Control::Control() = default;
Control::~Control() = default;

Control* Control::singleton() { return theOne.get(); }
void Control::reset() { theOne = nullptr; }

void Control::onCreated() {
  if (theOne) {
    engine::log().warning("Detected multiple Control singletones!");
    destroyNow();
    return;
  }
  theOne = this;
}

// --- Beginning

void Control::initialize(E_Source source, const ControlDefinition* definition) {
  if (!definition) throw std::invalid_argument("Control needs a definition");
  _definition = definition;
  _frameBuffer.assign(frameBufferSize, {});
  _latestFrameIndex = 0;
  _source = makeSource(source);
  const auto& touchPlatforms = definition->TouchEnabledPlatforms;
  _isTouchEnabled =
      std::find(touchPlatforms.begin(), touchPlatforms.end(), platform()) != touchPlatforms.end();
  if (_isTouchEnabled && definition->touchController) {
    engine::current().instantiate(*definition->touchController);
  }
  chooseFirstDevice();
  allocateSlots();
  _actionSetStack.clear();
  _activeActionSetIndex = -1;
  _deadzoneOverrides.clear();
}

std::unique_ptr<ControlSource> Control::makeSource(E_Source source) const {
  if (InputMapControlSource::ForceInputMapEverywhereForTesting) {
    return std::make_unique<InputMapControlSource>(*_definition,
                                                   InputMapControlSource::UseTouchForForcedTest);
  }
  if (source == E_Source::ES_Consoles && platform() != Platform::Switch) {
    return std::make_unique<ConsoleControlSource>(*_definition);
  }
  const bool usesTouch = source == E_Source::ES_IOS || source == E_Source::ES_Consoles;
  return std::make_unique<InputMapControlSource>(*_definition, usesTouch);
}

void Control::chooseFirstDevice() {
  if (_isTouchEnabled && (platform() == Platform::iOS || platform() == Platform::Android)) {
    _lastActiveDevice = E_Device::Touch;
  }
  if (isPlayedWithControllersOnly()) _lastActiveDevice = E_Device::Controller;
  _lastActiveControllerId = -1;
}

void Control::allocateSlots() {
  _actions.clear();
  _keyCodes.clear();
  int digital = 0, analog = Frame::C_MAX_DIGITAL_INPUTS;
  for (const ControlActionDefinition* action : _definition->actionDefinitions) {
    Mappings& mappings = _actions[action->name()];
    auto& keyCodes = _keyCodes.emplace_back();
    for (const auto& mapping : action->deviceMappings) {
      const int slot = mapping.isDigital() ? digital++ : analog++;
      mappings.push_back({mapping.device, slot});
      _deviceOfSlot[slot] = mapping.device;
      _isAlwaysOn[slot] = mapping.signalType == Signal::ScreenRelativeOffset;
      keyCodes.push_back({mapping.defaultKeyCode});
      keyCodes.back().insert(keyCodes.back().end(), mapping.additionalKeyCodes.begin(),
                             mapping.additionalKeyCodes.end());
    }
  }

  _noActions.assign(_definition->actionDefinitions.size(), false);
  _actionsOfSets.assign(_definition->actionSets.size(), _noActions);
  for (std::size_t set = 0; set < _actionsOfSets.size(); ++set) {
    for (const std::string& id : _definition->actionSets[set].actionIds) {
      _actionsOfSets[set][_definition->indexOfAction(id)] = true;
    }
  }
}

// --- Reading the devices

void Control::onFrame(float) {
  if (_source && !_isInSystemOverride) readLatestControlFrame();
}

void Control::readLatestControlFrame() {
  const Frame& previous = latestFrame();
  _latestFrameIndex = (_latestFrameIndex + 1) % frameBufferSize;
  Frame& frame = _frameBuffer[_latestFrameIndex];
  frame.reset();
  frame.setActionSetIndex(_activeActionSetIndex);
  _source->readLatestFrame(
      frame, _activeActionSetIndex < 0 ? _noActions : _actionsOfSets[_activeActionSetIndex],
      _keyCodes);

  const E_Device device = findActiveDevice(frame, previous);
  const bool isOtherController = frame.activeControllerId() != _lastActiveControllerId;
  _lastActiveControllerId = frame.activeControllerId();
  if (device != E_Device::INVALID && (device != _lastActiveDevice || isOtherController)) {
    frame.setActiveDevice(device);
    changeActiveDevice(device);
  }
  frame.setActiveDevice(_lastActiveDevice);
}

// The device that the player uses in this frame, or none.
E_Device Control::findActiveDevice(const Frame& frame, const Frame& previous) {
  _anyKeyActive = false;
  E_Device device = findDigitalDevice(frame);
  if (std::exchange(_forceActiveDeviceTouch, false)) device = E_Device::Touch;
  if (isPlayedWithControllersOnly()) return E_Device::Controller;
  return device == E_Device::INVALID ? findAnalogDevice(frame, previous) : device;
}

E_Device Control::findDigitalDevice(const Frame& frame) {
  for (int slot = 0; slot < frame.numDigital(); ++slot) {
    if (!frame.getDigital(slot).isActive()) continue;
    _anyKeyActive = true;
    const E_Device device = _deviceOfSlot[slot];
    return device == E_Device::Touch && !_isTouchEnabled ? E_Device::INVALID : device;
  }
  return E_Device::INVALID;
}

E_Device Control::findAnalogDevice(const Frame& frame, const Frame& previous) {
  const bool isComparable = frame.actionSetIndex() == previous.actionSetIndex();
  for (int i = 0; i < frame.numAnalog(); ++i) {
    const int slot = Frame::C_MAX_DIGITAL_INPUTS + i;
    const bool isActive = _isAlwaysOn[slot]
                              ? isComparable && hasMoved(previous.value(slot), frame.value(slot))
                              : frame.getAnalog(slot).isActive();
    if (!isActive) continue;
    _anyKeyActive = true;
    const E_Device device = _deviceOfSlot[slot];
    return device == E_Device::Touch && !_isTouchEnabled ? E_Device::INVALID : device;
  }
  return E_Device::INVALID;
}

void Control::changeActiveDevice(E_Device device) {
  _lastActiveDevice = device;
  engine::log().info("Active Device Changed = " + engine::enumName(device));
  _activeDeviceChangedListeners();
  if (device == E_Device::Touch) return;
  engine::services().display.setCursorVisible(device == E_Device::KeyboardMouse);
}

void Control::setLastActiveDeviceManually(E_Device device) {
  _lastActiveDevice = device;
  _activeDeviceChangedListeners();
  engine::services().display.setCursorVisible(false);
}

// --- Questions

const Control::Frame& Control::previousFrame() const {
  return _frameBuffer[(_latestFrameIndex + frameBufferSize - 1) % frameBufferSize];
}

const Control::Mappings& Control::mappingsOf(std::string_view actionId) const {
  static const Mappings none;
  const auto found = _actions.find(actionId);
  return found == _actions.end() ? none : found->second;
}

bool Control::isActive(const Mappings& mappings, const Frame& frame) {
  return std::any_of(mappings.begin(), mappings.end(), [&](const Mapping& mapping) {
    return mapping.device == frame.activeDevice() && frame.isActive(mapping.slot);
  });
}

bool Control::getAction(std::string_view actionId) {
  if (!theOne) return false;
  for (const Mapping& mapping : theOne->mappingsOf(actionId)) {
    const Frame& frame = theOne->latestFrame();
    if (mapping.device == frame.activeDevice()) return frame.isActive(mapping.slot);
  }
  return false;
}

bool Control::getActionStarted(std::string_view actionId) {
  if (!theOne) return false;
  const Mappings& mappings = theOne->mappingsOf(actionId);
  return !mappings.empty() && isActive(mappings, theOne->latestFrame()) &&
         !isActive(mappings, theOne->previousFrame());
}

bool Control::getActionEnded(std::string_view actionId) {
  if (!theOne) return false;
  const Mappings& mappings = theOne->mappingsOf(actionId);
  return !mappings.empty() && !isActive(mappings, theOne->latestFrame()) &&
         isActive(mappings, theOne->previousFrame());
}

float Control::get1DAction(std::string_view actionId) {
  float largest = 0;
  if (!theOne) return largest;
  for (const Mapping& mapping : theOne->mappingsOf(actionId)) {
    const Frame& frame = theOne->latestFrame();
    if (mapping.device != frame.activeDevice()) continue;
    const float value = frame.value(mapping.slot).x;
    if (std::abs(value) > std::abs(largest)) largest = value;
  }
  return largest;
}

engine::Vec2 Control::get2DAction(std::string_view actionId) {
  engine::Vec2 longest(0);
  if (!theOne) return longest;
  for (const Mapping& mapping : theOne->mappingsOf(actionId)) {
    const Frame& frame = theOne->latestFrame();
    if (mapping.device != frame.activeDevice()) continue;
    const engine::Vec2 value = frame.value(mapping.slot);
    if (glm::dot(value, value) > glm::dot(longest, longest)) longest = value;
  }
  return longest;
}

// --- Action sets

void Control::pushActionSet(std::string_view actionSetId) {
  if (!theOne) return;
  theOne->_actionSetStack.emplace_back(actionSetId);
  theOne->activateSet(actionSetId);
}

void Control::popActionSet() {
  if (!theOne || theOne->_actionSetStack.empty()) return;
  theOne->_actionSetStack.pop_back();
  const std::string below =
      theOne->_actionSetStack.empty() ? std::string() : theOne->_actionSetStack.back();
  theOne->activateSet(below);
}

void Control::removeActionSet(std::string_view actionSetId) {
  if (!theOne) return;
  std::vector<std::string>& sets = theOne->_actionSetStack;
  const auto found = std::find(sets.rbegin(), sets.rend(), actionSetId);
  if (found == sets.rbegin() && found != sets.rend()) return popActionSet();
  if (found != sets.rend()) sets.erase(std::next(found).base());
}

const std::vector<std::string>& Control::actionSets() {
  static const std::vector<std::string> none;
  return theOne ? theOne->_actionSetStack : none;
}

void Control::setActionSet(std::string_view actionSetId) {
  if (!theOne) return;
  theOne->_actionSetStack.assign(1, std::string(actionSetId));
  theOne->activateSet(actionSetId);
}

// Every frame is read anew under the new set, so that a key held all along neither starts nor ends
// an action.
void Control::activateSet(std::string_view actionSetId) {
  if (!_definition) return;
  _activeActionSetIndex = _definition->indexOfSet(actionSetId);
  if (_activeActionSetIndex < 0) return;
  for (int i = 0; i < frameBufferSize; ++i) readLatestControlFrame();
}

void Control::simulateAction(std::string_view actionId) {
  if (theOne) theOne->simulate(actionId);
}

void Control::simulate(std::string_view actionId) {
  if (_activeActionSetIndex < 0 ||
      !_definition->actionSets[_activeActionSetIndex].containsAction(actionId)) {
    return;
  }
  for (const Mapping& mapping : mappingsOf(actionId)) {
    if (mapping.device != _lastActiveDevice) continue;
    Frame& frame = _frameBuffer[_latestFrameIndex];
    if (Frame::isDigital(mapping.slot)) {
      frame.overrideDigitalReading(mapping.slot, 1, 1);
    } else {
      frame.overrideAnalogReading(mapping.slot, 1, 1);
    }
    return;
  }
}

// --- Devices

bool Control::isPointing() {
  return engine::current().part<engine::Pointers>().isShown() ||
         getLastActiveDevice() == E_Device::Touch;
}

E_Device Control::getLastActiveDevice() {
  return theOne ? theOne->_lastActiveDevice : E_Device::KeyboardMouse;
}

ControllerType Control::getLastActiveControllerType() {
  return theOne && theOne->_source ? theOne->latestFrame().activeControllerType()
                                   : ControllerType::Undefined;
}

bool Control::getAnyActive() { return theOne && theOne->_anyKeyActive; }

void Control::addActiveDeviceChangedListener(const OnActiveDeviceChanged& listener) {
  if (!theOne || theOne->_activeDeviceChangedListeners.contains(listener)) return;
  theOne->_activeDeviceChangedListeners.add(listener);
}

void Control::removeActiveDeviceChangedListener(const OnActiveDeviceChanged& listener) {
  if (theOne) theOne->_activeDeviceChangedListeners.remove(listener);
}

std::string Control::getDeviceActionGlyph(E_Device device, std::string_view actionId) {
  const int action =
      theOne && theOne->_definition ? theOne->_definition->indexOfAction(actionId) : -1;
  if (action < 0) return {};
  const auto& mappings = theOne->_definition->actionDefinitions[action]->deviceMappings;
  for (std::size_t i = 0; i < mappings.size(); ++i) {
    if (mappings[i].device != device) continue;
    std::string glyphs;
    for (const ControlKeys::E_Code code : theOne->_keyCodes[action][i]) {
      glyphs += ControlKeys::getGlyphForKeyCode(code, getLastActiveControllerType());
    }
    return glyphs;
  }
  return {};
}

float Control::getDeadzoneOverride(std::string_view overrideId) {
  if (!theOne) return -1;
  const auto found = theOne->_deadzoneOverrides.find(overrideId);
  return found == theOne->_deadzoneOverrides.end() ? -1 : found->second;
}

void Control::setDeadzoneOverride(std::string_view overrideId, float value) {
  if (theOne) theOne->_deadzoneOverrides[std::string(overrideId)] = value;
}

void Control::setSystemLevelOverride(bool isEnabled) {
  if (theOne) theOne->_isInSystemOverride = isEnabled;
}

}  // namespace N_game
