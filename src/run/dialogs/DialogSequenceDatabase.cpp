#include "run/dialogs/DialogSequenceDatabase.h"

#include <charconv>
#include <set>

#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeMan.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<DialogSequenceDatabase> registered{"DialogSequenceDatabase"};

std::optional<int> numberOf(const DialogFilter& filter) {
  const std::string& text = filter.optionalValue;
  int number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

bool holds(const DialogFilter& filter) {
  const Profile& profile = *Profile::singleton();
  const auto isKey = [&](const char* key) { return isSameFilterText(filter.key, key); };
  if (isKey(DialogFilterKeys::DepthAtLeast)) {
    const auto least = numberOf(filter);
    return least && profile.getCurrentDepth() >= *least;
  }
  if (isKey(DialogFilterKeys::DepthNoMoreThan)) {
    const auto most = numberOf(filter);
    return most && profile.getCurrentDepth() <= *most;
  }
  if (isKey(DialogFilterKeys::TotalRunCountAtLeast)) {
    const auto least = numberOf(filter);
    return least && profile.runCount() >= *least;
  }
  return profile.hasDialogFilter(filter);
}

// Where there is no run, dialogs are chosen as in a plain one.
bool isPlainRun() {
  const Profile& profile = *Profile::singleton();
  return !profile.activeRunDetails() || profile.isPlainRun();
}

// Between two boards nobody talks without something to give.
bool hasGiftsThatFit(const DialogSequenceData& sequence, E_DialogCategory category) {
  if (!sequence.challenge) return category != E_DialogCategory::Gameplay || sequence.itemReward;
  return !ChallengeMan::singleton()->hasMaxChallengeCount() &&
         !Profile::singleton()->isInBossRoom();
}

}  // namespace

void DialogEntry::describe(engine::Describe<DialogEntry>& type) {
  using Self = DialogEntry;
  type.field("characterName", &Self::characterName)
      .required("dialog", &Self::dialog)
      .field("animTrigger", &Self::animTrigger)
      .field("speakerIndex", &Self::speakerIndex)
      .field("size", &Self::size)
      .field("eventString", &Self::eventString);
}

void DialogSequenceData::describe(engine::Describe<DialogSequenceData>& type) {
  using Self = DialogSequenceData;
  type.required("Id", &Self::Id)
      .field("category", &Self::category)
      .required("dialogEntries", &Self::dialogEntries)
      .field("challenge", &Self::challenge)
      .field("itemReward", &Self::itemReward)
      .field("requiredFilters", &Self::requiredFilters)
      .field("precludedByFilters", &Self::precludedByFilters)
      .field("addsRunFilters", &Self::addsRunFilters)
      .field("addsProfileFilters", &Self::addsProfileFilters)
      .field("isValidForWarrior", &Self::isValidForWarrior)
      .field("isValidForRogue", &Self::isValidForRogue)
      .field("isValidForMage", &Self::isValidForMage)
      .field("isValidForDryad", &Self::isValidForDryad);
}

bool DialogSequenceData::isValidFor(E_Hero hero) const {
  switch (hero) {
    case E_Hero::EH_Warrior:
      return isValidForWarrior;
    case E_Hero::EH_Rogue:
      return isValidForRogue;
    case E_Hero::EH_Wizard:
      return isValidForMage;
    case E_Hero::EH_Dryad:
      return isValidForDryad;
    default:
      return false;
  }
}

std::pair<std::string, std::string> DialogSequenceData::getInvolvedCharacters() const {
  if (dialogEntries.empty()) return {};
  const std::string& first = dialogEntries.front().characterName;
  const auto other = std::find_if(dialogEntries.begin(), dialogEntries.end(),
                                  [&](auto& entry) { return entry.characterName != first; });
  return {first, other == dialogEntries.end() ? "" : other->characterName};
}

void DialogSequenceDatabase::describe(engine::Describe<DialogSequenceDatabase>& type) {
  type.base<engine::Asset>()
      .required("dialogSequences", &DialogSequenceDatabase::_dialogSequences)
      .check<&DialogSequenceDatabase::check>();
}

void DialogSequenceDatabase::check(const engine::Value& where) const {
  std::set<std::string_view> ids;
  for (const DialogSequenceData& sequence : _dialogSequences) {
    const auto fail = [&](const char* what) { where.fail("dialog " + sequence.Id + ": " + what); };
    if (!ids.insert(sequence.Id).second) fail("there is another one of this Id");
    bool hasOtherSpeaker = false;
    for (const DialogEntry& entry : sequence.dialogEntries) {
      if (entry.speakerIndex < 0 || entry.speakerIndex > 1) fail("speakerIndex is 0 or 1");
      hasOtherSpeaker |= entry.speakerIndex == 1;
    }
    if (!hasOtherSpeaker) fail("somebody must speak to the hero, with the speakerIndex 1");
  }
}

const DialogSequenceDatabase* DialogSequenceDatabase::current() {
  return engine::current().content().find<DialogSequenceDatabase>(DATABASE_RESOURCE_NAME);
}

DialogSequenceDatabase::List DialogSequenceDatabase::getRelevantDialogs(E_Hero hero) {
  List relevant;
  const DialogSequenceDatabase* database = current();
  if (!database) return relevant;
  for (const DialogSequenceData& sequence : database->_dialogSequences) {
    if (sequence.isValidFor(hero)) relevant.push_back(&sequence);
  }
  return relevant;
}

const DialogSequenceData* DialogSequenceDatabase::getDialogSequenceById(std::string_view id) {
  const DialogSequenceDatabase* database = current();
  if (!database) return nullptr;
  const auto& all = database->_dialogSequences;
  const auto found = std::find_if(all.begin(), all.end(), [&](auto& s) { return s.Id == id; });
  return found == all.end() ? nullptr : &*found;
}

const DialogSequenceData* DialogSequenceDatabase::getAllowedDialogSequenceById(
    std::string_view id) {
  const DialogSequenceData* sequence = getDialogSequenceById(id);
  return sequence && isAllowedByFilters(*sequence) ? sequence : nullptr;
}

const DialogSequenceData* DialogSequenceDatabase::getValidSequence(E_DialogCategory category) {
  if (category < E_DialogCategory::Gameplay) return nullptr;
  const Profile& profile = *Profile::singleton();
  if (isPlainRun()) {
    const List& fresh = profile.availableDialogsMinusRecentlySeen();
    if (const auto* sequence = getSequenceFromList(fresh, category)) return sequence;
  }
  if (const auto* sequence = getSequenceFromList(profile.availableDialogs(), category)) {
    return sequence;
  }
  return getSequenceFromList(profile.allDialogs(), category);
}

const DialogSequenceData* DialogSequenceDatabase::getSequenceFromList(const List& list,
                                                                      E_DialogCategory category) {
  const bool wantsSpecific = isPlainRun();
  List candidates;
  int best = 0;
  for (const DialogSequenceData* sequence : list) {
    if (sequence->category != category || !hasGiftsThatFit(*sequence, category)) continue;
    const int asked = wantsSpecific ? countRequiredFiltersForSpecificityCheck(*sequence) : 0;
    if (!candidates.empty() && asked < best) continue;
    if (!isAllowedByFilters(*sequence)) continue;
    if (asked > best) candidates.clear();
    best = asked;
    candidates.push_back(sequence);
  }
  if (candidates.empty()) return nullptr;
  const int count = static_cast<int>(candidates.size());
  return candidates[engine::services().random.range(0, count)];
}

bool DialogSequenceDatabase::isAllowedByFilters(const DialogSequenceData& sequence) {
  const Profile& profile = *Profile::singleton();
  return std::ranges::all_of(sequence.requiredFilters, holds) &&
         std::ranges::none_of(sequence.precludedByFilters,
                              [&](const auto& one) { return profile.hasDialogFilter(one); });
}

int DialogSequenceDatabase::countRequiredFiltersForSpecificityCheck(
    const DialogSequenceData& sequence) {
  const auto counts = [](const DialogFilter& filter) {
    return std::none_of(std::begin(ignoredFilters), std::end(ignoredFilters),
                        [&](const char* key) { return isSameFilterText(filter.key, key); });
  };
  const auto& filters = sequence.requiredFilters;
  return static_cast<int>(std::count_if(filters.begin(), filters.end(), counts));
}

}  // namespace N_game
