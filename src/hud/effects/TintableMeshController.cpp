#include "hud/effects/TintableMeshController.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "engine/objects/Engine.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/effects/TintableMeshData.h"
#include "hud/hero/UIHeroModel.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

const engine::Registered<TintableMeshController> registered{"TintableMeshController"};
const engine::Registered<TintableMeshData> registered{"TintableMeshData"};

constexpr BuffDefinition::E_Type petrified = BuffDefinition::E_Type::Petrified;

}  // namespace

void TintableMeshData::describe(engine::Describe<TintableMeshData>& type) {
  type.base<engine::Asset>()
      .required("tintAnimation", &TintableMeshData::tintAnimation)
      .required("tintColorDamage", &TintableMeshData::tintColorDamage)
      .required("tintDeathPulseAnimation", &TintableMeshData::tintDeathPulseAnimation)
      .required("tintColorDealthPulse", &TintableMeshData::tintColorDealthPulse);
}

void TintableMeshController::describe(engine::Describe<TintableMeshController>& type) {
  type.base<engine::Component>()
      .field("flashStrength", &TintableMeshController::_flashStrength)
      .method("updateRendererList", &TintableMeshController::updateRendererList);
}

// --- Its actor

void TintableMeshController::onEnabled() {
  using Self = TintableMeshController;
  _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&Self::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
  _events.join<&Self::onBuffRemoved>(E_GameEvent::EGE_BuffRemoved, this);
  _events.join<&Self::onPegInitialized>(E_GameEvent::EGE_PegInitialized, this);
  _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
}

void TintableMeshController::onStart() {
  updateRendererList();
  _tintableMeshData = engine::current().content().find<TintableMeshData>("TintableMeshData");
  if (const auto* physics = object().getInChildren<EnginePhysicsObject>()) {
    _dependentPhysicsObject = &physics->object();
  }
  findOwner();
}

void TintableMeshController::findOwner() {
  _owner = object().getInParents<BoardActor>();
  if (!_owner && object().getInParents<UIHeroModel>()) _owner = ObjectMan::getHeroActor();
  if (!_owner) return;
  greyIfPetrified();
  if (_owner->hero() && _owner->health() <= 0.001f) startDeathPulse();
}

// An object of the board's scene becomes an actor when the board is filled.
void TintableMeshController::onPegInitialized(const PegInitializedData& peg) {
  if (!_owner && peg.actor && object().isUnder(peg.actor->object())) findOwner();
}

// A saved board gets its buffs back after its pegs.
void TintableMeshController::onRoundBeginning() {
  if (!_owner) findOwner();
  greyIfPetrified();
}

void TintableMeshController::greyIfPetrified() {
  if (_isApplyingDesaturation > 0 || !BuffMan::hasBuffApplied(_owner.get(), petrified)) return;
  _isApplyingDesaturation = 1;
  updateDesaturation(1);
}

// --- What happens to it

void TintableMeshController::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (!_owner || change.target != _owner) return;
  if (_owner->hero()) updateDeathPulse(change);
  const bool isMeant =
      !_dependentPhysicsObject || change.targetSceneObject == _dependentPhysicsObject;
  if (change.delta < 0 && !_isDoingDeathPulse && isMeant) startFlash();
}

void TintableMeshController::updateDeathPulse(const ActorHealthModifiedData& change) {
  if (change.prevHealthPercent > 0 && change.finalHealthPercent == 0) {
    startDeathPulse();
  } else if (change.prevHealthPercent == 0 && change.finalHealthPercent > 0) {
    _isDoingDeathPulse = false;
    updateReplacePercent(0);
  }
}

void TintableMeshController::onBuffApplied(const BuffAppliedData& buff) {
  if (!_owner || buff.target != _owner || !buff.definition->hasType(petrified)) return;
  if (buff.result != E_StackAdditionResult::NewStackAdded) return;
  ++_isApplyingDesaturation;
  updateDesaturation(1);
}

void TintableMeshController::onBuffRemoved(const BuffRemovedData& buff) {
  if (!_owner || buff.target != _owner || !buff.definition->hasType(petrified)) return;
  if (_isApplyingDesaturation > 0 && --_isApplyingDesaturation == 0) updateDesaturation(0);
}

// --- Colours

void TintableMeshController::startDeathPulse() {
  if (!_tintableMeshData) return;
  _animationTimer = 0;
  _isDoingDeathPulse = true;
  updateReplaceColor(_tintableMeshData->tintColorDealthPulse);
}

void TintableMeshController::startFlash() {
  if (!_tintableMeshData) return;
  _animationTimer = 0;
  _isDoingAnimation = true;
  updateReplaceColor(_tintableMeshData->tintColorDamage);
}

void TintableMeshController::onFrame(float time) {
  if (_isDoingDeathPulse) {
    pulse(time);
  } else if (_isDoingAnimation) {
    flash(time);
  }
}

void TintableMeshController::pulse(float time) {
  updateReplaceColor(_tintableMeshData->tintColorDealthPulse);
  const float duration = _tintableMeshData->animationDurationDeathPulse();
  _animationTimer += time;
  if (_animationTimer > duration) _animationTimer -= duration;
  updateReplacePercent(_tintableMeshData->tintDeathPulseAnimation.at(_animationTimer));
}

void TintableMeshController::flash(float time) {
  _isDoingAnimation = _animationTimer < _tintableMeshData->animationDuration();
  _animationTimer += time;
  const float flash = _tintableMeshData->tintAnimation.at(_animationTimer) * _flashStrength;
  updateReplacePercent(_isDoingAnimation ? flash : 0);
}

void TintableMeshController::updateReplaceColor(const engine::Color& color) {
  for (const auto& renderer : _renderers) {
    if (renderer) renderer->setReplaceColor(color);
  }
}

void TintableMeshController::updateReplacePercent(float replacePercent) {
  for (const auto& renderer : _renderers) {
    if (renderer) renderer->setReplacePercent(replacePercent);
  }
}

void TintableMeshController::updateDesaturation(float desaturation) {
  for (const auto& renderer : _renderers) {
    if (renderer) renderer->setDesaturation(desaturation);
  }
}

void TintableMeshController::updateRendererList() {
  _renderers.clear();
  for (auto* renderer : object().getAllInChildren<engine::SpriteRenderer>(true)) {
    _renderers.emplace_back(renderer);
  }
  if (_isApplyingDesaturation > 0) updateDesaturation(1);
}

}  // namespace N_game
