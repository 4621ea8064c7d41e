// What is said, and was said before.
#include "app/ListEx.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

constexpr float defaultChanceForDialog = 100;
constexpr int runsUntilDialogReturns = 4;

}  // namespace

// Half of all times nobody says anything.
const std::vector<WeightedValue>& dialogCategories() {
  static const std::vector<WeightedValue> categories = {{0, 1}, {0, 1}, {1, 1}, {2, 1}};
  return categories;
}

E_DialogCategory Profile::getNextDialogCategory() {
  const bool isPlain = activeRunType() == E_RunType::Normal && !activeRunHasSeedOverride();
  if (isPlain) return static_cast<E_DialogCategory>(_run.dialogCategoryBag->getNext());
  const std::vector<WeightedValue>& categories = dialogCategories();
  const int drawn = getRoomDerivedRandom()->Range(0, static_cast<int>(categories.size()));
  return static_cast<E_DialogCategory>(categories[drawn].value);
}

void Profile::trackDialogSeen(const std::string& id) {
  _place.chanceForDialogue = defaultChanceForDialog;
  _run.seenDialogs.push_back(id);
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
  const DialogFilter normalized = filter.normalized();
  std::erase_if(filters, [&](const DialogFilter& old) { return old.key == normalized.key; });
  filters.push_back(normalized);
}

void Profile::setRunDialogFilter(const DialogFilter& filter) {
  setDialogFilter(_run.dialogFilters, filter);
}

void Profile::removeRunDialogFilter(const std::string& key) {
  const std::string removed = DialogFilter{key, ""}.normalized().key;
  std::erase_if(_run.dialogFilters, [&](const DialogFilter& one) { return one.key == removed; });
}

bool Profile::hasDialogFilter(const DialogFilter& filter) const {
  const DialogFilter normalized = filter.normalized();
  return ListEx::Contains(_progress.dialogFilters, normalized) ||
         ListEx::Contains(_run.dialogFilters, normalized);
}

}  // namespace N_game
