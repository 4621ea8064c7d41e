#include "app/events/E_UIEvent.h"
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
                    E_ApplicationEvent::EAE_WheelOfWoesComplete) {}
};
const engine::Registered<WheelOfWoesSequenceController> registered{"WheelOfWoesSequenceController"};

}  // namespace
}  // namespace N_game
