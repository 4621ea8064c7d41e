#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "run/map/MapRoom.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
}  // namespace engine

namespace N_game {

class ExitFloorController;

// Sets up the exits that the room has, and brings them in when the board is won.
class ExitRoomSetupController final : public engine::Component {
 public:
  static constexpr int exitCount = static_cast<int>(MapRoom::E_Exit::COUNT);

  static void describe(engine::Describe<ExitRoomSetupController>&);

  // Called by the reveal clip
  void bringInExitBucket();
  void completePresentation();

 protected:
  void onEnabled() override;
  void onStart() override;
  void onDisabled() override { _events.leave(); }

 private:
  void instantiateExit(MapRoom::E_Exit exit, int signFrame);
  void present();
  void check(const engine::Value& where) const;

  // Authored
  engine::Ref<ExitFloorController> _exitFloorController;
  const engine::Template* _exitPrefab = nullptr;
  std::array<engine::Ref<engine::SceneObject>, exitCount> _exitAnchors;
  engine::Ref<engine::AnimationPlayer> _animation;
  const engine::AnimationClip* _revealClip = nullptr;

  // Running
  std::vector<engine::Ref<engine::AnimationPlayer>> _exitBucketAnimators;
  Subscriptions _events;
};

}  // namespace N_game
