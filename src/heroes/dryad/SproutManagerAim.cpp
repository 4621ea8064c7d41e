// What the dryad's skills do with her sprouts.

#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/Aiming.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "heroes/dryad/SproutManager.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

constexpr float longAgo = 999;              // seconds; the first pick counts at once
constexpr float everywhere = 10000;         // units: farther than the board is wide
constexpr float slowMoAfterArrival = 0.5f;  // seconds

void playAlone(const Action* action) {
  BoardEventContext nothing;
  if (action) action->trigger(nothing);
}

Vec3 flat(const Vec3& place) { return {place.x, place.y, 0}; }

}  // namespace

// --- Which sprout to go to

void SproutManager::aimingStarted() {
  _delayForTargetingUpdateTimer = longAgo;
  _sproutsOrderedByAngle = Aiming::byAngle(_sprouts, object().worldPosition());
  _treeStrideAimActive = true;
  _treeStrideDestinationPos = Vec3(0);
  const Vec3& committed = _sproutForTreeStrideDelayedUpdate.position;
  const BoardActor* there = getClosestSproutActorToPoint(committed);
  if (!there || !isSamePlace(flat(there->object().worldPosition()), committed)) {
    _sproutForTreeStride = _sproutForTreeStrideDelayedUpdate = {};
  }
  UIEventDispatcher::fireEvent(E_UIEvent::DruidFineAimHintEnable);
}

Vec2 SproutManager::getClosestSproutToInputDir(const Vec3& heroPos, Vec2 inputDir) {
  engine::Ref<BoardActor> picked =
      Aiming::inDirection(_sprouts, heroPos, inputDir, _maxTargetingAngle, everywhere);
  if (!picked) {
    _sproutForTreeStrideDelayedUpdate.position = Vec3(0);
    return Vec2(0);
  }
  if (const auto pointed = Aiming::underCursor(_sprouts, _maxKBMTargetingRadius)) picked = pointed;
  const Vec3 place = flat(picked->object().worldPosition());
  _sproutForTreeStride = {place, place - flat(heroPos)};
  if (!isSamePlace(place, _sproutForTreeStrideDelayedUpdate.position)) {
    _delayForTargetingUpdateTimer += engine::services().clock.frameTime();
    if (_delayForTargetingUpdateTimer > _delayForTargetingUpdateTime) {
      _sproutForTreeStrideDelayedUpdate = _sproutForTreeStride;
      _delayForTargetingUpdateTimer = 0;
    }
  }
  return place;
}

Vec2 SproutManager::getNextSproutInDirection(const Vec3& heroPos, Vec2 aimDir, Vec2 nextDir) {
  Pick& committed = _sproutForTreeStrideDelayedUpdate;
  const engine::Ref<BoardActor> current = getClosestSproutActorToPoint(committed.position);
  const auto next = Aiming::beside(_sproutsOrderedByAngle, current, aimDir, nextDir);
  if (next) {
    const Vec3 place = flat(next->object().worldPosition());
    committed = _sproutForTreeStride = {place, place - flat(heroPos)};
    _delayForTargetingUpdateTimer = 0;
  }
  return committed.position;
}

BoardActor* SproutManager::getSproutWalkTarget() const {
  return getClosestSproutActorToPoint(_treeStrideDestinationPos);
}

// --- On the way there

// A hero who has landed by now stays there.
void SproutManager::onTreeStrideActivate() {
  const bool isFlying = _heroEPO && _heroEPO->isEnabled();
  if (hasValidSproutTarget() && isFlying) {
    startTravelling(_sproutForTreeStrideDelayedUpdate.position);
  } else {
    playAlone(_treeStrideSlowMoRemoveAction);
  }
  _treeStrideAimActive = false;
  UIEventDispatcher::fireEvent(E_UIEvent::DruidFineAimHintDisable);
}

void SproutManager::startTravelling(const Vec3& destination) {
  _heroEPO->setEnabled(false);
  _treeStrideDestinationPos = destination;
  _sproutForTreeStrideDelayedUpdate = {
      Vec3(0), engine::directionOf(destination - flat(object().worldPosition()))};
  _sproutForTreeStride.position = Vec3(0);
  _isTimeToTreeStrideTravel = true;
  showPath(true);
  if (HeroModel* model = ObjectMan::getHeroModel()) {
    model->setAnimatorTriggerFromAbility("FiredSproutwalk");
    model->setWindup(false);
  }
  if (_heroShadowGO) _heroShadowGO->setActive(false);
}

void SproutManager::stopTravelling() {
  if (!_isTimeToTreeStrideTravel) return;
  _isTimeToTreeStrideTravel = false;
  showPath(false);
  playAlone(_treeStrideSlowMoRemoveAction);
}

// From the hero to where it goes.
void SproutManager::showPath(bool isShown) {
  engine::SceneObject* path = _treeStridePathAnchorTransform.get();
  if (!path) return;
  path->setActive(isShown);
  const Vec3 from = flat(object().worldPosition());
  const Vec3 way = _treeStrideDestinationPos - from;
  path->setWorldPosition(from + way / 2.0f);
  path->setWorldRotation(facing(Vec2(way)));
  path->setScale({std::max(glm::length(way), 0.01f), 1, 1});
}

void SproutManager::onFrame(float time) {
  if (OpenMenus::isAny()) return;
  if (_isTimeToTreeStrideTravel) travel(time);
  countDownSlowMo(time);
}

void SproutManager::travel(float time) {
  const Vec3 direction = _sproutForTreeStrideDelayedUpdate.direction;
  object().setWorldPosition(object().worldPosition() +
                            direction * _treeStrideTravelSpeed * time * 60.0f);
  showPath(true);
  const Vec3 left = _treeStrideDestinationPos - flat(object().worldPosition());
  if (direction == Vec3(0) || glm::dot(left, direction) <= 0) arrive(direction);
}

void SproutManager::arrive(const Vec3& direction) {
  _isTimeToTreeStrideTravel = false;
  _treeStrideSlowMoExitTimer = slowMoAfterArrival;
  showPath(false);
  object().setWorldPosition(_treeStrideDestinationPos + direction * _treeStrideTeleportPosOffset);
  Game::keepInside(object());
  _heroEPO->setEnabled(true);
  _heroEPO->setLinearVelocity(direction * _treeStrideMoveBoostScale);
  playAlone(_treeStrideZoomRemoveAction);
  if (_sproutWalkArrivalParticles) {
    engine::current().instantiate(*_sproutWalkArrivalParticles, object().worldPosition(),
                                  object().worldRotation());
  }
  if (HeroModel* model = ObjectMan::getHeroModel()) {
    model->setAnimatorTriggerFromAbility("FinishedSproutwalk");
    model->setWindup(true);
  }
  if (_heroShadowGO) _heroShadowGO->setActive(true);
}

void SproutManager::countDownSlowMo(float time) {
  if (_treeStrideSlowMoExitTimer <= 0) return;
  _treeStrideSlowMoExitTimer -= time;
  if (_treeStrideSlowMoExitTimer > 0 || _treeStrideAimActive) return;
  playAlone(_treeStrideSlowMoRemoveAction);
}

// --- Thorns from the hero, and from every sprout near her

void SproutManager::trackThornBird(CheapThornBirdController& bird) {
  _activeThornBirds.emplace_back(&bird);
}

void SproutManager::removeThornBird(const CheapThornBirdController& bird) {
  const auto found = std::find(_activeThornBirds.begin(), _activeThornBirds.end(), &bird);
  if (found != _activeThornBirds.end()) _activeThornBirds.erase(found);
}

void SproutManager::aimingThornBirdsStarted(const Vec3& heroPos) {
  hideThornAimers();
  for (const auto& sprout : _sprouts) {
    if (_aimedSprouts.size() + 1 >= _sproutAimers.size()) break;
    if (!sprout) continue;
    const float way = glm::distance(sprout->object().worldPosition(), heroPos);
    if (way < _thornBlastSproutRadius) _aimedSprouts.push_back(sprout);
  }
  for (std::size_t i = 0; i <= _aimedSprouts.size() && i < _sproutAimers.size(); ++i) {
    _sproutAimers[i]->setActive(true);
  }
  if (_thornBlastRadiusGO) _thornBlastRadiusGO->setActive(true);
}

// The aimers hang below the hero and move along, so each is put back on its sprout.
void SproutManager::updateThornBlastSproutAimers(Vec2 inputDir) {
  const bool isToTheLeft = inputDir.x < 0;
  const float angle = degreesBetween(inputDir, Vec2(0, 1)) * (isToTheLeft ? 1 : -1);
  for (std::size_t i = 0; i < _sproutAimers.size(); ++i) {
    engine::SceneObject& aimer = *_sproutAimers[i];
    if (!aimer.isActive()) continue;
    const BoardActor* sprout = i < _aimedSprouts.size() ? _aimedSprouts[i].get() : nullptr;
    aimer.setWorldPosition(sprout ? sprout->object().worldPosition() : object().worldPosition());
    aimer.setWorldRotation(engine::turned(angle));
    aimer.setScale({isToTheLeft ? -1 : 1, 1, 1});
  }
  if (HeroModel* model = ObjectMan::getHeroModel()) model->setIsFlipped(isToTheLeft);
}

void SproutManager::onSproutThornBlastThrows(const BoardEventContext& cast) {
  int count = 1;  // the hero's own
  for (const auto& sprout : std::vector(_aimedSprouts)) {
    if (!sprout) continue;
    throwFrom(*sprout, cast);
    ++count;
  }
  hideThornAimers();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LaunchedThornbirds,
                                 LaunchedThornbirdsData{count});
}

void SproutManager::throwFrom(BoardActor& sprout, const BoardEventContext& cast) {
  using Keys = ContextNamespace;
  BoardActor* hero = ObjectMan::getHeroActor();
  BoardEventContext context;
  context.set(Keys::KEY_DIRECTION, cast.get<Vec2>(Keys::KEY_DIRECTION).value_or(Vec2(0)));
  context.set(Keys::KEY_SOURCE, engine::Ref<BoardActor>(&sprout));
  context.set(Keys::KEY_INSTIGATOR, engine::Ref<BoardActor>(hero));
  context.set(Keys::KEY_LEVEL, cast.get<int>(Keys::KEY_LEVEL).value_or(0));
  _thornBlastSpawnActorAction->trigger(context);
  if (_thornBirdsBloomChanceBuff && BuffMan::hasBuffApplied(hero, _thornBirdsBloomChanceBuff, "")) {
    tryBonusBloomUsingArmorChance(&sprout);
  }
}

void SproutManager::onAbilityUseInterrupted(const engine::Ref<engine::Living>& user) {
  const auto* actor = dynamic_cast<const BoardActor*>(user.get());
  if (actor && actor->hero()) hideThornAimers();
}

void SproutManager::hideThornAimers() {
  _aimedSprouts.clear();
  for (const auto& aimer : _sproutAimers) aimer->setActive(false);
  if (_thornBlastRadiusGO) _thornBlastRadiusGO->setActive(false);
}

// --- A swarm is drawn to them

float SproutManager::calculateSwarmMoveSpeedBoost(Vec2 inputDir) const {
  float best = 0;
  for (const auto& sprout : _sprouts) {
    if (!sprout) continue;
    const Vec2 way = sprout->object().worldPosition() - object().worldPosition();
    const float byAngle = 1 - degreesBetween(inputDir, way) / _swarmMaxAngle;
    const float byDistance = 1 - glm::length(way) / _swarmMaxDistance;
    best = std::max(best, std::max(byAngle, 0.0f) * std::max(byDistance, 0.0f));
  }
  return 1 + std::min(best, 1.0f) * (_swarmMaxSpeedBoost - 1);
}

}  // namespace N_game
