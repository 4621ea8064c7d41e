#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "heroes/E_Hero.h"

namespace N_game {

struct EncoreMenuOpenRequestedData {
  E_Hero heroType = E_Hero::EH_INVALID;
};

// Between the hero's choice and the run. There is no encore to choose yet, so the run begins.
class UIEncoreMenu final : public engine::Component {
 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onEncoreOpenRequested(const EncoreMenuOpenRequestedData& request);
  void onExitComplete();

  Subscriptions _events;
};

}  // namespace N_game
