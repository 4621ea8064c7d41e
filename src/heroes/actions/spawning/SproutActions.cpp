#include "app/Angles.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/actions/Action.h"
#include "heroes/dryad/CheapThornBirdController.h"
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
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_SproutSpawned, context);
  }

 private:
  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  const engine::Template* _callout = nullptr;
  ContextKey _contextIDSproutCount = "SPROUTCOUNT";
};

// Lets a thorn fly from the source. It has no part in the board's events.
class SpawnThornBirdAction final : public Action {
 public:
  static void describe(engine::Describe<SpawnThornBirdAction>& type) {
    using Self = SpawnThornBirdAction;
    type.base<Action>()
        .field("directionActorKey", &Self::_directionActorKey)
        .field("instigatorKey", &Self::_instigatorKey)
        .field("sourceKey", &Self::_sourceKey)
        .field("levelKey", &Self::_levelKey)
        .required("prefabToSpawn", &Self::_prefabToSpawn);
  }

  void trigger(BoardEventContext& context) const override {
    const BoardActor* source = context.getActor(_sourceKey);
    if (!source || !context.ContainsKey(_instigatorKey)) return;
    const auto direction = context.get<engine::Vec2>(_directionActorKey).value_or(engine::Vec2(0));
    engine::SceneObject& bird = engine::current().instantiate(
        *_prefabToSpawn, source->object().worldPosition(), facing(direction));
    if (auto* flight = bird.get<CheapThornBirdController>()) {
      flight->setLevel(context.get<int>(_levelKey).value_or(0));
    }
  }

  void getStats(std::vector<const Stat*>& stats) const override {
    const auto* flight = _prefabToSpawn->prototype().get<CheapThornBirdController>();
    if (flight) flight->getStats(stats);
  }

 private:
  ContextKey _directionActorKey = ContextNamespace::KEY_DIRECTION;
  ContextKey _instigatorKey = ContextNamespace::KEY_INSTIGATOR;
  ContextKey _sourceKey = ContextNamespace::KEY_SOURCE;
  ContextKey _levelKey = ContextNamespace::KEY_LEVEL;
  const engine::Template* _prefabToSpawn = nullptr;
};

// Lets a sprout bloom, for certain or by the armour's chance.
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
    if (_useArmorChance) return garden->tryBonusBloomUsingArmorChance(sprout);
    garden->tryBloom(sprout);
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

const engine::Registered<SpawnSproutEventAction> registered{"SpawnSproutEventAction"};
const engine::Registered<SpawnThornBirdAction> registered{"SpawnThornBirdAction"};
const engine::Registered<TryBloomSproutAction> registered{"TryBloomSproutAction"};
const engine::Registered<ConsumeBloomAction> registered{"ConsumeBloomAction"};

}  // namespace
}  // namespace N_game
