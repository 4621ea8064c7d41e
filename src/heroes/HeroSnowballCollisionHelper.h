#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffDefinition.h"
#include "hud/cards/StaysOnPanel.h"

namespace engine {
class SphereCollider;
}

namespace N_game {

class EnginePhysicsObject;
class PegDefinition;
struct AbilityUsedData;
struct ActorCollisionOnEnterData;
struct BuffAppliedData;

// Where a rule has it snow, every snow heap that the hero hits clings to it: it grows larger,
// heavier and faster, until something breaks the ball or melts it.
class HeroSnowballCollisionHelper final : public engine::Component, public StaysOnPanel {
 public:
  static void describe(engine::Describe<HeroSnowballCollisionHelper>&);

  void setPhysicsAssociations();  // on the board; without them only the picture grows
  void addSnowball(int amount);   // -1 melts a layer
  void clearSnowballs(bool shouldResetMassAndRestitution);

 protected:
  void onEnabled() override;
  void onDisabled() override;

 private:
  void onBoardStart();
  void readRules();
  void listen();
  void onCollision(const ActorCollisionOnEnterData& meeting);
  void onHeroCollision();
  void onAbilityUsed(const AbilityUsedData& use);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved();
  void onHeroStuckBoostTriggered() { clearSnowballs(true); }
  void onPreHeroReachedExit();
  void onHeroLaunchCompleted();

  bool isSnowballShown() const { return _ballVisual && _ballVisual->isActive(); }
  void showSnowball(bool isShown);
  void breakSnowball();
  void resetBody(bool shouldResetMassAndRestitution);
  void resetWeight();
  void rebuildBody(float velocityScale);
  void clearFor(const BuffDefinition& buff, bool shouldResetMassAndRestitution);

  // Authored
  engine::Ref<engine::SceneObject> _ballVisual;  // as large as its scale says
  engine::Ref<engine::SceneObject> _heroVisualsDoodads;
  const PegDefinition* _snowballPegDef = nullptr;
  const engine::Template* _breakVFXToSpawn = nullptr;
  std::vector<const BuffDefinition*> _buffsThatClearSnowballs;
  std::vector<const BuffDefinition*> _buffsThatClearSnowballsRadiusOnly;
  std::vector<BuffDefinition::E_Type> _buffTypesThatPreventSnowballs;
  const BuffDefinition* _buffDefToBurnAwaySnowballs = nullptr;
  float _defaultScale = 1.5f;
  float _defaultMass = 1;
  float _defaultVelocityScale = 1;
  float _defaultRestitution = 0;
  float _defaultRadius = 1.5f;
  float _incrementRadiusAmount = 0;  // each of these for every layer
  float _incrementMassAmount = 0;
  float _incrementVelocityScaleAmount = 0;
  float _incrementRestitutionAmount = 0;
  float _uiHeroMaxScale = 0;

  // Running
  engine::Ref<engine::SphereCollider> _collider;
  engine::Ref<EnginePhysicsObject> _enginePhysicsObject;
  float _currentMass = 1;
  float _currentVelocityScale = 1;
  float _currentRestitution = 0;
  bool _ignoreSnowballs = false;
  int _nonSnowballCollisionCount = 0;
  bool _shouldSnowball = false;
  bool _isMassModifierDisabledByRule = false;
  Subscriptions _boardEvents;
  Subscriptions _snowEvents;
};

}  // namespace N_game
