#include "monsters/targeting/DrowConductorController.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/abilities/AbilityCaster.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/targeting/AimTurn.h"

namespace N_game {
namespace {

const engine::Registered<DrowConductorController> registered{"DrowConductorController"};

constexpr float beamWidth = 2;  // units

bool isBlind(const PegState& peg) {
  return BuffMan::hasBuffApplied(peg.boardActor(), BuffDefinition::E_Type::Blind);
}

bool isCasting(const PegState& peg) {
  return peg.abilityCaster() && peg.abilityCaster()->hasActiveAbility();
}

}  // namespace

void DrowConductorController::describe(engine::Describe<DrowConductorController>& type) {
  using Self = DrowConductorController;
  type.base<engine::Component>()
      .required("conductorDefinitions", &Self::_conductorDefinitions)
      .required("offset", &Self::_offset)
      .required("beam", &Self::_beam)
      .field("physicsObject", &Self::_physicsObject)
      .field("playSoundHelper", &Self::_playSoundHelper);
}

void DrowConductorController::onCreated() {
  if (_playSoundHelper) _soundVolume = _playSoundHelper->volume();
  using Event = E_GameEvent;
  using Self = DrowConductorController;
  _events.join<&Self::onBoardReady>(Event::EGE_BoardStart, this);
  _events.join<&Self::onBoardReady>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  _events.join<&Self::onAbilityUsed>(Event::EGE_AbilityUsed, this);
  _events.join<&Self::onAbilityDeactivated>(Event::EGE_AbilityDeactivated, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
}

void DrowConductorController::onStart() {
  const engine::SceneObject* parent = object().parent();
  const BoardActor* actor = parent ? parent->get<BoardActor>() : nullptr;
  const ContextEntry* spawner =
      actor ? actor->findContextEntry(ContextNamespace::KEY_INSTIGATOR) : nullptr;
  BoardActor* owner = spawner ? spawner->getBoardActorValue() : nullptr;
  _owner = owner ? owner->peg() : nullptr;
  if (!_owner) return object().destroy();
  owner->setSceneObjectContextEntry("BEAMGO", &object());
  findOtherConductors();
  _needsRefreshTarget = true;
}

void DrowConductorController::findOtherConductors() {
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg == _owner || !isConductor(peg)) continue;
    const ContextEntry* end = peg->boardActor()->findContextEntry("BEAMACTOR");
    const BoardActor* actor = end ? end->getBoardActorValue() : nullptr;
    engine::SceneObject* beam = actor ? actor->object().findChild("beam") : nullptr;
    auto* other = beam ? beam->get<DrowConductorController>() : nullptr;
    if (other) _otherConductors.emplace_back(other);
  }
  const engine::Vec3 here = object().worldPosition();
  const auto distance = [&](const auto& other) {
    return glm::distance(here, other->object().worldPosition());
  };
  std::sort(_otherConductors.begin(), _otherConductors.end(),
            [&](const auto& a, const auto& b) { return distance(a) < distance(b); });
}

bool DrowConductorController::isConductor(const PegState* peg) const {
  return peg && N_extensions::ListEx::Contains(_conductorDefinitions, peg->definition());
}

void DrowConductorController::onAbilityUsed(const AbilityUsedData& use) { letGoOf(use.user.get()); }
void DrowConductorController::onAbilityDeactivated(const AbilityDeactivatedData& end) {
  letGoOf(end.user.get());
}

// A monster that falls while it is silenced ends no ability, so the line lets go of it here.
void DrowConductorController::onPegDefeated(const PegDefeatedData& defeat) {
  const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
  letGoOf(peg ? peg->boardActor() : nullptr);
}

void DrowConductorController::letGoOf(const BoardActor* user) {
  if (!object().isActiveInScene() || !user || !isConductor(user->peg())) return;
  _target = nullptr;
  if (_playSoundHelper) _playSoundHelper->setVolume(0);
  _needsRefreshTarget = true;
}

void DrowConductorController::onFrame(float) {
  if (!std::exchange(_needsRefreshTarget, false)) return;
  refreshTarget();
  const bool isShown = shouldShowBeam();
  if (isShown) stretchBeam();
  _beam->setActive(isShown);
  if (_playSoundHelper) _playSoundHelper->setVolume(isShown ? _soundVolume : 0);
}

void DrowConductorController::refreshTarget() {
  if (!_owner || _owner->health() <= 0 || isBlind(*_owner)) {
    _target = nullptr;
    return;
  }
  for (const auto& other : _otherConductors) {
    const PegState* partner = other ? other->owner() : nullptr;
    if (!partner || partner->health() <= 0 || !isCasting(*partner) || isBlind(*partner)) continue;
    _target = other;
    return;
  }
}

bool DrowConductorController::shouldShowBeam() const {
  if (!_target || !_target->owner() || isBlind(*_target->owner())) return false;
  return _target->target() != this || !_target->hasActiveBeam();
}

void DrowConductorController::stretchBeam() {
  const engine::Vec3 way = _target->object().worldPosition() - object().worldPosition();
  _beam->setScale({glm::length(way), beamWidth, 1});
  _offset->setPosition(way / 2.0f);
  _beam->setWorldRotation(engine::turned(glm::degrees(std::atan2(way.y, way.x))));
  if (!_physicsObject) return;
  _physicsObject->setEnabled(false);  // its body is made anew, where the beam is now
  _physicsObject->setEnabled(true);
}

}  // namespace N_game
