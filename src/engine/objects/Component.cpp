#include "engine/objects/Component.h"

#include "engine/objects/Engine.h"

namespace engine {

static const Registered<Component> registered{"Component"};

void Component::describe(Describe<Component>& type) {
  type.field("enabled", &Component::_isEnabled)
      .method("setEnabled", &Component::setEnabled)
      .method("destroy", &Component::destroy);
}

void Component::setEnabled(bool isEnabled) {
  if (_isEnabled == isEnabled) return;
  _isEnabled = isEnabled;
  if (_state.isCreated) current().updateRunning(*this);
}

void Component::destroy() {
  if (_state.isDying) return;
  _state.isDying = true;
  current()._ends.push_back({nullptr, this, current()._time});
}

void Component::destroyNow() { current().destroy(*this); }

RoutineId Component::start(Routine routine) { return current().start(*this, std::move(routine)); }
void Component::stop(RoutineId id) { current().stop(id); }

namespace {

Routine delayedCall(float delay, Delegate<> call) {
  co_await seconds(delay);
  call();
}

}  // namespace

RoutineId Component::callLater(float seconds, Delegate<> call) {
  return start(delayedCall(seconds, call));
}

}  // namespace engine
