#pragma once

namespace engine {

// What a voice sounds like right now. The gain already holds the volumes of source and mixer.
struct VoiceTone {
  float gain = 1;
  float pitch = 1;   // 2 is an octave up and twice as fast
  float treble = 1;  // what is left of it; with less, it sounds as if from behind a wall
  bool loops = false;
};

}  // namespace engine
