#pragma once

#include "app/events/Subscriptions.h"
#include "app/texts/TextId.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "menus/runtypes/UIPuzzleDisplay.h"
#include "run/profile/E_RunType.h"

namespace N_game {

class Ability;
class ItemDefinition;
class RunParameters;

// What today's puzzle or this week's challenge is, how long it is to be had, and what the player
// has made of it; while it is locked, how it opens.
class UIRunTypeMenuDetailsPanel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRunTypeMenuDetailsPanel>&);

  void setLocked(bool isLocked);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override;

 private:
  using Objects = std::vector<engine::Ref<engine::SceneObject>>;

  bool isWeekly() const { return _runType == E_RunType::WeeklyChallenge; }
  int currentIndex() const;
  void refresh();
  void initializeDetails();
  void setDifficultyStars(int difficultyLevel);
  void setHeroStickers(int runHeroIndex);
  void setPuzzlePieceStickers() const;
  std::string loadoutOf(const RunParameters& run) const;

  // Authored
  E_RunType _runType = E_RunType::DailyPuzzle;
  engine::Ref<engine::TextRenderer> _textTitle;
  engine::Ref<engine::TextRenderer> _textDescription;
  engine::Ref<engine::TextRenderer> _textCountdown;
  engine::Ref<engine::TextRenderer> _textLoadoutDetails;
  engine::Ref<engine::TextRenderer> _textDifficultyStars;
  engine::Ref<UIPuzzleDisplay> _puzzleDisplay;
  TextId _lockedDescriptionID;
  TextId _weekly1TitleID;  // of chaos
  TextId _weekly2TitleID;
  Objects _heroStickers;                                            // by E_Hero
  std::vector<engine::Ref<engine::Animator>> _puzzlePieceStickers;  // one for each point to be had
  std::vector<const ItemDefinition*> _itemsToIgnoreForStartingLoadoutDisplay;
  Objects _leaderboardButtons;
  Objects _startButtons;
  engine::Ref<engine::SpriteRenderer> _poster;

  // Running
  int _runIndex = 0;  // the day or week that is shown
  bool _modeLocked = false;
  Subscriptions _events;
};

}  // namespace N_game
