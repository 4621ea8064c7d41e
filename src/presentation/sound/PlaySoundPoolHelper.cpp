#include "presentation/sound/PlaySoundPoolHelper.h"

#include "app/Settings.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "engine/system/Random.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

using Self = PlaySoundPoolHelper;
const engine::Registered<PlaySoundPoolHelper> registered{"PlaySoundPoolHelper"};

}  // namespace

void PlaySoundPoolHelper::ClipPool::describe(engine::Describe<ClipPool>& type) {
  type.required("name", &ClipPool::name)
      .field("delayRepeatCount", &ClipPool::delayRepeatCount)
      .field("delayStartingCount", &ClipPool::delayStartingCount)
      .field("cooldownTime", &ClipPool::cooldownTime)
      .field("lastPlayedTime", &ClipPool::lastPlayedTime)
      .required("clips", &ClipPool::clips);
}

void PlaySoundPoolHelper::describe(engine::Describe<PlaySoundPoolHelper>& type) {
  type.base<engine::Component>()
      .field("pitchMin", &Self::_pitchMin)
      .field("pitchMax", &Self::_pitchMax)
      .field("volume", &Self::_volume)
      .field("heroHurtSound", &Self::_heroHurtSound)
      .field("heroHurtSoundPoisoned", &Self::_heroHurtSoundPoisoned)
      .field("heroHurtSoundShock", &Self::_heroHurtSoundShock)
      .field("hurtDelayTime", &Self::_hurtDelayTime)
      .field("audioClipPools", &Self::_audioClipPools)
      .field("audioClipPoolsArachnophobia", &Self::_audioClipPoolsArachnophobia)
      .field("playOnAwake", &Self::_playOnAwake)
      .field("poolNameToPlayOnAwake", &Self::_poolNameToPlayOnAwake)
      .method("PlaySound", &Self::PlaySound)
      .method("PlaySoundDefaultPitchVolume", &Self::PlaySoundDefaultPitchVolume)
      .method("PlaySoundNoSlowMo", &Self::PlaySoundNoSlowMo)
      .method("PlayVoiceSound", &Self::PlayVoiceSound)
      .method("PlayInterruptibleSound", &Self::PlayInterruptibleSound)
      .method("PlaySoundRandomized", &Self::PlaySoundRandomized)
      .method("PlaySoundRandomizedNoSloMo", &Self::PlaySoundRandomizedNoSloMo)
      .method("PlayInterruptibleSoundRandomized", &Self::PlayInterruptibleSoundRandomized)
      .method("PlayVoiceSoundRandomized", &Self::PlayVoiceSoundRandomized)
      .method("PlayHeroPriorityExertSound", &Self::PlayHeroPriorityExertSound)
      .method("SetVolume", &Self::SetVolume)
      .check<&Self::check>();
}

void PlaySoundPoolHelper::check(const engine::Value& where) const {
  for (const auto* pools : {&_audioClipPools, &_audioClipPoolsArachnophobia}) {
    for (const ClipPool& pool : *pools) {
      if (pool.clips.empty()) where.fail("the pool \"" + pool.name + "\" has no clips");
    }
  }
}

void PlaySoundPoolHelper::onCreated() {
  if (_playOnAwake && !_poolNameToPlayOnAwake.empty()) {
    PlaySoundRandomizedNoSloMo(_poolNameToPlayOnAwake);
  }
}

void PlaySoundPoolHelper::onStart() { _actor = object().getInParents<BoardActor>(); }

// --- One clip

void PlaySoundPoolHelper::PlaySound(Clip clip) {
  AudioMan* audio = AudioMan::singleton();
  if (audio) audio->playSFXClip(clip, _pitchMin, _pitchMax, _volume);
}

void PlaySoundPoolHelper::PlaySoundNoSlowMo(Clip clip) {
  AudioMan* audio = AudioMan::singleton();
  if (audio) audio->playSFXClip(clip, _pitchMin, _pitchMax, _volume, false);
}

void PlaySoundPoolHelper::PlayVoiceSound(Clip clip) {
  AudioMan* audio = AudioMan::singleton();
  if (audio) audio->playSFXHeroVoice(clip, _pitchMin, _pitchMax, _volume);
}

void PlaySoundPoolHelper::PlayInterruptibleSound(Clip clip) {
  AudioMan* audio = AudioMan::singleton();
  if (audio) {
    audio->playInterruptibleSound(clip, _pitchMin, _pitchMax, _volume, true, _actor.get());
  }
}

// --- One of a pool

// True if there is such a pool, even if it stays silent this time.
bool PlaySoundPoolHelper::playFrom(std::vector<ClipPool>& pools, const std::string& name,
                                   Play play) {
  const engine::Services& services = engine::services();
  const auto now = static_cast<float>(services.clock.sinceStart());
  bool isThere = false;
  for (ClipPool& pool : pools) {
    if (pool.name != name) continue;
    isThere = true;
    if (--pool.delayStartingCount > 0 || now - pool.lastPlayedTime <= pool.cooldownTime) continue;
    pool.delayStartingCount = pool.delayRepeatCount;
    pool.lastPlayedTime = now;
    (this->*play)(pool.clips[services.random.range(0, static_cast<int>(pool.clips.size()))]);
  }
  return isThere;
}

void PlaySoundPoolHelper::playRandomized(const std::string& name, Play play) {
  const Settings* settings = Settings::singleton();
  const bool isSpared = settings && settings->getBoolValue(Settings::E_Setting::Arachnophobia);
  if (isSpared && playFrom(_audioClipPoolsArachnophobia, name, play)) return;
  playFrom(_audioClipPools, name, play);
}

void PlaySoundPoolHelper::PlaySoundRandomized(const std::string& poolName) {
  playRandomized(poolName, &Self::PlaySound);
}
void PlaySoundPoolHelper::PlaySoundRandomizedNoSloMo(const std::string& poolName) {
  playRandomized(poolName, &Self::PlaySoundNoSlowMo);
}
void PlaySoundPoolHelper::PlayInterruptibleSoundRandomized(const std::string& poolName) {
  playRandomized(poolName, &Self::PlayInterruptibleSound);
}
void PlaySoundPoolHelper::PlayVoiceSoundRandomized(const std::string& poolName) {
  playFrom(_audioClipPools, poolName, &Self::PlayVoiceSound);
}

void PlaySoundPoolHelper::PlayHeroPriorityExertSound(const std::string& clipPoolName) {
  PlayVoiceSoundRandomized(clipPoolName);
  _hurtDelayTimer = _hurtDelayTime;
}

void PlaySoundPoolHelper::PlayHeroHurtSound(E_DamageType damageType) {
  if (_hurtDelayTimer > 0) return;
  PlayVoiceSound(damageType == E_DamageType::Poison  ? _heroHurtSoundPoisoned
                 : damageType == E_DamageType::Shock ? _heroHurtSoundShock
                                                     : _heroHurtSound);
}

}  // namespace N_game
