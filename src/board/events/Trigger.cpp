#include "board/events/Trigger.h"

#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "board_generated.h"
#include "heroes/actions/health/DamageAction.h"
#include "run/definitions/GameParams.h"
#include "save/Each.h"

namespace N_game {
namespace {

std::string nameOf(const engine::Asset* asset) { return asset ? asset->name() : ""; }

E_BoardEvent boardEventOf(std::uint32_t saved) {
  const bool isKnown = saved < engine::enumMembers<E_BoardEvent>().size();
  return isKnown ? static_cast<E_BoardEvent>(saved) : E_BoardEvent::INVALID;
}

}  // namespace

void Trigger::describe(engine::Describe<Trigger>& type) {
  type.namesWithin("boardEvent")
      .required("boardEvent", &Trigger::boardEvent)
      .required("condition", &Trigger::condition)
      .required("actions", &Trigger::actions)
      .field("shouldBeExclusiveWithinBlock", &Trigger::shouldBeExclusiveWithinBlock)
      .field("refreshEventContextOnTrigger", &Trigger::refreshEventContextOnTrigger)
      .check<&Trigger::check>();
}

// Damage to oneself changes one's health, and would be answered by itself again and again.
void Trigger::check(const engine::Value& where) const {
  if (boardEvent != E_BoardEvent::ActorHealthModified || !condition) return;
  for (const Action* action : actions) {
    const auto* damage = dynamic_cast<const DamageAction*>(action);
    const bool isOfSelf = damage && (damage->targetKey() == ContextNamespace::KEY_SELF ||
                                     damage->targetKey() == ContextNamespace::KEY_TARGET);
    if (isOfSelf && condition->holdsForAllOfSelf()) {
      where.fail("whoever is hurt for being hurt is hurt without end");
    }
  }
}

void TriggerBlock::describe(engine::Describe<TriggerBlock>& type) {
  type.required("id", &TriggerBlock::id).required("triggers", &TriggerBlock::triggers);
}

// Conditions and actions are saved by name, so that a saved board plays them as they are today.
flatbuffers::Offset<N_saveData::TriggerSaveData> Trigger::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<std::string> names;
  for (const Action* action : actions) names.push_back(nameOf(action));
  return N_saveData::CreateTriggerSaveData(
      builder, static_cast<std::uint32_t>(boardEvent), builder.CreateString(nameOf(condition)),
      builder.CreateVectorOfStrings(names), shouldBeExclusiveWithinBlock,
      refreshEventContextOnTrigger);
}

Trigger Trigger::deserialize(const N_saveData::TriggerSaveData& saved) {
  Trigger trigger;
  trigger.boardEvent = boardEventOf(saved.BoardEvent());
  trigger.condition = GameParams::getCondition(flatbuffers::GetStringView(saved.Condition()));
  for (const flatbuffers::String* name : N_saveData::each(saved.Actions())) {
    trigger.actions.push_back(GameParams::getAction(name->string_view()));
  }
  trigger.shouldBeExclusiveWithinBlock = saved.ShouldBeExclusiveWithinBlock();
  trigger.refreshEventContextOnTrigger = saved.RefreshEventContextOnTrigger();
  return trigger;
}

flatbuffers::Offset<N_saveData::TriggerBlockSaveData> TriggerBlock::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::TriggerSaveData>> stored;
  for (const Trigger& trigger : triggers) stored.push_back(trigger.serialize(builder));
  return N_saveData::CreateTriggerBlockSaveDataDirect(builder, id.c_str(), &stored, level);
}

TriggerBlock TriggerBlock::deserialize(const N_saveData::TriggerBlockSaveData& saved) {
  TriggerBlock block;
  block.id = flatbuffers::GetString(saved.Id());
  for (const auto* trigger : N_saveData::each(saved.Triggers())) {
    block.triggers.push_back(Trigger::deserialize(*trigger));
  }
  block.level = saved.Level();
  return block;
}

}  // namespace N_game
