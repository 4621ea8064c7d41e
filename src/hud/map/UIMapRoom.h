#pragma once

#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Routine.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
class Template;
}  // namespace engine

namespace N_game {

// A room on the map, with the roads that lead on from it, laid piece by piece.
class UIMapRoom final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMapRoom>&);

  // The ways are in units, from its own place; toward the last door they widen by that part.
  void initialize(const std::vector<engine::Vec2>& ways, float widening);
  void build(int world, int place);  // each act in its own colours, and no two neighbours alike
  void playVisitedSound();
  void strikeOut();                         // it is won, and the hero has gone on
  void setWithinReach(bool isWithinReach);  // the hero may go there next
  // Whether the hero may still get here, or has been here; and the same of a road that leads on.
  void setLit(bool isLit) { _light.wanted = isLit; }
  void setRoadLit(engine::Vec2 way, bool isLit);
  void lightWindows(bool isAtOnce);  // somebody is coming
  void bounce() { _animation->play("squash"); }
  // Marks the road that the hero has taken: piece by piece with a sound, or at once.
  void animateConnectionLine(engine::Vec2 way, bool isAtOnce);
  // A place on the road to there, which bends a little; `part` is 0 here and 1 there.
  engine::Vec2 alongRoad(engine::Vec2 way, float part) const;

 protected:
  void onFrame(float time) override;

 private:
  // What lies off the hero's way goes dark, in a while.
  struct Light {
    bool wanted = true;
    float strength = 1;
    bool change(float time);
    engine::Color color() const;
  };
  struct Connection {
    engine::Vec2 way;
    std::vector<engine::Ref<engine::SpriteRenderer>> pieces;
    Light light;
  };
  void pave(Connection& connection, float widening);
  engine::Routine markConnection(std::size_t connection);

  // Authored
  engine::Ref<engine::SceneObject> _wonMark;
  engine::Ref<engine::SceneObject> _glow;  // while it is within reach
  engine::Ref<engine::AnimationPlayer> _animation;
  engine::Ref<engine::AnimationPlayer> _windows;            // lit, over the dark ones
  std::vector<engine::Ref<engine::SpriteRenderer>> _looks;  // each with some frames for every act
  const engine::Template* _roadPrefab = nullptr;            // frame 1 of its picture: taken
  const engine::SoundClip* _highlightConnectionSound = nullptr;
  const engine::SoundClip* _setRoomVisitedSound = nullptr;

  // Running
  std::vector<Connection> _connections;
  Light _light;
};

}  // namespace N_game
