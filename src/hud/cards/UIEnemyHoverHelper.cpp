#include <cmath>

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/text/TextRenderer.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

// Shows a monster's health in numbers while the player looks at its kind.
class UIEnemyHoverHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyHoverHelper>& type) {
    type.base<engine::Component>().required("remainingHealthText",
                                            &UIEnemyHoverHelper::_remainingHealthText);
  }

 protected:
  void onCreated() override { _remainingHealthText->object().setActive(false); }
  void onEnabled() override {
    using Self = UIEnemyHoverHelper;
    _events.join<&Self::onHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onUIEnemyPanelHoverOn>(E_UIEvent::UIEnemyPanelHoverOn, this);
    _events.join<&Self::onUIEnemyPanelHoverOff>(E_UIEvent::UIEnemyPanelHoverOff, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  using Kind = const PegDefinition*;

  // What stands in a board's scene becomes an actor when the board is filled.
  const PegState* peg() {
    if (!_boardActor) _boardActor = object().getInParents<BoardActor>();
    return _boardActor ? _boardActor->peg() : nullptr;
  }

  bool isOf(const Kind& kind) {  // also in another of its disguises
    return peg() && peg()->getUIDefinitionID() == kind->uiDefinitionId();
  }
  void onUIEnemyPanelHoverOn(const Kind& kind) {
    if (isOf(kind)) setHealthDisplayVisible(true);
  }
  void onUIEnemyPanelHoverOff(const Kind& kind) {
    if (isOf(kind)) setHealthDisplayVisible(false);
  }

  void setHealthDisplayVisible(bool isVisible) {
    if (!peg() || GameParams::disableHoverText()) return;
    _remainingHealthText->object().setActive(isVisible);
    if (!isVisible) return;
    const PegDefinition& kind = *peg()->definition();
    show(kind.shouldOverrideHealthDisplay
             ? kind.overrideHealthDisplayValue.getValue(_boardActor->level())
             : _boardActor->health());
  }

  void onHealthModified(const ActorHealthModifiedData& change) {
    if (!peg() || change.target != _boardActor || !_remainingHealthText->object().isActive())
      return;
    if (!peg()->definition()->shouldOverrideHealthDisplay) show(_boardActor->health());
  }

  void show(float health) {
    _remainingHealthText->setText("<q=health>" + std::to_string(std::lround(health)));
  }

  engine::Ref<engine::TextRenderer> _remainingHealthText;
  engine::Ref<BoardActor> _boardActor;
  Subscriptions _events;
};
const engine::Registered<UIEnemyHoverHelper> registered{"UIEnemyHoverHelper"};

}  // namespace
}  // namespace N_game
