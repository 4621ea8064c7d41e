#pragma once

#include <string>
#include <vector>

#include "engine/data/Describe.h"

namespace N_game {

class RuleDefinition;

// Figures that a text takes from rules, by the names of their fields: each "^" stands for the next.
struct RuleFigures {
  using Names = std::vector<std::string>;
  using Rules = std::vector<const RuleDefinition*>;

  static std::string fill(std::string text, const Names&, const Rules&, float factor = 1);
  static void check(const Names&, const Rules&, const engine::Value& where);
};

}  // namespace N_game
