#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"

namespace N_game {
namespace {

// Mirrors a monster, or a part of it, to the side that the hero is on; until it falls.
class FlipToFaceHeroHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<FlipToFaceHeroHelper>& type) {
    using Self = FlipToFaceHeroHelper;
    type.base<engine::Component>()
        .required("pegModelToCheckIsAlive", &Self::_pegModelToCheckIsAlive)
        .field("flipDefault", &Self::_flipDefault);
  }

 protected:
  void onEnabled() override {
    _events.join<&FlipToFaceHeroHelper::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified,
                                                               this);
  }
  void onStart() override { _xScale = object().scale().x; }
  void onFrame(float) override {
    const BoardActor* hero = ObjectMan::getHeroActor();
    if (!hero || _isDead) return;
    const bool isHeroRight = hero->object().worldPosition().x > object().worldPosition().x;
    engine::Vec3 scale = object().scale();
    scale.x = isHeroRight != _flipDefault ? -_xScale : _xScale;
    object().setScale(scale);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    const bool isMe =
        peg && _pegModelToCheckIsAlive && peg->index() == _pegModelToCheckIsAlive->getIndex();
    if (isMe && change.finalHealth <= 0) _isDead = true;
  }

  // Authored
  engine::Ref<PegModel> _pegModelToCheckIsAlive;
  bool _flipDefault = false;  // it is drawn looking to the right

  // Running
  bool _isDead = false;
  float _xScale = 1;
  Subscriptions _events;
};

const engine::Registered<FlipToFaceHeroHelper> registered{"FlipToFaceHeroHelper"};

}  // namespace
}  // namespace N_game
