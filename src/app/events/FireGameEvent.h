#pragma once

#include "app/events/E_ApplicationEvent.h"
#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "engine/objects/Component.h"

namespace N_game {

// Lets buttons, animations and whole scenes fire events.
class FireGameEvent final : public engine::Component {
 public:
  struct Event {
    static void describe(engine::Describe<Event>&);
    void fire() const;

    E_GameEvent event = E_GameEvent::EGE_INVALID;
    E_UIEvent uiEvent = E_UIEvent::INVALID;
    E_ApplicationEvent appEvent = E_ApplicationEvent::EAE_INVALID;
  };

  static void describe(engine::Describe<FireGameEvent>&);

  void FireEvent();
  void FireAuxEvent(int index);

 protected:
  void onCreated() override;

 private:
  E_GameEvent _event = E_GameEvent::EGE_INVALID;
  E_UIEvent _uiEvent = E_UIEvent::INVALID;
  E_ApplicationEvent _appEvent = E_ApplicationEvent::EAE_INVALID;
  std::vector<Event> _auxEvents;
  bool _fireOnAwake = true;
};

}  // namespace N_game
