#include "heroes/buffs/BuffMan.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffEvents.h"
#include "profile_generated.h"
#include "run/dialogs/TutorialEvents.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/Each.h"

namespace N_game {
namespace {

using N_extensions::ListEx;
using Type = BuffDefinition::E_Type;

struct HeroMultiplier {
  Type buff;
  Stat::E_Type stat;
};
constexpr HeroMultiplier heroMultipliers[] = {{Type::Bleed, Stat::E_Type::BleedMultiplier},
                                              {Type::Poison, Stat::E_Type::PoisonMultiplier},
                                              {Type::Regen, Stat::E_Type::RegenMultiplier},
                                              {Type::ManaBurn, Stat::E_Type::ManaburnMultiplier},
                                              {Type::Shock, Stat::E_Type::ShockMultiplier},
                                              {Type::Thorns, Stat::E_Type::ThornsMultiplier}};

// The multiplier that the hero has for this kind of buff. It counts for every target.
float heroMultiplierFor(const BuffDefinition& root) {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero) return 1;
  for (const Type type : root.types) {
    for (const HeroMultiplier& multiplier : heroMultipliers) {
      if (multiplier.buff != type) continue;
      return hero->getStat(multiplier.stat)->getNonFlooredValue(hero->level());
    }
  }
  return 1;
}

float ruleMultiplierFor(const BuffDefinition& root) {
  float product = 1;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (std::abs(rule.globalBuffStackMultiplier - 1) <= 0.001f) return;
    const auto& types = rule.buffTypesToApplyStackMultiplierTo;
    const bool isMeant = types.empty() || std::any_of(types.begin(), types.end(), [&](Type type) {
                           return root.hasType(type);
                         });
    if (isMeant) product *= rule.globalBuffStackMultiplier;
  });
  return product;
}

int countStacks(const BuffDefinition& root, int stackCount) {
  const float typed = std::trunc(heroMultiplierFor(root) * static_cast<float>(stackCount));
  return static_cast<int>(std::nearbyint(ruleMultiplierFor(root) * typed));
}

void refuse(const BuffDefinition& root, BoardActor& target) {
  if (target.dontDisplayBuffImmuneCallouts()) return;
  CalloutMan::spawnImmuneCallout(target);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BuffFailed, BuffFailedData{&root, &target});
}

bool isOnPeg(const BuffInstance& buff) { return buff.target() && buff.target()->peg(); }
bool isOnHero(const BuffInstance& buff) { return buff.target() && buff.target()->hero(); }

}  // namespace

BuffMan::Instances BuffMan::instances() {
  return _singleton ? _singleton->_buffInstances : Instances();
}

void BuffMan::dropInactive() {
  if (!_singleton) return;
  std::erase_if(_singleton->_buffInstances, [](const auto& buff) { return !buff->isActive(); });
}

void BuffMan::reset() {
  if (_singleton) _singleton->_buffInstances.clear();
}

// --- Applying and removing

void BuffMan::applyBuff(const BuffDefinition* definition, const std::string& uniqueId,
                        BoardActor* instigator, BoardActor* source, BoardActor* target, int level,
                        int stackCount) {
  if (!_singleton || !definition || !target) return;
  const BuffDefinition& root = definition->root();
  if (isTargetImmune(*definition, *target)) return refuse(root, *target);
  if (!root.types.empty() && hasBuffApplied(target, Type::Petrified)) return;

  const Instances buffs = instances();
  const auto known = std::find_if(buffs.begin(), buffs.end(), [&](const auto& buff) {
    return buff->isActive() && buff->hasRootDefinition(&root) && buff->target() == target;
  });
  const int count = countStacks(root, stackCount);
  const bool refreshes =
      known != buffs.end() &&
      definition->stackingBehavior == BuffDefinition::E_StackingBehavior::RefreshStackDuration;
  if (count <= 0 && !refreshes) return;

  auto result = E_StackAdditionResult::NewStackAdded;
  if (known != buffs.end()) {
    result = (*known)->addStacks(count, *definition, uniqueId);
  } else {
    const auto buff = std::make_shared<BuffInstance>();
    buff->apply(*definition, uniqueId, instigator, source, target, level, count);
    _singleton->_buffInstances.push_back(buff);
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_BuffApplied,
      BuffAppliedData{&root, definition, instigator, source, target, result, count});
}

void BuffMan::removeBuff(const BuffRemovalInfo& removal) {
  const BoardActor* target = removal.target.get();
  if (!removal.definition) return;
  for (const auto& buff : instances()) {
    if (!buff->containsStackRecord(target, removal.definition, removal.uniqueId)) continue;
    const int count = removal.shouldRemoveAllStacks
                          ? getStacksOnTarget(target, removal.definition, removal.uniqueId)
                          : removal.stackCount;
    buff->removeStacks(*removal.definition, removal.uniqueId, count, false);
  }
  dropInactive();
}

// Removes whole records, so that stacks above the shown maximum go as well.
void BuffMan::handleImmunityApplied(BoardActor& target, Type type) {
  for (const auto& buff : instances()) {
    if (buff->target() != &target || !buff->isType(type)) continue;
    buff->removeStacks(*buff->definition(), "", 0, true);
  }
  dropInactive();
}

// --- Questions

bool BuffMan::isTargetImmune(const BuffDefinition& definition, const BoardActor& target) {
  const auto isImmuneTo = [&](const BuffDefinition& buff) {
    return std::any_of(buff.types.begin(), buff.types.end(),
                       [&](Type type) { return target.hasImmunity(type); });
  };
  return isImmuneTo(definition) || isImmuneTo(definition.root());
}

namespace {

template <class Matches>
int sumStacks(const BuffMan::Instances& buffs, const Matches& matches) {
  int sum = 0;
  for (const auto& buff : buffs) {
    if (matches(*buff)) sum += buff->currentStackCount();
  }
  return sum;
}

template <class Matches>
bool hasActive(const BuffMan::Instances& buffs, const Matches& matches) {
  return std::any_of(buffs.begin(), buffs.end(),
                     [&](const auto& buff) { return buff->isActive() && matches(*buff); });
}

}  // namespace

bool BuffMan::hasBuffApplied(const BoardActor* target, Type type) {
  if (!_singleton || !target) return false;
  return hasActive(_singleton->_buffInstances, [&](const BuffInstance& buff) {
    return buff.target() == target && buff.isType(type);
  });
}

bool BuffMan::hasBuffApplied(const BoardActor* target, const BuffDefinition* definition,
                             std::string_view uniqueId) {
  if (!_singleton) return false;
  return hasActive(_singleton->_buffInstances, [&](const BuffInstance& buff) {
    return buff.containsStackRecord(target, definition, uniqueId);
  });
}

bool BuffMan::areAbilitiesBlocked(const BoardActor* target) {
  if (!_singleton || !target) return false;
  return hasActive(_singleton->_buffInstances, [&](const BuffInstance& buff) {
    return buff.target() == target && buff.definition()->blocksAbilities;
  });
}

int BuffMan::getStacksAppliedTo(const BoardActor* target, Type type) {
  if (!_singleton || !target) return 0;
  return sumStacks(_singleton->_buffInstances, [&](const BuffInstance& buff) {
    return buff.isActive() && buff.target() == target && buff.isType(type);
  });
}

int BuffMan::getStacksOnTarget(const BoardActor* target, const BuffDefinition* definition,
                               std::string_view uniqueId) {
  if (!_singleton) return 0;
  return sumStacks(_singleton->_buffInstances, [&](const BuffInstance& buff) {
    return buff.containsStackRecord(target, definition, uniqueId);
  });
}

int BuffMan::getTotalStacksActive(const BuffDefinition* definition) {
  if (!_singleton) return 0;
  return sumStacks(_singleton->_buffInstances,
                   [&](const BuffInstance& buff) { return buff.hasRootDefinition(definition); });
}

bool BuffMan::hasRoundEffectsFor(E_BuffTargetType targetType) {
  if (!_singleton) return false;
  const Instances& buffs = _singleton->_buffInstances;
  return std::any_of(buffs.begin(), buffs.end(), [&](const auto& buff) {
    const bool isMeant = targetType == E_BuffTargetType::Hero ? isOnHero(*buff) : isOnPeg(*buff);
    return isMeant && buff->requiresRoundEffectPresentation();
  });
}

bool BuffMan::hasActiveBuffs() { return _singleton && !_singleton->_buffInstances.empty(); }

std::string BuffMan::describeBuffsForTarget(const BoardActor* target) {
  std::string text;
  for (const auto& buff : getBuffInstancesOnTarget(target)) text += buff->describe();
  return text;
}

void BuffMan::tryTutorials() {
  const auto request = [](const BuffInstance& buff, bool isHeros) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_TutorialRequested,
                                   TutorialRequestedData{.type = E_TutorialType::BuffActive,
                                                         .buffDef = buff.definition(),
                                                         .buffOnHero = isHeros});
  };
  for (const auto& buff : instances()) {
    if (isOnHero(*buff)) request(*buff, true);
  }
  for (const auto& buff : instances()) request(*buff, false);
}

BuffMan::Instances BuffMan::getBuffInstancesOnTarget(const BoardActor* target) {
  Instances buffs = instances();
  std::erase_if(buffs, [&](const auto& buff) { return !target || buff->target() != target; });
  return buffs;
}

// Leaves out those that have ended meanwhile.
void BuffMan::addBuffInstancesToList(const Instances& buffs) {
  if (!_singleton) return;
  for (const auto& buff : buffs) {
    if (!buff->isActive()) continue;
    ListEx::AddUnique(_singleton->_buffInstances, buff);
    buff->initializeVfx();
  }
}

// --- Rounds

void BuffMan::onEnabled() {
  using Event = E_GameEvent;
  using Self = BuffMan;
  _events.join<&Self::onRoundBeginning>(Event::EGE_RoundBeginning_BuffEffectApplication, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
  _events.join<&Self::onMonsterRoundEnding>(Event::EGE_RoundEnding_MonsterBuffEffectApplication,
                                            this);
  _events.join<&Self::onRoundEndingCompleted>(Event::EGE_RoundEnding_BuffApplicationCompleted,
                                              this);
  _events.join<&Self::onBoardStart>(Event::EGE_BoardStart, this);
}

void BuffMan::onRoundBeginning() {
  for (const auto& buff : instances()) {
    if (!buff->isActive()) continue;
    buff->onRoundBeginning();
    if (buff->isActive() && isOnHero(*buff)) buff->cleanUpExpiredStacks(false);
  }
  dropInactive();
}

// Pegs' buffs count down at once, so that those that end are gone before the tally.
void BuffMan::onMonsterRoundEnding() {
  for (const auto& buff : instances()) {
    if (!buff->isActive() || !isOnPeg(*buff)) continue;
    buff->onRoundEndEffectApplication();
    _buffInstancesToCleanUpEarly.push_back(buff);
  }
  countDown(_buffInstancesToCleanUpEarly);
}

void BuffMan::onRoundEndingCompleted() {
  Instances buffs = instances();
  std::erase_if(buffs, [&](const auto& buff) {
    return ListEx::Contains(_buffInstancesToCleanUpEarly, buff);
  });
  countDown(buffs);
  _buffInstancesToCleanUpEarly.clear();
}

void BuffMan::countDown(const Instances& buffs) {
  for (const auto& buff : Instances(buffs)) {
    buff->onRoundEndEffectApplicationCompleted();
    if (buff->isActive() && isOnPeg(*buff)) buff->cleanUpExpiredStacks(false);
  }
  dropInactive();
}

void BuffMan::onPegDefeated(const PegDefeatedData& defeat) {
  for (const auto& buff : instances()) {
    if (isOnPeg(*buff) && buff->target()->peg()->index() == defeat.pegIndex) {
      buff->cleanUpExpiredStacks(true);
    }
  }
  dropInactive();
}

// The hero keeps its buffs from board to board; those of the old board's pegs went with them.
void BuffMan::onBoardStart() {
  for (const auto& buff : instances()) {
    if (buff->isActive() && isOnHero(*buff)) buff->initializeVfx();
  }
  std::erase_if(_buffInstances, [](const auto& buff) { return !buff->target(); });
}

// --- Saves

std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> BuffMan::serialize(
    flatbuffers::FlatBufferBuilder& builder) {
  std::vector<flatbuffers::Offset<N_saveData::BuffInstanceSaveData>> saved;
  for (const auto& buff : instances()) saved.push_back(buff->serialize(builder));
  return saved;
}

void BuffMan::deserialize(const N_saveData::RunSaveData* saved) {
  if (!_singleton) return;
  for (const auto* stored : N_saveData::each(saved->Buffs())) {
    if (auto buff = BuffInstance::deserialize(*stored)) {
      _singleton->_buffInstances.push_back(buff);
      buff->initializeVfx();
    }
  }
}

}  // namespace N_game
