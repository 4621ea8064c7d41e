#include "app/events/E_UIEvent.h"
#include "engine/sound/SoundClip.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"
#include "run/review/WheelShow.h"

namespace N_game {
namespace {

// The wheel that gives the hero a woe to carry through the rest of the run.
class WheelOfWoesSequenceController final : public WheelShow {
 public:
  static void describe(engine::Describe<WheelOfWoesSequenceController>& type) {
    type.base<WheelShow>()
        .field("applauseMedium", &WheelOfWoesSequenceController::_applauseMedium)
        .check<&WheelOfWoesSequenceController::check>();
  }

  WheelOfWoesSequenceController()
      : WheelShow(E_UIEvent::WheelOfWoesStartRequested, E_ApplicationEvent::EAE_WheelOfWoesComplete,
                  E_DialogCategory::WheelOfWoes, "WOES") {}

 protected:
  void onStartRequested(const EventArgs&) override {
    constexpr int firstWithWoes = 3;  // the encore rank
    constexpr int anyHero = static_cast<int>(E_Hero::EH_COUNT);
    const bool isFirst =
        world() == 1 && Profile::singleton()->isFirstTimePlayingEncoreRank(anyHero, firstWithWoes);
    _state = E_WheelOfWoesSequenceState::IntroDialog;
    wheel().initialize();
    SimulationTime::reset();
    play(_applauseMedium);
    playStinger();
    openCurtain();
    turnLights("TurnOn");
    requestDialog(isFirst ? "FIRST" : "BEFORE_" + std::to_string(world()), true);
  }

  void onDialogCompleted() override {
    if (_state == E_WheelOfWoesSequenceState::IntroDialog) {
      _state = E_WheelOfWoesSequenceState::SpinWheel;
      startSpin();
    } else if (_state == E_WheelOfWoesSequenceState::OutroDialog) {
      _state = E_WheelOfWoesSequenceState::Count;
      wrapItUp();
    }
  }

  void onWheelStopped(int quality) override {
    constexpr int mildest = 3;  // the kind of woe on an empty panel
    _state = E_WheelOfWoesSequenceState::PresentTrinket;
    play(_noRewardSound);
    playStinger();
    giveTrinket(GameParams::woeTrinkets().at(quality == 0 ? mildest : quality - 1).woeTrinkets,
                true);
  }

  void onTrinketAccepted() override {
    if (_state != E_WheelOfWoesSequenceState::PresentTrinket) return;
    _state = E_WheelOfWoesSequenceState::OutroDialog;
    requestDialog("AFTER_" + std::to_string(world()), false);
  }

 private:
  ENGINE_MEMBER_ENUM(E_WheelOfWoesSequenceState, int, INVALID = -1, IntroDialog, SpinWheel,
                     PresentTrinket, OutroDialog, Count)

  void check(const engine::Value& where) const {
    if (!_noRewardSound) where.fail("noRewardSound is missing");
  }

  // 1 to 3
  static int world() {
    const int index = Profile::singleton()->currentWorldIndexModEndless();
    return index == 1 || index == 2 ? index + 1 : 1;
  }

  const engine::SoundClip* _applauseMedium = nullptr;
  E_WheelOfWoesSequenceState _state = E_WheelOfWoesSequenceState::INVALID;
};
const engine::Registered<WheelOfWoesSequenceController> registered{"WheelOfWoesSequenceController"};

}  // namespace
}  // namespace N_game
