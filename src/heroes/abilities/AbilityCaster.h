#pragma once

#include <flatbuffers/flatbuffers.h>

#include "heroes/abilities/AbilityInstance.h"

namespace N_saveData {
struct AbilityCasterSaveData;
}

namespace N_game {

struct AbilityUsedData;
struct ActorHealthModifiedData;
struct BuffAppliedData;
struct BuffRemovedData;

// The abilities of one actor, by slot: two of the hero, and as many as a monster's kind has. It
// moves them on, and interrupts them when something on the board is cause for it.
class AbilityCaster : public engine::Living {
 public:
  using Ability = std::shared_ptr<AbilityInstance>;

  explicit AbilityCaster(int slots) : _abilities(slots) {}
  AbilityCaster(BoardActor& monster, const N_game::Ability::List<N_game::Ability>& abilities,
                int level);
  void setOwner(BoardActor& owner);  // doesn't play the abilities' equip actions

  void process(float deltaGameTime, float deltaSimTime);
  int slotCount() const { return static_cast<int>(_abilities.size()); }
  AbilityInstance* getAbility(int index) const { return _abilities[index].get(); }
  virtual void setAbility(int index, Ability ability);
  bool hasIdenticalAbility(const AbilityInstance& ability) const;
  void interrupt(const N_game::Ability* ability);
  void interruptAll();
  void resetAbilities();
  void onRoundReset();

  void setCastingBlocked(bool isBlocked, bool interruptActiveAbilities);
  bool isCastingBlocked() const;  // by that, or by a buff on the owner
  bool canUseAbility() const;     // none is under way that lets no other start
  bool hasActiveAbility() const;

  flatbuffers::Offset<N_saveData::AbilityCasterSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  void deserialize(const N_saveData::AbilityCasterSaveData& saved);  // throws unless slots match

 protected:
  virtual Ability makeAbility(const N_game::Ability* definition,
                              AbilityInstance::BonusProperties bonusProperties, int level,
                              int index) const;

 private:
  template <class Visit>
  void forEachAbility(const Visit& visit);
  void interruptOnBuff(AbilityInstance& ability, const BuffAppliedData& buff) const;

  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onActorHealthModificationPassedThrough(const ActorHealthModifiedData& change);
  void onBuffApplied(const BuffAppliedData& buff);
  void onBuffRemoved(const BuffRemovedData& buff);
  void onAbilityUsed(const AbilityUsedData& use);
  void onPresentationStarted() { _isBlockedByPresentation = true; }
  void onPresentationCompleted() { _isBlockedByPresentation = false; }

  std::vector<Ability> _abilities;
  engine::Ref<BoardActor> _owner;
  bool _isCastingBlocked = false;
  bool _isBlockedByPresentation = false;
  Subscriptions _events;
};

// The hero's also lets the dialogs know what the hero can do.
class HeroAbilityCaster final : public AbilityCaster {
 public:
  using AbilityCaster::AbilityCaster;
  void setAbility(int index, Ability ability) override;

 protected:
  Ability makeAbility(const N_game::Ability* definition,
                      AbilityInstance::BonusProperties bonusProperties, int level,
                      int index) const override;
};

}  // namespace N_game
