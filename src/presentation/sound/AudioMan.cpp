#include "presentation/sound/AudioMan.h"

#include "board/BoardActor.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
#include "engine/sound/SoundMixer.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "run/definitions/GameParams.h"
#include "run/rules/SeasonalEventDefinition.h"

namespace N_game {
namespace {

const engine::Registered<AudioMan> registered{"AudioMan"};

constexpr float quietest = 0.001f;

float decibelsOf(float volume) { return 20 * std::log10(std::clamp(volume, quietest, 1.0f)); }

}  // namespace

void AudioMan::describe(engine::Describe<AudioMan>& type) {
  using Self = AudioMan;
  type.base<engine::Component>()
      .required("musicMixer", &Self::_musicMixer)
      .required("sfxMixer", &Self::_sfxMixer)
      .required("sfxNoSlowMoMixer", &Self::_sfxNoSlowMoMixer)
      .field("startingMusic", &Self::_startingMusic)
      .field("loseAudienceClip", &Self::_loseAudienceClip)
      .field("unavailableClip", &Self::_unavailableClip)
      .field("pegRemovedEarlyClip", &Self::_pegRemovedEarlyClip)
      .field("seasonalEvents", &Self::_seasonalEvents)
      .field("maxAudioSources", &Self::_maxAudioSources);
}

void AudioMan::onCreated() {
  _singleton = this;
  _musicAudioSource = &makeSource(_musicMixer, true);
  _loopingAmbienceSource = &makeSource(_sfxMixer, true);
  _sfxHeroVoiceSource = &makeSource(_sfxNoSlowMoMixer, false);
}

engine::SoundSource& AudioMan::makeSource(const engine::SoundGroup* group, bool loops) {
  auto& source = object().add<engine::SoundSource>();
  source.setGroup(group);
  source.setLoops(loops);
  return source;
}

void AudioMan::setVolume(const char* parameter, float value) {
  if (std::string_view(parameter) == "MasterVolume") _masterVolume = value;
  engine::services().sound.mixer().set(parameter, decibelsOf(value));
}

void AudioMan::onFocus(bool hasFocus) {
  const bool isHushed = !hasFocus && _muteInBackground;
  engine::services().sound.mixer().set("MasterVolume", decibelsOf(isHushed ? 0 : _masterVolume));
}

// One that is idle, else a new one; when there are enough, the oldest sound gives way.
AudioMan::EffectSource& AudioMan::takeEffectSource() {
  auto taken = std::find_if(_sfxAudioSources.begin(), _sfxAudioSources.end(),
                            [](const EffectSource& effect) { return !effect.source->isPlaying(); });
  if (taken == _sfxAudioSources.end()) {
    if (static_cast<int>(_sfxAudioSources.size()) < _maxAudioSources) {
      return _sfxAudioSources.emplace_back(EffectSource{&makeSource(nullptr, false), nullptr});
    }
    taken = _sfxAudioSources.begin();
  }
  std::rotate(taken, taken + 1, _sfxAudioSources.end());
  return _sfxAudioSources.back();
}

engine::SoundSource* AudioMan::playSFXClip(const engine::SoundClip* clip, float minPitch,
                                           float maxPitch, float volume, bool affectedBySlowMo) {
  if (!clip) return nullptr;
  EffectSource& taken = takeEffectSource();
  taken.actor = nullptr;
  taken.source->setGroup(affectedBySlowMo ? _sfxMixer : _sfxNoSlowMoMixer);
  taken.source->setPitch(engine::services().random.range(minPitch, maxPitch));
  taken.source->setVolume(volume);
  taken.source->playClip(clip);
  return taken.source.get();
}

void AudioMan::playInterruptibleSound(const engine::SoundClip* clip, float minPitch, float maxPitch,
                                      float volume, bool affectedBySlowMo, BoardActor* actor) {
  for (EffectSource& effect : _sfxAudioSources) {
    if (actor && effect.actor == actor) effect.source->stop();
  }
  if (playSFXClip(clip, minPitch, maxPitch, volume, affectedBySlowMo)) {
    _sfxAudioSources.back().actor = actor;
  }
}

void AudioMan::playSFXHeroVoice(const engine::SoundClip* clip, float minPitch, float maxPitch,
                                float volume) {
  _sfxHeroVoiceSource->setPitch(engine::services().random.range(minPitch, maxPitch));
  _sfxHeroVoiceSource->setVolume(volume);
  _sfxHeroVoiceSource->playClip(clip);
}

void AudioMan::playMusicClip(const engine::SoundClip* clip) {
  if (GameParams::disableMusic()) return;
  const engine::SoundClip* music = clip ? clip : _startingMusic;
  if (!music || (_musicAudioSource->isPlaying() && _musicAudioSource->clip() == music)) return;
  _musicAudioSource->playClip(music);
}

void AudioMan::playTitleScreenMusic() {
  const engine::LocalTime now = engine::services().clock.localNow();
  const engine::SoundClip* music = _startingMusic;
  for (const SeasonalEventDefinition* event : _seasonalEvents) {
    if (event->startingMusicOverride && event->windowAt(now).contains(now)) {
      music = event->startingMusicOverride;
    }
  }
  playMusicClip(music);
}

void AudioMan::stopMusic() { _musicAudioSource->stop(); }

void AudioMan::playLoopingAmbience(const engine::SoundClip* clip, bool affectedBySlowMo) {
  _loopingAmbienceSource->setGroup(affectedBySlowMo ? _sfxMixer : _sfxNoSlowMoMixer);
  _loopingAmbienceSource->playClip(clip);
}

void AudioMan::stopLoopingAmbience() { _loopingAmbienceSource->stop(); }

}  // namespace N_game
