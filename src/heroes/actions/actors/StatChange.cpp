#include "heroes/actions/actors/StatChange.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "heroes/stats/StatEvents.h"

namespace N_game {

void changeStat(const ActorAction::Roles& roles, const Stat& stat,
                const std::function<void()>& change) {
  const int level = roles.target.level();
  const float before = stat.getValue(level);
  change();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorStatModified,
                                 ActorStatModifiedData{.instigator = roles.instigator,
                                                       .source = roles.source,
                                                       .target = &roles.target,
                                                       .type = stat.type(),
                                                       .previousValue = before,
                                                       .newValue = stat.getValue(level)});
}

}  // namespace N_game
