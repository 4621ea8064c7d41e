#include "heroes/buffs/BuffMan.h"

#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/callouts/CalloutMan.h"
#include "heroes/buffs/BuffEvents.h"
#include "save_generated.h"

namespace N_game {

void BuffMan::reset() {
  if (_singleton) _singleton->_buffs.clear();
}

BuffMan::Buff* BuffMan::find(const BoardActor* target, const BuffDefinition* definition) {
  for (Buff& buff : _buffs) {
    if (target && buff.target == target && buff.definition == definition) return &buff;
  }
  return nullptr;
}

void BuffMan::applyBuff(const BuffDefinition* definition, std::string_view, BoardActor* instigator,
                        BoardActor* source, BoardActor* target, int, int stackCount) {
  if (!_singleton || !definition || !target || stackCount <= 0) return;
  if (target->hasImmunity(definition->type)) {
    if (target->dontDisplayBuffImmuneCallouts()) return;
    CalloutMan::spawnImmuneCallout(*target);
    return GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffFailed,
                                          BuffFailedData{definition, target});
  }
  auto& buffs = _singleton->_buffs;
  if (Buff* known = _singleton->find(target, definition)) {
    known->stacks += stackCount;
  } else {
    std::erase_if(buffs, [](const Buff& buff) { return !buff.target; });
    buffs.push_back({definition, target, stackCount});
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_BuffApplied,
      BuffAppliedData{definition, definition, instigator, source, target, stackCount});
}

// The list is in order before anybody hears of it.
void BuffMan::removeBuff(const BuffRemovalInfo& removal) {
  BoardActor* target = removal.target.get();
  Buff* buff = _singleton ? _singleton->find(target, removal.definition) : nullptr;
  if (!buff) return;
  const bool removesAll = removal.shouldRemoveAllStacks || removal.stackCount <= 0;
  const int count = removesAll ? buff->stacks : std::min(removal.stackCount, buff->stacks);
  buff->stacks -= count;
  const bool isGone = buff->stacks == 0;
  std::erase_if(_singleton->_buffs, [](const Buff& one) { return one.stacks == 0; });

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffStacksRemoved,
                                 BuffStacksRemovedData{removal.definition, target, count});
  if (!isGone) return;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffRemoved,
                                 BuffRemovedData{removal.definition, target});
}

void BuffMan::handleImmunityApplied(BoardActor& target, BuffDefinition::E_Type type) {
  if (!_singleton) return;
  for (const Buff& buff : std::vector(_singleton->_buffs)) {
    if (buff.target == &target && buff.definition->type == type) {
      removeBuff({.definition = buff.definition, .target = buff.target});
    }
  }
}

template <class Matches>
int BuffMan::countStacks(const BoardActor* target, const Matches& matches) {
  if (!_singleton || !target) return 0;
  int count = 0;
  for (const Buff& buff : _singleton->_buffs) {
    if (buff.target == target && matches(*buff.definition)) count += buff.stacks;
  }
  return count;
}

int BuffMan::getStacksAppliedTo(const BoardActor* target, BuffDefinition::E_Type type) {
  return countStacks(target, [&](const BuffDefinition& buff) { return buff.type == type; });
}
int BuffMan::getStacksOnTarget(const BoardActor* target, const BuffDefinition* definition,
                               std::string_view) {
  return countStacks(target, [&](const BuffDefinition& buff) { return &buff == definition; });
}

bool BuffMan::hasBuffApplied(const BoardActor* target, BuffDefinition::E_Type type) {
  return getStacksAppliedTo(target, type) > 0;
}
bool BuffMan::hasBuffApplied(const BoardActor* target, const BuffDefinition* definition,
                             std::string_view uniqueId) {
  return getStacksOnTarget(target, definition, uniqueId) > 0;
}

std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> BuffMan::serialize(
    flatbuffers::FlatBufferBuilder&) {
  return {};
}

}  // namespace N_game
