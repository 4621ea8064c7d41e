#include "app/Settings.h"
#include "app/events/E_GameEvent.h"
#include "app/texts/DKStringTable.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// How many shots the run has taken, for those who want to know.
class UIShotsDisplayHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIShotsDisplayHelper>& type) {
    type.base<engine::Component>().required("shotsText", &UIShotsDisplayHelper::_shotsText);
  }

 protected:
  void onEnabled() override {
    write();
    _events.join<&UIShotsDisplayHelper::write>(E_GameEvent::EGE_HeroLaunchCompleted, this);
    _events.join<&UIShotsDisplayHelper::write>(E_GameEvent::EGE_StringTablesLoaded, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override {
    if (const Settings* settings = Settings::singleton()) {
      _shotsText->object().setActive(settings->getBoolValue(Settings::E_Setting::ShowShotCount));
    }
  }

 private:
  void write() {
    const Profile* profile = Profile::singleton();
    if (!profile) return;
    _shotsText->setText(sceneText("p_counters_shots") + " " +
                        std::to_string(profile->shotsFired()));
  }

  engine::Ref<engine::TextRenderer> _shotsText;
  Subscriptions _events;
};
const engine::Registered<UIShotsDisplayHelper> registered{"UIShotsDisplayHelper"};

}  // namespace
}  // namespace N_game
