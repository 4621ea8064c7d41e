#include "heroes/buffs/BuffInstance.h"

#include "app/ListEx.h"
#include "app/Log.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board_generated.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffEvents.h"
#include "hud/board/UIBuffIndicator.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedFields.h"

namespace N_game {
namespace {

namespace saved = N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;
using Behavior = BuffDefinition::E_StackingBehavior;

bool lastsForGood(const BuffDefinition& definition) {
  return RuleMan::any([&](const RuleDefinition& rule) {
    const auto& types = rule.buffTypesToMakePermanent;
    return std::any_of(types.begin(), types.end(),
                       [&](BuffDefinition::E_Type type) { return definition.hasType(type); });
  });
}

}  // namespace

// --- Adding stacks

void BuffInstance::apply(const BuffDefinition& definition, const std::string& uniqueId,
                         BoardActor* instigator, BoardActor* source, BoardActor* target, int level,
                         int stackCount) {
  _isActive = true;
  _definition = &definition.root();
  _level = level;
  _instigator = instigator;
  _source = source;
  _target = target;
  _stackRecords.clear();
  addStacks(stackCount, definition, uniqueId);
}

int BuffInstance::stackCap() const {
  return static_cast<int>(_definition->maxStackCount.getNonFlooredValue(_level));
}

int BuffInstance::currentStackCount() const {
  int sum = 0;
  for (const auto& record : _stackRecords) sum += record->stackCount;
  return std::min(stackCap(), sum);
}

int BuffInstance::durationOf(const BuffDefinition& definition) const {
  if (lastsForGood(definition)) return 0;
  return static_cast<int>(std::nearbyint(definition.durationInRounds.getNonFlooredValue(_level)));
}

BuffInstance::StackRecord* BuffInstance::findStandingRecord() const {
  for (const auto& record : _stackRecords) {
    if (!record->isLeaving) return record.get();
  }
  return nullptr;
}

E_StackAdditionResult BuffInstance::addStacks(int stackCount, const BuffDefinition& newDefinition,
                                              const std::string& uniqueId) {
  const int cap = stackCap(), current = currentStackCount();
  const int stacksAdded = cap >= 1 ? std::min(cap - current, stackCount) : stackCount;
  const int duration = durationOf(newDefinition);
  StackRecord* first = current != 0 ? findStandingRecord() : nullptr;
  if (!first || newDefinition.stackingBehavior == Behavior::AddNewStack) {
    return addNewRecord(stackCount, stacksAdded, duration, newDefinition, uniqueId);
  }
  switch (newDefinition.stackingBehavior) {
    case Behavior::RefreshStackDuration:
      first->roundsRemaining = duration;
      return E_StackAdditionResult::StacksRefreshed;
    case Behavior::IncrementExistingStack:
      return incrementRecord(*first, stacksAdded, newDefinition);
    default:
      return stacksAdded > 0 ? E_StackAdditionResult::NewStackAdded : E_StackAdditionResult::None;
  }
}

E_StackAdditionResult BuffInstance::incrementRecord(StackRecord& record, int stacksAdded,
                                                    const BuffDefinition& newDefinition) {
  if (stacksAdded < 1) return E_StackAdditionResult::None;
  record.stackCount += stacksAdded;
  initializeVfx();
  const bool isVariant = newDefinition.parentBuffDefinition;
  if (isVariant && newDefinition.alwaysTriggerParentBuffActions) {
    playPerStack(_definition->onApplyPerStackActions, stacksAdded);
  }
  playPerStack(newDefinition.onApplyPerStackActions, stacksAdded);
  return E_StackAdditionResult::NewStackAdded;
}

// The record also keeps stacks above the maximum: they count as soon as others leave.
E_StackAdditionResult BuffInstance::addNewRecord(int stackCount, int stacksAdded, int duration,
                                                 const BuffDefinition& newDefinition,
                                                 const std::string& uniqueId) {
  _stackRecords.push_back(
      std::make_shared<StackRecord>(newDefinition, uniqueId, stackCount, duration));
  if (stacksAdded > 0) {
    initializeVfx();
    const bool triggersParent = newDefinition.alwaysTriggerParentBuffActions;
    _stackRecords.back()->needsToUnapplyParentBuff = triggersParent;
    if (_stackRecords.size() == 1 || triggersParent) {
      play(_definition->onApplyActions);
      playPerStack(_definition->onApplyPerStackActions, stacksAdded);
    }
  }
  if (newDefinition.parentBuffDefinition) {
    play(newDefinition.onApplyActions);
    playPerStack(newDefinition.onApplyPerStackActions, stacksAdded);
  }
  return stacksAdded > 0 ? E_StackAdditionResult::NewStackAdded : E_StackAdditionResult::None;
}

// --- Removing stacks

struct BuffInstance::Removal {
  std::shared_ptr<StackRecord> record;
  int stacksToRemove = 0;  // 0: the whole record
};

void BuffInstance::removeStacks(const BuffDefinition& definition, const std::string& uniqueId,
                                int stackCount, bool clearAll) {
  removeStackRecords(findRemovals(definition, uniqueId, stackCount, clearAll));
}

std::vector<BuffInstance::Removal> BuffInstance::findRemovals(const BuffDefinition& definition,
                                                              const std::string& uniqueId,
                                                              int stackCount, bool clearAll) const {
  std::vector<Removal> removals;
  int left = stackCount;
  for (const auto& record : _stackRecords) {
    const bool isVariantsOwn =
        record->definition == &definition && (clearAll || record->uniqueId == uniqueId);
    if (record->isLeaving || (!hasRootDefinition(&definition) && !isVariantsOwn)) continue;
    if (stackCount <= 0) {
      removals.push_back({record});
      continue;
    }
    const int taken = std::min(left, record->stackCount);
    removals.push_back({record, taken});
    left -= taken;
    if (left == 0) break;
  }
  return removals;
}

void BuffInstance::cleanUpExpiredStacks(bool forceExpireAllStacks) {
  std::vector<Removal> removals;
  for (const auto& record : _stackRecords) {
    const bool isExpired = !record->isPermanent && record->roundsRemaining <= 0;
    if (!record->isLeaving && (forceExpireAllStacks || isExpired)) removals.push_back({record});
  }
  removeStackRecords(removals);
}

// The last one first. What their actions do may take other records away meanwhile.
void BuffInstance::removeStackRecords(const std::vector<Removal>& removals) {
  if (removals.empty()) return;
  for (auto removal = removals.rbegin(); removal != removals.rend(); ++removal) {
    if (N_extensions::ListEx::Contains(_stackRecords, removal->record)) removeRecord(*removal);
  }
  if (!_isActive) return;
  if (_stackRecords.empty()) return unapply();
  if (_durationVfx) _durationVfx->updateStackCount(currentStackCount());
}

void BuffInstance::removeRecord(const Removal& removal) {
  StackRecord& record = *removal.record;
  if (record.isLeaving) return;
  record.isLeaving = true;
  const int count = removal.stacksToRemove ? removal.stacksToRemove : record.stackCount;
  const bool isVariant = record.definition != _definition;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffStacksRemoved,
                                 BuffStacksRemovedData{_definition, _target, count});
  if (record.needsToUnapplyParentBuff) {
    const BuffDefinition::Actions& actions = _definition->onRemovePerStackActions;
    if (actions.empty()) {
      N_application::Log::warn(LC::Buffs,
                               "Buff onRemovePerStackActions null: " + _definition->name());
    }
    playPerStack(actions, count);
  }
  if (isVariant) playPerStack(record.definition->onRemovePerStackActions, count);
  if (count < record.stackCount) {
    record.stackCount -= count;
    record.isLeaving = false;
    return;
  }
  if (record.needsToUnapplyParentBuff) play(_definition->onRemoveActions);
  if (isVariant) play(record.definition->onRemoveActions);
  std::erase(_stackRecords, removal.record);
}

void BuffInstance::unapply() {
  play(_definition->onRemoveActions);
  _isActive = false;
  if (_durationVfx) _durationVfx->object().destroy();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffRemoved,
                                 BuffRemovedData{_definition, _target});
}

// --- Rounds

void BuffInstance::onRoundBeginning() {
  if (_target && _target->hero()) applyRoundActions();
}

void BuffInstance::onRoundEndEffectApplication() {
  if (_target && !_target->hero()) applyRoundActions();
}

void BuffInstance::onRoundEndEffectApplicationCompleted() {
  for (const auto& record : _stackRecords) --record->roundsRemaining;
}

void BuffInstance::applyRoundActions() const {
  const auto playVariants = [&](const BuffDefinition::Actions BuffDefinition::* actions) {
    for (const auto& record : Records(_stackRecords)) {
      if (record->definition != _definition) play(record->definition->*actions);
    }
  };
  play(_definition->onRoundBeginningActions);
  playVariants(&BuffDefinition::onRoundBeginningActions);
  play(_definition->onRoundEndingActions);
  playVariants(&BuffDefinition::onRoundEndingActions);
}

bool BuffInstance::requiresRoundEffectPresentation() const {
  return !_definition->onRoundEndingActions.empty() ||
         !_definition->onRoundBeginningActions.empty();
}

// --- Actions

BoardEventContext BuffInstance::createActionContext() const {
  BoardEventContext context;
  context.set(ContextNamespace::KEY_INSTIGATOR, _instigator);
  context.set(ContextNamespace::KEY_SOURCE, _source);
  context.set(ContextNamespace::KEY_TARGET, _target);
  context.set(ContextNamespace::KEY_BUFF_LEVEL, _level);
  context.set(ContextNamespace::KEY_STACKCOUNT, currentStackCount());
  return context;
}

void BuffInstance::play(const BuffDefinition::Actions& actions) const {
  if (actions.empty()) return;
  BoardEventContext context = createActionContext();
  for (const Action* action : actions) action->trigger(context);
}

void BuffInstance::playPerStack(const BuffDefinition::Actions& actions, int stacks) const {
  if (actions.empty() || stacks <= 0) return;
  BoardEventContext context = createActionContext();
  context.set(ContextNamespace::KEY_STACKCOUNT, 1);
  for (int i = 0; i < stacks; ++i) {
    for (const Action* action : actions) action->trigger(context);
  }
}

void BuffInstance::initializeVfx() {
  if (!_durationVfx && _definition->durationVisualEffect) {
    engine::SceneObject& sign = engine::current().instantiate(*_definition->durationVisualEffect);
    _durationVfx = sign.get<UIBuffIndicator>();
    if (_durationVfx) _durationVfx->initialize(_target.get(), currentStackCount());
  }
  if (_durationVfx) _durationVfx->updateStackCount(currentStackCount());
}

// --- Queries

void BuffInstance::setTarget(BoardActor* newTarget) {
  if (!_isActive) return;
  _target = newTarget;
  _durationVfx = nullptr;
}

bool BuffInstance::isType(BuffDefinition::E_Type type) const {
  return _definition->hasType(type) ||
         std::any_of(_stackRecords.begin(), _stackRecords.end(),
                     [&](const auto& record) { return record->definition->hasType(type); });
}

bool BuffInstance::containsStackRecord(const BoardActor* target, const BuffDefinition* definition,
                                       std::string_view uniqueId) const {
  if (!target || _target != target) return false;
  if (hasRootDefinition(definition)) return true;
  return std::any_of(_stackRecords.begin(), _stackRecords.end(), [&](const auto& record) {
    return record->definition == definition && (uniqueId.empty() || record->uniqueId == uniqueId);
  });
}

std::string BuffInstance::describe() const {
  std::string text = _definition->name() + "\n";
  for (const auto& record : _stackRecords) {
    text += " (" + std::to_string(record->stackCount) + ") r" +
            std::to_string(record->roundsRemaining) + " " + record->definition->name() + ":" +
            record->uniqueId + "\n";
  }
  return text;
}

// --- Saves

auto BuffInstance::StackRecord::savedFields() {
  return saved::fields<saved::StackRecordSaveData>(
      SAVED(Definition, definition), SAVED(UniqueId, uniqueId), SAVED(StackCount, stackCount),
      SAVED(RoundsRemaining, roundsRemaining), SAVED(IsPermanent, isPermanent),
      SAVED(NeedsToUnapplyParentBuff, needsToUnapplyParentBuff));
}

auto BuffInstance::savedFields() {
  return saved::fields<saved::BuffInstanceSaveData>(
      SAVED(Definition, _definition), SAVED(StackRecords, _stackRecords).leftOutWhenEmpty(),
      SAVED(Level, _level));
}

Offset<saved::BuffInstanceSaveData> BuffInstance::serialize(FlatBufferBuilder& builder) const {
  const auto reference = [&](const engine::Ref<BoardActor>& actor) {
    return actor ? actor->serializeReference(builder)
                 : Offset<saved::BoardActorReferenceSaveData>();
  };
  const auto instigator = reference(_instigator), source = reference(_source),
             target = reference(_target);
  auto table = savedFields().begin(builder, *this);
  table.add_Instigator(instigator);
  table.add_Source(source);
  table.add_Target(target);
  return table.Finish();
}

std::shared_ptr<BuffInstance> BuffInstance::deserialize(const saved::BuffInstanceSaveData& saved) {
  const auto actor = [](const saved::BoardActorReferenceSaveData* reference) -> BoardActor* {
    return reference ? BoardActor::getBoardActor(SavedActorReference(*reference)) : nullptr;
  };
  auto instance = std::make_shared<BuffInstance>();
  savedFields().read(saved, *instance);
  if (!instance->_definition) return nullptr;
  std::erase_if(instance->_stackRecords, [](const auto& record) { return !record->definition; });
  instance->_instigator = actor(saved.Instigator());
  instance->_source = actor(saved.Source());
  instance->_target = actor(saved.Target());
  instance->_isActive = true;
  return instance;
}

}  // namespace N_game
