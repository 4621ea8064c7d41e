#pragma once

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/E_Device.h"
#include "app/texts/TextId.h"
#include "engine/objects/Component.h"
#include "heroes/E_Hero.h"
#include "run/dialogs/TutorialEvents.h"

namespace N_game {

struct DialogSequenceData;
struct DialogStartedData;

// Something to tell the player once, at the first moment when all that it asks for is so. The
// profile knows it by the name of its object.
class Tutorial final : public engine::Component {
 public:
  static constexpr int any = -1;

  static void describe(engine::Describe<Tutorial>&);

  bool answers(const TutorialRequestedData& request, E_Hero hero) const;
  // False: nobody has to wait for it.
  bool play(const BuffDefinition* buffDef);

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  bool isItsRun() const;
  bool isItsMoment() const;
  void onDialogStarted(const DialogStartedData& started);
  void onDialogCompleted();
  void onDone(const EventArgs& args);

  // Authored
  E_TutorialType _type = E_TutorialType::LevelStart;
  int _levelIndex = any;  // the room of the run, from 1
  int _roundIndex = any;  // the shot on its board, from 0
  int _depth = any;
  bool _validIfDeeperThanTargetDepth = false;
  int _minRunCount = any;
  int _boardsWithoutSkillUse = any;  // at least, in a row
  E_Hero _heroConstraint = E_Hero::EH_INVALID;
  std::vector<const BuffDefinition*> _buffDefs;
  bool _requiresBuffOnHero = false;
  std::vector<E_Device> _deviceIgnoreList;
  int _goldAtLeast = 0;
  bool _withApplause = false;  // once it comes along
  float _healthAtMost = 1;     // a part of all that the hero can have
  bool _withBottles = false;   // without labels, on the board
  bool _withOneMonsterLeft = false;
  bool _afterCardboardSaved = false;  // the hero some health, in the last shot
  bool _withFindsForetold = false;    // above the ground, for the next shot may win
  bool _withShotLimit = false;        // of what somebody on the board can lose by one shot
  int _grayPegsAtLeast = 0;           // were hit before, and still stand
  std::string _dialogID;
  TextId _strip;  // instead of a dialog: told while play goes on
  E_GameEvent _doneBy = E_GameEvent::EGE_HeroLaunchStarted;  // takes the strip away
  bool _isNoNewsOnceDone = false;    // to whoever did that before being told
  bool _isFirstRunTutorial = false;  // on the practice board, and nowhere else
  bool _isDemoOnly = false;
  bool _checkForContinuation = false;  // another one of its type follows at once
  bool _normalRunsOnly = false;
  bool _restartDemo = false;
  bool _skipProfileTracking = false;

  // Running
  bool _isActive = false;  // its dialog is on stage
  const BuffDefinition* _triggeringBuffDef = nullptr;
  const DialogSequenceData* _expectedDialog = nullptr;
  Subscriptions _starts;
  Subscriptions _deeds;
  Subscriptions _ends;  // kept while its dialog plays, even if that switches its object off
};

}  // namespace N_game
