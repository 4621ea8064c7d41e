#pragma once

#include "app/events/E_ApplicationEvent.h"
#include "app/events/Subscriptions.h"
#include "run/review/RunReviewWheel.h"

namespace engine {
class Animator;
class SoundClip;
}  // namespace engine

namespace N_game {

class ItemDefinition;
enum class E_DialogCategory : int;

// A show between two boards, with a scene of its own: the host talks, a wheel turns, and what it
// says becomes a trinket. Each talk belongs to a moment, which is the value of the show's topic.
class WheelShow : public engine::Component {
 public:
  static void describe(engine::Describe<WheelShow>&);

 protected:
  WheelShow(E_UIEvent start, E_ApplicationEvent end, E_DialogCategory talks, const char* topic)
      : _start(start), _end(end), _talks(talks), _topic(topic) {}

  virtual void onStartRequested(const EventArgs& args) = 0;
  virtual void onDialogCompleted() = 0;
  virtual void onWheelStopped(int quality) = 0;
  virtual void onTrinketAccepted() = 0;

  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;

  // A moment without a talk is over in the next frame.
  void requestDialog(const std::string& moment, bool stayOut);
  void openCurtain();
  void wrapItUp();

  // The wheel
  void startSpin();
  RunReviewWheel& wheel() const { return *_wheel; }
  // Draws up to fifty times, until it is a trinket that the hero hasn't got. Without `stopsAtNew`,
  // the fiftieth draw counts.
  void giveTrinket(const std::vector<const ItemDefinition*>& pool, bool stopsAtNew);
  const ItemDefinition* givenTrinket() const { return _givenTrinket; }

  // The house
  void setSkipping(bool isPossible);  // DialogSkip hurries what goes on
  void turnLights(const char* trigger);
  void playStinger();  // the loop follows it
  void playLoop();
  void playTension();
  static void play(const engine::SoundClip* sound);

  // Authored
  const engine::SoundClip* _noRewardSound = nullptr;

 private:
  void spin();
  void onCurtainsClosed();
  void forgetMoment();

  // Authored
  engine::Ref<engine::SceneObject> _skipButtonGO;
  engine::Ref<engine::Animator> _stageLightsAnimator;
  engine::Ref<RunReviewWheel> _wheel;
  const engine::SoundClip* _introMusicStinger = nullptr;
  const engine::SoundClip* _musicLoop = nullptr;
  const engine::SoundClip* _tensionMusicLoop = nullptr;
  float _introStingerLength = 3;

  // Running
  E_UIEvent _start;
  E_ApplicationEvent _end;
  E_DialogCategory _talks;
  const char* _topic;
  std::string _moment;
  bool _hasNothingToSay = false;
  bool _isSpinning = false;
  bool _canSkip = false;
  std::optional<float> _introStingerTimer;  // while one plays
  const ItemDefinition* _givenTrinket = nullptr;
  Subscriptions _events;
};

}  // namespace N_game
