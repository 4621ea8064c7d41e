#include "board/BoardActor.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Lets clips, buttons and menus make a sound.
class PlaySoundHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<PlaySoundHelper>& type) {
    using Self = PlaySoundHelper;
    type.base<engine::Component>()
        .field("clip", &Self::_clip)
        .field("minPitch", &Self::_minPitch)
        .field("maxPitch", &Self::_maxPitch)
        .field("volumeScalar", &Self::_volumeScalar)
        .field("ignoreSlowMo", &Self::_ignoreSlowMo)
        .field("playOnAwake", &Self::_playOnAwake)
        .field("playOnEnable", &Self::_playOnEnable)
        .method("PlaySound", &Self::PlaySound)
        .method("PlaySoundWithPitchVariation", &Self::PlaySoundWithPitchVariation)
        .method("PlaySoundNoSlowMo", &Self::PlaySoundNoSlowMo)
        .method("PlaySoundWithPitchVariationNoSlowMo", &Self::PlaySoundWithPitchVariationNoSlowMo)
        .method("PlayInterruptibleSound", &Self::PlayInterruptibleSound)
        .method("SetVolume", &Self::SetVolume);
  }

  using Clip = const engine::SoundClip*;

  void PlaySound(Clip clip) { play(clip, 1, 1, true); }
  void PlaySoundWithPitchVariation(Clip clip) { play(clip, _minPitch, _maxPitch, true); }
  void PlaySoundNoSlowMo(Clip clip) { play(clip, 1, 1, false); }
  void PlaySoundWithPitchVariationNoSlowMo(Clip clip) { play(clip, _minPitch, _maxPitch, false); }
  void PlayInterruptibleSound(Clip clip) {
    if (AudioMan* audio = AudioMan::singleton()) {
      audio->playInterruptibleSound(clip, _minPitch, _maxPitch, _volumeScalar, true, _actor.get());
    }
  }
  void SetVolume(float volume) { _volumeScalar = volume; }
  float GetVolume() const { return _volumeScalar; }

 protected:
  void onCreated() override {
    if (_playOnAwake) playOwn();
  }
  void onEnabled() override {
    if (_playOnEnable) playOwn();
  }
  void onStart() override { _actor = object().getInParents<BoardActor>(); }

 private:
  void playOwn() { play(_clip, _minPitch, _maxPitch, !_ignoreSlowMo); }
  void play(Clip clip, float minPitch, float maxPitch, bool affectedBySlowMo) const {
    AudioMan* audio = AudioMan::singleton();
    if (clip && audio)
      audio->playSFXClip(clip, minPitch, maxPitch, _volumeScalar, affectedBySlowMo);
  }

  // Authored
  Clip _clip = nullptr;
  float _minPitch = 1, _maxPitch = 1;
  float _volumeScalar = 1;
  bool _ignoreSlowMo = false;
  bool _playOnAwake = false;
  bool _playOnEnable = false;

  // Running
  engine::Ref<BoardActor> _actor;  // whose sound it is
};
const engine::Registered<PlaySoundHelper> registered{"PlaySoundHelper"};

}  // namespace
}  // namespace N_game
