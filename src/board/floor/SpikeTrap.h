#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace N_game {

class HeroModel;
struct HeroCreatedData;

// A part of the floor that tosses the hero up, and ends the round when it lands again. The cushion
// is one as well.
class SpikeTrap final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeTrap>&);

  void trigger();
  void process(float deltaSimTime);

 protected:
  void onStart() override;

 private:
  void onHeroCreated(const HeroCreatedData& created);
  void squashHero(float deltaSimTime);
  void land();

  // Authored
  float C_HORIZONTAL_BOUNCE = 30;  // units a second, at most; of a cushion
  float C_HORIZONTAL_BOUNCE_SPIKES = 15;
  float C_VERTICAL_BOUNCE = 45;
  float C_VERTICAL_BOUNCE_SPIKES = 35;
  engine::Ref<engine::Animator> _animator;  // is told "Pop"
  bool _allowLeftBounce = true;
  bool _allowRightBounce = true;
  bool _isActuallyCushionInsteadOfSpikes = false;
  float _cushionBounceScale = 100;
  float _horizontalBounceOverride = -1;  // -1: none
  float _verticalBoundOverride = -1;
  const engine::Template* _particlePrefab = nullptr;
  float bounceScaleFactor = 0.03f;

  // Running
  engine::Ref<engine::SceneObject> _hero;
  engine::Ref<HeroModel> _heroModel;
  engine::Vec3 _heroVelocity{0};
  bool _isActive = false;  // the hero is in the air
  Subscriptions _events;
};

}  // namespace N_game
