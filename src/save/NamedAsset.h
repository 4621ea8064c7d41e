#pragma once

#include "engine/data/Describe.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"

namespace N_game {

// The asset that a save names. It is sought in all content, since the player may have things that
// can no longer be found in play.
template <class T>
const T* namedAsset(std::string_view name) {
  if (name.empty()) return nullptr;
  const T* found = engine::current().content().find<T>(name);
  if (!found) {
    engine::log().error("There is no " + engine::typeOf<T>().name + " \"" + std::string(name) +
                        "\" any more");
  }
  return found;
}

}  // namespace N_game
