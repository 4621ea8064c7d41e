#pragma once

#include "app/flow/ApplicationState.h"
#include "app/flow/board/GameSetupInfo.h"
#include "engine/objects/Engine.h"

namespace N_game {

class StatePlaying;

// On a board: loads its scenes and stays active under all that happens there.
class StateGameBoard final : public ApplicationState {
 public:
  static constexpr std::string_view C_GAME_SCENE_NAME = "game";
  static constexpr std::string_view C_GAME_UI_SCENE_NAME = "gameUI";
  static constexpr std::string_view C_EXITS_SCENE_NAME = "exits";

  StateGameBoard();  // with all states below it

  bool areScenesLoaded() const { return _loadOperations.empty(); }

 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
  void onExit() override;

 private:
  void finishLoading();

  GameSetupInfo _setupInfo;
  std::vector<engine::SceneLoadRef> _loadOperations;
  StatePlaying* _playing = nullptr;  // a child
};

}  // namespace N_game
