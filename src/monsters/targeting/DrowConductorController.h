#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundSource.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {

class BoardActor;
class PegDefinition;
class PegState;
struct AbilityDeactivatedData;
struct AbilityUsedData;
struct PegDefeatedData;

// One end of a line that hangs between two monsters while both are casting. Each end looks for its
// nearest partner; of two that found one another only the first shows the line.
class DrowConductorController final : public engine::Component {
 public:
  static void describe(engine::Describe<DrowConductorController>&);

  const PegState* owner() const { return _owner.get(); }
  const DrowConductorController* target() const { return _target.get(); }
  bool hasActiveBeam() const { return _beam && _beam->isActiveInScene(); }

 protected:
  void onCreated() override;
  void onEnabled() override { _needsRefreshTarget = true; }
  void onStart() override;
  void onFrame(float) override;

 private:
  bool isConductor(const PegState* peg) const;
  void findOtherConductors();
  void onAbilityUsed(const AbilityUsedData& use);
  void onAbilityDeactivated(const AbilityDeactivatedData& end);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onBoardReady() { _needsRefreshTarget = true; }
  void letGoOf(const BoardActor* user);
  void refreshTarget();
  bool shouldShowBeam() const;
  void stretchBeam();

  // Authored
  std::vector<const PegDefinition*> _conductorDefinitions;
  engine::Ref<engine::SceneObject> _offset;  // holds the middle of the beam
  engine::Ref<engine::SceneObject> _beam;    // 1 long, along x
  engine::Ref<EnginePhysicsObject> _physicsObject;
  engine::Ref<engine::SoundSource> _playSoundHelper;

  // Running
  std::vector<engine::Ref<DrowConductorController>> _otherConductors;  // the nearest first
  engine::Ref<PegState> _owner;
  engine::Ref<DrowConductorController> _target;
  bool _needsRefreshTarget = false;
  float _soundVolume = 0;
  Subscriptions _events;
};

}  // namespace N_game
