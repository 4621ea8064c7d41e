#include "app/Settings.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Hours, minutes and seconds. Nobody plays for a whole day.
std::string clockText(std::uint32_t milliseconds) {
  const std::uint32_t seconds = milliseconds / 1000;
  std::string text;
  for (const std::uint32_t part : {seconds / 3600 % 24, seconds / 60 % 60, seconds % 60}) {
    if (!text.empty()) text += ":";
    text += std::to_string(part / 10) + std::to_string(part % 10);
  }
  return text;
}

// How long the run has taken, for those who want to know.
class UITimeDisplayHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UITimeDisplayHelper>& type) {
    type.base<engine::Component>().required("timerText", &UITimeDisplayHelper::_timerText);
  }

 protected:
  void onFrame(float) override {
    const Settings* settings = Settings::singleton();
    if (!settings) return;
    const bool isShown = settings->getBoolValue(Settings::E_Setting::ShowPlayTimer);
    _timerText->object().setActive(isShown);
    if (isShown) _timerText->setText(clockText(Profile::singleton()->duration()));
  }

 private:
  engine::Ref<engine::TextRenderer> _timerText;
};
const engine::Registered<UITimeDisplayHelper> registered{"UITimeDisplayHelper"};

}  // namespace
}  // namespace N_game
