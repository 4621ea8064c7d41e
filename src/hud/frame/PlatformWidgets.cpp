// Small helpers that fit a screen to the machine it is played on.
#include "app/input/devices/InputMapControlSource.h"
#include "engine/objects/SceneObject.h"
#include "hud/frame/BigUI.h"

namespace N_game {
namespace {

using N_platform::Platform;

const N_platform::PlatformProperties& machine() {
  return ConsoleHelper::PlatformSpecificProperties;
}

bool isOneOf(std::initializer_list<Platform> platforms) {
  return std::find(platforms.begin(), platforms.end(), machine().Platform) != platforms.end();
}

// Takes its object away on the machines that it isn't meant for. Later changes make no difference.
class UIConsoleDisabler final : public engine::Component {
 public:
  static void describe(engine::Describe<UIConsoleDisabler>& type) {
    using Self = UIConsoleDisabler;
    type.base<engine::Component>()
        .field("disableOnDesktop", &Self::_disableOnDesktop)
        .field("disableOnConsole", &Self::_disableOnConsole)
        .field("disableOnTouch", &Self::_disableOnTouch)
        .field("disableOnTVOS", &Self::_disableOnTVOS)
        .field("disableOnMac", &Self::_disableOnMac)
        .field("disableOniiRcade", &Self::_disableOniiRcade)
        .field("disableOnAndroid", &Self::_disableOnAndroid)
        .field("disableOnAllButXbox", &Self::_disableOnAllButXbox)
        .field("disableOnApple", &Self::_disableOnApple)
        .field("disableOnAllButPlayStation", &Self::_disableOnAllButPlayStation)
        .field("disableOnAllButSwitch", &Self::_disableOnAllButSwitch);
  }

 protected:
  void onCreated() override {
    if (isDisabledHere()) object().setActive(false);
  }

 private:
  bool isDisabledHere() const {
    const std::pair<bool, bool> reasons[] = {
        {_disableOnConsole, isOneOf({Platform::XboxOne, Platform::Switch, Platform::PS4})},
        {_disableOnTouch, machine().NeedsBigUI},
        {_disableOnDesktop, isOneOf({Platform::Windows})},
        {_disableOnMac, isOneOf({Platform::MacOS})},
        {_disableOnTVOS, isOneOf({Platform::tvOS})},
        {_disableOniiRcade, isOneOf({Platform::iiRcade})},
        {_disableOnAndroid, isOneOf({Platform::Android})},
        {_disableOnAllButPlayStation, !isOneOf({Platform::PS4})},
        {_disableOnAllButXbox, !isOneOf({Platform::XboxOne})},
        {_disableOnAllButSwitch, !isOneOf({Platform::Switch})},
        {_disableOnApple, machine().IsApple}};
    return std::any_of(std::begin(reasons), std::end(reasons),
                       [](const auto& reason) { return reason.first && reason.second; });
  }

  bool _disableOnDesktop = false;
  bool _disableOnConsole = true;
  bool _disableOnTouch = false;
  bool _disableOnTVOS = false;
  bool _disableOnMac = false;
  bool _disableOniiRcade = false;
  bool _disableOnAndroid = false;
  bool _disableOnAllButXbox = false;
  bool _disableOnApple = false;
  bool _disableOnAllButPlayStation = false;
  bool _disableOnAllButSwitch = false;
};
const engine::Registered<UIConsoleDisabler> registered{"UIConsoleDisabler"};

// Moves its object on machines without video settings: a television hides the outermost edge of the
// picture, and a phone its corners.
class UIConsolePositionSetter final : public engine::Component {
 public:
  static void describe(engine::Describe<UIConsolePositionSetter>& type) {
    type.base<engine::Component>().required("positionWhenConsoles",
                                            &UIConsolePositionSetter::_positionWhenConsoles);
  }

 protected:
  void onCreated() override {
    if (!machine().SupportsAdjustingVideoSettings) object().setPosition(_positionWhenConsoles);
  }

 private:
  engine::Vec3 _positionWhenConsoles{0};
};
const engine::Registered<UIConsolePositionSetter> registered{"UIConsolePositionSetter"};

// Takes its object away where the player can't say which key does what.
class UIDisablerWhenNotInputMap final : public engine::Component {
 public:
  static void describe(engine::Describe<UIDisablerWhenNotInputMap>& type) {
    type.base<engine::Component>();
  }

 protected:
  void onCreated() override {
    const bool hasInputMap =
        isOneOf({Platform::Switch, Platform::iOS, Platform::tvOS, Platform::Windows,
                 Platform::MacOS, Platform::iiRcade, Platform::Android});
    if (hasInputMap || InputMapControlSource::ForceInputMapEverywhereForTesting) return;
    object().setActive(false);
  }
};
const engine::Registered<UIDisablerWhenNotInputMap> registered{"UIDisablerWhenNotInputMap"};

// The next three choose between the usual layout and the larger one.
class UIPlatformPositionHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPlatformPositionHelper>& type) {
    type.base<engine::Component>()
        .required("normalPosition", &UIPlatformPositionHelper::_normalPosition)
        .required("bigUIPosition", &UIPlatformPositionHelper::_bigUIPosition);
  }

 protected:
  void onEnabled() override {
    object().setPosition(needsBigUI() ? _bigUIPosition : _normalPosition);
  }

  engine::Vec3 _normalPosition{0};
  engine::Vec3 _bigUIPosition{0};
};
const engine::Registered<UIPlatformPositionHelper> registered{"UIPlatformPositionHelper"};

class UIPlatformScaleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPlatformScaleHelper>& type) {
    type.base<engine::Component>()
        .field("scalarInNormalMode", &UIPlatformScaleHelper::_scalarInNormalMode)
        .field("scalarInBigMode", &UIPlatformScaleHelper::_scalarInBigMode);
  }

 protected:
  void onEnabled() override {
    const float scalar = needsBigUI() ? _scalarInBigMode : _scalarInNormalMode;
    object().setScale({scalar, scalar, 1});
  }

  float _scalarInNormalMode = 1;
  float _scalarInBigMode = 1;
};
const engine::Registered<UIPlatformScaleHelper> registered{"UIPlatformScaleHelper"};

class UIPlatformToggler final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPlatformToggler>& type) {
    type.base<engine::Component>()
        .field("targetsForNormalUI", &UIPlatformToggler::_targetsForNormalUI)
        .field("targetsForBigUI", &UIPlatformToggler::_targetsForBigUI);
  }

 protected:
  void onEnabled() override {
    show(_targetsForNormalUI, !needsBigUI());
    show(_targetsForBigUI, needsBigUI());
  }

 private:
  using Targets = std::vector<engine::Ref<engine::SceneObject>>;

  static void show(const Targets& targets, bool isShown) {
    for (const auto& target : targets) {
      if (target) target->setActive(isShown);
    }
  }

  Targets _targetsForNormalUI;
  Targets _targetsForBigUI;
};
const engine::Registered<UIPlatformToggler> registered{"UIPlatformToggler"};

}  // namespace
}  // namespace N_game
