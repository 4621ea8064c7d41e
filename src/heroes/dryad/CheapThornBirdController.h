#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
class Template;
}  // namespace engine

namespace N_game {

class Action;
class Condition;
class PegDefinition;
class PegState;
class Stat;

// What a hit does, to the OTHER.
struct CheapProjectileConditionActionPair {
  static void describe(engine::Describe<CheapProjectileConditionActionPair>&);

  const Condition* condition = nullptr;
  std::vector<const Action*> actions;
};

// A thorn that flies straight on. Many do at once: they have no bodies, and look for themselves
// what is in their way.
class CheapThornBirdController final : public engine::Component {
 public:
  static void describe(engine::Describe<CheapThornBirdController>&);

  void getStats(std::vector<const Stat*>& stats) const;
  void setLevel(int level) { _level = level; }
  void updateDirection(const engine::Vec2& newDirection);
  void destroyThornBird() { _needsDestroy = true; }  // with its next frame
  void checkCollision(const engine::Vec3& position, float radiusToCheck, const PegState& peg);

 protected:
  void onStart() override;
  void onFrame(float time) override;
  void onDestroyed() override;

 private:
  void takeDirection();
  void checkPegs();
  void hit(const PegState& peg);
  void playSound(const engine::SoundClip* clip) const;

  // Authored
  float _speed = 0;  // a second of the board's time
  float _radius = 0;
  const engine::Template* _destroyParticles = nullptr;  // none: as all projectiles end
  std::vector<CheapProjectileConditionActionPair> _cheapTriggerBlocks;
  const engine::SoundClip* _fireSound = nullptr;
  const engine::SoundClip* _hitMonsterSound = nullptr;
  float _volume = 1;
  std::vector<const PegDefinition*> _pegsToNotDestroySelfWhenHit;

  // Running
  int _level = 0;
  engine::Vec3 _direction{0};
  bool _needsDestroy = false;
};

}  // namespace N_game
