#pragma once

#include "app/flow/CurtainSceneState.h"

namespace N_game {

// The wheel that decides the hero's woes before a world.
class StateWheelOfWoes final : public CurtainSceneState {
 public:
  static constexpr std::string_view C_WHEEL_OF_WOES_SCENE = "wheel_of_woes";

 protected:
  void onEnter(const EventArgs& args) override;
  void onSceneLoaded() override;
  bool onApplicationEvent(E_ApplicationEvent event, const EventArgs& args) override;
};

}  // namespace N_game
