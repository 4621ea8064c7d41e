#include "run/dialogs/DialogSequenceDatabase.h"

#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "heroes/items/ItemDefinition.h"
#include "run/challenges/Challenge.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<DialogSequenceDatabase> registered{"DialogSequenceDatabase"};

}  // namespace

void DialogEntry::describe(engine::Describe<DialogEntry>& type) {
  type.field("speaker", &DialogEntry::speaker)
      .required("textId", &DialogEntry::textId)
      .field("eventID", &DialogEntry::eventID);
}

void DialogSequenceData::describe(engine::Describe<DialogSequenceData>& type) {
  using Self = DialogSequenceData;
  type.required("Id", &Self::Id)
      .field("category", &Self::category)
      .required("entries", &Self::entries)
      .field("challenge", &Self::challenge)
      .field("itemReward", &Self::itemReward)
      .field("addsRunFilters", &Self::addsRunFilters)
      .field("addsProfileFilters", &Self::addsProfileFilters);
}

void DialogSequenceDatabase::describe(engine::Describe<DialogSequenceDatabase>& type) {
  type.base<engine::Asset>().required("sequences", &DialogSequenceDatabase::sequences);
}

const DialogSequenceDatabase* DialogSequenceDatabase::current() {
  return engine::current().content().find<DialogSequenceDatabase>("_MasterDialogSequenceDatabase");
}

std::vector<const DialogSequenceData*> DialogSequenceDatabase::getRelevantDialogs(E_Hero) {
  std::vector<const DialogSequenceData*> relevant;
  if (const DialogSequenceDatabase* database = current()) {
    for (const DialogSequenceData& sequence : database->sequences) relevant.push_back(&sequence);
  }
  return relevant;
}

const DialogSequenceData* DialogSequenceDatabase::getDialogSequenceById(std::string_view id) {
  const DialogSequenceDatabase* database = current();
  if (!database) return nullptr;
  const auto& all = database->sequences;
  const auto found = std::find_if(all.begin(), all.end(), [&](auto& s) { return s.Id == id; });
  return found == all.end() ? nullptr : &*found;
}

const DialogSequenceData* DialogSequenceDatabase::getValidSequence(E_DialogCategory category) {
  const DialogSequenceDatabase* database = current();
  if (!database || category <= E_DialogCategory::Flavor) return nullptr;
  const std::vector<std::string>& seen = Profile::singleton()->seenDialogs();
  const DialogSequenceData* fallback = nullptr;
  for (const DialogSequenceData& sequence : database->sequences) {
    if (sequence.category != category) continue;
    if (std::find(seen.begin(), seen.end(), sequence.Id) == seen.end()) return &sequence;
    fallback = &sequence;
  }
  return fallback;
}

}  // namespace N_game
