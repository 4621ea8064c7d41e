#pragma once

#include <string>
#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class BoardActor;
enum class E_DamageType : int;

// Makes one of several sounds, now and then, by the name of their pool.
class PlaySoundPoolHelper final : public engine::Component {
 public:
  using Clip = const engine::SoundClip*;

  struct ClipPool {
    static void describe(engine::Describe<ClipPool>&);

    std::string name;
    int delayRepeatCount = 0;    // it sounds at every so many-th request
    int delayStartingCount = 0;  // counts down to the next one
    float cooldownTime = 0;      // seconds between two, at least
    float lastPlayedTime = -1000;
    std::vector<Clip> clips;
  };

  static void describe(engine::Describe<PlaySoundPoolHelper>&);

  void PlaySound(Clip clip);
  void PlaySoundDefaultPitchVolume(Clip clip) { PlaySound(clip); }
  void PlaySoundNoSlowMo(Clip clip);
  void PlayVoiceSound(Clip clip);
  void PlayInterruptibleSound(Clip clip);

  void PlaySoundRandomized(const std::string& poolName);
  void PlaySoundRandomizedNoSloMo(const std::string& poolName);
  void PlayInterruptibleSoundRandomized(const std::string& poolName);
  void PlayVoiceSoundRandomized(const std::string& poolName);

  // While the hero makes one of these, it doesn't cry when it is hurt.
  void PlayHeroPriorityExertSound(const std::string& clipPoolName);
  void PlayHeroHurtSound(E_DamageType damageType);

  void SetVolume(float volume) { _volume = volume; }

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float time) override { _hurtDelayTimer -= time; }

 private:
  using Play = void (PlaySoundPoolHelper::*)(Clip);
  bool playFrom(std::vector<ClipPool>& pools, const std::string& name, Play play);
  void playRandomized(const std::string& name, Play play);
  void check(const engine::Value& where) const;

  // Authored
  float _pitchMin = 1, _pitchMax = 1;
  float _volume = 1;
  Clip _heroHurtSound = nullptr, _heroHurtSoundPoisoned = nullptr, _heroHurtSoundShock = nullptr;
  float _hurtDelayTime = 0;
  std::vector<ClipPool> _audioClipPools;
  std::vector<ClipPool> _audioClipPoolsArachnophobia;  // first, for those who fear spiders
  bool _playOnAwake = false;
  std::string _poolNameToPlayOnAwake;

  // Running
  float _hurtDelayTimer = 0;
  engine::Ref<BoardActor> _actor;  // whose sounds these are
};

}  // namespace N_game
