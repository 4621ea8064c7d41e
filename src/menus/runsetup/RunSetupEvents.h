#pragma once

#include <cstdint>
#include <memory>

#include "heroes/E_Hero.h"

namespace N_game {

class RunDetails;
class RunParameters;

struct CharacterSelectedData {
  E_Hero heroType = E_Hero::EH_INVALID;
};

struct CharacterSelectOptionChangedData {
  int heroIndex = 0;  // of E_Hero
};

struct RunDetailsUpdatedData {
  std::shared_ptr<const RunDetails> details;
};

struct NormalGameSeedUpdatedData {
  std::uint64_t seed = 0;
  bool overrideGameSeed = false;
  bool overrideGameSeedWithDirectSeedInput = false;
};

struct EncoreMenuOptionChangedData {
  const RunParameters* runParams = nullptr;
  int encoreRank = 0;
};

}  // namespace N_game
