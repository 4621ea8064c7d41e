#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "run/dialogs/DialogSequenceDatabase.h"

namespace N_game {

// Lets a developer hear any dialog of the hero at play, and get what comes of it.
class DialogTestHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<DialogTestHelper>&);

  void initializeDialogDB();  // and opens or closes the menu
  void cycleDialog(int direction);
  void triggerDialog();

 protected:
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  void showSelected() const;
  void onDialogComplete();
  void tryGiveChallenge();
  void requestChallengeExit();
  const DialogSequenceData& selected() const { return *_validDialogs[_indexInDialogList]; }

  engine::Ref<engine::TextRenderer> _selectedDialogID;

  // Running
  DialogSequenceDatabase::List _validDialogs;
  int _indexInDialogList = -1;
  bool _alreadyRegisteredForEvents = false;
  bool _alreadyGaveTrinket = true;
  bool _alreadyGaveChallenge = true;
  bool _menuOpen = false;
  Subscriptions _events;
};

}  // namespace N_game
