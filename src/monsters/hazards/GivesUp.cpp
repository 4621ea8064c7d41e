#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Component.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Whoever has next to nothing left when a shot is over falls by itself: nobody should spend a whole
// shot on that. The last of a room goes sooner, so that the next shot is aimed at a chest.
class GivesUp final : public engine::Component {
 public:
  using Self = GivesUp;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("health", &Self::_health)
        .required("percent", &Self::_percent)
        .required("percentAlone", &Self::_percentAlone);
  }

 protected:
  void onEnabled() override { _events.join<&Self::look>(E_GameEvent::EGE_RoundEnding, this); }
  void onDisabled() override { _events.leave(); }

 private:
  // Puzzles and bosses go by figures of their own.
  void look() const {
    if (Profile::singleton()->activeRunType() == E_RunType::DailyPuzzle) return;
    int standing = 0;
    for (const PegState* peg : ObjectMan::getPegs()) standing += stands(*peg);
    const float percent = standing == 1 ? _percentAlone : _percent;
    std::vector<engine::Ref<BoardActor>> tired;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (isTired(*peg, percent)) tired.emplace_back(peg->boardActor());
    }
    for (const auto& one : tired) {
      // Also who has lost all that one shot may take.
      if (one) one->modifyOwnHealth(E_HealthModificationReason::INVALID, -one->health());
    }
  }

  // The small have to be hurt as well.
  bool isTired(const PegState& peg, float percent) const {
    if (!peg.isMonster() || peg.isBoss() || !stands(peg)) return false;
    const float most = peg.maxHealth();
    return peg.health() < std::max(most * percent / 100, std::min(_health, most / 3));
  }

  // Authored: less than that, or than that share of all
  float _health = 0;
  float _percent = 0;
  float _percentAlone = 0;

  // Running
  Subscriptions _events;
};
const engine::Registered<GivesUp> registered{"GivesUp"};

}  // namespace
}  // namespace N_game
