#pragma once

#include "board/BoardActor.h"

namespace N_game::EyeEntries {

// What a boss's eye remembers of itself.
inline const ContextKey IS_CLOSED{"IS_CLOSED"};
inline const ContextKey WAKE_UP{"WAKE_UP"};          // it is to open
inline const ContextKey CLAIMED_EYE{"CLAIMED_EYE"};  // on which stalk

inline bool isSet(const BoardActor& eye, const ContextKey& key) {
  const ContextEntry* entry = eye.findContextEntry(key);
  return entry && entry->getBoolValue();
}
inline bool isShut(const BoardActor& eye) { return isSet(eye, IS_CLOSED); }
inline bool staysShut(const BoardActor& eye) { return isShut(eye) && !isSet(eye, WAKE_UP); }

}  // namespace N_game::EyeEntries
