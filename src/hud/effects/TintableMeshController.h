#pragma once

#include "app/events/Subscriptions.h"
#include "engine/draw/SpriteRenderer.h"
#include "hud/cards/StaysOnPanel.h"

namespace N_game {

class BoardActor;
class TintableMeshData;
struct ActorHealthModifiedData;
struct BuffAppliedData;
struct BuffRemovedData;
struct PegInitializedData;

// Colours all pictures on and below its object by how their actor fares: a flash when it is hurt, a
// pulse while the hero has no health left, grey while it is petrified.
class TintableMeshController final : public engine::Component, public StaysOnPanel {
 public:
  static void describe(engine::Describe<TintableMeshController>&);

  void updateReplaceColor(const engine::Color& color);
  void updateReplacePercent(float replacePercent);
  void updateDesaturation(float desaturation);
  void updateRendererList();  // after pictures came or went

 protected:
  void onEnabled() override;
  void onStart() override;
  void onFrame(float time) override;
  void onDisabled() override { _events.leave(); }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);
  void onPegInitialized(const PegInitializedData& peg);
  void onRoundBeginning();

  void findOwner();
  void greyIfPetrified();
  void updateDeathPulse(const ActorHealthModifiedData& change);
  void startDeathPulse();
  void startFlash();
  void pulse(float time);
  void flash(float time);

  // Authored
  float _flashStrength = 1;  // less than 1 where a flash must not hide the colors

  // Running
  engine::Ref<BoardActor> _owner;
  std::vector<engine::Ref<engine::SpriteRenderer>> _renderers;
  engine::Ref<engine::SceneObject> _dependentPhysicsObject;  // only hits on this one count
  const TintableMeshData* _tintableMeshData = nullptr;
  float _animationTimer = 0;
  bool _isDoingAnimation = false;
  bool _isDoingDeathPulse = false;
  int _isApplyingDesaturation = 0;  // petrifications
  Subscriptions _events;
};

}  // namespace N_game
