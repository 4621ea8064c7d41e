#include "board/callouts/CalloutMan.h"
#include "presentation/shows/HeroCenteredPresentation.h"

namespace N_game {
namespace {

class LevelUpPresentation final : public HeroCenteredPresentation {
 public:
  static void describe(engine::Describe<LevelUpPresentation>& type) {
    type.base<HeroCenteredPresentation>();
  }

  engine::Routine doSpecificPresent() override {
    CalloutMan::spawnHeroLevelUpCallout();
    co_await HeroCenteredPresentation::doSpecificPresent();
  }
};
const engine::Registered<LevelUpPresentation> registered{"LevelUpPresentation"};

}  // namespace
}  // namespace N_game
