#include "autoplay/surveys/TalkSurvey.h"

#include <cstdio>
#include <set>

#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {
namespace {

constexpr E_Hero heroes[] = {E_Hero::EH_Warrior, E_Hero::EH_Rogue, E_Hero::EH_Wizard,
                             E_Hero::EH_Dryad};

bool isOfShow(const DialogSequenceData& talk) {
  return talk.category == E_DialogCategory::RunReview ||
         talk.category == E_DialogCategory::WheelOfWoes;
}

// A talk's first filter names its moment. At that moment, its other filters may not be met.
std::string momentOf(const DialogSequenceData& talk) {
  const DialogFilter& moment = talk.requiredFilters.front();
  return moment.key + "=" + moment.optionalValue;
}

}  // namespace

bool surveyTalks() {
  std::set<std::string> moments;
  for (E_Hero hero : heroes) {
    for (const auto* talk : DialogSequenceDatabase::getRelevantDialogs(hero)) {
      if (isOfShow(*talk) && !talk->requiredFilters.empty()) moments.insert(momentOf(*talk));
    }
  }
  bool areAllAnswered = true;
  for (E_Hero hero : heroes) {
    std::set<std::string> silent = moments;
    for (const auto* talk : DialogSequenceDatabase::getRelevantDialogs(hero)) {
      const bool isAlwaysHeard =
          isOfShow(*talk) && talk->requiredFilters.size() == 1 && talk->precludedByFilters.empty();
      if (isAlwaysHeard) silent.erase(momentOf(*talk));
    }
    for (const std::string& moment : silent) {
      std::printf("%s HEARS NOTHING AT %s\n", engine::enumName(hero).c_str(), moment.c_str());
    }
    areAllAnswered &= silent.empty();
  }
  std::printf("%zu moments of review and woes have their talks\n", moments.size());
  return areAllAnswered;
}

}  // namespace N_game
