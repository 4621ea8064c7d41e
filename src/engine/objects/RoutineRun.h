#pragma once

#include "engine/objects/Component.h"

namespace engine {

// A started routine, with those that it awaits.
struct RoutineRun {
  std::uint64_t number;
  Ref<Component> owner;
  Routine routine;
  Routine::Handle innermost;  // the one that waits
  Wait* wait = nullptr;
  std::uint64_t since = 0;  // the frame in which it began to wait, which does not count
  bool isInside = false;    // its code is on the stack right now
  bool isStopped = false;
};

}  // namespace engine
