#pragma once

#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationPlayer;
class Template;
}  // namespace engine

namespace N_game {

class UIMapRoom;

// The hero on the act map: stands beside a place, and hops along the road to the next one.
class MapHero final : public engine::Component {
 public:
  static void describe(engine::Describe<MapHero>&);

  void standAt(engine::Vec2 place);
  void setOut();
  // From a room, by a part of the time that the way takes; nowhere if there is no way.
  void walk(const UIMapRoom& room, engine::Vec2 way, float part);
  void arrive();
  void goIn(engine::Vec2 place, engine::Vec2 door, float part);

 private:
  void raiseDust();

  // Authored
  engine::Ref<engine::AnimationPlayer> _animation;
  const engine::Template* _dustPrefab = nullptr;  // where it hops
  engine::Vec2 _besidePlace{0};
  engine::Vec2 _onRoad{0};  // from the road to there, while it walks
  float _partOffRoad = 0;   // of the way, at both ends
  int _hops = 0;            // from place to place

  // Running
  int _landings = 0;
};

}  // namespace N_game
