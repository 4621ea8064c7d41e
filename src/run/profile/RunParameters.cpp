#include "run/profile/RunParameters.h"

#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "run/map/MapGenerationParameters.h"
#include "run/rules/RuleDefinition.h"

namespace N_game {
namespace {

const engine::Registered<RunParameters> registered{"RunParameters"};

}  // namespace

void StartingHeroLoadout::describe(engine::Describe<StartingHeroLoadout>& type) {
  using Self = StartingHeroLoadout;
  type.field("weapon", &Self::weapon)
      .field("weaponLevel", &Self::weaponLevel)
      .field("armor", &Self::armor)
      .field("armorLevel", &Self::armorLevel)
      .field("ability1", &Self::ability1)
      .field("ability1Level", &Self::ability1Level)
      .field("ability2", &Self::ability2)
      .field("ability2Level", &Self::ability2Level)
      .field("trinket", &Self::trinket);
}

void RunParameters::describe(engine::Describe<RunParameters>& type) {
  using Self = RunParameters;
  type.base<engine::Asset>()
      .field("seedOverride", &Self::seedOverride)
      .field("difficultyLevel", &Self::difficultyLevel)
      .field("encoreRankNameID", &Self::encoreRankNameID)
      .field("encoreRank", &Self::encoreRank)
      .field("startingHero", &Self::startingHero)
      .field("startingHeroLoadout", &Self::startingHeroLoadout)
      .required("mapGenParams", &Self::mapGenParams)
      .field("rules", &Self::rules);
}

}  // namespace N_game
