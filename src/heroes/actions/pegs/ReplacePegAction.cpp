#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/DamageInfo.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// Another peg takes this one's place.
class ReplacePegAction final : public Action {
 public:
  static void describe(engine::Describe<ReplacePegAction>& type) {
    using Self = ReplacePegAction;
    type.base<Action>()
        .required("pegToSpawn", &Self::_pegToSpawn)
        .required("targetPegKey", &Self::_targetPegKey)
        .field("treatReplaceAsPegDefeated", &Self::_treatReplaceAsPegDefeated)
        .field("ignoreExtraDefeatMessage", &Self::_ignoreExtraDefeatMessage)
        .field("updateEnemyPanelUI", &Self::_updateEnemyPanelUI)
        .field("passHealthAndBuffsThroughToReplacement",
               &Self::_passHealthAndBuffsThroughToReplacement);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* actor = context.getObject<BoardActor>(_targetPegKey);
    if (!actor || !actor->peg()) return;
    if (_treatReplaceAsPegDefeated) defeat(*actor);
    PegReplacePassThroughData kept;
    if (_passHealthAndBuffsThroughToReplacement) {
      kept = {.health = actor->health(), .buffs = BuffMan::getBuffInstancesOnTarget(actor)};
    }
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_DestroyActorRequested,
        DestroyActorRequestedData{.actor = actor,
                                  .replacementPegOnRemovalOverride = _pegToSpawn,
                                  .replacePassThroughData = kept,
                                  .alreadySentDefeatMessage = _treatReplaceAsPegDefeated,
                                  .updateEnemyPanelUI = _updateEnemyPanelUI});
  }

 private:
  void defeat(BoardActor& actor) const {
    PegState& peg = *actor.peg();
    peg.modifyHealth({.amount = -actor.health(), .target = &actor}, _ignoreExtraDefeatMessage);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PegDefeated,
        PegDefeatedData{.pegIndex = peg.index(),
                        .position = actor.object().worldPosition(),
                        .definitionId = peg.getUIDefinitionID(),
                        .defeatLootValue = peg.defeatValue(),
                        .wasMonster = peg.isMonster(),
                        .wasDefeatRequiredToExit = peg.isDefeatRequiredToExit(),
                        .ignorePegTallyTracking = true});
  }

  const PegDefinition* _pegToSpawn = nullptr;
  ContextKey _targetPegKey;
  bool _treatReplaceAsPegDefeated = false;
  bool _ignoreExtraDefeatMessage = false;
  bool _updateEnemyPanelUI = false;
  bool _passHealthAndBuffsThroughToReplacement = false;
};
const engine::Registered<ReplacePegAction> registered{"ReplacePegAction"};

}  // namespace
}  // namespace N_game
