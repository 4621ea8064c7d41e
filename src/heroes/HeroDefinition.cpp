#include "heroes/HeroDefinition.h"

#include "engine/objects/Template.h"
#include "heroes/abilities/Ability.h"
#include "heroes/actions/Action.h"
#include "heroes/items/ItemDefinition.h"

namespace N_game {
namespace {

const engine::Registered<HeroDefinition> registered{"HeroDefinition"};

}  // namespace

void HeroDefinition::describe(engine::Describe<HeroDefinition>& type) {
  using Self = HeroDefinition;
  type.base<engine::Asset>()
      .required("type", &Self::type)
      .required("nameId", &Self::nameId)
      .required("model", &Self::model)
      .required("stats", &Self::stats)
      .field("items", &Self::items)
      .field("ability1Options", &Self::ability1Options)
      .field("ability2Options", &Self::ability2Options)
      .field("trinkets", &Self::trinkets)
      .field("startingTriggers", &Self::startingTriggers)
      .field("startingContextEntries", &Self::startingContextEntries)
      .field("actionsPerLevelUp", &Self::actionsPerLevelUp)
      .check<&Self::check>();
}

void HeroDefinition::check(const engine::Value& where) const {
  const engine::Value told = where.find("stats");
  for (std::size_t i = 0; told && i < told.size(); ++i) {
    const engine::Value base = told.at(i).find("baseValue");
    if (stats[i].type() != Stat::E_Type::MaxHealth || !base || base.asNumber() >= 0) continue;
    base.fail("nobody's health is below 0");
  }
}

}  // namespace N_game
