#pragma once

#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "heroes/E_Hero.h"
#include "run/dialogs/DialogFilter.h"

namespace N_game {

class Challenge;
class ItemDefinition;

ENGINE_ENUM(E_DialogCategory, int, INVALID, Flavor, Gameplay, RunReview, WheelOfWoes)

// One line of a dialog.
struct DialogEntry {
  static void describe(engine::Describe<DialogEntry>&);

  std::string characterName = "Hero";  // templates/portraits/ has the others
  TextId dialog;                       // in the dialog table
  std::string animTrigger;             // what the speaker does with it
  int speakerIndex = 0;                // 0: the hero's side of the stage, 1: the other one
  int size = 0;                        // the place of that portrait
  std::string eventString;             // told to the game when the line begins
};

// A dialog between two figures: when it may be heard, and what comes of it.
struct DialogSequenceData {
  static void describe(engine::Describe<DialogSequenceData>&);

  bool isValidFor(E_Hero hero) const;
  std::pair<std::string, std::string> getInvolvedCharacters() const;

  std::string Id;
  E_DialogCategory category = E_DialogCategory::INVALID;
  std::vector<DialogEntry> dialogEntries;
  const Challenge* challenge = nullptr;
  const ItemDefinition* itemReward = nullptr;
  std::vector<DialogFilter> requiredFilters;  // all of them
  std::vector<DialogFilter> precludedByFilters;
  std::vector<DialogFilter> addsRunFilters;  // once it has been heard
  std::vector<DialogFilter> addsProfileFilters;
  bool isValidForWarrior = true;
  bool isValidForRogue = true;
  bool isValidForMage = true;
  bool isValidForDryad = true;
};

// All dialogs of the game, and the choice among them.
class DialogSequenceDatabase final : public engine::Asset {
 public:
  using List = std::vector<const DialogSequenceData*>;

  static constexpr auto DATABASE_RESOURCE_NAME = "_MasterDialogSequenceDatabase";
  // These don't count when dialogs are compared by how many filters they require.
  static constexpr const char* ignoredFilters[] = {
      DialogFilterKeys::DepthAtLeast, DialogFilterKeys::DepthNoMoreThan,
      DialogFilterKeys::TotalRunCountAtLeast, DialogFilterKeys::GiftGiver5Completed};

  static void describe(engine::Describe<DialogSequenceDatabase>&);

  static List getRelevantDialogs(E_Hero hero);
  static const DialogSequenceData* getDialogSequenceById(std::string_view id);
  static const DialogSequenceData* getAllowedDialogSequenceById(std::string_view id);

  // A dialog that fits the moment, if possible one that wasn't heard for some runs. In a plain run,
  // the dialogs that require most filters go first, since they know most about the player.
  static const DialogSequenceData* getValidSequence(E_DialogCategory category);
  static const DialogSequenceData* getSequenceFromList(const List& list, E_DialogCategory category);
  static bool isAllowedByFilters(const DialogSequenceData& sequence);
  static int countRequiredFiltersForSpecificityCheck(const DialogSequenceData& sequence);

 private:
  static const DialogSequenceDatabase* current();
  void check(const engine::Value& where) const;

  std::vector<DialogSequenceData> _dialogSequences;
};

}  // namespace N_game
