#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"

namespace N_game {
namespace {

// Takes a spawned actor out of play again, or so many pegs of one kind.
class RemoveBoardActorAction final : public Action {
 public:
  static void describe(engine::Describe<RemoveBoardActorAction>& type) {
    using Self = RemoveBoardActorAction;
    type.base<Action>()
        .field("partnerSpawnAction", &Self::_partnerSpawnAction)
        .field("owningActorKey", &Self::_owningActorKey)
        .required("childActorKey", &Self::_childActorKey)
        .field("ownerChildContextEntryKey", &Self::_ownerChildContextEntryKey)
        .field("optionalDelay", &Self::_optionalDelay)
        .field("optionalDefinitionToFindAndRemove", &Self::_optionalDefinitionToFindAndRemove)
        .field("countToRemoveByDefinition", &Self::_countToRemoveByDefinition);
  }

  void trigger(BoardEventContext& context) const override {
    if (!context.ContainsKey(_childActorKey)) return;
    if (_optionalDefinitionToFindAndRemove) return removePegs();
    BoardActor* child = context.getActor(_childActorKey);
    request(child, context.getActor(_owningActorKey), child ? findKey(*child) : "");
  }

 private:
  void request(BoardActor* actor, BoardActor* owner, std::string key) const {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                   DestroyActorRequestedData{.actor = actor,
                                                             .owner = owner,
                                                             .actorContextKey = std::move(key),
                                                             .delay = _optionalDelay});
  }

  // Under which the owner remembers it.
  std::string findKey(const BoardActor& child) const {
    if (_ownerChildContextEntryKey.find('$') == std::string::npos || !_partnerSpawnAction) {
      return _ownerChildContextEntryKey;
    }
    const ContextEntry* id = child.findContextEntry(_partnerSpawnAction->name() +
                                                    SpawnBoardActorAction::UNIQUE_ID_SUFFIX);
    if (!id) return "";
    return BoardEventContext::constructUniqueKey(_ownerChildContextEntryKey, id->getIntValue());
  }

  void removePegs() const {
    std::vector<BoardActor*> found;
    for (PegState* peg : ObjectMan::getPegs()) {
      if (static_cast<int>(found.size()) >= _countToRemoveByDefinition) break;
      if (peg->definition() == _optionalDefinitionToFindAndRemove) {
        found.push_back(peg->boardActor());
      }
    }
    for (BoardActor* actor : found) request(actor, actor, "");
  }

  const SpawnBoardActorAction* _partnerSpawnAction = nullptr;
  ContextKey _owningActorKey = ContextNamespace::KEY_SOURCE;
  ContextKey _childActorKey;
  std::string _ownerChildContextEntryKey;
  float _optionalDelay = 0;
  const PegDefinition* _optionalDefinitionToFindAndRemove = nullptr;
  int _countToRemoveByDefinition = 1;
};
const engine::Registered<RemoveBoardActorAction> registered{"RemoveBoardActorAction"};

}  // namespace
}  // namespace N_game
