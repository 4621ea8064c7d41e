#pragma once

#include "app/events/Subscriptions.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/ActionActivator.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/OwnedAsset.h"

namespace N_game {

class BoardActor;
class BoardEventContext;

// An ability in one of an actor's slots. It waits until it is asked for and may be used, performs
// for a while, and cools down.
class AbilityInstance : public OwnedAsset<Ability> {
 public:
  ENGINE_MEMBER_ENUM(E_State, int, ES_Inactive, ES_Performing, ES_Cooldown)

  AbilityInstance(const Ability* definition, BonusProperties bonusProperties, int level, int index);
  void reset();  // as new; no event tells of it

  // What its caster does with it
  void applyTo(BoardActor& owner);     // with its equip actions, when that is the hero
  void removeFrom(BoardActor& owner);  // likewise
  void setOwner(BoardActor* owner);    // without them, as a save brings it back
  void setIndex(int index) { _index = index; }
  void process(float deltaGameTime, float deltaSimTime);
  void interrupt();
  virtual void setIgnoreRequests(bool) {}
  void onRoundReset();

  BoardActor* owner() const { return _owner.get(); }
  int index() const { return _index; }
  E_State state() const { return _state; }
  bool isActive() const { return _state == E_State::ES_Performing; }
  bool isExclusive() const { return definition()->isExclusiveDuringPerformance; }
  float cooldownLeft() const;  // from 1 to 0
  int calculateCost() const;
  bool shouldUseHealthInsteadOfMana() const;
  static bool doSkillsCostHealth();               // by a rule, and only the hero's
  static constexpr float healthCostShare = 0.2f;  // of the hero's greatest health, for each skill
  int dropGoldValue() const { return goldValue(); }
  std::string getDescription() const { return describeAt(level()); }
  std::string getBonusPropertyDescriptions() const;

 protected:
  virtual void registerEventListeners() {}
  virtual void additionalProcessing() {}
  virtual bool isAbilityRequested();
  virtual bool canBeActivated() const;
  virtual void activate();
  virtual void processPerformingState();
  virtual bool shouldBeDeactivated();
  virtual void deactivate(bool wasInterrupted);
  virtual void refuse();  // it was asked for in vain
  bool canPay() const;
  float cooldownTime() const;

  Subscriptions& events() { return _events; }

 private:
  using Patterns = Ability::List<ActionPattern>;

  std::string describeAt(int level) const;
  void processCooldownState();
  void processActivators(float deltaGameTime, float deltaSimTime);
  void playPatterns(E_ActionActivationPhase phase, const Patterns& patterns);
  void activateActionPattern(E_ActionActivationPhase phase, const ActionPattern& pattern);
  void endActivation(bool wasInterrupted);
  bool hasLostTarget() const;
  void announceUse() const;
  void payCost();
  void playUnavailableSound() const;
  bool areConditionsMet() const;
  void playEquipActions(const std::vector<Ability::ConditionalAction>& actions,
                        decltype(BonusProperty::applyToHero)& change) const;
  engine::Vec2 getActivationDirection() const;
  engine::Vec2 getNearestMonsterDirection() const;

  int _index;
  E_State _state = E_State::ES_Inactive;
  engine::Ref<BoardActor> _owner;
  float _timeInState = 0;
  float _initialActivationDelay = 0;
  bool _isPaymentDue = false;  // of a use that was announced in this round
  std::vector<std::shared_ptr<ActionActivator>> _activeActionActivators;
  TargetedMonsters _targetedMonsters;
  Subscriptions _events;
};

}  // namespace N_game
