#include "menus/runtypes/UINewRunPrompt.h"

#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UINewRunPrompt> registered{"UINewRunPrompt"};

}  // namespace

void UINewRunPrompt::describe(engine::Describe<UINewRunPrompt>& type) {
  using Self = UINewRunPrompt;
  type.base<engine::Component>()
      .required("menu", &Self::_menu)
      .required("onStart", &Self::_onStart)
      .method("openNewRunPrompt", &Self::openNewRunPrompt)
      .method("closePrompt", &Self::closePrompt);
}

void UINewRunPrompt::openNewRunPrompt(E_RunType runType) {
  UIEventDispatcher::fireEvent(E_UIEvent::NewRunPromptOpenedRequested);
  _newRunType = runType;
  if (Profile::singleton()->hasActiveRun()) {
    _menu->openMenu();
  } else {
    _onStart(runType);
  }
}

void UINewRunPrompt::closePrompt(bool choseConfirm) {
  _menu->closeMenu();
  if (!choseConfirm) {
    return UIEventDispatcher::fireEvent(E_UIEvent::NewRunPromptCanceled, _newRunType);
  }
  Profile::singleton()->resetRunData();
  Profile::singleton()->clearHasActiveRun();
  ApplicationStateMachine::singleton()->initializeSeasonalEventTags();
  _onStart(_newRunType);
}

}  // namespace N_game
