#pragma once

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/EventArgs.h"
#include "engine/data/Calls.h"
#include "engine/objects/Component.h"

namespace N_game {

// Makes authored calls when chosen events arrive, as long as it is enabled.
class ReceiveGameEvent final : public engine::Component {
 public:
  struct EventAction {
    static void describe(engine::Describe<EventAction>&);

    E_UIEvent uiEvent = E_UIEvent::INVALID;
    E_GameEvent gameEvent = E_GameEvent::EGE_INVALID;
    engine::Calls<> calls;
  };

  static void describe(engine::Describe<ReceiveGameEvent>&);
  void MarkForDisable() { _needsDisable = true; }  // before its next frame

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override;

 private:
  EventHandler listenerOf(const EventAction& action);

  std::vector<EventAction> _uiEventActions;
  bool _needsDisable = false;
};

}  // namespace N_game
