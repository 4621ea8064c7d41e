#include "engine/objects/Engine.h"
#include "engine/objects/RoutineRun.h"

namespace engine {

std::coroutine_handle<> Routine::promise_type::End::await_suspend(Handle ended) noexcept {
  const Handle waiting = ended.promise().waiting;
  return waiting ? std::coroutine_handle<>(waiting) : std::noop_coroutine();
}

std::coroutine_handle<> Routine::Part::await_suspend(Handle waiting) {
  part.promise().run = waiting.promise().run;
  part.promise().waiting = waiting;
  return part;
}

void Wait::await_suspend(Routine::Handle handle) {
  RoutineRun& run = *handle.promise().run;
  run.innermost = handle;
  run.wait = this;
  run.since = current().countOf(what);
}

}  // namespace engine
