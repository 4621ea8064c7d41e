#include "board/callouts/CalloutMan.h"

#include "app/events/E_GameEvent.h"
#include "app/texts/StringProcessor.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/Callout.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "hud/hero/UIHeroModel.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

const engine::Registered<CalloutMan> registered{"CalloutMan"};

std::string withPlus(float change) {
  return (change > 0 ? "+" : "") + StringProcessor::decimal(change);
}

engine::Vec3 placeOverPeg(const PegState& peg) {
  const engine::Vec3 place = peg.object().worldPosition();
  return peg.model() ? place + peg.model()->getStatModifiedCalloutOffset() : place;
}

engine::Vec3 keptWithin(const Callout::Bounds& bounds, engine::Vec3 position) {
  if (bounds == Callout::Bounds{}) return position;
  const auto [x, y, width, height] = bounds;
  return {std::clamp(position.x, x, x + width), std::clamp(position.y, y, y + height), position.z};
}

// While the hero waits in the launcher its body lies elsewhere: what is seen is the model.
engine::Vec3 placeOverHero(const engine::Template& callout) {
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (!hero) return {};
  const engine::Vec3 body = hero->object().worldPosition();
  const engine::SceneObject* anchor = hero->calloutAnchor();
  engine::Vec3 place = anchor ? anchor->worldPosition() : body;
  const HeroModel* model = ObjectMan::getHeroModel();
  if (!model) return place;
  if (model->isInBallista()) place += model->object().worldPosition() - body;
  const auto* prototype = callout.prototype().get<Callout>();
  return prototype ? keptWithin(prototype->getConstrainingBounds(), place) : place;
}

// Beside what was hit, on the side away from the hero. Below it is the monster's health bar.
engine::Vec3 besideHit(const Callout& callout, const engine::Vec3& hit) {
  constexpr float widest = 55;  // beyond it the frame begins
  const HeroBase* hero = ObjectMan::getHeroBase();
  const bool isOnLeft = hero && hit.x < hero->object().worldPosition().x;
  const float away = isOnLeft ? -callout.distanceBesideHit() : callout.distanceBesideHit();
  const bool isOnFrame = std::abs(hit.x + away) > widest;
  return hit + engine::Vec3(isOnFrame ? -away : away, 0, 0);
}

// Hits on the same target add up in one callout, instead of covering one another.
Callout* merge(const engine::Template& kind, const engine::Vec3& subject,
               const std::string& message) {
  for (Callout* other : Callout::all()) {
    const bool isNear = glm::distance(other->subject(), subject) < other->mergeDistance();
    if (other->kind() == &kind && isNear && other->add(message)) return other;
  }
  return nullptr;
}

// Words and numbers that come together are read one under the other.
void putUnderOthers(Callout& callout) {
  const float height = callout.lineHeight();
  if (height <= 0) return;
  engine::Vec3 position = callout.object().worldPosition();
  std::vector<engine::Vec3> others;
  for (const Callout* other : Callout::all()) {
    const engine::Vec3 place = other->object().worldPosition();
    const float reach = (other->width() + callout.width()) / 2;
    const bool isNear = std::abs(place.x - position.x) < reach;
    if (other != &callout && isNear && other->lineHeight() > 0) others.push_back(place);
  }
  std::ranges::sort(others, std::greater(), &engine::Vec3::y);
  for (const engine::Vec3& other : others) {
    if (std::abs(other.y - position.y) < height) position.y = other.y - height;
  }
  callout.object().setWorldPosition(position);
}

engine::Vec3 placeOver(const BoardActor& actor, const engine::Template& callout) {
  if (actor.peg()) return placeOverPeg(*actor.peg());
  return actor.hero() ? placeOverHero(callout) : engine::Vec3{0};
}

}  // namespace

void CalloutMan::describe(engine::Describe<CalloutMan>& type) {
  using Self = CalloutMan;
  type.base<engine::Component>()
      .field("heroCalloutSize", &Self::_heroCalloutSize)
      .field("monsterCalloutSize", &Self::_monsterCalloutSize)
      .field("radialJitterMaxAngle", &Self::_radialJitterMaxAngle)
      .field("verticalJitterMaxDistance", &Self::_verticalJitterMaxDistance)
      .field("pegScoreCallout", &Self::_pegScoreCallout)
      .field("pegScoreCalloutScarabPowered", &Self::_pegScoreCalloutScarabPowered)
      .field("heroHealthUpCallout", &Self::_heroHealthUpCallout)
      .field("heroHealthDownCallout", &Self::_heroHealthDownCallout)
      .field("heroManaUpCallout", &Self::_heroManaUpCallout)
      .field("heroManaDownCallout", &Self::_heroManaDownCallout)
      .field("heroXPUpCallout", &Self::_heroXPUpCallout)
      .field("heroPoisonHealthDownCallout", &Self::_heroPoisonHealthDownCallout)
      .field("heroBleedHealthDownCallout", &Self::_heroBleedHealthDownCallout)
      .field("heroShockHealthDownCallout", &Self::_heroShockHealthDownCallout)
      .field("heroEvadedCallout", &Self::_heroEvadedCallout)
      .field("heroLevelUpCallout", &Self::_heroLevelUpCallout)
      .field("heroChallengeCompletedCallout", &Self::_heroChallengeCompletedCallout)
      .field("heroChallengeFailedCallout", &Self::_heroChallengeFailedCallout)
      .field("enemyHealthUpCallout", &Self::_enemyHealthUpCallout)
      .field("enemyHealthDownCallout", &Self::_enemyHealthDownCallout)
      .field("enemyPoisonHealthDownCallout", &Self::_enemyPoisonHealthDownCallout)
      .field("enemyBleedHealthDownCallout", &Self::_enemyBleedHealthDownCallout)
      .field("enemyShockHealthDownCallout", &Self::_enemyShockHealthDownCallout)
      .field("immuneCallout", &Self::_immuneCallout);
}

void CalloutMan::onEnabled() {
  _events.join<&CalloutMan::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&CalloutMan::onActorManaModified>(E_GameEvent::EGE_ActorManaModified, this);
  _events.join<&CalloutMan::onHeroEvaded>(E_GameEvent::EGE_HeroEvaded, this);
  _events.join<&CalloutMan::onHeroXpModified>(E_GameEvent::EGE_HeroXpModified, this);
}

// --- Showing

Callout* CalloutMan::spawn(const engine::Template* callout, const engine::Vec3& subject,
                           const std::string& message) {
  const auto* prototype = callout ? callout->prototype().get<Callout>() : nullptr;
  if (!prototype || !_singleton || GameParams::disableCallouts()) return nullptr;
  const engine::Vec3 position = besideHit(*prototype, subject);
  if (Callout* merged = merge(*callout, subject, message)) {
    merged->object().setWorldPosition(position);
    return merged;
  }
  Callout& shown =
      *engine::current().instantiate(*callout, position, engine::noRotation).get<Callout>();
  shown.setOrigin(*callout, subject);
  if (!message.empty()) shown.setText(message);
  putUnderOthers(shown);
  shown.play();
  return &shown;
}

Callout* CalloutMan::spawnCallout(const engine::Template* callout, BoardActor* actor,
                                  const std::string& message) {
  if (!callout || !actor) return nullptr;
  Callout* shown = spawn(callout, placeOver(*actor, *callout), message);
  const bool isMonster = actor->peg() && actor->peg()->isMonster();
  if (shown && isMonster) shown->setSize(Callout::E_Size::Monster);
  if (shown) shown->goAlongWith(actor->object());
  return shown;
}

Callout* CalloutMan::spawnUIHeroCallout(const engine::Template* callout, E_ResourceBarType barType,
                                        const std::string& message) {
  const engine::SceneObject* hero = ObjectMan::getUIHero();
  const auto* model = hero ? hero->get<UIHeroModel>() : nullptr;
  if (!model || GameParams::disableUIHeroCallouts()) return nullptr;
  const engine::SceneObject& anchor = model->anchorOf(barType);
  Callout* shown = spawn(callout, anchor.worldPosition(), message);
  if (shown) shown->object().setLayerOfAll(anchor.layer());  // for the camera of the panel
  return shown;
}

Callout* CalloutMan::spawnPegScore(const engine::Vec3& position, int value, bool scarabPowered) {
  if (!_singleton) return nullptr;
  return spawn(
      scarabPowered ? _singleton->_pegScoreCalloutScarabPowered : _singleton->_pegScoreCallout,
      position, "+" + std::to_string(value));
}

Callout* CalloutMan::spawnGoldScore(const engine::Vec3& position, int value) {
  return spawnPegScore(position, value, false);
}

Callout* CalloutMan::spawnHeroLevelUpCallout() {
  if (!_singleton) return nullptr;
  return spawnCallout(_singleton->_heroLevelUpCallout, ObjectMan::getHeroActor(), "");
}

Callout* CalloutMan::spawnChallengeCompletedCallout(bool isSuccess) {
  if (!_singleton) return nullptr;
  return spawnCallout(isSuccess ? _singleton->_heroChallengeCompletedCallout
                                : _singleton->_heroChallengeFailedCallout,
                      ObjectMan::getHeroActor(), "");
}

Callout* CalloutMan::spawnImmuneCallout(BoardActor& target) {
  return _singleton ? spawnCallout(_singleton->_immuneCallout, &target, "") : nullptr;
}

// --- Events

const engine::Template* CalloutMan::calloutFor(const ActorHealthModifiedData& change,
                                               bool isHero) const {
  switch (change.damageType) {
    case E_DamageType::Shock:
      return isHero ? _heroShockHealthDownCallout : _enemyShockHealthDownCallout;
    case E_DamageType::Bleed:
      return isHero ? _heroBleedHealthDownCallout : _enemyBleedHealthDownCallout;
    case E_DamageType::Poison:
      return isHero ? _heroPoisonHealthDownCallout : _enemyPoisonHealthDownCallout;
    default:
      if (change.delta > 0) return isHero ? _heroHealthUpCallout : _enemyHealthUpCallout;
      return isHero ? _heroHealthDownCallout : _enemyHealthDownCallout;
  }
}

void CalloutMan::onActorHealthModified(const ActorHealthModifiedData& change) {
  const BoardActor* target = change.target.get();
  if (!target) return;
  if (target->hero()) {
    if (change.reason == E_HealthModificationReason::GameInit) return;
    spawnUIHeroCallout(calloutFor(change, true), E_ResourceBarType::HEALTH, withPlus(change.delta));
    return;
  }
  const PegState* peg = target->peg();
  if (!peg || !peg->isMonster() || !peg->definition()->needsCalloutOnHealthModified) return;
  const engine::Template* callout = calloutFor(change, false);
  if (!callout) return;
  spawn(callout, target->object().worldPosition(), StringProcessor::decimal(change.delta));
}

void CalloutMan::onActorManaModified(const ActorManaModifiedData& change) {
  using Reason = E_ManaModificationReason;
  const bool isFree = change.reason == Reason::AbilityUse && change.delta == 0;
  if (change.reason == Reason::GameInit || isFree) return;
  spawnUIHeroCallout(change.delta > 0 ? _heroManaUpCallout : _heroManaDownCallout,
                     E_ResourceBarType::MANA, withPlus(change.delta));
}

void CalloutMan::onHeroEvaded() { spawnCallout(_heroEvadedCallout, ObjectMan::getHeroActor(), ""); }

void CalloutMan::onHeroXpModified(const HeroXpModifiedData& change) {
  if (change.delta <= 0 || change.source == E_Source::ES_GameInit) return;
  spawnUIHeroCallout(_heroXPUpCallout, E_ResourceBarType::XP, "+" + std::to_string(change.delta));
}

}  // namespace N_game
