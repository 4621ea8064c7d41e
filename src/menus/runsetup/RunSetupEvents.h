#pragma once

#include <cstdint>
#include <memory>

#include "heroes/E_Hero.h"

namespace N_game {

class BonusProperty;
class RelicDefinition;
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

// What the player has unlocked: one of these.
struct UnlockPromptRequestedData {
  const BonusProperty* bonusPropertyDefinition = nullptr;
  const RelicDefinition* relicDefinition = nullptr;
  bool modesUnlocked_Daily = false;
  bool modesUnlocked_Weekly = false;
  int scoreToDisplay = 0;  // that earned the relic; 0: another deed
  bool heroUnlocked_Druid = false;
  bool modesUnlocked_Encore = false;
};

}  // namespace N_game
