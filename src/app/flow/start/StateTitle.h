#pragma once

#include "app/flow/SceneState.h"
#include "app/flow/start/TitleScreenSetupInfo.h"

namespace N_game {

// The title screen and what the player chooses there.
class StateTitle final : public SceneState {
 public:
  static constexpr std::string_view C_TITLE_SCENE_NAME = "title";

 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  void onSceneFailed() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  enum class E_TitleChoice { Continue, NewGame, Exit };

  void forgetLastRun();
  void choose(E_TitleChoice choice, E_RunType runType = E_RunType::INVALID);
  void continueRun();
  void startNewGame(E_RunType runType);
  void startPuzzleRun(E_RunType runType);

  TitleScreenSetupInfo _setupInfo;
};

}  // namespace N_game
