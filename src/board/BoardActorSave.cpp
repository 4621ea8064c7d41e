// An actor's part of the saved board.

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "board_generated.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroState.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemInstance.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/Each.h"

namespace N_game {
namespace {

namespace saved = N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

saved::BoardActorType typeOf(const BoardActor& actor) {
  if (actor.hero()) return saved::BoardActorType::Hero;
  return actor.peg() ? saved::BoardActorType::Peg : saved::BoardActorType::Invalid;
}

// An empty list is left out.
template <class T>
Offset<flatbuffers::Vector<Offset<T>>> createList(FlatBufferBuilder& builder,
                                                  const std::vector<Offset<T>>& list) {
  return list.empty() ? 0 : builder.CreateVector(list);
}

// New children must not get the numbers by which those in the save are known.
void keepUniqueIdAbove(const ContextEntry& entry) {
  if (entry.id().text().ends_with("_UID"))
    BoardEventContext::raiseUniqueIdAbove(entry.getIntValue());
}

std::vector<TriggerBlock> wornBy(const HeroState& hero) {
  std::vector<TriggerBlock> worn;
  const auto addBlock = [&worn](const TriggerBlock& block, int level) {
    if (!block.isValid()) return;
    worn.push_back(block);
    worn.back().level = level;
  };
  const auto addExtras = [&](const auto& owned) {
    for (const BonusProperty* extra : owned.bonusProperties()) {
      addBlock(extra->triggerBlock(), owned.level());
    }
  };
  const auto add = [&](const ItemInstance* item) {
    if (!item) return;
    addExtras(*item);
    addBlock(item->definition()->equipTriggerBlock, item->level());
  };
  for (int slot = 0; slot < HeroState::ABILITY_COUNT; ++slot) {
    if (const AbilityInstance* skill = hero.getAbility(slot)) addExtras(*skill);
  }
  add(hero.getCurrentArmor());
  add(hero.getCurrentWeapon());
  for (const HeroState::Item& trinket : hero.getTrinkets()) add(trinket.get());
  for (const HeroState::Item& woe : hero.getWoeTrinkets()) add(woe.get());
  RuleMan::forEachActiveRule(
      [&](const RuleDefinition& rule) { addBlock(rule.heroStartingTriggerBlock, 0); });
  return worn;
}

// What all of its kind begin with
const TriggerBlock* habitOf(const BoardActor& actor) {
  if (const HeroState* hero = actor.hero()) return &hero->definition().startingTriggers;
  const PegDefinition* kind = actor.peg() ? actor.peg()->definition() : nullptr;
  return kind ? &kind->startingTriggers : nullptr;
}

std::vector<TriggerBlock> givenTo(const BoardActor& actor) {
  if (const HeroState* hero = actor.hero()) return wornBy(*hero);
  return actor.peg() ? actor.peg()->triggersByRules() : std::vector<TriggerBlock>{};
}

// An older version may have named the actions otherwise. So triggers that come from gear, rules or
// the actor's kind are taken as they are today, not as they were saved.
std::vector<TriggerBlock> restoreTriggerBlocks(const saved::BoardActorSaveData& data,
                                               const BoardActor& actor) {
  std::vector<TriggerBlock> given = givenTo(actor);
  const TriggerBlock* habit = habitOf(actor);
  std::vector<TriggerBlock> blocks;
  for (const auto* stored : saved::each(data.TriggerBlocks())) {
    const std::string_view id = flatbuffers::GetStringView(stored->Id());
    const int level = stored->Level();
    const auto today = std::ranges::find_if(
        given, [&](const TriggerBlock& block) { return block.id == id && block.level == level; });
    if (today != given.end()) {
      blocks.push_back(std::move(*today));
      given.erase(today);
    } else if (habit && habit->id == id) {
      blocks.push_back(*habit);
      blocks.back().level = level;
    } else {
      blocks.push_back(TriggerBlock::deserialize(*stored));
    }
  }
  std::ranges::move(given, std::back_inserter(blocks));
  return blocks;
}

}  // namespace

Offset<saved::BoardActorSaveData> BoardActor::serialize(FlatBufferBuilder& builder) const {
  std::vector<Offset<saved::TriggerBlockSaveData>> blocks;
  for (const TriggerBlock& block : _triggerBlocks) blocks.push_back(block.serialize(builder));
  std::vector<Offset<saved::ContextEntrySaveData>> entries;
  for (const ContextEntry& entry : *_contextEntries) {
    if (entry.isSerializable()) entries.push_back(entry.serialize(builder));
  }
  std::vector<Offset<saved::ImmunityCountSaveData>> immunities;
  for (const auto& [type, count] : _immunityCounts) {
    immunities.push_back(saved::CreateImmunityCountSaveData(
        builder, static_cast<std::uint32_t>(type), static_cast<std::uint32_t>(count)));
  }
  const auto blockList = createList(builder, blocks);
  const auto entryList = createList(builder, entries);
  const auto immunityList = createList(builder, immunities);
  return saved::CreateBoardActorSaveData(builder, typeOf(*this), blockList, entryList,
                                         immunityList);
}

Offset<saved::BoardActorReferenceSaveData> BoardActor::serializeReference(
    FlatBufferBuilder& builder) const {
  const int pegIndex = _peg && !_hero ? _peg->index() : 0;
  return saved::CreateBoardActorReferenceSaveData(builder, typeOf(*this),
                                                  static_cast<std::uint32_t>(pegIndex));
}

BoardActor* BoardActor::getBoardActor(const std::optional<SavedActorReference>& reference) {
  if (!reference) return nullptr;
  switch (static_cast<saved::BoardActorType>(reference->type)) {
    case saved::BoardActorType::Hero:
      return ObjectMan::getHeroActor();
    case saved::BoardActorType::Peg: {
      const PegState* peg = ObjectMan::getPeg(reference->pegIndex);
      return peg ? peg->boardActor() : nullptr;
    }
    default:
      return nullptr;
  }
}

void BoardActor::deserialize(const saved::BoardActorSaveData* data) {
  if (!data) return;
  for (TriggerBlock& block : restoreTriggerBlocks(*data, *this)) addTriggerBlock(std::move(block));
  for (const auto* stored : saved::each(data->ContextEntries())) {
    ContextEntry entry = ContextEntry::deserialize(*stored);
    keepUniqueIdAbove(entry);
    setContextEntry(std::move(entry));
  }
  for (const auto* stored : saved::each(data->ImmunityCounts())) {
    _immunityCounts[static_cast<BuffDefinition::E_Type>(stored->Type())] =
        static_cast<int>(stored->Count());
  }
}

void BoardActor::finalizeDeserialization() {
  for (ContextEntry& entry : changeContextEntries()) {
    if (entry.needsReferenceFixUp()) entry.fixUpReference();
  }
}

}  // namespace N_game
