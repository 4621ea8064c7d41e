#include "app/StateMachine.h"

#include "app/Log.h"
#include "app/QualifiedName.h"
#include "engine/system/Log.h"

namespace N_application {

StateMachine& State::stateMachine() const {
  const State* root = this;
  while (root->_parent) root = root->_parent;
  return *root->_stateMachine;
}

namespace {

void note(const char* what, const State& state) {
  Log::log(N_game::LC::StateMachine, what + qualifiedName(typeid(state)));
}

}  // namespace

void StateMachine::goToState(StateKey wanted, const EventArgs& args) {
  if (_isStopped) return;
  const auto find = [&](const auto& self, State& state) -> State* {
    if (typeid(state) == wanted) return &state;
    for (std::size_t i = state._children.size(); i-- > 0;) {
      if (State* found = self(self, *state._children[i])) return found;
    }
    return nullptr;
  };
  State* target = _root ? find(find, *_root) : nullptr;
  if (!target) {
    engine::log().error("there is no state " + qualifiedName(wanted));
    return;
  }

  for (std::size_t i = _activeStates.size(); i-- > 0;) {
    State* state = _activeStates[i];
    if (IsChildOf(*state, *target)) continue;
    state->onExit();
    note("EXIT STATE: ", *state);
    std::erase(_activeStates, state);
  }
  std::vector<State*> entered;
  for (State* state = target; state; state = state->_parent) {
    if (std::find(_activeStates.begin(), _activeStates.end(), state) != _activeStates.end()) break;
    entered.push_back(state);
  }
  for (std::size_t i = entered.size(); i-- > 0;) {
    entered[i]->_isStarted = false;
    entered[i]->onEnter(args);
    note("ENTER STATE: ", *entered[i]);
    _activeStates.push_back(entered[i]);
  }
}

// A state may move the machine on during these loops, so every step looks at the list anew.
void StateMachine::update() {
  for (std::size_t i = 0; i < _activeStates.size(); ++i) {
    State* state = _activeStates[i];
    if (!state->_isStarted) {
      state->start();
      state->_isStarted = true;
    }
    if (i < _activeStates.size()) _activeStates[i]->update();
  }
}

void StateMachine::fireEvent(const StateMachineEvent& event, const EventArgs& args) {
  for (std::size_t i = _activeStates.size(); i-- > 0;) {
    if (i < _activeStates.size() && _activeStates[i]->onEvent(event, args)) return;
  }
}

bool StateMachine::IsChildOf(const State& parent, const State& test) {
  for (const State* state = &test; state; state = state->_parent) {
    if (state == &parent) return true;
  }
  return false;
}

void StateMachine::stop() {
  _isStopped = true;
  _activeStates.clear();
}

}  // namespace N_application
