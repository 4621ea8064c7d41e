#pragma once

#include "menus/front/UIListMenu.h"
#include "run/profile/E_RunType.h"

namespace N_game {

// Stands before every new run: asks first when another one would be lost by it.
class UINewRunPrompt final : public engine::Component {
 public:
  static void describe(engine::Describe<UINewRunPrompt>&);

  void openNewRunPrompt(E_RunType runType);
  void closePrompt(bool choseConfirm);

 private:
  engine::Ref<UIListMenu> _menu;      // yes and no
  engine::Calls<E_RunType> _onStart;  // the run may begin
  E_RunType _newRunType = E_RunType::INVALID;
};

}  // namespace N_game
