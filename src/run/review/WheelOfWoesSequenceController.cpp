#include "app/events/E_UIEvent.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"
#include "run/review/CurtainShow.h"

namespace N_game {
namespace {

// The wheel that gives the hero a woe to carry through the next world.
class WheelOfWoesSequenceController final : public CurtainShow {
 public:
  static void describe(engine::Describe<WheelOfWoesSequenceController>& type) {
    type.base<CurtainShow>();
  }

  WheelOfWoesSequenceController()
      : CurtainShow(E_UIEvent::WheelOfWoesStartRequested,
                    E_ApplicationEvent::EAE_WheelOfWoesComplete, E_DialogCategory::WheelOfWoes,
                    "WOES") {}

 protected:
  std::vector<std::string> greetings() const override {
    constexpr int firstWithWoes = 3;  // the encore rank
    constexpr int anyHero = static_cast<int>(E_Hero::EH_COUNT);
    const Profile& profile = *Profile::singleton();
    const bool isFirst =
        world() == "1" && profile.isFirstTimePlayingEncoreRank(anyHero, firstWithWoes);
    return {isFirst ? "FIRST" : "BEFORE_" + world()};
  }
  std::string farewell() const override { return "AFTER_" + world(); }

 private:
  static std::string world() {
    return std::to_string(Profile::singleton()->currentWorldIndexModEndless() + 1);
  }
};
const engine::Registered<WheelOfWoesSequenceController> registered{"WheelOfWoesSequenceController"};

}  // namespace
}  // namespace N_game
