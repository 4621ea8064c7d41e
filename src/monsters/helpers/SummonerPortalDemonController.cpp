#include "monsters/helpers/SummonerPortalDemonController.h"

#include "app/events/GameEventDispatcher.h"
#include "app/random/ERandom.h"
#include "board/ObjectMan.h"
#include "board/events/ContextNamespace.h"
#include "heroes/HeroBase.h"
#include "monsters/helpers/PortalEvents.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

using engine::Vec3;
using N_application::ERandom;

const engine::Registered<SummonerPortalDemonController> registered{"SummonerPortalDemonController"};

float draw(const engine::Vec2& interval) { return ERandom::Default.Range(interval.x, interval.y); }

float angleOf(const Vec3& way) { return std::atan2(way.y, way.x); }

}  // namespace

void SummonerPortalDemonController::describe(
    engine::Describe<SummonerPortalDemonController>& type) {
  using Self = SummonerPortalDemonController;
  type.base<engine::Component>()
      .required("speedInterval", &Self::_speedInterval)
      .required("turnSpeedInterval", &Self::_turnSpeedInterval);
}

void SummonerPortalDemonController::onCreated() {
  _actor = object().get<BoardActor>();
  const float angle = ERandom::Default.Range(-std::numbers::pi_v<float>, std::numbers::pi_v<float>);
  _facing = {std::cos(angle), std::sin(angle), 0};
  _speed = draw(_speedInterval);
  _turnSpeed = draw(_turnSpeedInterval);
}

void SummonerPortalDemonController::onEnabled() {
  _events.join<&SummonerPortalDemonController::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted,
                                                                this);
}

void SummonerPortalDemonController::onDisabled() {
  _events.leave();
  const ContextEntry* owner =
      _actor ? _actor->findContextEntry(ContextNamespace::KEY_INSTIGATOR) : nullptr;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PortalDemonRemoved,
      PortalDemonRemovedData{owner ? owner->getBoardActorValue() : nullptr, owner != nullptr});
}

void SummonerPortalDemonController::onFrame(float dt) {
  const float time = SimulationTime::getDeltaSimulationTime(dt);
  turnToward(desiredWay(), glm::clamp(time * _turnSpeed, 0.0f, 1.0f));
  object().setWorldPosition(object().worldPosition() + _facing * _speed * time);
  object().setWorldRotation(engine::turned(glm::degrees(angleOf(_facing)) - 90));
  const Vec3 place = object().worldPosition();
  if (std::abs(place.x) > 75 || place.y > 130 || place.y < -10) destroyDemon();
}

void SummonerPortalDemonController::destroyDemon() { object().destroyNow(); }

Vec3 SummonerPortalDemonController::desiredWay() const {
  const HeroBase* hero = ObjectMan::getHeroBase();
  const Vec3 goal = _finaleActivated ? Vec3(0, 200, 0)
                    : hero           ? hero->object().worldPosition()
                                     : object().worldPosition();
  return engine::directionOf(goal - object().worldPosition());
}

void SummonerPortalDemonController::turnToward(const Vec3& way, float part) {
  if (way == Vec3(0)) return;
  const float angle = angleOf(_facing);
  const float turn = std::remainder(angleOf(way) - angle, 2 * std::numbers::pi_v<float>);
  const float next = angle + turn * part;
  _facing = {std::cos(next), std::sin(next), 0};
}

}  // namespace N_game
