#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/Action.h"
#include "heroes/dryad/SproutManager.h"

namespace N_game {
namespace {

// Tells that a sprout has grown, and says how many there are at every tenth. The hero counts them.
class SpawnSproutEventAction final : public Action {
 public:
  static void describe(engine::Describe<SpawnSproutEventAction>& type) {
    using Self = SpawnSproutEventAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .field("callout", &Self::_callout)
        .field("contextIDSproutCount", &Self::_contextIDSproutCount);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* hero = ObjectMan::getHeroActor();
    const ContextEntry* count = hero ? hero->findContextEntry(_contextIDSproutCount) : nullptr;
    BoardActor* target = context.getActor(_targetActorKey);
    if (target && count && count->getIntValue() % 10 == 0) {
      CalloutMan::spawnCallout(_callout, target, std::to_string(count->getIntValue()));
    }
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_SproutSpawned,
                                   engine::Ref<engine::Living>(&context));
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  const engine::Template* _callout = nullptr;
  ContextKey _contextIDSproutCount = "SPROUTCOUNT";
};

// For certain, or as the armour's chance has it.
class TryBloomSproutAction final : public Action {
 public:
  static void describe(engine::Describe<TryBloomSproutAction>& type) {
    using Self = TryBloomSproutAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .field("useArmorChance", &Self::_useArmorChance);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* sprout = context.getActor(_targetActorKey);
    const HeroBase* hero = ObjectMan::getHeroBase();
    SproutManager* garden = hero ? hero->sproutManager() : nullptr;
    if (!sprout || !garden) return;
    _useArmorChance ? garden->tryBonusBloomUsingArmorChance(sprout) : garden->tryBloom(sprout);
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  bool _useArmorChance = false;
};

class ConsumeBloomAction final : public Action {
 public:
  static void describe(engine::Describe<ConsumeBloomAction>& type) {
    type.base<Action>().field("targetSproutActorKey", &ConsumeBloomAction::_targetSproutActorKey);
  }

  void trigger(BoardEventContext& context) const override {
    BoardActor* sprout = context.getActor(_targetSproutActorKey);
    if (!sprout) return;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_BloomConsumed, BloomConsumedData{sprout});
  }

 private:
  ContextKey _targetSproutActorKey = ContextNamespace::KEY_TARGET;
};

const engine::Registered<SpawnSproutEventAction> sproutEvent{"SpawnSproutEventAction"};
const engine::Registered<TryBloomSproutAction> tryBloom{"TryBloomSproutAction"};
const engine::Registered<ConsumeBloomAction> consumeBloom{"ConsumeBloomAction"};

}  // namespace
}  // namespace N_game
