#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
class SoundClip;
}  // namespace engine

namespace N_game {

struct ActorHealthModifiedData;
class PegState;

// What sits on a peg for a shot, and flies on to another after the tally. The board moves it, at
// the speed of play.
class PerchingController : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_State, int, ES_GetToInitialPeg, ES_Flying, ES_Landed,
                     ES_Agitated,  // its peg was hit
                     ES_Exiting, ES_ManuallyAgitated, ES_MaximallyAgitated)

  static void describe(engine::Describe<PerchingController>&);

  int targetPegIndex() const { return _targetPegIndex; }  // -1: none
  E_State state() const { return _state; }
  void process(float deltaTime);
  virtual void setTargetPegIndex(int index) = 0;  // also in the save
  void setState(E_State newState);

 protected:
  static constexpr int nowhere = -1;

  void onStart() override;
  void onDestroyed() override { _events.leave(); }

  virtual int choosePerch(int previousPerchIndex) const = 0;  // -1: none is free
  virtual void beHit() = 0;                                   // when its peg is: ES_Agitated
  virtual bool isFinal(E_State state) const { return state == E_State::ES_Exiting; }
  virtual void idle(float) {}
  virtual void turnToward(const engine::Vec3&) {}  // 0: it has landed
  virtual void onPegTallyPublished() = 0;

  void findTarget();
  PegState* perch() const;
  bool isPerch(const ActorHealthModifiedData& change) const;
  void setTrigger(const char* trigger);
  void leaveBoard();
  int scarabsThisRound() const { return _totalScarabActivatedCount; }
  void forgetScarabs() { _totalScarabActivatedCount = 0; }
  Subscriptions& events() { return _events; }

  engine::Ref<engine::Animator> _animator;
  int _targetPegIndex = nowhere;
  int _savedPerchIndex = nowhere;
  E_State _state = E_State::ES_GetToInitialPeg;

 private:
  void check(const engine::Value& where) const;
  void appear();
  void fly(float deltaTime);
  void sit();
  void flyAway(float deltaTime);
  void goOnOnceAgitated(E_State next);
  void land();
  void takeOff();
  void onScarabTriggered() { ++_totalScarabActivatedCount; }
  void onDemoRestart() { _demoRestarting = true; }

  // Authored
  float _speed = 0;
  const engine::SoundClip* _flySound = nullptr;

  // Running
  int _previousPerchIndex = nowhere;
  bool _hasAnnouncedExitCompletion = false;
  bool _demoRestarting = false;
  int _totalScarabActivatedCount = 0;
  Subscriptions _events;
};

}  // namespace N_game
