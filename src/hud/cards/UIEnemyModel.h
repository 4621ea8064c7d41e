#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class AnimationClip;
class Template;
}  // namespace engine

namespace N_game {

class PegDefinition;
class PegModel;
struct ActorHealthModifiedData;

// A monster's likeness on its panel. It reels whenever one of its kind is hit, and lies there while
// none of them is left.
class UIEnemyModel final : public engine::Component {
 public:
  enum class AnimationState { AS_INVALID = -1, AS_Idle, AS_Hit, AS_HitToIdle, AS_Dead, AS_COUNT };

  static void describe(engine::Describe<UIEnemyModel>&);

  const std::string& enemyPegDefinitionId() const { return _enemyPegDefinitionId; }
  PegModel* pegModel() const { return _enemyModel.get(); }

  void setEnemyPegDefinitionId(const std::string& id) { _enemyPegDefinitionId = id; }
  void showKind(const PegDefinition& kind);
  void setEnemyModel(const engine::Template& model, const std::string& definitionId);
  void ensureVisibility();
  void addToUIModelEnemyCount() { ++_enemyCount; }
  AnimationState animationState() const { return _animationState; }

 protected:
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override { _events.leave(); }

 private:
  using Clip = const engine::AnimationClip*;

  void onActorHealthModified(const ActorHealthModifiedData& change);
  void play(Clip clip, AnimationState state);
  bool isComplete(Clip clip) const;
  float scaleFor(engine::SceneObject& copy) const;

  float _scale = 1;
  float _height = 0;     // that the outline may have at the most
  std::string _outline;  // where a monster has it; a likeness made for the panel has none
  engine::Ref<engine::SceneObject> _likeness;
  engine::Ref<PegModel> _enemyModel;
  std::string _enemyPegDefinitionId;
  Clip _idleAnimationClip = nullptr;
  Clip _hitAnimationClip = nullptr;
  Clip _hitToIdleAnimationClip = nullptr;
  int _enemyCount = 0;  // alive
  AnimationState _animationState = AnimationState::AS_Idle;
  Subscriptions _events;
};

}  // namespace N_game
