#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "app/input/ControlFrame.h"
#include "app/input/ControlSource.h"
#include "engine/objects/Component.h"
#include "engine/objects/Listeners.h"

namespace N_game {
class ControlDefinition;

// What the player does, as named actions: "Launch", "Aim", "MenuConfirm". Screens choose which of
// them are open by pushing and popping action sets; all others read as zero. Without a Control
// every question is answered with no or zero.
class Control final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Source, int, ES_Engine, ES_Consoles, ES_IOS, ES_MacOS, ES_Windows)
  using Frame = ControlFrame;
  using DigitalState = ControlFrame::DigitalState;
  using AnalogState = ControlFrame::AnalogState;
  using OnActiveDeviceChanged = engine::Delegate<>;

  static void describe(engine::Describe<Control>&);
  static Control* singleton();
  static void reset();  // forgets the one instance

  Control();
  ~Control();
  void initialize(E_Source source, const ControlDefinition* definition);

  static bool getAction(std::string_view actionId);  // held; looks at the device's first mapping
  static bool getActionStarted(std::string_view actionId);
  static bool getActionEnded(std::string_view actionId);
  static float get1DAction(std::string_view actionId);
  static engine::Vec2 get2DAction(std::string_view actionId);

  static void pushActionSet(std::string_view actionSetId);
  static void popActionSet();
  // Takes the latest of that name away, also from below others that came later.
  static void removeActionSet(std::string_view actionSetId);
  static void setActionSet(std::string_view actionSetId);  // and forgets those below
  static const std::vector<std::string>& actionSets();     // the open one last

  // Makes the action read as pressed until the next frame of input, if it is open.
  static void simulateAction(std::string_view actionId);

  static bool isPointing();  // by mouse or finger, instead of stepping from one to the next
  static E_Device getLastActiveDevice();
  static ControllerType getLastActiveControllerType();
  static bool getAnyActive();
  static void addActiveDeviceChangedListener(const OnActiveDeviceChanged& listener);
  static void removeActiveDeviceChangedListener(const OnActiveDeviceChanged& listener);

  // The keys of the action on a device, as text; empty when it has none there.
  static std::string getDeviceActionGlyph(E_Device device, std::string_view actionId);

  static float getDeadzoneOverride(std::string_view overrideId);  // -1 when none is set
  static void setDeadzoneOverride(std::string_view overrideId, float value);

  // While the system covers the game: input stays as it last was.
  static void setSystemLevelOverride(bool isEnabled);

  void setLastActiveDeviceManually(E_Device device);
  void setForceActiveDeviceTouch(bool isForced) { _forceActiveDeviceTouch = isForced; }
  bool TouchEnabled() const { return _isTouchEnabled; }

 protected:
  void onCreated() override;
  void onFrame(float dt) override;

 private:
  struct Mapping {
    E_Device device;
    int slot;
  };
  using Mappings = std::vector<Mapping>;  // of an action
  struct TextHash : std::hash<std::string_view> {
    using is_transparent = void;
  };
  template <class Mapped>
  using TextMap = std::unordered_map<std::string, Mapped, TextHash, std::equal_to<>>;

  std::unique_ptr<ControlSource> makeSource(E_Source source) const;
  void chooseFirstDevice();
  void allocateSlots();

  void readLatestControlFrame();
  E_Device findActiveDevice(const Frame& frame, const Frame& previous);
  E_Device findDigitalDevice(const Frame& frame);
  E_Device findAnalogDevice(const Frame& frame, const Frame& previous);
  void changeActiveDevice(E_Device device);

  const Frame& latestFrame() const { return _frameBuffer[_latestFrameIndex]; }
  const Frame& previousFrame() const;
  const Mappings& mappingsOf(std::string_view actionId) const;
  static bool isActive(const Mappings& mappings, const Frame& frame);

  void activateSet(std::string_view actionSetId);
  void simulate(std::string_view actionId);

  std::vector<Frame> _frameBuffer;
  int _latestFrameIndex = 0;
  std::unique_ptr<ControlSource> _source;
  const ControlDefinition* _definition = nullptr;
  TextMap<float> _deadzoneOverrides;

  TextMap<Mappings> _actions;
  ControlSource::ActionKeyCodes _keyCodes;
  std::array<E_Device, Frame::slotCount> _deviceOfSlot{};
  std::array<bool, Frame::slotCount> _isAlwaysOn{};  // slots that tell where the pointer is
  std::vector<std::vector<bool>> _actionsOfSets;     // by set, then by action
  std::vector<bool> _noActions;

  std::vector<std::string> _actionSetStack;
  int _activeActionSetIndex = -1;

  E_Device _lastActiveDevice = E_Device::KeyboardMouse;
  int _lastActiveControllerId = -1;
  bool _anyKeyActive = false;
  engine::Listeners<> _activeDeviceChangedListeners;
  bool _isInSystemOverride = false;
  bool _isTouchEnabled = false;
  bool _forceActiveDeviceTouch = false;
};

}  // namespace N_game
