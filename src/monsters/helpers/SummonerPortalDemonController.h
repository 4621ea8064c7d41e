#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;

// What comes out of a summoner's portal: it flies after the hero in wide turns, and away for good
// when the finale starts.
class SummonerPortalDemonController final : public engine::Component {
 public:
  static void describe(engine::Describe<SummonerPortalDemonController>&);

  void destroyDemon();  // at once

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float dt) override;
  void onDisabled() override;

 private:
  engine::Vec3 desiredWay() const;
  void turnToward(const engine::Vec3& way, float part);
  void onFinaleStarted() { _finaleActivated = true; }

  // Authored
  engine::Vec2 _speedInterval{0};      // units a second
  engine::Vec2 _turnSpeedInterval{0};  // parts of the turn that is left, a second

  // Running
  engine::Ref<BoardActor> _actor;
  engine::Vec3 _facing{0};
  float _speed = 0;
  float _turnSpeed = 0;
  bool _finaleActivated = false;
  Subscriptions _events;
};

}  // namespace N_game
