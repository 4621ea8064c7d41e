#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

// Handed through the states of a round's intro.
struct RoundIntroInfo {
  StateKey nextState;  // where the round itself goes on
  bool isLoadingSavedGame = false;
  bool isLevelStart = false;
};

// Before every round: presents it, starts the board, saves the game and offers tutorials, each in
// a state of its own.
class StateRoundIntro final : public ApplicationState {
 public:
  StateRoundIntro();

 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  std::optional<RoundIntroInfo> _info;
};

class RoundIntroStep : public ApplicationState {
 protected:
  void onEnter(const EventArgs& args) override { _info = args.get<RoundIntroInfo>(); }
  const RoundIntroInfo& info() const { return *_info; }

 private:
  std::optional<RoundIntroInfo> _info;
};

// A step that also waits for whatever is presented meanwhile.
class PresentingRoundIntroStep : public RoundIntroStep {
 protected:
  void onEnter(const EventArgs& args) override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

  bool _awaitingPresentations = false;
};

class StateRoundIntroPresentation final : public PresentingRoundIntroStep {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  bool _heroReadyForLaunch = false;
};

class StateRoundIntroBoardStart final : public PresentingRoundIntroStep {
 protected:
  void start() override;
  void update() override;
};

class StateRoundIntroSaveGame final : public RoundIntroStep {
 protected:
  void start() override;
  void update() override;
};

class StateRoundIntroTutorials final : public RoundIntroStep {
 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  bool _isWaitingOnTutorial = false;
};

}  // namespace N_game
