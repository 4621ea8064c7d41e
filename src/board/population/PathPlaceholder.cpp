#include "board/population/PathPlaceholder.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/pegs/PegState.h"
#include "engine/draw/LineRenderer.h"
#include "engine/objects/SceneObject.h"
#include "monsters/helpers/CurveFollowController.h"

namespace N_game {
namespace {

const engine::Registered<PathPlaceholder> registered{"PathPlaceholder"};

}  // namespace

void PathPlaceholder::describe(engine::Describe<PathPlaceholder>& type) {
  using Self = PathPlaceholder;
  type.base<engine::Component>()
      .required("pegSlots", &Self::_pegSlots)
      .field("baseOffset", &Self::_baseOffset)
      .field("tSnapOffset", &Self::_tSnapOffset)
      .field("sign", &Self::_sign)
      .check<&Self::check>();
}

void PathPlaceholder::check(const engine::Value& where) const {
  engine::componentOf<N_application::Curve>(object(), where);
  const auto isMissing = [](const auto& slot) { return !slot; };
  if (std::any_of(_pegSlots.begin(), _pegSlots.end(), isMissing)) where.fail("a slot is none");
}

void PathPlaceholder::onCreated() {
  for (const auto& slot : _pegSlots) {
    slot->setPathBound(true);
    _slotNames.push_back(slot->object().name());
  }
}

void PathPlaceholder::onEnabled() {
  _events.join<&PathPlaceholder::onPegRegistrationRequested>(
      E_GameEvent::EGE_PegRegistrationRequested, this);
}

void PathPlaceholder::onPegRegistrationRequested() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RegisterPathPlaceholder,
                                 engine::Ref<PathPlaceholder>(this));
}

bool PathPlaceholder::containsPegSlot(const PegPlaceholder& placeholder) const {
  return std::any_of(_pegSlots.begin(), _pegSlots.end(),
                     [&](const auto& slot) { return slot == &placeholder; });
}

bool PathPlaceholder::containsPegSlot(const std::string& placeholderId) const {
  return N_extensions::ListEx::Contains(_slotNames, placeholderId);
}

int PathPlaceholder::indexOf(const PegPlaceholder& slot) const {
  const auto found = std::find_if(_pegSlots.begin(), _pegSlots.end(),
                                  [&](const auto& own) { return own == &slot; });
  return found == _pegSlots.end() ? 0 : static_cast<int>(found - _pegSlots.begin());
}

PegState& PathPlaceholder::createPeg(PegPlaceholder& slot, const PegDefinition& definition,
                                     int pegIndex) {
  const int slotIndex = indexOf(slot);
  PegState& peg = slot.createPeg(definition, pegIndex, slot.startingContextEntry());
  initializePath(slotIndex, peg.object());
  return peg;
}

void PathPlaceholder::initializePath(const PegPlaceholder& slot, engine::SceneObject& peg) const {
  initializePath(indexOf(slot), peg);
}

void PathPlaceholder::initializePath(const std::string& slotName, engine::SceneObject& peg) const {
  const auto found = std::find(_slotNames.begin(), _slotNames.end(), slotName);
  initializePath(found == _slotNames.end() ? 0 : static_cast<int>(found - _slotNames.begin()), peg);
}

void PathPlaceholder::initializePath(int slotIndex, engine::SceneObject& peg) const {
  auto* rider = peg.get<CurveFollowController>();
  if (!rider) return;
  rider->setCurve(object().get<N_application::Curve>());
  rider->setStartingOffset(_baseOffset + _tSnapOffset * static_cast<float>(slotIndex));
  rider->setSign(_sign == E_Direction::Negative ? -1.0f : 1.0f);
  _traveller = peg.get<PegState>();
  if (auto* rail = object().get<engine::LineRenderer>()) rail->setEnabled(true);
}

// Hides the rail when nobody rides on it any more: it would look like a wire to bounce off.
void PathPlaceholder::onFrame(float) {
  auto* rail = object().get<engine::LineRenderer>();
  if (rail && rail->isEnabled() && !(_traveller && _traveller->isAlive())) rail->setEnabled(false);
}

}  // namespace N_game
