#pragma once

#include <vector>

#include "engine/data/Enum.h"
#include "engine/system/Clock.h"

namespace N_game {

class MapGenerationParameters;
class RunParameters;

// Numbers the weeks, and says what each week's challenge is. All players change weeks together,
// on Sundays at 07:00 UTC.
class WeeklyChallengeMan {
 public:
  ENGINE_MEMBER_ENUM(E_WeeklyChallengeType, int, Chaos, Challenge)

  static void init(std::vector<const RunParameters*> parameters);

  static int getCurrentWeeklyCount();
  static int getWeeklyCountFromDate(engine::UtcTime date);
  static E_WeeklyChallengeType getChallengeTypeFromCount(int count);
  static const RunParameters* getCurrentRunParams();  // none without a list
  static const MapGenerationParameters* getMapParamsForID(int id);
  static std::uint64_t getWeeklySeed();
  static double getSecondsToNextChallenge();

 private:
  static std::vector<const RunParameters*> _weeklyChallengeRunParams;
};

}  // namespace N_game
