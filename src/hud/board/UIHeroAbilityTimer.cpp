#include "hud/board/UIHeroAbilityTimer.h"

#include "app/events/E_GameEvent.h"
#include "engine/animation/Animator.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

const engine::Registered<UIHeroAbilityTimer> registered{"UIHeroAbilityTimer"};

}  // namespace

void UIHeroAbilityTimer::describe(engine::Describe<UIHeroAbilityTimer>& type) {
  type.base<engine::Component>()
      .required("timerFill", &UIHeroAbilityTimer::_timerFill)
      .check<&UIHeroAbilityTimer::check>();
}

void UIHeroAbilityTimer::check(const engine::Value& where) const {
  const engine::AnimationClip* fill = _timerFill->definition()->states.front().clip;
  if (!fill || fill->length != 1) where.fail("the timerFill needs a clip of one second");
}

void UIHeroAbilityTimer::onEnabled() {
  using Self = UIHeroAbilityTimer;
  _events.join<&Self::onPresentationStarted>(E_GameEvent::EGE_ExclusivePresentationStarted, this);
  _events.join<&Self::onPresentationCompleted>(E_GameEvent::EGE_ExclusivePresentationCompleted,
                                               this);
}

void UIHeroAbilityTimer::setActive(bool value, float performanceTime, bool goesWithPlay) {
  if (!_singleton) return;
  _singleton->_timerFill->object().setActive(value);
  _singleton->_performanceTime = performanceTime;
  _singleton->_goesWithPlay = goesWithPlay;
}

void UIHeroAbilityTimer::onFrame(float) {
  const bool runs = _performanceTime > 0 && !_isHalted;
  const float pace = _goesWithPlay ? SimulationTime::getSimulationSpeed() : 1;
  _timerFill->setSpeed(runs ? pace / _performanceTime : 0);
}

}  // namespace N_game
