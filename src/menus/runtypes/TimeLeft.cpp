#include "menus/runtypes/TimeLeft.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"

namespace N_game {

std::string timeLeft(double seconds) {
  constexpr double secondsOfDay = 24 * 60 * 60;
  if (seconds < secondsOfDay) {
    return StringProcessor::clockTime(static_cast<std::uint32_t>(std::max(0.0, seconds)));
  }
  return StringProcessor::fill(sceneText("S_title_runtype_WeeklyChallenge_countdown_days"),
                               std::to_string(static_cast<int>(seconds / secondsOfDay) + 1));
}

}  // namespace N_game
