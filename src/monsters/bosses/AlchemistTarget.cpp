#include "monsters/bosses/AlchemistTarget.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "board/population/PegPlaceholder.h"

namespace N_game {
namespace {

const engine::Registered<AlchemistTarget> registered{"AlchemistTarget"};

}  // namespace

void AlchemistTarget::describe(engine::Describe<AlchemistTarget>& type) {
  type.base<engine::Component>()
      .field("watchedPegs", &AlchemistTarget::_watchedPegs)
      .field("isHeroTarget", &AlchemistTarget::_isHeroTarget);
}

bool AlchemistTarget::hasValidMonsters() const {
  return std::any_of(_watchedPegStates.begin(), _watchedPegStates.end(),
                     [](const auto& peg) { return bool(peg); });
}

void AlchemistTarget::onEnabled() {
  _boardActor = object().get<BoardActor>();
  _watchedPegIds.clear();
  for (const auto& place : _watchedPegs) _watchedPegIds.push_back(place->object().name());
  _watchedPegStates.assign(_watchedPegIds.size(), {});
  _events.join<&AlchemistTarget::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
}

void AlchemistTarget::onPegCreated(const PegCreatedData& creation) {
  PegState* peg = ObjectMan::getPeg(creation.pegIndex);
  if (!peg || !N_extensions::ListEx::Contains(_watchedPegIds, peg->placeholderId())) return;
  const auto free = std::find_if(_watchedPegStates.begin(), _watchedPegStates.end(),
                                 [](const auto& known) { return !known; });
  if (free != _watchedPegStates.end()) *free = peg;
}

}  // namespace N_game
