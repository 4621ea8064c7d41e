#include "run/dialogs/DialogVoice.h"

#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
#include "engine/system/Random.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<DialogVoice> registered{"DialogVoice"};

}  // namespace

void DialogVoice::describe(engine::Describe<DialogVoice>& type) {
  using Self = DialogVoice;
  type.base<engine::Component>()
      .required("clips", &Self::_clips)
      .field("lettersPerSyllable", &Self::_lettersPerSyllable)
      .field("minPitch", &Self::_minPitch)
      .field("maxPitch", &Self::_maxPitch)
      .field("volume", &Self::_volume)
      .field("group", &Self::_group)
      .field("onSyllable", &Self::_onSyllable);
}

// Words begin with a syllable, and long ones have more, but none where they end. A word that comes
// close upon the last syllable belongs to it.
void DialogVoice::begin(const std::vector<engine::LineBreak>& line) {
  constexpr std::size_t lettersAtTheEnd = 3;
  const auto step = static_cast<std::size_t>(std::max(_lettersPerSyllable, 2));
  _syllables.clear();
  for (std::size_t at = 0, wordEnd = 0; at < line.size(); ++at) {
    const bool beginsWord = at == wordEnd;
    if (beginsWord) {
      while (++wordEnd < line.size() && line[wordEnd] < engine::LineBreak::good) continue;
    }
    const std::size_t passed = _syllables.empty() ? step : at - _syllables.back();
    const bool isNext =
        beginsWord ? passed + 1 >= step : passed >= step && at + lettersAtTheEnd < wordEnd;
    if (isNext) _syllables.push_back(at);
  }
}

void DialogVoice::follow(std::size_t lettersRead) {
  const auto isRead = [&](std::size_t letter) { return letter < lettersRead; };
  if (std::erase_if(_syllables, isRead) > 0) saySyllable();
}

void DialogVoice::saySyllable() {
  _onSyllable();
  if (_clips.empty() || !AudioMan::singleton()) return;
  // The last one waits at the end, where it isn't drawn again at once.
  const int others = std::max(static_cast<int>(_clips.size()) - 1, 1);
  std::swap(_clips[engine::services().random.range(0, others)], _clips.back());
  engine::SoundSource* source =
      AudioMan::singleton()->playSFXClip(_clips.back(), _minPitch, _maxPitch, _volume, false);
  if (source && _group) source->setGroup(_group);
}

}  // namespace N_game
