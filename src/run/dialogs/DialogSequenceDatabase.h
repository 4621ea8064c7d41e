#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/dialogs/DialogFilter.h"

namespace N_game {

class Challenge;
class ItemDefinition;

ENGINE_ENUM(E_DialogCategory, int, INVALID, Flavor, Gameplay, RunReview, WheelOfWoes)

// One line of a dialog: who says it, and the id of its text in the dialog table.
struct DialogEntry {
  static void describe(engine::Describe<DialogEntry>&);

  TextId speaker;
  TextId textId;
  std::string eventID;  // told to the game when the line begins
};

// A dialog between two figures, and what it grants at its end.
struct DialogSequenceData {
  static void describe(engine::Describe<DialogSequenceData>&);

  std::string Id;
  E_DialogCategory category = E_DialogCategory::INVALID;
  std::vector<DialogEntry> entries;
  const Challenge* challenge = nullptr;
  const ItemDefinition* itemReward = nullptr;
  std::vector<DialogFilter> addsRunFilters;  // once it has been heard
  std::vector<DialogFilter> addsProfileFilters;
};

// All dialogs of the game.
class DialogSequenceDatabase final : public engine::Asset {
 public:
  static void describe(engine::Describe<DialogSequenceDatabase>&);

  static std::vector<const DialogSequenceData*> getRelevantDialogs(E_Hero hero);
  static const DialogSequenceData* getDialogSequenceById(std::string_view id);
  // One that this run has not seen yet, where there is one.
  static const DialogSequenceData* getValidSequence(E_DialogCategory category);

  std::vector<DialogSequenceData> sequences;

 private:
  static const DialogSequenceDatabase* current();
};

}  // namespace N_game
