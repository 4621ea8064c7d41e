#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/EnginePhysicsObject.h"

namespace engine {
class Animator;
}

namespace N_saveData {
struct HeroSaveData;
}

namespace N_game {

class EntangleAbilityHelper;
class HeroDefinition;
class HeroState;
class SproutManager;
struct StartingHeroLoadout;

// The hero as an object of the scene. It stays with the profile from the run's start to its end.
class HeroBase final : public engine::Component {
 public:
  HeroBase();
  ~HeroBase() override;
  static void describe(engine::Describe<HeroBase>&);
  static HeroBase& createHero(const HeroDefinition& definition, const StartingHeroLoadout& loadout);
  static HeroBase& createHero(std::unique_ptr<HeroState> state);
  static std::unique_ptr<HeroState> readHero(const N_saveData::HeroSaveData& saved);  // may throw
  void destroyHero() { object().destroy(); }

  HeroState& state() { return *_state; }
  bool hasState() const { return bool(_state); }  // not before it is made for a run
  EnginePhysicsObject* physics() const { return _physics.get(); }
  engine::SceneObject* calloutAnchor() const { return _calloutAnchor.get(); }
  engine::Animator* levelUpAnimator() const { return _levelUpAnimator.get(); }
  SproutManager* sproutManager() const { return _sproutManager.get(); }
  EntangleAbilityHelper* entangleHelper() const { return _entangleHelper.get(); }
  bool isActive() const { return _physics && _physics->isEnabled(); }  // flying about the board
  float radius() const;
  void waitOffstage();  // for the next board, out of sight

 protected:
  void onCreated() override;

 private:
  void begin(const StartingHeroLoadout& loadout);
  void onHeroLevelModified();

  // Authored
  engine::Ref<EnginePhysicsObject> _physics;
  engine::Ref<engine::SceneObject> _calloutAnchor;
  engine::Ref<engine::Animator> _levelUpAnimator;
  engine::Ref<SproutManager> _sproutManager;
  engine::Ref<EntangleAbilityHelper> _entangleHelper;

  std::unique_ptr<HeroState> _state;
  Subscriptions _events;
};

}  // namespace N_game
