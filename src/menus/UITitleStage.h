#pragma once

#include "app/E_ApplicationEvent.h"
#include "engine/animation/AnimationPlayer.h"
#include "run/E_RunType.h"

namespace N_game {

// The stage behind the title. Its own curtain is closed before a choice of the player is carried
// out, so that the next screen finds the curtain that all screens stand before.
class UITitleStage final : public engine::Component {
 public:
  static void describe(engine::Describe<UITitleStage>&);

  void continueGame() { leave(E_ApplicationEvent::EAE_TitleContinueGame); }
  void startNewGame(E_RunType runType);
  void quit() { leave(E_ApplicationEvent::EAE_TitleExit); }

 protected:
  void onStart() override;

 private:
  void leave(E_ApplicationEvent choice);
  void onClosed();
  void check(const engine::Value& where) const;

  engine::Ref<engine::AnimationPlayer> _curtain;
  std::string _closeAnimationName = "title-close";
  E_ApplicationEvent _choice = E_ApplicationEvent::EAE_INVALID;
  E_RunType _runType = E_RunType::INVALID;
};

}  // namespace N_game
