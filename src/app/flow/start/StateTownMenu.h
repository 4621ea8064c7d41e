#pragma once

#include "app/flow/SceneState.h"

namespace N_game {

// The town between runs.
class StateTownMenu final : public SceneState {
 public:
  static constexpr std::string_view C_TOWN_MENU_SCENE = "town";

 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
};

}  // namespace N_game
