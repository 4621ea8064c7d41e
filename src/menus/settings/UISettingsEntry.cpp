#include "menus/settings/UISettingsEntry.h"

#include "app/PerfMan.h"
#include "app/texts/Language.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

using N_platform::Platform;

const engine::Registered<UISettingsEntry> registered{"UISettingsEntry"};

std::vector<std::string> languageNames() {
  std::vector<std::string> names;
  for (int i = 0; i < static_cast<int>(E_AppLanguage::COUNT); ++i) {
    names.push_back(Language::GetNameForLanguage(static_cast<E_AppLanguage>(i)));
  }
  return names;
}

std::vector<std::string> profileNames() {
  std::vector<std::string> names;
  for (int i = 0; i < PerfMan::singleton()->profileCount(); ++i) {
    names.push_back(PerfMan::singleton()->getNameOfProfile(i));
  }
  return names;
}

std::vector<std::string> resolutionNames() {
  std::vector<std::string> names;
  for (const engine::Resolution& size : Settings::singleton()->resolutions()) {
    names.push_back(std::to_string(size.width) + " x " + std::to_string(size.height));
  }
  return names;
}

}  // namespace

void UISettingsEntry::describe(engine::Describe<UISettingsEntry>& type) {
  using Self = UISettingsEntry;
  type.base<engine::Component>()
      .required("setting", &Self::_setting)
      .field("toggle", &Self::_toggle)
      .field("slider", &Self::_slider)
      .field("carousel", &Self::_carousel)
      .field("speeds", &Self::_speeds)
      .field("confirmHint", &Self::_confirmHint)
      .field("label", &Self::_label)
      .field("ignoreForDesktop", &Self::_ignoreForDesktop)
      .field("ignoreForConsoles", &Self::_ignoreForConsoles)
      .field("ignoreForTouch", &Self::_ignoreForTouch)
      .field("ignoreForApple", &Self::_ignoreForApple)
      .field("ignoreForMac", &Self::_ignoreForMac)
      .field("ignoreForTvOS", &Self::_ignoreForTvOS)
      .field("ignoreForiiRcade", &Self::_ignoreForiiRcade)
      .field("ignoreForAndroid", &Self::_ignoreForAndroid)
      .field("ignoreOnLowEndiOS", &Self::_ignoreOnLowEndiOS)
      .method("selectPressed", &Self::selectPressed)
      .method("navigateHorizontalPressed", &Self::navigateHorizontalPressed)
      .method("setFloat", &Self::store<float>)
      .method("setBool", &Self::store<bool>);
}

bool UISettingsEntry::ShouldIgnore() const {
  const auto& machine = ConsoleHelper::PlatformSpecificProperties;
  const auto isOneOf = [&](std::initializer_list<Platform> platforms) {
    return std::find(platforms.begin(), platforms.end(), machine.Platform) != platforms.end();
  };
  return (_ignoreForDesktop && isOneOf({Platform::Windows, Platform::MacOS})) ||
         (_ignoreForConsoles && isOneOf({Platform::XboxOne, Platform::Switch, Platform::PS4})) ||
         (_ignoreForTouch && machine.NeedsBigUI) ||
         (_ignoreForApple && (machine.IsApple || isOneOf({Platform::MacOS}))) ||
         (_ignoreForMac && isOneOf({Platform::MacOS})) ||
         (_ignoreForTvOS && isOneOf({Platform::tvOS})) ||
         (_ignoreForiiRcade && isOneOf({Platform::iiRcade})) ||
         (_ignoreForAndroid && isOneOf({Platform::Android})) ||
         (_ignoreOnLowEndiOS && !PerfMan::singleton()->currentPerfProfile().showHighFPSToggle);
}

void UISettingsEntry::init() {
  if (_setting == E_Setting::INVALID || !Settings::singleton()) return;
  fillOptions();
  showStored();
  showConfirmHint(false);
  _initialized = true;
}

void UISettingsEntry::fillOptions() {
  if (!_carousel) return;
  if (_setting == E_Setting::Language) _carousel->setEntryStrings(languageNames());
  if (_setting == E_Setting::Performance) _carousel->setEntryStrings(profileNames());
  if (_setting == E_Setting::Resolution) _carousel->setEntryStrings(resolutionNames());
}

void UISettingsEntry::showStored() {
  const Settings& settings = *Settings::singleton();
  if (_toggle) return _toggle->show(settings.getBoolValue(_setting));
  if (_slider) return _slider->show(settings.getFloatValue(_setting));
  if (!_carousel) return;
  if (_speeds.empty()) return _carousel->setToEntry(settings.getIntValue(_setting));
  const auto speed = std::find(_speeds.begin(), _speeds.end(), settings.getFloatValue(_setting));
  if (speed != _speeds.end()) _carousel->setToEntry(static_cast<int>(speed - _speeds.begin()));
}

void UISettingsEntry::showConfirmHint(bool isShown) {
  if (_confirmHint) _confirmHint->setActive(isShown);
  if (_label) _label->setActive(!isShown);
}

template <class Value>
void UISettingsEntry::store(Value value) {
  if (_initialized) Settings::singleton()->updateValue(_setting, value);
}

void UISettingsEntry::selectPressed() {
  if (_setting != E_Setting::Resolution || !_carousel) return;
  store(_carousel->getCurrentEntryIndex());
  showConfirmHint(false);
}

void UISettingsEntry::navigateHorizontalPressed(int leftRight) {
  if (!_carousel || leftRight == 0) return;
  _carousel->cycleOption(leftRight);
  const int index = _carousel->getCurrentEntryIndex();
  if (_setting == E_Setting::Resolution) {
    showConfirmHint(index != Settings::singleton()->getIntValue(_setting));
  } else if (_speeds.empty()) {
    store(index);
  } else if (index < static_cast<int>(_speeds.size())) {
    store(_speeds[index]);
  }
}

}  // namespace N_game
