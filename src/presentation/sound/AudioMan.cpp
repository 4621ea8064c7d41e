#include "presentation/sound/AudioMan.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/StageEvents.h"
#include "engine/objects/Engine.h"
#include "engine/sound/Decibels.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
#include "engine/sound/SoundMixer.h"
#include "engine/sound/SoundSnapshot.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "heroes/HeroState.h"
#include "physics/world/SimulationTime.h"
#include "run/definitions/GameParams.h"
#include "run/rules/SeasonalEventDefinition.h"

namespace N_game {
namespace {

const engine::Registered<AudioMan> registered{"AudioMan"};

constexpr float quietest = 0.001f;         // of the full volume
constexpr float victoryStingTime = 1.04f;  // seconds until its loop joins in
// Of the full volume. A sound that others push back can always be heard.
constexpr float leastInChord = 0.125f;
constexpr int plainPriority = 128;  // a lower number goes first when there are too many sounds
constexpr int deathPopPriority = 50;
constexpr int musicPriority = 0;  // a gap in it would be noticed before any missing hit

float setVolume(const char* parameter, float value) {
  const float volume = std::clamp(value, quietest, 1.0f);
  engine::services().sound.mixer().set(parameter, engine::decibelsOf(volume));
  return volume;
}

}  // namespace

void AudioMan::describe(engine::Describe<AudioMan>& type) {
  using Self = AudioMan;
  type.base<engine::Component>()
      .required("musicMixer", &Self::_musicMixer)
      .field("musicVictoryMixer", &Self::_musicVictoryMixer)
      .required("sfxMixer", &Self::_sfxMixer)
      .required("sfxNoSlowMoMixer", &Self::_sfxNoSlowMoMixer)
      .field("mixerSnapshotNormal", &Self::_mixerSnapshotNormal)
      .field("mixerSnapshotSlowMo", &Self::_mixerSnapshotSlowMo)
      .field("mixerSnapshotVictoryAnticipation", &Self::_mixerSnapshotVictoryAnticipation)
      .field("mixerSnapshotVictory", &Self::_mixerSnapshotVictory)
      .field("mixerSnapshotVictoryOut", &Self::_mixerSnapshotVictoryOut)
      .field("mixerSnapshotDeathPending", &Self::_mixerSnapshotDeathPending)
      .field("startingMusic", &Self::_startingMusic)
      .field("seasonalEvents", &Self::_seasonalEvents)
      .field("deathMusicAnticipation", &Self::_deathMusicAnticipation)
      .field("victoryMusicAnticipation", &Self::_victoryMusicAnticipation)
      .field("victoryMusicInto", &Self::_victoryMusicInto)
      .field("victoryMusicLoop", &Self::_victoryMusicLoop)
      .field("unavailableClip", &Self::_unavailableClip)
      .field("backClip", &Self::_backClip)
      .field("statusEffectOnClip", &Self::_statusEffectOnClip)
      .field("pegRemovedEarlyClip", &Self::_pegRemovedEarlyClip)
      .field("enemyDeathPopClip", &Self::_enemyDeathPopClip)
      .field("loseAudienceClip", &Self::_loseAudienceClip)
      .field("minTimeBeforeNewSourceRequired", &Self::_minTimeBeforeNewSourceRequired)
      .field("maxAudioSources", &Self::_maxAudioSources)
      .check<&Self::check>();
}

void AudioMan::check(const engine::Value& where) const {
  if (_maxAudioSources < 1) where.fail("maxAudioSources must be 1 or more");
}

void AudioMan::onCreated() {
  _singleton = this;
  _musicAudioSource = &makeSource(_musicMixer, true);
  _musicVictoryAudioSource = &makeSource(_musicVictoryMixer, false);
  _musicVictoryLoopingAudioSource = &makeSource(_musicVictoryMixer, true);
  for (const auto& music :
       {_musicAudioSource, _musicVictoryAudioSource, _musicVictoryLoopingAudioSource}) {
    music->setPriority(musicPriority);
  }
  _sfxHeroVoiceSource = &makeSource(_sfxNoSlowMoMixer, false);
  _loopingAmbienceSource = &makeSource(_sfxMixer, true);
  _loopingBombFuseSource = &makeSource(_sfxMixer, true);
}

void AudioMan::onStart() {
  playTitleScreenMusic();
  _events.join<&AudioMan::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&AudioMan::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&AudioMan::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted, this);
  _events.join<&AudioMan::onMapRequested>(E_UIEvent::MapUIRequested, this);
}

engine::SoundSource& AudioMan::makeSource(const engine::SoundGroup* group, bool loops) {
  auto& source = object().add<engine::SoundSource>();
  source.setGroup(group);
  source.setLoops(loops);
  return source;
}

// --- Volumes

void AudioMan::setMasterVolume(float value) {
  _masterVolume = value;
  applyMasterVolume();
}
void AudioMan::setMusicVolume(float value) { _musicVolume = setVolume("MusicVolume", value); }
void AudioMan::setSfxVolume(float value) { _sfxVolume = setVolume("SFXVolume", value); }

void AudioMan::setMuteInBackground(bool mutes) {
  _muteInBackground = mutes;
  applyMasterVolume();
}

// The focus is asked for, not remembered: it may have been lost before there was any sound.
void AudioMan::applyMasterVolume() const {
  const bool isMute = _muteInBackground && !engine::current().hasFocus();
  setVolume("MasterVolume", isMute ? 0 : _masterVolume);
}

// --- Sounds

// Of a clip that has started twice just now the second one begins again: more at once is only
// louder. When all sources are taken, the one that is nearest to its end gives way.
engine::SoundSource& AudioMan::chooseEffectSource(Clip clip) {
  int twins = 0;
  engine::SoundSource* idle = nullptr;
  engine::SoundSource* nearestToEnd = nullptr;
  float leastLeft = std::numeric_limits<float>::max();
  for (const auto& source : _sfxAudioSources) {
    if (!source->isPlaying()) {
      if (!idle) idle = source.get();
      continue;
    }
    const bool isTwin =
        source->clip() == clip && source->seconds() < _minTimeBeforeNewSourceRequired;
    if (isTwin && ++twins == 2) return *source;
    const float left = source->clip()->length() - source->seconds();
    if (left >= leastLeft) continue;
    leastLeft = left;
    nearestToEnd = source.get();
  }
  if (idle) return *idle;
  if (static_cast<int>(_sfxAudioSources.size()) >= _maxAudioSources) return *nearestToEnd;
  return *_sfxAudioSources.emplace_back(&makeSource(nullptr, false));
}

engine::SoundSource* AudioMan::playSFXClip(Clip clip, float minPitch, float maxPitch, float volume,
                                           bool affectedBySlowMo) {
  if (!clip) return nullptr;
  engine::SoundSource& source = chooseEffectSource(clip);
  std::erase_if(_interruptibleActiveSounds,  // the source no longer plays that actor's sound
                [&](const auto& active) { return active.second.get() == &source; });
  source.setGroup(affectedBySlowMo ? _sfxMixer : _sfxNoSlowMoMixer);
  source.setPitch(engine::services().random.range(minPitch, maxPitch));
  source.setVolume(volume);
  source.setPriority(clip == _enemyDeathPopClip ? deathPopPriority : plainPriority);
  source.playClip(clip);
  return &source;
}

void AudioMan::playInFront(Clip clip) {
  std::erase_if(_chord, [](const auto& one) { return !one->isPlaying() || one->seconds() > 0; });
  for (const auto& one : _chord) one->setVolume(std::max(one->volume() / 2, leastInChord));
  engine::SoundSource* source = playSFXClip(clip);
  std::erase_if(_chord, [&](const auto& one) { return one.get() == source; });
  if (source) _chord.emplace_back(source);
}

void AudioMan::playBackClip() {
  if (_singleton) _singleton->playSFXClip(_singleton->_backClip, 1, 1, 1, false);
}

void AudioMan::playInterruptibleSound(Clip clip, float minPitch, float maxPitch, float volume,
                                      bool affectedBySlowMo, BoardActor* actor) {
  std::erase_if(_interruptibleActiveSounds, [&](const auto& active) {
    if (actor && active.first.get() == actor) active.second->stop();
    return !active.first || active.first.get() == actor;
  });
  engine::SoundSource* source = playSFXClip(clip, minPitch, maxPitch, volume, affectedBySlowMo);
  if (actor && source) _interruptibleActiveSounds.emplace_back(actor, source);
}

void AudioMan::playSFXHeroVoice(Clip clip, float minPitch, float maxPitch, float volume) {
  _sfxHeroVoiceSource->setPitch(engine::services().random.range(minPitch, maxPitch));
  _sfxHeroVoiceSource->setVolume(volume);
  _sfxHeroVoiceSource->playClip(clip);
}

void AudioMan::loop(engine::SoundSource& source, Clip clip, bool affectedBySlowMo) {
  source.setGroup(affectedBySlowMo ? _sfxMixer : _sfxNoSlowMoMixer);
  source.playClip(clip);
}

void AudioMan::playLoopingAmbience(Clip clip, bool affectedBySlowMo) {
  loop(*_loopingAmbienceSource, clip, affectedBySlowMo);
}
void AudioMan::playBombFuseLoop(Clip clip, bool affectedBySlowMo) {
  loop(*_loopingBombFuseSource, clip, affectedBySlowMo);
}

// --- Music

void AudioMan::playMusicClip(Clip clip) {
  if (GameParams::disableMusic()) return;
  // A board that was left during its last shot can't end these any more.
  _inDeathSequence = _inFinale = _inFinaleAnticipation = false;
  const bool hasChangedMix = goTo(_mixerSnapshotNormal, 0.05f);
  const Clip music = clip ? clip : _startingMusic;
  if (!hasChangedMix && _musicAudioSource->clip() == music && _musicAudioSource->isPlaying())
    return;
  _musicAudioSource->playClip(music);
}

void AudioMan::playTitleScreenMusic() {
  const engine::LocalTime now = engine::services().clock.localNow();
  const auto event = std::find_if(
      _seasonalEvents.begin(), _seasonalEvents.end(), [&](const SeasonalEventDefinition* one) {
        return one->startingMusicOverride && one->windowAt(now).contains(now);
      });
  playMusicClip(event == _seasonalEvents.end() ? _startingMusic : (*event)->startingMusicOverride);
}

void AudioMan::stopMusic() { _musicAudioSource->stop(); }

void AudioMan::playVictoryMusicClip(Clip clip) {
  if (GameParams::disableMusic()) return;
  if (_musicVictoryAudioSource->isPlaying() && _musicVictoryAudioSource->clip() == clip) return;
  _musicVictoryAudioSource->playClip(clip);
}

void AudioMan::startVictoryMusicLoop() {
  if (!GameParams::disableMusic()) _musicVictoryLoopingAudioSource->playClip(_victoryMusicLoop);
}

void AudioMan::startAnticipation(bool isVictory) {
  if (_inFinaleAnticipation || GameParams::disableFinalShotAnticipationMusic()) return;
  _inFinaleAnticipation = true;
  goTo(_mixerSnapshotVictoryAnticipation, 0.2f);
  _musicVictoryLoopingAudioSource->playClip(isVictory ? _victoryMusicAnticipation
                                                      : _deathMusicAnticipation);
}

void AudioMan::cancelVictoryAnticipation() {
  _inFinaleAnticipation = false;
  if (!_inFinale) transitionToDefaultMixerSnapshot();
}

void AudioMan::onFinaleStarted(const FinaleStartedData& finale) {
  if (finale.isTreasureRoom) return;
  _musicVictoryLoopingAudioSource->stop();
  goTo(_mixerSnapshotVictory, 0.05f);
  playVictoryMusicClip(_victoryMusicInto);
  _inFinale = true;
  _inFinaleAnticipation = false;
  callLater(victoryStingTime, engine::Delegate<>::to<&AudioMan::startVictoryMusicLoop>(this));
}

// --- The mix

bool AudioMan::goTo(Snapshot snapshot, float seconds) {
  if (snapshot == _currentMixerSnapshot) return false;
  _currentMixerSnapshot = snapshot;
  engine::services().sound.mixer().goTo(snapshot, seconds);
  return true;
}

void AudioMan::transitionSlowMoMixerSnapshot(bool toSlowMo) {
  if (toSlowMo) {
    goTo(_mixerSnapshotSlowMo, 0.4f);
  } else {
    transitionToDefaultMixerSnapshot();
  }
}

void AudioMan::transitionToDefaultMixerSnapshot() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero || hero->health() > 0) {
    goTo(_mixerSnapshotNormal, 0.2f);
  } else if (!_inDeathSequence) {
    goTo(_mixerSnapshotDeathPending, 0.2f);
  }
}

void AudioMan::transitionToMixerSnapShotNormal() { goTo(_mixerSnapshotNormal, 0.1f); }

void AudioMan::onFrame(float) {
  if (_mixerSnapshotDeathPending && _currentMixerSnapshot == _mixerSnapshotDeathPending) return;
  if (_inFinaleAnticipation || _inFinale) return;
  const bool isSlow = SimulationTime::getSimulationSpeed() <
                      SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed();
  if (isSlow == _inSlowMo) return;
  _inSlowMo = isSlow;
  transitionSlowMoMixerSnapshot(isSlow);
}

void AudioMan::onActorHealthModified(const ActorHealthModifiedData& change) {
  if (!change.target || !change.target->hero() || _inFinale || _inFinaleAnticipation) return;
  transitionToDefaultMixerSnapshot();
}

void AudioMan::onSessionCompleted(const SessionCompletedData& session) {
  if (session.isVictory) return;
  transitionToMixerSnapShotNormal();
  _inDeathSequence = true;
}

void AudioMan::onMapRequested() { goTo(_mixerSnapshotVictoryOut, 6); }

}  // namespace N_game
