#pragma once

#include "app/flow/ApplicationState.h"
#include "engine/objects/Engine.h"

namespace N_game {

// The root of the tree, active as long as the game runs. At the start it loads the screens that
// stay for good and waits for the splash and the cloud's saves.
class StateApplicationStart final : public ApplicationState {
 public:
  static constexpr std::string_view C_MAP_SCENE_NAME = "mapUI";
  static constexpr std::string_view C_SETTINGS_SCENE_NAME = "settings_menu";
  static constexpr std::string_view C_GEAR_SCENE_NAME = "gear-screen";
  static constexpr std::string_view C_RELIC_SCENE_NAME = "relic-screen";
  static constexpr float C_CLOUD_SAVE_DELAY = 5;

  StateApplicationStart();  // with all states below it

 protected:
  void onEnter(const EventArgs& args) override;
  void start() override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  enum class E_InitialCloudSaveState {
    WaitingOnCloudSaveFetch,
    WaitingOnCloudSaveLocalWrite,
    Ready
  };

  void waitForStart();
  void leaveForProfile();
  void handleDebugChords();

  std::vector<engine::SceneLoadRef> _loadOperations;
  engine::SceneLoadRef _mapLoad;
  bool _needsToInitProfile = false;
  bool _splashScreensComplete = false;
  E_InitialCloudSaveState _initialCloudSaveState = E_InitialCloudSaveState::Ready;
  bool _isWaitingOnInitialCloudSave = false;
  float _timeWaitingOnCloudSave = 0;
};

}  // namespace N_game
