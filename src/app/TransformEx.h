#pragma once

#include <string_view>

#include "engine/objects/SceneObject.h"

// Walks a scene object and all below it: itself first, then its children from the last to the
// first, each with all below it.
struct TransformEx {
  template <class Operation>
  static void DoOnSelfAndChildren(engine::SceneObject& node, Operation operation) {
    std::vector<engine::SceneObject*> waiting{&node};
    while (!waiting.empty()) {
      engine::SceneObject& next = *waiting.back();
      waiting.pop_back();
      operation(next);
      for (engine::SceneObject* child : next.children()) waiting.push_back(child);
    }
  }

  static engine::SceneObject* GetChildByName(engine::SceneObject& node, std::string_view name) {
    return node.findChild(name);
  }
  static engine::SceneObject* GetChildWithPartialName(engine::SceneObject& node,
                                                      std::string_view text) {
    return node.findChildLike(text);
  }
};
