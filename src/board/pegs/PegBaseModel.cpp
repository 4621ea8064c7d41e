#include "board/pegs/PegBaseModel.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"

namespace N_game {
namespace {

const engine::Registered<PegBaseModel> registered{"PegBaseModel"};

}  // namespace

void PegBaseModel::describe(engine::Describe<PegBaseModel>& type) {
  type.base<engine::Component>().field("animation", &PegBaseModel::_animation);
}

void PegBaseModel::onCreated() {
  if (!_animation) _animation = object().get<engine::AnimationPlayer>();
}

void PegBaseModel::onStart() {
  _events.join<&PegBaseModel::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
}

void PegBaseModel::onActorHealthModified(const ActorHealthModifiedData& change) {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  if (!_animation || !peg || peg->index() != _pegIndex || change.delta >= 0) return;
  _animation->stop();
  _animation->playDefault();
}

}  // namespace N_game
