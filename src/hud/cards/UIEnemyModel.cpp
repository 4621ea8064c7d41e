#include "hud/cards/UIEnemyModel.h"

#include "app/AnimationEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/draw/SpriteRenderer.h"
#include "hud/cards/SilentCopy.h"

namespace N_game {
namespace {

const engine::Registered<UIEnemyModel> registered{"UIEnemyModel"};

}  // namespace

void UIEnemyModel::describe(engine::Describe<UIEnemyModel>& type) {
  type.base<engine::Component>()
      .field("scale", &UIEnemyModel::_scale)
      .field("height", &UIEnemyModel::_height)
      .field("outline", &UIEnemyModel::_outline);
}

void UIEnemyModel::onEnabled() {
  _events.join<&UIEnemyModel::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
}

void UIEnemyModel::showKind(const PegDefinition& kind) {
  const engine::Template* model = kind.modelPrefab ? kind.modelPrefab : kind.prefab;
  if (kind.modelPrefabUIOverride) model = kind.modelPrefabUIOverride;
  setEnemyPegDefinitionId(kind.uiDefinitionId());
  if (model) setEnemyModel(*model, kind.uiDefinitionId());
}

void UIEnemyModel::setEnemyModel(const engine::Template& model, const std::string& definitionId) {
  _enemyPegDefinitionId = definitionId;
  if (_likeness) _likeness->destroy();
  engine::SceneObject& copy = makeSilentCopy(model, object());
  _likeness = &copy;
  copy.setPosition(engine::Vec3(0));
  copy.setScale(copy.scale() * scaleFor(copy));
  _enemyModel = copy.getInChildren<PegModel>();
  if (!_enemyModel) return;
  const PegModel& looks = *_enemyModel;
  _idleAnimationClip = looks.uiIdleLoopClip() ? looks.uiIdleLoopClip() : looks.idleLoopClip();
  _hitAnimationClip = looks.hitAnimationClip();
  _hitToIdleAnimationClip =
      looks.uiHitToIdleClip() ? looks.uiHitToIdleClip() : looks.hitToIdleAnimationClip();
  play(_idleAnimationClip, AnimationState::AS_Idle);
}

float UIEnemyModel::scaleFor(engine::SceneObject& copy) const {
  engine::SceneObject* outline = copy.findPath(_outline);
  const auto* picture = outline ? outline->get<engine::SpriteRenderer>() : nullptr;
  return picture ? std::min(_scale, _height / picture->bounds().size().y) : _scale;
}

void UIEnemyModel::ensureVisibility() {
  for (engine::SceneObject* child : object().children()) showOnPanel(*child);
}

void UIEnemyModel::onActorHealthModified(const ActorHealthModifiedData& change) {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  if (change.delta >= 0 || !peg || peg->getUIDefinitionID() != _enemyPegDefinitionId) return;
  if (_hitAnimationClip) {
    if (_enemyModel) _enemyModel->getAnimation().stop();  // a second hit begins anew
    play(_hitAnimationClip, AnimationState::AS_Hit);
  }
  if (change.finalHealth == 0) --_enemyCount;
}

void UIEnemyModel::onFrame(float) {
  switch (_animationState) {
    case AnimationState::AS_Hit:
      if (!isComplete(_hitAnimationClip)) return;
      if (_enemyCount >= 1) return play(_hitToIdleAnimationClip, AnimationState::AS_HitToIdle);
      _animationState = AnimationState::AS_Dead;
      return;
    case AnimationState::AS_HitToIdle:
      if (isComplete(_hitToIdleAnimationClip)) play(_idleAnimationClip, AnimationState::AS_Idle);
      return;
    case AnimationState::AS_Dead:
      if (_enemyCount >= 1) play(_hitToIdleAnimationClip, AnimationState::AS_HitToIdle);
      return;
    default:
      return;
  }
}

void UIEnemyModel::play(Clip clip, AnimationState state) {
  if (clip && _enemyModel) _enemyModel->getAnimation().play(*clip);
  _animationState = state;
}

bool UIEnemyModel::isComplete(Clip clip) const {
  return !clip || !_enemyModel ||
         N_extensions::AnimationEx::isAnimationComplete(_enemyModel->getAnimation(), *clip);
}

}  // namespace N_game
