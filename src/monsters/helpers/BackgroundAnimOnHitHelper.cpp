#include <algorithm>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// A piece of the set that follows the fight: it moves when certain pegs are hit or counted.
class BackgroundAnimOnHitHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<BackgroundAnimOnHitHelper>& type) {
    using Self = BackgroundAnimOnHitHelper;
    type.base<engine::Component>()
        .required("animator", &Self::_animator)
        .field("pegDefsToListenForHitFrom", &Self::_pegDefsToListenForHitFrom)
        .field("pegDefsToListenForPegScoredFrom", &Self::_pegDefsToListenForPegScoredFrom)
        .required("triggerToSet", &Self::_triggerToSet);
  }

 protected:
  void onEnabled() override {
    using Self = BackgroundAnimOnHitHelper;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onPegScored>(E_GameEvent::EGE_PegScored, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  using Definitions = std::vector<const PegDefinition*>;

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    if (peg) answer(_pegDefsToListenForHitFrom, peg->definition());
  }
  void onPegScored(const PegScoredData& score) {
    answer(_pegDefsToListenForPegScoredFrom, score.definition);
  }
  void answer(const Definitions& heard, const PegDefinition* kind) const {
    const bool isHeard = std::find(heard.begin(), heard.end(), kind) != heard.end();
    if (isHeard && _animator) _animator->setTrigger(_triggerToSet);
  }

  engine::Ref<engine::Animator> _animator;
  Definitions _pegDefsToListenForHitFrom;
  Definitions _pegDefsToListenForPegScoredFrom;
  std::string _triggerToSet;
  Subscriptions _events;
};
const engine::Registered<BackgroundAnimOnHitHelper> registered{"BackgroundAnimOnHitHelper"};

}  // namespace
}  // namespace N_game
