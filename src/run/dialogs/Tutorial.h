#pragma once

#include "app/events/Subscriptions.h"
#include "app/input/E_Device.h"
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
  bool play(const BuffDefinition* buffDef);  // false: there is nothing to say now

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  bool isItsRun() const;
  bool isItsMoment() const;
  void onDialogStarted(const DialogStartedData& started);
  void onDialogCompleted();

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
  std::string _dialogID;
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
  Subscriptions _ends;  // kept while its dialog plays, even if that switches its object off
};

}  // namespace N_game
