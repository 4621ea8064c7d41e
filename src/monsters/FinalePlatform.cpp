#include "monsters/FinalePlatform.h"

#include "app/GameEventData.h"
#include "app/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "heroes/LootChest.h"

namespace N_game {
namespace {

const engine::Registered<FinalePlatform> registered{"FinalePlatform"};

}  // namespace

void FinalePlatform::describe(engine::Describe<FinalePlatform>& type) {
  type.base<engine::Component>()
      .field("index", &FinalePlatform::_index)
      .required("lootChest", &FinalePlatform::_lootChest);
}

void FinalePlatform::addLootChest(const LootTableDefinition* lootTable) {
  _hasLoot = lootTable != nullptr;
  _lootChest->object().setActive(_hasLoot);
}

void FinalePlatform::land() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_SessionCompleted,
                                 SessionCompletedData{.isVictory = true});
  const engine::Ref<LootChest> chest = _hasLoot ? _lootChest : nullptr;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroReachedFinalePlatform,
      HeroReachedFinalePlatformData{.platformIndex = _index, .lootChest = chest});
  if (chest) ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestRetrieved);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameRoundCompleted);
}

}  // namespace N_game
