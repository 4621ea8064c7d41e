#pragma once

#include "engine/data/Describe.h"
#include "engine/system/Clock.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class RunParameters;

struct SeasonalWindow {
  std::chrono::local_days start;
  std::chrono::local_days end;  // the first day after it

  bool contains(engine::LocalTime moment) const { return start <= moment && moment < end; }
};

// A season of the year in which the game is dressed differently.
class SeasonalEventDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<SeasonalEventDefinition>&);

  // The season's window that is open now, or else this year's. One that starts and ends in the same
  // month lasts into the next year.
  SeasonalWindow windowAt(engine::LocalTime now) const;

  std::string eventTag;
  int startMonth = 1, startDay = 1;
  int endMonth = 1, endDay = 1;
  std::vector<const RunParameters*> dailyPuzzleRunParamsOverrides;
  const engine::SoundClip* startingMusicOverride = nullptr;
};

}  // namespace N_game
