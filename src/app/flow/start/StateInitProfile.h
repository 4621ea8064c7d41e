#pragma once

#include "app/flow/ApplicationState.h"

namespace N_game {

ENGINE_ENUM(E_InitProfileReason, int, Unspecified, HasCloudSaveOnCleanInstall,
            CloudSaveReconciliation)

// Gets the slot's profile ready: loads it, or makes a fresh one and saves it.
class StateInitProfile final : public ApplicationState {
 public:
  static constexpr std::string_view C_INIT_PROFILE_SCENE_NAME = "init_profile";

 protected:
  void onEnter(const EventArgs& args) override;
  void update() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;

 private:
  void finalize();

  bool _skipProfileScene = false;
  E_InitProfileReason _reason = E_InitProfileReason::Unspecified;
};

}  // namespace N_game
