// Texts that depend on the day, the run or the version.
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/text/TextRenderer.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Names the version, for those who test it.
class UIVersionOverlay final : public engine::Component {
 public:
  using Self = UIVersionOverlay;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("textMesh", &Self::_textMesh)
        .required("versionLocStringID", &Self::_versionLocStringID)
        .required("versionNumberString", &Self::_versionNumberString);
  }

 protected:
  void onStart() override {
    _events.join<&Self::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    refresh();
  }

 private:
  void refresh() {
    if (!GameParams::enableVersionOverlay()) return object().destroy();
    _textMesh->setText(StringProcessor::fill(sceneText(_versionLocStringID), _versionNumberString));
  }

  engine::Ref<engine::TextRenderer> _textMesh;
  TextId _versionLocStringID;
  std::string _versionNumberString;
  Subscriptions _events;
};
const engine::Registered<UIVersionOverlay> registered{"UIVersionOverlay"};

// Says one thing while a season lasts and another for the rest of the year.
class UIVersionUpdateStringHelper final : public engine::Component {
 public:
  using Self = UIVersionUpdateStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("text", &Self::_text)
        .required("withEventTextID", &Self::_withEventTextID)
        .required("noEventTextID", &Self::_noEventTextID)
        .required("eventTextStartMonthDay", &Self::_eventTextStartMonthDay)
        .required("noEventTextStartMonthDay", &Self::_noEventTextStartMonthDay);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    refresh();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    const auto today = std::chrono::floor<std::chrono::days>(engine::services().clock.localNow());
    const auto year = std::chrono::year_month_day(today).year();
    const bool isOver = dateOf(_noEventTextStartMonthDay, year) <= today &&
                        today < dateOf(_eventTextStartMonthDay, year);
    _text->setText(sceneText(isOver ? _noEventTextID : _withEventTextID));
  }

  // 29 February is the 28th where there is none.
  static std::chrono::local_days dateOf(engine::Vec2 monthDay, std::chrono::year year) {
    const auto month = year / std::chrono::month(static_cast<unsigned>(monthDay.x));
    const std::chrono::day day(static_cast<unsigned>(monthDay.y));
    return std::chrono::local_days(month / std::min(day, (month / std::chrono::last).day()));
  }

  engine::Ref<engine::TextRenderer> _text;
  TextId _withEventTextID;
  TextId _noEventTextID;
  engine::Vec2 _eventTextStartMonthDay{1, 1};  // month and day
  engine::Vec2 _noEventTextStartMonthDay{1, 1};
  Subscriptions _events;
};
const engine::Registered<UIVersionUpdateStringHelper> registered{"UIVersionUpdateStringHelper"};

// Names the act that is played, or the one after it.
class UIWorldIndexStringHelper final : public engine::Component {
 public:
  using Self = UIWorldIndexStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("stringID", &Self::_stringID)
        .required("text", &Self::_text)
        .field("displayNextWorldIndex", &Self::_displayNextWorldIndex);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    refresh();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    const int number = Profile::singleton()->currentWorldIndex() + 1 + _displayNextWorldIndex;
    _text->setText(StringProcessor::fill(sceneText(_stringID), std::to_string(number)));
  }

  TextId _stringID;
  engine::Ref<engine::TextRenderer> _text;
  bool _displayNextWorldIndex = false;
  Subscriptions _events;
};
const engine::Registered<UIWorldIndexStringHelper> registered{"UIWorldIndexStringHelper"};

}  // namespace
}  // namespace N_game
