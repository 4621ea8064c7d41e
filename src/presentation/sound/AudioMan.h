#pragma once

#include "engine/sound/SoundSource.h"

namespace N_game {

class BoardActor;
class SeasonalEventDefinition;

// Plays the game's music and its sounds.
class AudioMan final : public engine::Component {
 public:
  static void describe(engine::Describe<AudioMan>&);
  static AudioMan* singleton() { return _singleton.get(); }

  // 0.001 to 1
  void setMasterVolume(float value) { setVolume("MasterVolume", value); }
  void setMusicVolume(float value) { setVolume("MusicVolume", value); }
  void setSfxVolume(float value) { setVolume("SFXVolume", value); }
  void setMuteInBackground(bool mutes) { _muteInBackground = mutes; }

  // At a random pitch between the two. Slow motion can be heard in it or not.
  engine::SoundSource* playSFXClip(const engine::SoundClip* clip, float minPitch = 1,
                                   float maxPitch = 1, float volume = 1,
                                   bool affectedBySlowMo = true);
  // The actor's last one gives way to it.
  void playInterruptibleSound(const engine::SoundClip* clip, float minPitch, float maxPitch,
                              float volume, bool affectedBySlowMo, BoardActor* actor);
  // The hero says one thing at a time.
  void playSFXHeroVoice(const engine::SoundClip* clip, float minPitch, float maxPitch,
                        float volume);
  void playMusicClip(const engine::SoundClip* clip);  // none: the title's music
  void playTitleScreenMusic();                        // as the season has it
  void stopMusic();
  void playLoopingAmbience(const engine::SoundClip* clip, bool affectedBySlowMo);
  void stopLoopingAmbience();
  const engine::SoundClip* loseAudienceClip() const { return _loseAudienceClip; }
  const engine::SoundClip* unavailableClip() const { return _unavailableClip; }
  const engine::SoundClip* pegRemovedEarlyClip() const { return _pegRemovedEarlyClip; }

 protected:
  void onCreated() override;
  void onStart() override { playTitleScreenMusic(); }
  void onFocus(bool hasFocus) override;

 private:
  struct EffectSource {
    engine::Ref<engine::SoundSource> source;
    engine::Ref<BoardActor> actor;  // whose interruptible sound it plays, if it is one
  };

  void setVolume(const char* parameter, float value);
  engine::SoundSource& makeSource(const engine::SoundGroup* group, bool loops);
  EffectSource& takeEffectSource();

  // Authored
  const engine::SoundGroup* _musicMixer = nullptr;
  const engine::SoundGroup* _sfxMixer = nullptr;
  const engine::SoundGroup* _sfxNoSlowMoMixer = nullptr;
  const engine::SoundClip* _startingMusic = nullptr;
  const engine::SoundClip* _loseAudienceClip = nullptr;
  const engine::SoundClip* _unavailableClip = nullptr;  // for what can't be done
  const engine::SoundClip* _pegRemovedEarlyClip = nullptr;
  std::vector<const SeasonalEventDefinition*> _seasonalEvents;
  int _maxAudioSources = 24;

  // Running
  engine::Ref<engine::SoundSource> _musicAudioSource;
  engine::Ref<engine::SoundSource> _loopingAmbienceSource;
  engine::Ref<engine::SoundSource> _sfxHeroVoiceSource;
  std::vector<EffectSource> _sfxAudioSources;  // the last taken at the end
  float _masterVolume = 1;
  bool _muteInBackground = true;
  static inline engine::Ref<AudioMan> _singleton;
};

}  // namespace N_game
