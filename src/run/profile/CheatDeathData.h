#pragma once

#include "engine/data/Describe.h"

namespace engine {
class Template;
}

namespace N_game {

class BuffDefinition;
class ItemDefinition;

// The trinket that saves its bearer from death, once.
struct CheatDeathData {
  static void describe(engine::Describe<CheatDeathData>&);

  static bool saveHero();  // false when the hero bears no such trinket

  const ItemDefinition* itemDef = nullptr;
  const BuffDefinition* buff = nullptr;
  float healthToRestore = 0;
  const engine::Template* callout = nullptr;
};

}  // namespace N_game
