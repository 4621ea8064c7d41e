#pragma once

#include <cstdint>
#include <vector>

namespace N_game {

class MapGenerationParameters;
class RunParameters;

// Numbers the days, and says what each day's puzzle is. It changes at the player's midnight.
class DailyPuzzleMan {
 public:
  static void init(std::vector<const RunParameters*> parameters,
                   std::vector<const RunParameters*> seasonalOverrideParameters,
                   bool useSeasonalOverride, bool scheduleNotificationFromSeasonalList);

  static int getCurrentDailyCount();
  static const RunParameters* getCurrentRunParams();  // none without a list
  static const MapGenerationParameters* getMapParamsForID(int id);
  static std::uint64_t getDailySeed();
  static double getSecondsToNextChallenge();
  static const std::vector<const RunParameters*>& notificationParameters() { return _notified; }

 private:
  static std::vector<const RunParameters*> _active;
  static std::vector<const RunParameters*> _notified;
};

}  // namespace N_game
