#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "engine/data/Asset.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "heroes/items/Ensemble.h"

namespace N_game {
namespace {

// What the first find of an ensemble does only beside another of them. Its name is called out
// once a shot.
class PlayTogetherAction final : public Action {
 public:
  static void describe(engine::Describe<PlayTogetherAction>& type) {
    type.base<Action>()
        .required("ensemble", &PlayTogetherAction::_ensemble)
        .required("actions", &PlayTogetherAction::_actions);
  }

  void trigger(BoardEventContext& context) const override {
    const HeroState* hero = ObjectMan::getHeroState();
    if (!hero || !_ensemble->isTogether(*hero)) return;
    callOut(context);
    for (const Action* action : _actions) action->trigger(context);
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    for (const Action* action : _actions) action->getStats(stats);
  }

 private:
  void callOut(const BoardEventContext& context) const {
    static const ContextKey currentRound = "CURRENTROUND";
    BoardActor* hero = ObjectMan::getHeroActor();
    const int round = context.get<int>(currentRound).value_or(0);
    const ContextKey calledOut = "CALLED_OUT_" + _ensemble->name();
    const ContextEntry* last = hero ? hero->findContextEntry(calledOut) : nullptr;
    if (!hero || (last && last->getIntValue() == round)) return;
    hero->setIntContextEntry(calledOut, round);
    CalloutMan::spawnEnsembleCallout(_ensemble->playerFacingName());
  }

  const Ensemble* _ensemble = nullptr;
  std::vector<const Action*> _actions;
};
const engine::Registered<PlayTogetherAction> registered{"PlayTogetherAction"};

}  // namespace
}  // namespace N_game
