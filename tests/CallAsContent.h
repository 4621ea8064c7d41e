#pragma once

#include <gtest/gtest.h>

#include "engine/objects/SceneObject.h"

// Calls a method of one of its components by name, as a button or a clip would.
inline void callAsContent(const engine::SceneObject& object, std::string_view method) {
  for (const auto& component : object.components()) {
    const engine::Type::Found found = component->type().findMethod(method);
    if (!found.method) continue;
    void* owner = component->type().as(*found.owner, component->whole());
    return found.method->call(owner, found.method->pointer, nullptr);
  }
  FAIL() << "there is no " << method;
}
