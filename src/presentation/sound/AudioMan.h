#pragma once

#include "app/events/Subscriptions.h"
#include "engine/sound/SoundSource.h"

namespace engine {
class SoundSnapshot;
}

namespace N_game {

class BoardActor;
class SeasonalEventDefinition;
struct ActorHealthModifiedData;
struct FinaleStartedData;
struct SessionCompletedData;

// Plays the game's music and its sounds, and moves the whole mix as slow motion, the last shot, the
// finale and the end of the hero's strength ask for it.
class AudioMan final : public engine::Component {
 public:
  static void describe(engine::Describe<AudioMan>&);
  static AudioMan* singleton() { return _singleton.get(); }

  // 0.001 to 1
  void setMasterVolume(float value);
  void setMusicVolume(float value);
  void setSfxVolume(float value);
  void incrementMusicVolume(float delta) { setMusicVolume(_musicVolume + delta); }
  void incrementSfxVolume(float delta) { setSfxVolume(_sfxVolume + delta); }
  void setMuteInBackground(bool mutes);

  // At a random pitch between the two. Slow motion can be heard in it or not.
  engine::SoundSource* playSFXClip(const engine::SoundClip* clip, float minPitch = 1,
                                   float maxPitch = 1, float volume = 1,
                                   bool affectedBySlowMo = true);
  // For what may come many at a time: each pushes those that begin with it back by half, so that
  // together they are hardly louder than two.
  void playInFront(const engine::SoundClip* clip);
  static void playBackClip();  // a key leads back out of a screen
  // The actor's last one gives way to it.
  void playInterruptibleSound(const engine::SoundClip* clip, float minPitch, float maxPitch,
                              float volume, bool affectedBySlowMo, BoardActor* actor);
  // The hero says one thing at a time.
  void playSFXHeroVoice(const engine::SoundClip* clip, float minPitch, float maxPitch,
                        float volume);

  void playMusicClip(const engine::SoundClip* clip);  // none: the title's music
  void playTitleScreenMusic();                        // as the season has it
  void stopMusic();
  void playVictoryMusicClip(const engine::SoundClip* clip);  // once, over the music
  void startAnticipation(bool isVictory);                    // the last shot is under way
  void cancelVictoryAnticipation();

  void playLoopingAmbience(const engine::SoundClip* clip, bool affectedBySlowMo);
  void stopLoopingAmbience() { _loopingAmbienceSource->stop(); }
  void playBombFuseLoop(const engine::SoundClip* clip, bool affectedBySlowMo);
  void stopBombFuseLoop() { _loopingBombFuseSource->stop(); }

  void transitionSlowMoMixerSnapshot(bool toSlowMo);
  void transitionToDefaultMixerSnapshot();
  void transitionToMixerSnapShotNormal();

  const engine::SoundClip* startingMusic() const { return _startingMusic; }
  const engine::SoundClip* loseAudienceClip() const { return _loseAudienceClip; }
  const engine::SoundClip* unavailableClip() const { return _unavailableClip; }
  const engine::SoundClip* statusEffectOnClip() const { return _statusEffectOnClip; }
  const engine::SoundClip* pegRemovedEarlyClip() const { return _pegRemovedEarlyClip; }

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float) override;
  void onFocus(bool) override { applyMasterVolume(); }

 private:
  using Snapshot = const engine::SoundSnapshot*;
  using Clip = const engine::SoundClip*;

  void check(const engine::Value& where) const;
  void applyMasterVolume() const;
  engine::SoundSource& makeSource(const engine::SoundGroup* group, bool loops);
  engine::SoundSource& chooseEffectSource(Clip clip);
  void loop(engine::SoundSource& source, Clip clip, bool affectedBySlowMo);
  void startVictoryMusicLoop();
  bool goTo(Snapshot snapshot, float seconds);  // false: the mix is there or on its way

  void onFinaleStarted(const FinaleStartedData& finale);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onSessionCompleted(const SessionCompletedData& session);
  void onMapRequested();

  // Authored
  const engine::SoundGroup* _musicMixer = nullptr;
  const engine::SoundGroup* _musicVictoryMixer = nullptr;
  const engine::SoundGroup* _sfxMixer = nullptr;
  const engine::SoundGroup* _sfxNoSlowMoMixer = nullptr;
  Snapshot _mixerSnapshotNormal = nullptr;
  Snapshot _mixerSnapshotSlowMo = nullptr;
  Snapshot _mixerSnapshotVictoryAnticipation = nullptr;
  Snapshot _mixerSnapshotVictory = nullptr;
  Snapshot _mixerSnapshotVictoryOut = nullptr;  // on the way to the map
  Snapshot _mixerSnapshotDeathPending = nullptr;
  Clip _startingMusic = nullptr;
  std::vector<const SeasonalEventDefinition*> _seasonalEvents;
  Clip _deathMusicAnticipation = nullptr;
  Clip _victoryMusicAnticipation = nullptr;
  Clip _victoryMusicInto = nullptr;
  Clip _victoryMusicLoop = nullptr;
  Clip _unavailableClip = nullptr;  // for what can't be done
  Clip _backClip = nullptr;
  Clip _statusEffectOnClip = nullptr;
  Clip _pegRemovedEarlyClip = nullptr;
  Clip _enemyDeathPopClip = nullptr;  // is heard before others when voices run short
  Clip _loseAudienceClip = nullptr;
  float _minTimeBeforeNewSourceRequired = 0.05f;  // seconds; a clip starts twice at most in it
  int _maxAudioSources = 24;

  // Running
  engine::Ref<engine::SoundSource> _musicAudioSource;
  engine::Ref<engine::SoundSource> _musicVictoryAudioSource;
  engine::Ref<engine::SoundSource> _musicVictoryLoopingAudioSource;
  engine::Ref<engine::SoundSource> _sfxHeroVoiceSource;
  engine::Ref<engine::SoundSource> _loopingAmbienceSource;
  engine::Ref<engine::SoundSource> _loopingBombFuseSource;
  std::vector<engine::Ref<engine::SoundSource>> _sfxAudioSources;
  std::vector<engine::Ref<engine::SoundSource>> _chord;  // sounds of playInFront that begin now
  std::vector<std::pair<engine::Ref<BoardActor>, engine::Ref<engine::SoundSource>>>
      _interruptibleActiveSounds;
  float _masterVolume = 1;
  float _musicVolume = 1;
  float _sfxVolume = 1;
  bool _muteInBackground = true;
  Snapshot _currentMixerSnapshot = nullptr;
  bool _inSlowMo = false;
  bool _inFinale = false;
  bool _inFinaleAnticipation = false;
  bool _inDeathSequence = false;  // the run is lost; nobody need be told again
  Subscriptions _events;
  static inline engine::Ref<AudioMan> _singleton;
};

}  // namespace N_game
