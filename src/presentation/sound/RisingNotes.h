#pragma once

#include <vector>

namespace engine {
class SoundClip;
}

namespace N_game {

using SoundClips = std::vector<const engine::SoundClip*>;

// Goes up the list note by note and stays on the last one.
inline const engine::SoundClip* nextNote(const SoundClips& notes, std::size_t& index) {
  const engine::SoundClip* note = notes[index];
  if (index + 1 < notes.size()) ++index;
  return note;
}

}  // namespace N_game
