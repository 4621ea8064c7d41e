#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffDefinition.h"

namespace engine {
class Animator;
}

namespace N_game {

struct ActorHealthModifiedData;
struct ActorManaModifiedData;
struct ActorStatModifiedData;
struct BuffAppliedData;
struct BuffRemovedData;
struct HeroXpModifiedData;

// How much the hero has of one thing. Behind the fill stands what it was when the round began, so
// that the round's gains and losses are seen.
class UIHeroResourceBar final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, ET_Health, ET_Mana, ET_XP)

  static void describe(engine::Describe<UIHeroResourceBar>&);
  E_Type type() const { return _type; }

 protected:
  void onCreated() override { readHero(); }
  void onStart() override;
  void onFrame(float) override;

 private:
  void readHero();
  void updateFill();
  void updateBackFill();
  int countLocks() const;
  void onActorStatModified(const ActorStatModifiedData& change);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onManaModified(const ActorManaModifiedData& change);
  void onXPModified(const HeroXpModifiedData& change);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);

  // Authored
  E_Type _type = E_Type::ET_Health;
  engine::Ref<engine::SceneObject> _backFill;  // their places are the bar's left end
  engine::Ref<engine::SceneObject> _fill;
  engine::Ref<engine::Animator> _animator;

  // Running
  float _currentValue = 0;
  float _maxValue = 1;
  int _activeLockingBuffCount = 0;
  Subscriptions _events;
};

}  // namespace N_game
