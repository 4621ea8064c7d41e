#pragma once

#include "app/flow/ApplicationState.h"
#include "app/flow/board/GameSetupInfo.h"

namespace N_game {

class Challenge;
class ItemInstance;
struct DialogSequenceData;

// Before the first round of a board: a dialog may play, and grant a trinket or a challenge.
class StateDialogInterlude final : public ApplicationState {
 public:
  StateDialogInterlude();

 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  const DialogSequenceData* chooseDialog() const;
  void requestDialog();
  void presentGifts();
  void presentChallenge();
  void moveOn();

  GameSetupInfo _setupInfo;
  const DialogSequenceData* _dialog = nullptr;
  bool _isCurtainRaised = false;
  bool _isEquipMenuDone = true;
};

// The player looks at a new challenge and takes it.
class StateReceiveChallengePresentation final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;

 private:
  const Challenge* _challenge = nullptr;
};

// The player is offered a trinket.
class StateReceiveTrinketPresentation final : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;

 private:
  std::shared_ptr<ItemInstance> _trinket;
};

}  // namespace N_game
