#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
}

namespace N_game {

class EnginePhysicsHingeConstraint;
class EnginePhysicsObject;
struct ActorHealthModifiedData;
struct ActorPerformHitData;
struct DialogEntryEventData;
struct HeroReachedFloorData;

// The padded catcher that slides along the bottom of the board. It opens at the hero's first hit of
// a round; who falls into it then leaves without a scratch.
class CushionController final : public engine::Component {
 public:
  static void describe(engine::Describe<CushionController>&);

  bool isCushionActive() const { return _currentY != parkedY; }  // raised
  bool isCushionOpen() const { return _isOpen; }
  void showCushion(bool isDesiredVisible);
  void lowerCushion() { _currentY = parkedY; }

 protected:
  void onEnabled() override;
  void onStart() override;
  void onFrame(float time) override;
  void onDisabled() override { _events.leave(); }

 private:
  static constexpr float parkedY = -10;

  bool startsRaised() const;
  void travel(float step);
  void onDialogEntry(const DialogEntryEventData& entry);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onActorPerformHit(const ActorPerformHitData& hit);
  void onHeroReachedFloor(const HeroReachedFloorData& landing);
  void open();
  void close();

  // Authored
  engine::Ref<engine::Animator> _animator;  // is told "Open" and "Close"
  engine::Ref<engine::SceneObject> _cushionRoot;
  std::vector<engine::Ref<EnginePhysicsHingeConstraint>> _tassleConstraints;
  std::vector<engine::Ref<EnginePhysicsObject>> _tassleObjects;

  // Running
  float _parametricPosition = 0;  // from one end of its track to the other
  float _parametricVelocity = 1;  // 1 or -1
  float _currentY = 0;            // above its track
  float _startingY = 0;           // where it rises to for a lesson
  bool _isOpen = false;
  Subscriptions _events;
};

}  // namespace N_game
