#include "board/pegs/PegInitializer.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/objects/Collider.h"
#include "engine/system/Log.h"
#include "hud/board/UIPegHealthBar.h"
#include "save/Each.h"
#include "save_generated.h"

namespace N_game {
namespace {

const engine::Registered<PegInitializer> registered{"PegInitializer"};

const N_saveData::PegSaveData* findPeg(const N_saveData::BoardSaveData& board, int index) {
  for (const N_saveData::PegSaveData* peg : N_saveData::each(board.Pegs())) {
    if (peg->Index() == static_cast<std::uint32_t>(index)) return peg;
  }
  return nullptr;
}

}  // namespace

void PegInitializer::describe(engine::Describe<PegInitializer>& type) {
  type.base<engine::Component>().required("definition", &PegInitializer::_definition);
}

void PegInitializer::onEnabled() {
  _events.join<&PegInitializer::onPopulatePegsRequested>(E_GameEvent::EGE_PopulatePegsRequested,
                                                         this);
}

// A save keeps the pegs that were left.
void PegInitializer::onPopulatePegsRequested(const PopulatePegsRequestedData& request) {
  const int index = ObjectMan::claimPegIndex();
  const auto* board = request.boardSaveData;
  if (!board) return init(index, nullptr);
  const N_saveData::PegSaveData* saved = findPeg(*board, index);
  if (!saved) return object().destroy();
  init(index, flatbuffers::GetString(saved->Definition()) == _definition->name() ? saved : nullptr);
}

void PegInitializer::init(int pegIndex, const N_saveData::PegSaveData* saved) {
  PegState& peg = object().add<PegState>();
  BoardActor& actor = object().add<BoardActor>();
  actor.setShouldTriggerProjectiles(!_definition->shouldNotTriggerProjectiles);
  actor.setCollisionCooldown(_definition->collisionCooldown);
  actor.setDontDisplayBuffImmuneCallouts(_definition->dontDisplayBuffImmuneCallouts);
  actor.setPeg(&peg);
  peg.init(pegIndex, *_definition, 0);
  if (peg.model()) peg.model()->init(pegIndex);
  ObjectMan::registerPeg(pegIndex, peg);
  saved ? peg.deserialize(*saved) : equip(actor);
  if (auto* bar = object().getInChildren<UIPegHealthBar>()) {
    bar->init(pegIndex, peg.maxHealth(), peg.health());
  }

  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PegCreated,
      PegCreatedData{.pegState = &peg,
                     .pegIndex = pegIndex,
                     .isDefeatRequiredToExit = peg.isDefeatRequiredToExit(),
                     .radius = radius()});
  if (peg.health() == 0) {
    peg.announceDefeat();
    if (peg.model()) peg.model()->playDeath(nullptr);
  }
  destroyNow();
}

// What a save brings back by itself.
void PegInitializer::equip(BoardActor& actor) const {
  for (const ContextEntryDefinition& entry : _definition->startingContextEntries) {
    entry.apply(actor);
  }
  if (_definition->startingTriggers.isValid()) {
    actor.addTriggerBlock(_definition->startingTriggers, actor.level());
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegInitialized,
                                 PegInitializedData{.actor = &actor});
}

float PegInitializer::radius() const {
  if (const auto* box = object().get<engine::BoxCollider>()) return box->size().x / 2;
  const auto* sphere = object().getInChildren<engine::SphereCollider>();
  return sphere ? sphere->radius() : 0;
}

}  // namespace N_game
