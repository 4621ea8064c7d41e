#pragma once

#include <array>

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffDefinition.h"

namespace engine {
class Animator;
}

namespace N_game {

class BoardActor;
struct ActorHealthModifiedData;
struct BuffAppliedData;
struct BuffRemovedData;

// The small bar below a monster. It jumps when health changes, and is locked while nothing can hurt
// its owner.
class UIPegHealthBar final : public engine::Component {
 public:
  static void describe(engine::Describe<UIPegHealthBar>&);

  void init(int pegIndex, float maxHealth, float currentHealth);

 protected:
  void onFrame(float) override;

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);
  void onRoundBeginning();

  bool isMine(const BoardActor* actor) const;
  int countLocks() const;
  void setTrigger(const char* trigger);
  void show();

  static constexpr std::array _buffTypesThatLockHealthbar{BuffDefinition::E_Type::Invulnerable,
                                                          BuffDefinition::E_Type::Petrified};

  // Authored
  engine::Ref<engine::SceneObject> _healthBar;  // its place is the bar's left end
  engine::Ref<engine::Animator> _animator;      // may be none
  engine::Ref<engine::Animator> _face;          // a boss's, which shows how it fares; mostly none
  engine::Ref<engine::SceneObject> _frame;
  engine::Ref<engine::SceneObject> _gold;  // covers the bar of who needn't fall; may be none

  // Running
  int _activeLockingBuffCount = 0;
  int _pegIndex = -1;
  float _currentHealth = 0;
  float _maxHealth = 0;
  bool _isDirty = false;
  bool _isHidden = false;
  Subscriptions _events;
};

}  // namespace N_game
