#pragma once

#include "app/events/E_ApplicationEvent.h"
#include "engine/data/Calls.h"
#include "engine/objects/Component.h"
#include "run/profile/E_RunType.h"

namespace N_game {

// Shows the title's set on the stage, under the game's name. The drapes close before a choice of
// the player is carried out: the next screen stands before them. Menus leave by a UITitleExit.
class UITitleStage final : public engine::Component {
 public:
  static void describe(engine::Describe<UITitleStage>&);
  static UITitleStage* singleton() { return _singleton.get(); }

  void continueGame() { leave(E_ApplicationEvent::EAE_TitleContinueGame); }
  void startNewGame(E_RunType runType);
  void quit() { leave(E_ApplicationEvent::EAE_TitleExit); }
  bool isLeaving() const { return _choice != E_ApplicationEvent::EAE_INVALID; }

 protected:
  void onCreated() override { _singleton = this; }
  void onStart() override;
  void onDestroyed() override;

 private:
  void leave(E_ApplicationEvent choice);
  void carryOut();

  engine::Calls<> _onLeave;
  E_ApplicationEvent _choice = E_ApplicationEvent::EAE_INVALID;
  E_RunType _runType = E_RunType::INVALID;
  static engine::Ref<UITitleStage> _singleton;
};

}  // namespace N_game
