#include "run/profile/CheatDeathData.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "engine/objects/Template.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemDefinition.h"
#include "run/definitions/GameParams.h"

namespace N_game {

void CheatDeathData::describe(engine::Describe<CheatDeathData>& type) {
  using Self = CheatDeathData;
  type.required("itemDef", &Self::itemDef)
      .required("buff", &Self::buff)
      .required("healthToRestore", &Self::healthToRestore)
      .field("callout", &Self::callout);
}

bool CheatDeathData::saveHero() {
  const CheatDeathData* data = GameParams::cheatDeathData();
  BoardActor* hero = ObjectMan::getHeroActor();
  if (!data || !hero || !BuffMan::hasBuffApplied(hero, data->buff, "")) return false;
  BuffMan::removeBuff({.definition = data->buff,
                       .uniqueId = data->buff->name(),
                       .shouldRemoveAllStacks = true,
                       .target = hero});
  hero->modifyOwnHealth(E_HealthModificationReason::Spikes, data->healthToRestore);
  CalloutMan::spawnCallout(data->callout, hero, "");
  ObjectMan::getHeroState()->removeTrinket(data->itemDef);
  return true;
}

}  // namespace N_game
