#pragma once

#include "app/texts/TextId.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "heroes/E_Hero.h"

namespace N_game {

class RunParameters;

// What a rank is for one of the heroes, or for all of them.
struct EncoreEntryData {
  static void describe(engine::Describe<EncoreEntryData>&);

  E_Hero heroType = E_Hero::EH_INVALID;  // all
  const RunParameters* runParams = nullptr;
  int relicCountRequired = 0;        // worn
  TextId relicRequirementStringID;   // its "^" is that number
  TextId unlockDescriptionStringID;  // while the rank is locked
  std::string enemyDifficultyString;
  std::string scarabMultiplierString;
};

// One of the books on the shelf: an encore rank.
class UIEncoreMenuItem final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEncoreMenuItem>&);

  void initialize(E_Hero heroType);
  void lateInitialize();  // shows whether it is locked or done
  void setSelected(bool isSelected);

  // Ranks 0 to 3 are open to all. Rank 4 opens with a victory at rank 2 or 3, and each later rank
  // with one at the rank before it.
  bool isLocked() const;
  bool isRelicRequirementMet() const;
  std::string getRulesText() const;
  const EncoreEntryData& getCurrentData() const { return *_currentData; }
  int getRank() const { return _rank; }

 private:
  void triggerMouseover(bool isOver);
  void check(const engine::Value& where) const;
  bool isWon() const;

  // Authored
  int _rank = 0;
  std::vector<EncoreEntryData> _perHeroRankData;  // the last that fits the hero counts
  engine::Ref<engine::Animator> _animator;        // "IsLocked", "IsSelected", "IsHovering"
  engine::Ref<engine::SceneObject> _coverCompleteSticker;
  engine::Ref<engine::SceneObject> _coverLockedImage;

  // Running
  const EncoreEntryData* _currentData = nullptr;
  E_Hero _heroType = E_Hero::EH_Warrior;
};

}  // namespace N_game
