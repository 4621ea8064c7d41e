#pragma once

#include "app/StateMachine.h"
#include "app/events/E_ApplicationEvent.h"

namespace N_game {

class ApplicationEvent final : public StateMachineEvent {
 public:
  explicit ApplicationEvent(E_ApplicationEvent type) : _type(type) {}

  E_ApplicationEvent value() const { return _type; }
  int type() const override { return static_cast<int>(_type); }
  std::string friendlyName() const override { return engine::enumName(_type); }

 private:
  E_ApplicationEvent _type;
};

}  // namespace N_game
