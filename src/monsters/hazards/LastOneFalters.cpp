#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Component.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// A room's last monster loses heart once it has stood alone for a shot: what is decided by then
// should not take long.
class LastOneFalters final : public engine::Component {
 public:
  using Self = LastOneFalters;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("buff", &Self::_buff);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::look>(E_GameEvent::EGE_RoundIntroPresentationRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  // Puzzles and bosses go by figures of their own.
  void look() {
    const PegState* last = nullptr;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isDefeatRequiredToExit() || peg->health() <= 0) continue;
      if (last || peg->isBoss()) return void(_alone = nullptr);
      last = peg;
    }
    if (!last || Profile::singleton()->activeRunType() == E_RunType::DailyPuzzle) return;
    BoardActor* actor = last->boardActor();
    const bool wasAlone = _alone.get() == actor;
    _alone = actor;
    if (wasAlone) BuffMan::applyBuff(_buff, _buff->name(), actor, actor, actor, last->level(), 1);
  }

  const BuffDefinition* _buff = nullptr;  // authored; lasts for a shot
  engine::Ref<BoardActor> _alone;
  Subscriptions _events;
};
const engine::Registered<LastOneFalters> registered{"LastOneFalters"};

}  // namespace
}  // namespace N_game
