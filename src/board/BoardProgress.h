#pragma once

#include "app/Subscriptions.h"
#include "engine/ui/WidgetSelection.h"
#include "monsters/FinalePlatform.h"
#include "physics/BallLauncher.h"

namespace N_game {

class ExitCollisionHandler;

// Lets the player say what a shot comes to, and shows it: a board has no physics and no rules yet.
class BoardProgress final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardProgress>&);
  static BoardProgress* singleton() { return _singleton.get(); }

  // Each takes the shot. The first three are the buttons'.
  void fall();
  void beatLastMonster();
  void loseAllHealth();
  void leaveBy(ExitCollisionHandler& exit);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  using Ending = engine::Routine (BoardProgress::*)();

  void offer();
  void withdraw() { _choices->object().setActive(false); }
  void onExitsRequested() { _isExitShot = true; }
  void onFinaleStarted() { start(land()); }
  void onHeroLaunchCompleted() { start((this->*_ending)()); }
  void takeShot(Ending ending);

  // What is seen of a shot
  engine::Routine reachFloor();
  engine::Routine reachLastMonster();
  engine::Routine reachWrongMonster();
  engine::Routine reachExit();
  engine::Routine land();
  engine::Routine bounce(float lowest);  // from peg to peg
  engine::Routine fly(engine::Vec2 to, float height);
  engine::SceneObject* nextPeg(float lowest) const;

  // Authored
  engine::Ref<engine::WidgetSelection> _choices;
  engine::Ref<BallLauncher> _launcher;
  engine::Ref<FinalePlatform> _platform;

  // Running
  bool _isExitShot = false;
  Ending _ending = nullptr;
  engine::Ref<ExitCollisionHandler> _exit;
  Subscriptions _events;
  static engine::Ref<BoardProgress> _singleton;
};

}  // namespace N_game
