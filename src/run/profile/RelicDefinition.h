#pragma once

#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/profile/E_Relic.h"

namespace N_game {

class RuleDefinition;

// A relic: rules that the player may switch on for harder runs.
class RelicDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<RelicDefinition>&);

  // A bit for each active relic: the first eleven, and those after them.
  static int constructActiveOriginalRelicMask();
  static std::uint32_t constructActiveExtendedRelicMask();

  std::vector<const RuleDefinition*> ruleDefinitions;
};

}  // namespace N_game
