// What is said, and was said before.
#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/ProfileRecords.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

constexpr float defaultChanceForDialog = 100;  // percent
constexpr int runsUntilDialogReturns = 4;

void removeFirst(DialogLists::List& list, const std::string& id) {
  const auto found = std::find_if(
      list.begin(), list.end(), [&](const DialogSequenceData* dialog) { return dialog->Id == id; });
  if (found != list.end()) list.erase(found);
}

void removeKey(std::vector<DialogFilter>& filters, const std::string& key) {
  const std::string removed = DialogFilter{key, ""}.normalized().key;
  std::erase_if(filters, [&](const DialogFilter& one) { return one.key == removed; });
}

std::string asText(const std::vector<DialogFilter>& filters) {
  std::string text;
  for (const DialogFilter& filter : filters) {
    text += "\n  " + filter.key + " = " + filter.optionalValue;
  }
  return text;
}

}  // namespace

// Half of all times nobody says anything.
const std::vector<WeightedValue>& dialogCategories() {
  static const std::vector<WeightedValue> categories = {{0, 1}, {0, 1}, {1, 1}, {2, 1}};
  return categories;
}

const DialogLists::List& Profile::allDialogs() const { return _run.dialogs.all; }
const DialogLists::List& Profile::availableDialogs() const { return _run.dialogs.available; }
const DialogLists::List& Profile::availableDialogsMinusRecentlySeen() const {
  return _run.dialogs.fresh;
}
const std::vector<std::string>& Profile::seenDialogs() const { return _run.seenDialogs; }

E_DialogCategory Profile::getNextDialogCategory() {
  if (isPlainRun()) return static_cast<E_DialogCategory>(_run.dialogCategoryBag->getNext());
  const std::vector<WeightedValue>& categories = dialogCategories();
  const int drawn = getRoomDerivedRandom()->Range(0, static_cast<int>(categories.size()));
  return static_cast<E_DialogCategory>(categories[drawn].value);
}

// The available ones are in the seed's order, so that a shared run tells the same story.
void Profile::initializeAvailableDialogs() {
  DialogLists& lists = _run.dialogs;
  const DialogLists::List relevant = DialogSequenceDatabase::getRelevantDialogs(_run.heroType);
  MRandom seeded(_run.details->seed());
  lists.all = ListEx::CreateShuffledCopy(relevant);
  lists.available = ListEx::CreateShuffledCopy(relevant, &seeded);
  lists.fresh = ListEx::CreateShuffledCopy(relevant);
  for (const DialogRecentlySeen& seen : _player.dialogsOnCooldown)
    removeFirst(lists.fresh, seen.id);
}

// After a load: the lists themselves are not saved.
void Profile::forgetSeenDialogs() {
  for (const std::string& id : _run.seenDialogs) {
    removeFirst(_run.dialogs.available, id);
    removeFirst(_run.dialogs.fresh, id);
  }
}

void Profile::trackDialogSeen(const DialogSequenceData& dialog) {
  _place.chanceForDialogue = defaultChanceForDialog;
  _run.seenDialogs.push_back(dialog.Id);
  std::erase(_run.dialogs.available, &dialog);
  std::erase(_run.dialogs.fresh, &dialog);
  if (!ListEx::Contains(GameParams::definition().dialogsToIgnoreProfileCooldown, dialog.Id)) {
    restDialog(dialog.Id);
  }
  for (const DialogFilter& filter : dialog.addsProfileFilters) setProfileDialogFilter(filter);
  for (const DialogFilter& filter : dialog.addsRunFilters) setRunDialogFilter(filter);
}

void Profile::restDialog(const std::string& id) {
  std::vector<DialogRecentlySeen>& resting = _player.dialogsOnCooldown;
  const auto known = std::find_if(resting.begin(), resting.end(),
                                  [&](const DialogRecentlySeen& entry) { return entry.id == id; });
  if (known == resting.end()) {
    resting.push_back({id, 0});
  } else {
    known->runsSinceLastSeen = 0;
  }
}

void Profile::ageDialogCooldowns() {
  for (DialogRecentlySeen& entry : _player.dialogsOnCooldown) ++entry.runsSinceLastSeen;
  std::erase_if(_player.dialogsOnCooldown, [](const DialogRecentlySeen& entry) {
    return entry.runsSinceLastSeen >= runsUntilDialogReturns;
  });
}

void Profile::setDialogFilter(std::vector<DialogFilter>& filters, const DialogFilter& filter) {
  removeKey(filters, filter.key);
  filters.push_back(filter.normalized());
  if (filter.key.find(DialogFilterKeys::ActivateEliteRoom) != filter.key.npos) {
    addElitesToPriorityPool(filter.optionalValue);
  }
}

void Profile::setProfileDialogFilter(const DialogFilter& filter) {
  setDialogFilter(_progress.dialogFilters, filter);
}

void Profile::removeProfileDialogFilter(const std::string& key) {
  removeKey(_progress.dialogFilters, key);
}

void Profile::setRunDialogFilter(const DialogFilter& filter) {
  setDialogFilter(_run.dialogFilters, filter);
}

void Profile::removeRunDialogFilter(const std::string& key) { removeKey(_run.dialogFilters, key); }

void Profile::rememberWhoFelledTheHero() {
  const std::string key = DialogFilter{DialogFilterKeys::FelledBy, ""}.normalized().key;
  const auto found = std::ranges::find(_run.dialogFilters, key, &DialogFilter::key);
  removeProfileDialogFilter(DialogFilterKeys::FelledLastTimeBy);
  if (found == _run.dialogFilters.end()) return;
  setProfileDialogFilter({DialogFilterKeys::FelledLastTimeBy, found->optionalValue});
}

void Profile::setBoardDialogFilter(const std::string& text) {
  _run.boardDialogFilterKeys.push_back(text);
  setRunDialogFilter(DialogFilter::parse(text));
}

bool Profile::hasDialogFilter(const DialogFilter& filter) const {
  return filter.isAmong(_progress.dialogFilters) || filter.isAmong(_run.dialogFilters);
}

std::string Profile::getDialogFilterDebugLogging() const {
  return "\nPROFILE:" + asText(_progress.dialogFilters) + "\nRUN:" + asText(_run.dialogFilters);
}

}  // namespace N_game
