#pragma once

#include <memory>
#include <vector>

#include "app/events/EventArgs.h"

namespace N_application {

class StateMachine;

// What happens in a state machine, offered to its active states.
class StateMachineEvent {
 public:
  virtual ~StateMachineEvent() = default;
  virtual int type() const = 0;
  virtual std::string friendlyName() const = 0;
};

// A place in a state machine's tree. It is entered, started on the machine's next update, then
// updated on each, and left. It may move the machine on from start, update and onEvent only.
class State {
 public:
  State() = default;
  State(const State&) = delete;
  State& operator=(const State&) = delete;
  virtual ~State() = default;

  template <class T, class... Args>
  T& addChild(Args&&... args) {
    auto child = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *child;
    added._parent = this;
    _children.push_back(std::move(child));
    return added;
  }

  bool isStarted() const { return _isStarted; }

 protected:
  virtual void onEnter(const EventArgs&) {}
  virtual void start() {}
  virtual void update() {}
  // True when the event is dealt with; its parents don't see it then.
  virtual bool onEvent(const StateMachineEvent&, const EventArgs&) { return false; }
  virtual void onExit() {}

  StateMachine& stateMachine() const;

 private:
  friend class StateMachine;

  std::vector<std::unique_ptr<State>> _children;
  State* _parent = nullptr;
  StateMachine* _stateMachine = nullptr;  // only the root has it
  bool _isStarted = false;
};

}  // namespace N_application
