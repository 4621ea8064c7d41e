#pragma once

#include "engine/data/Calls.h"
#include "engine/objects/Component.h"
#include "engine/text/LineBreaks.h"

namespace engine {
class SoundClip;
class SoundGroup;
}  // namespace engine

namespace N_game {

// How a figure sounds while it talks: a syllable for every few letters that appear, with a breath
// where words end.
class DialogVoice final : public engine::Component {
 public:
  static void describe(engine::Describe<DialogVoice>&);

  void begin(const std::vector<engine::LineBreak>& line);  // what stands before its letters
  void follow(std::size_t lettersRead);                    // of that line

 private:
  void saySyllable();

  // Authored
  std::vector<const engine::SoundClip*> _clips;  // never one twice in a row
  int _lettersPerSyllable = 5;
  float _minPitch = 1;
  float _maxPitch = 1;
  float _volume = 1;
  const engine::SoundGroup* _group = nullptr;  // none: that of other sounds
  engine::Calls<> _onSyllable;                 // to open its beak

  // Running
  std::vector<std::size_t> _syllables;  // still to come: the letters that they come with
};

}  // namespace N_game
