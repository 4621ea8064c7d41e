#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "run/map/MapGenerationParameters.h"

namespace engine {
class AnimationClip;
class AnimationPlayer;
}  // namespace engine

namespace N_game {

class ExitFloorController;

// Sets up the exits that the room has, each with the looks of what lies behind it, and brings them
// in when the board is won.
class ExitRoomSetupController final : public engine::Component {
 public:
  static constexpr int exitCount = static_cast<int>(MapRoom::E_Exit::COUNT);

  static void describe(engine::Describe<ExitRoomSetupController>&);

  // Called by the reveal clip
  void bringInExitBucket();
  void bringInNextFloorCushion();
  void completePresentation();

 protected:
  void onEnabled() override;
  void onStart() override;
  void onDisabled() override { _events.leave(); }

 private:
  using Prefab = const engine::Template*;

  Prefab prefabOf(MapRoom::E_Exit exit) const;
  void instantiateExit(Prefab exitPrefab, MapRoom::E_Exit exit);
  void present();
  void check(const engine::Value& where) const;

  // Authored
  engine::Ref<ExitFloorController> _exitFloorController;
  std::array<Prefab, static_cast<int>(E_BiomeType::ERT_COUNT)> _biomeSpecificExitPrefabs{};
  std::array<Prefab, static_cast<int>(E_SpecialRoomType::COUNT)> _specialRoomExitPrefabs{};
  std::array<Prefab, MapGenerationParameters::C_NUM_WORLDS> _worldEndExitPrefabs{};
  Prefab _tutorialExitPrefab = nullptr;
  Prefab _dailyPuzzleExitPrefab = nullptr;
  std::array<engine::Ref<engine::SceneObject>, exitCount> _exitAnchors;
  Prefab _exitAttractorPrefab = nullptr;
  engine::Ref<engine::AnimationPlayer> _animation;
  const engine::AnimationClip* _revealClip = nullptr;

  // Running
  std::array<engine::Ref<engine::AnimationPlayer>, exitCount> _exitBucketAnimators;
  Subscriptions _events;
};

}  // namespace N_game
