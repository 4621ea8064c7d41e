#include "app/events/E_GameEvent.h"
#include "app/events/UIEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/pegs/PegState.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/cards/StaysOnPanel.h"
#include "hud/cards/UIEnemyModel.h"
#include "monsters/helpers/InfectionEvents.h"

namespace N_game {
namespace {

// Shows what ails a monster, on the board and on the panel of its kind.
class InfectionHelper final : public engine::Component, public StaysOnPanel {
 public:
  using Self = InfectionHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("infectionGOsToUnhide", &Self::_infectionGOsToUnhide);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
    _events.join<&Self::onPopulatePegsCompleted>(Event::EGE_PopulatePegsCompleted, this);
    _events.join<&Self::onPopulatePegsCompleted>(Event::EGE_FinishedLoadingActiveBoard, this);
    _events.join<&Self::onRightWallEnterRequested>(E_UIEvent::RightWallEnterRequested, this);
    _events.join<&Self::onInfectionUnhideRequested>(E_UIEvent::InfectionHelperUnhideRequested,
                                                    this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  static constexpr auto infected = BuffDefinition::E_Type::Infected;

  void onPopulatePegsCompleted() {
    _boardActor = object().getInParents<BoardActor>();
    if (!_boardActor || !BuffMan::hasBuffApplied(_boardActor.get(), infected)) return;
    unhideInfection();
    _isShowingInfection = true;
  }
  // For monsters that join the board after it was filled.
  void onBuffApplied(const BuffAppliedData& buff) {
    if (!buff.target || !buff.definition->hasType(infected)) return;
    if (buff.target == object().getInParents<BoardActor>()) unhideInfection();
  }
  void onRightWallEnterRequested() {
    _UIModel = object().getInParents<UIEnemyModel>();
    if (!_isShowingInfection || !_boardActor || !_boardActor->peg()) return;
    UIEventDispatcher::fireEvent(
        E_UIEvent::InfectionHelperUnhideRequested,
        InfectionHelperUnhideRequestedData{_boardActor->peg()->getUIDefinitionID()});
  }
  void onInfectionUnhideRequested(const InfectionHelperUnhideRequestedData& request) {
    if (_UIModel && _UIModel->enemyPegDefinitionId() == request.pegDefintionID) unhideInfection();
  }
  void unhideInfection() {
    for (const auto& sign : _infectionGOsToUnhide) {
      if (sign) sign->setActive(true);
    }
  }

  std::vector<engine::Ref<engine::SceneObject>> _infectionGOsToUnhide;
  engine::Ref<BoardActor> _boardActor;  // on the board
  engine::Ref<UIEnemyModel> _UIModel;   // on a panel
  bool _isShowingInfection = false;     // since the board began
  Subscriptions _events;
};
const engine::Registered<InfectionHelper> registered{"InfectionHelper"};

}  // namespace
}  // namespace N_game
