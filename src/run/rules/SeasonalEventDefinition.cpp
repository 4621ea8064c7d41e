#include "run/rules/SeasonalEventDefinition.h"

#include "engine/sound/SoundClip.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

const engine::Registered<SeasonalEventDefinition> registered{"SeasonalEventDefinition"};

}  // namespace

void SeasonalEventDefinition::describe(engine::Describe<SeasonalEventDefinition>& type) {
  using Self = SeasonalEventDefinition;
  type.base<engine::Asset>()
      .required("eventTag", &Self::eventTag)
      .required("startMonth", &Self::startMonth)
      .required("startDay", &Self::startDay)
      .required("endMonth", &Self::endMonth)
      .required("endDay", &Self::endDay)
      .field("dailyPuzzleRunParamsOverrides", &Self::dailyPuzzleRunParamsOverrides)
      .field("startingMusicOverride", &Self::startingMusicOverride);
}

SeasonalWindow SeasonalEventDefinition::windowAt(engine::LocalTime now) const {
  using namespace std::chrono;
  const year_month_day today(floor<days>(now));
  const auto dayOf = [](year y, int m, int d) {
    return local_days(y / month(static_cast<unsigned>(m)) / day(static_cast<unsigned>(d)));
  };
  year first = today.year();
  const bool wrapsYear = endMonth < startMonth;
  const year_month_day end =
      first / month(static_cast<unsigned>(endMonth)) / day(static_cast<unsigned>(endDay));
  if (wrapsYear && today < end) first -= years(1);
  return {dayOf(first, startMonth, startDay),
          dayOf(startMonth >= endMonth ? first + years(1) : first, endMonth, endDay)};
}

}  // namespace N_game
