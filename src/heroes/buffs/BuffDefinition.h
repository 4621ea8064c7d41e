#pragma once

#include "heroes/stats/Stat.h"

namespace engine {
class Template;
}

namespace N_game {

class Action;

// An effect that lies on an actor in stacks, for some rounds. All that it does are actions; they
// find INSTIGATOR, SOURCE, TARGET, BUFF_LEVEL and STACKCOUNT, but no SELF and no LEVEL.
class BuffDefinition final : public engine::Asset {
 public:
  static void describe(engine::Describe<BuffDefinition>&);

  // Save files hold these numbers.
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID, Bleed, Poison, Vulnerable, Weak, Blind, Enrage, Shield,
                     Sleep, Regen, Deflect, Webbed, Petrified, ManaBurn, Invulnerable, Bubbled,
                     Shock, Polymorphed, Thorns, Infected, COUNT)
  ENGINE_MEMBER_ENUM(E_DestructionEvent, int, INVALID = -1, PostRoundBeginning, PostRoundEnding,
                     COUNT)
  // What more stacks do to a buff that has some.
  ENGINE_MEMBER_ENUM(E_StackingBehavior, int, INVALID = -1, AddNewStack, RefreshStackDuration,
                     IncrementExistingStack)
  using Actions = std::vector<const Action*>;

  bool hasType(E_Type type) const;  // its own types; the parent's don't count
  const BuffDefinition& root() const {
    return parentBuffDefinition ? *parentBuffDefinition : *this;
  }
  void getStats(std::vector<const Stat*>& stats) const;

  // A variant joins the buff of its parent, and lies in it as stacks of its own.
  const BuffDefinition* parentBuffDefinition = nullptr;
  bool alwaysTriggerParentBuffActions = true;
  std::vector<E_Type> types;
  bool blocksAbilities = false;  // for as long as it lies there; what is under way is interrupted
  Stat durationInRounds;         // 0: for good
  E_DestructionEvent destructionEvent = E_DestructionEvent::PostRoundEnding;
  E_StackingBehavior stackingBehavior = E_StackingBehavior::AddNewStack;
  Stat maxStackCount{Stat::E_Type::Transient, 99};  // more are kept, but neither shown nor counted
  const engine::Template* durationVisualEffect = nullptr;
  Actions onApplyActions;
  Actions onApplyPerStackActions;
  Actions onRemoveActions;  // run once for each record that leaves, and once more with the last
  Actions onRemovePerStackActions;
  Actions onRoundBeginningActions;  // both when a round begins for the hero, when it ends for pegs
  Actions onRoundEndingActions;
};

}  // namespace N_game
