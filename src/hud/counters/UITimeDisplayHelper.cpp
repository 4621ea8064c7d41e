#include "app/Settings.h"
#include "app/texts/StringProcessor.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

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
    if (isShown)
      _timerText->setText(StringProcessor::clockTime(Profile::singleton()->duration() / 1000));
  }

 private:
  engine::Ref<engine::TextRenderer> _timerText;
};
const engine::Registered<UITimeDisplayHelper> registered{"UITimeDisplayHelper"};

}  // namespace
}  // namespace N_game
