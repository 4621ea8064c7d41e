#include "heroes/actions/flow/TimerTriggerAction.h"

#include "board/ObjectMan.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/flow/ActionTimers.h"

namespace N_game {
namespace {

const engine::Registered<TimerTriggerAction> registered{"TimerTriggerAction"};

}  // namespace

void TimerTriggerAction::describe(engine::Describe<TimerTriggerAction>& type) {
  using Self = TimerTriggerAction;
  type.base<Action>()
      .required("time", &Self::_time)
      .required("actionToTrigger", &Self::_actionToTrigger)
      .field("mustBeInBallista", &Self::_mustBeInBallista)
      .check<&Self::check>();
}

void TimerTriggerAction::check(const engine::Value& where) const {
  if (_time <= 0) where.fail("a time to wait is above 0");
}

void TimerTriggerAction::trigger(BoardEventContext& context) const {
  ActionTimers::start(*this, context);
}

void TimerTriggerAction::onTimeOver(BoardEventContext& context) const {
  const HeroModel* hero = ObjectMan::getHeroModel();
  if (!_mustBeInBallista || (hero && hero->isInBallista())) _actionToTrigger->trigger(context);
}

}  // namespace N_game
