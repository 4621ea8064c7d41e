#include "menus/runsetup/UISeedInput.h"

#include <charconv>

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/text/Letters.h"
#include "engine/text/TextRenderer.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UISeedInput> registered{"UISeedInput"};

std::optional<std::uint64_t> numberIn(std::string_view text) {
  constexpr auto blank = " \t\r\n\v\f";
  const std::size_t start = text.find_first_not_of(blank);
  if (start == std::string_view::npos) return std::nullopt;
  text = text.substr(start, text.find_last_not_of(blank) + 1 - start);
  if (text.starts_with('+')) text.remove_prefix(1);
  std::uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  const bool isAll = error == std::errc() && end == text.data() + text.size();
  return isAll ? std::optional(number) : std::nullopt;
}

// Shows the seed of the run that is under way, for friends.
class UISeedDisplayHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UISeedDisplayHelper>& type) {
    type.base<engine::Component>()
        .required("seedNumber", &UISeedDisplayHelper::_seedNumber)
        .required("stringId", &UISeedDisplayHelper::_stringId);
  }

 protected:
  void onEnabled() override {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    if (!run) return;
    _seedNumber->setText(StringProcessor::fill(sceneText(_stringId), std::to_string(run->seed())));
  }

 private:
  engine::Ref<engine::TextRenderer> _seedNumber;
  TextId _stringId;  // "^" is the number
};
const engine::Registered<UISeedDisplayHelper> registered{"UISeedDisplayHelper"};

}  // namespace

void UISeedInput::describe(engine::Describe<UISeedInput>& type) {
  using Self = UISeedInput;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("clickAwayArea", &Self::_clickAwayArea)
      .required("inputField", &Self::_inputField)
      .required("cheatCodeHelper", &Self::_cheatCodeHelper)
      .method("openMenu", &Self::openMenu)
      .method("closeMenu", &Self::closeMenu)
      .method("confirm", &Self::confirm);
}

void UISeedInput::onCreated() {
  _panel->enterCompletedListeners().add(
      engine::Delegate<>::to<&UISeedInput::focusInputField>(this));
  _clickAwayArea->setActive(false);
}

void UISeedInput::onFrame(float) {
  if (_isFocusInInputField) return;
  if (!_isOpen) {
    const bool isCovered = OpenMenus::isAny(Menu::Gear | Menu::Relics);
    if (!isCovered && Control::getActionStarted("MenuButton3")) openMenu();
  } else if (Control::getActionStarted("PopUpConfirm")) {
    confirm();
  } else if (Control::getActionStarted("SeedMenuCancel")) {
    AudioMan::playBackClip();
    closeMenu();
  } else if (Control::getActionStarted("MenuButton3")) {
    focusInputField();
  }
}

void UISeedInput::openMenu() {
  if (_isOpen || !Profile::singleton()->hasCompletedFirstRunTutorial()) return;
  _isOpen = true;
  _clickAwayArea->setActive(true);
  _panel->enter();
  _entry.open(Menu::Seed);
  UIEventDispatcher::fireEvent(E_UIEvent::SeedInputOpen);
  Control::pushActionSet("SeedMenu");
}

void UISeedInput::closeMenu() {
  if (!std::exchange(_isOpen, false)) return;
  _inputField->deactivate();
  _clickAwayArea->setActive(false);
  _panel->exit();
  Control::removeActionSet("SeedMenu");
  _entry.close();
  UIEventDispatcher::fireEvent(E_UIEvent::SeedInputClosed);
}

void UISeedInput::focusInputField() {
  _inputField->activate();
  _inputField->selectAll();
  if (!ConsoleHelper::PlatformSpecificProperties.RequiresExplicitVirtualKeyboard) return;
  if (std::exchange(_isFocusInInputField, true)) return;
  ConsoleHelper::OnVirtualKeyboardClosed.add(
      engine::Delegate<const std::string&>::to<&UISeedInput::onVirtualKeyboardClosed>(this));
  ConsoleHelper::LaunchVirtualKeyboard(_inputField->text(),
                                       sceneText("S_character_select_SetSeed_Title"), "");
}

void UISeedInput::onVirtualKeyboardClosed(const std::string& text) {
  _isFocusInInputField = false;
  _inputField->setText(text);
  _inputField->deactivate();
  ConsoleHelper::OnVirtualKeyboardClosed.remove(
      engine::Delegate<const std::string&>::to<&UISeedInput::onVirtualKeyboardClosed>(this));
}

void UISeedInput::confirm() {
  if (!_isOpen) return;
  const std::string text = _inputField->text();
  _cheatCodeHelper->tryCheatCode(text);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_NormalGameSeedUpdated, seedOf(text));
  closeMenu();
}

NormalGameSeedUpdatedData UISeedInput::seedOf(const std::string& text) {
  if (text.empty()) return {};
  const std::optional<std::uint64_t> number = numberIn(text);
  return {number ? *number : quickHash(text), true, number.has_value()};
}

// Over UTF-16, so that seeds are the same everywhere.
std::uint64_t UISeedInput::quickHash(const std::string& s) {
  std::uint64_t hash = 5381;
  const auto add = [&](char32_t unit) { hash = hash * 33 + unit; };
  for (const char32_t letter : engine::readUtf8(s)) {
    if (letter < 0x10000) {
      add(letter);
    } else {
      add(0xd800 + ((letter - 0x10000) >> 10));
      add(0xdc00 + ((letter - 0x10000) & 0x3ff));
    }
  }
  return hash;
}

}  // namespace N_game
