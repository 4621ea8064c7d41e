#pragma once

#include "app/texts/TextId.h"
#include "board/events/Trigger.h"
#include "engine/data/Describe.h"

namespace N_game {

class Ability;
class Action;
class BoardActor;
class BoardEventContext;
class Condition;
class Stat;

ENGINE_ENUM(E_BonusPropertyType, int, EBPT_Invalid = -1, EBPT_Any, EBPT_Armor, EBPT_Weapon,
            EBPT_Ability, EBPT_Count)

// An extra that an item or ability may carry. It changes the hero for as long as that is equipped.
class BonusProperty final : public engine::Asset {
 public:
  static void describe(engine::Describe<BonusProperty>&);

  using List = std::vector<const BonusProperty*>;
  // The context knows the LEVEL of what carries them.
  static void applyToHero(const List& properties, BoardActor& hero, BoardEventContext& context);
  static void removeFromHero(const List& properties, BoardActor& hero, BoardEventContext& context);

  const std::vector<const Action*>& equipActions() const { return _onEquipImmediateActions; }
  const TriggerBlock& triggerBlock() const { return _triggerBlock; }
  // The carrier's amounts may stand in the text as well.
  std::string getDescription(int level, const std::vector<const Stat*>& carrierStats) const;

  std::string stringVariableID;  // of the amount that stands for "^" in the description
  bool legendary = false;        // or only rare
  int weight = 1;
  E_BonusPropertyType type = E_BonusPropertyType::EBPT_Any;  // what may carry it
  int minDepth = 0;
  bool excludeFromPool = false;            // until the player has unlocked it
  const Ability* abilityFilter = nullptr;  // the only ability that it is for

 private:
  TextId _description;
  const Condition* _optionalOnEquipCondition = nullptr;  // for the actions
  std::vector<const Action*> _onEquipImmediateActions;
  std::vector<const Action*> _onRemoveImmediateActions;
  TriggerBlock _triggerBlock;
};

}  // namespace N_game
