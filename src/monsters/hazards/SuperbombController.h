#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
class SoundClip;
}  // namespace engine

namespace N_game {

class Condition;

// The bomb that rules put beside a board: its last monster must fall before the fuse has burnt
// down. Its animator gets the burnt part as "PlaybackTime".
class SuperbombController final : public engine::Component {
 public:
  static void describe(engine::Describe<SuperbombController>&);

  float timer() const { return _timer; }  // seconds that are left
  void explodeGoldPots();

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override;

 private:
  void check(const engine::Value& where) const;
  void readRules();
  void arm();
  float fullFuse() const;
  void setTimer(float seconds);
  void setPlaybackTime();
  void burn(float time);
  void explode();
  void putOut();
  void trigger(const char* animation);

  void onBoardStart();
  void onRoundBeginning();
  void onFinalMonsterDefeated();
  void onFinishedLoadingBoard();
  void onDemoRestart();

  // Authored
  engine::Ref<engine::SceneObject> _bombGO;
  engine::Ref<engine::Animator> _bombAnimator;
  std::vector<float> _timeToExplodePerAct;  // seconds; the last also for later acts
  const engine::Template* _particlesToSpawnOnExplode = nullptr;
  const engine::SoundClip* _fuseBurnLoopAudioClip = nullptr;
  engine::Ref<engine::SceneObject> _fuseBurnParticles;
  const Condition* _goldPotCheckCondition = nullptr;  // of OTHER: what the gold explosion takes
  float _cameraDefaultZoomFudgeFactor = 0;

  // Running
  float _timer = 0;
  bool _countingDown = false;
  bool _active = false;
  bool _shouldDetonateGold = false;
  bool _readyForGoldBoom = false;
  bool _isDefused = false;  // the game tells of the last monster more than once
  Subscriptions _events;
};

}  // namespace N_game
