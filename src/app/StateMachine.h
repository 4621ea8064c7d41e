#pragma once

#include <typeindex>

#include "app/State.h"

namespace N_application {

// A state's class, kept to go there later: `StateKey next = typeid(StateTitle);`
using StateKey = std::type_index;

// Runs a tree of states, of which one chain from the root down is active.
class StateMachine {
 public:
  StateMachine() = default;
  StateMachine(const StateMachine&) = delete;
  StateMachine& operator=(const StateMachine&) = delete;

  template <class T, class... Args>
  T& setRoot(Args&&... args) {
    auto root = std::make_unique<T>(std::forward<Args>(args)...);
    T& added = *root;
    added._stateMachine = this;
    _root = std::move(root);
    return added;
  }

  // Leaves the active states that are not on the way to that one, the deepest first, and enters
  // those that are new on it. Each of them gets `args`. Only the class itself counts, not those
  // derived from it.
  template <class T>
  void goToState(const EventArgs& args = {}) {
    goToState(typeid(T), args);
  }
  void goToState(StateKey state, const EventArgs& args = {});

  void update();  // once a frame, the root first

  // Offered to the active states, the deepest first, until one deals with it.
  void fireEvent(const StateMachineEvent& event, const EventArgs& args = {});

  // Whether a state of that class, or of one derived from it, is active.
  template <class T>
  bool isStateTypeActive() const {
    return std::any_of(_activeStates.begin(), _activeStates.end(),
                       [](const State* state) { return dynamic_cast<const T*>(state); });
  }

  const std::vector<State*>& activeStates() const { return _activeStates; }  // the root first

  static bool IsChildOf(const State& parent, const State& test);  // or the same

  // For good: no state is called any more, not even by the update that is under way.
  void stop();

 private:
  std::unique_ptr<State> _root;
  std::vector<State*> _activeStates;  // the root first
  bool _isStopped = false;
};

}  // namespace N_application
