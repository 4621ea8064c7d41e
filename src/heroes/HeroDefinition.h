#pragma once

#include "app/texts/TextId.h"
#include "board/events/ContextEntry.h"
#include "board/events/Trigger.h"
#include "heroes/E_Hero.h"
#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

class Ability;
class ItemDefinition;

// One of the heroes: how it looks, what it starts with and how it grows.
class HeroDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<HeroDefinition>&);

  E_Hero type = E_Hero::EH_INVALID;
  TextId nameId;  // in the scene table
  const engine::Template* model = nullptr;
  std::vector<Stat> stats;                   // those not named here change nothing
  std::vector<const ItemDefinition*> items;  // armour, then weapon
  std::vector<const Ability*> ability1Options;
  std::vector<const Ability*> ability2Options;
  std::vector<const ItemDefinition*> trinkets;
  TriggerBlock startingTriggers;
  std::vector<ContextEntryDefinition> startingContextEntries;
  // What each level brings, over and over. These actions know the LEVEL, and the HERO.
  std::vector<std::vector<const Action*>> actionsPerLevelUp;

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
