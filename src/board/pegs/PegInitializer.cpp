#include "board/pegs/PegInitializer.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegCollisionHandler.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "board_generated.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/board/UIPegHealthBar.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<PegInitializer> registered{"PegInitializer"};

int levelOfNewPeg() {
  const Profile& profile = *Profile::singleton();
  const int level = PegDefinition::getLevelForDepth(profile.getCurrentDepth(),
                                                    GameParams::definition().enemyLevelUpDepth);
  return level + RuleMan::sum(&RuleDefinition::globalPegLevelBonus) +
         (profile.isInBossRoom() ? RuleMan::sum(&RuleDefinition::finalRoomPegLevelBonus) : 0);
}

void applyOwnBuff(const BuffDefinition* buff, BoardActor& actor, int level) {
  BuffMan::applyBuff(buff, buff->name(), &actor, &actor, &actor, level, 1);
}

// What every monster carries by the rules of this room.
void applyMonsterBuffs(const PegState& peg) {
  BoardActor& actor = *peg.boardActor();
  const auto apply = [&](const RuleDefinition& rule) {
    for (const BuffDefinition* buff : rule.monsterPegStartBuffs) applyOwnBuff(buff, actor, 0);
    const bool isInfected =
        rule.shouldAllEnemiesBeInfected && peg.isDefeatRequiredToExit() &&
        rule.infectionBuffDefintion &&
        !N_extensions::ListEx::Contains(rule.pegsThatShouldIgnoreInfection, peg.definition());
    if (isInfected) applyOwnBuff(rule.infectionBuffDefintion, actor, 0);
  };
  RuleMan::forEachActiveRule(apply, RuleMan::Here);
}

}  // namespace

void PegInitializer::describe(engine::Describe<PegInitializer>& type) {
  type.base<engine::Component>().field("definition", &PegInitializer::_definition);
}

template <class CustomInit>
PegState& PegInitializer::initImpl(const PegDefinition& definition, int pegIndex,
                                   CustomInit customInit) {
  PegState& peg = object().add<PegState>();
  BoardActor& actor = object().add<BoardActor>();
  actor.setShouldTriggerProjectiles(!definition.shouldNotTriggerProjectiles);
  actor.setCollisionCooldown(definition.collisionCooldown);
  actor.setDontDisplayBuffImmuneCallouts(definition.dontDisplayBuffImmuneCallouts);
  actor.setPeg(&peg);
  PegModel* model = object().get<PegModel>();
  if (model) model->init(pegIndex);
  for (auto* handler : object().getAllInChildren<PegCollisionHandler>(true)) {
    handler->setPegState(&peg);
  }
  ObjectMan::registerPeg(pegIndex, peg);
  customInit(peg, actor);
  if (auto* bar = object().getInChildren<UIPegHealthBar>()) {
    bar->init(pegIndex, peg.maxHealth(), peg.health());
  }
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PegCreated,
      PegCreatedData{.pegState = &peg,
                     .pegIndex = pegIndex,
                     .isDefeatRequiredToExit = peg.isDefeatRequiredToExit(),
                     .radius = definition.radius()});
  if (peg.health() == 0) {
    peg.announceDefeat();
    if (model) model->playDeath(nullptr);
  }
  destroyNow();
  return peg;
}

PegState& PegInitializer::init(const PegDefinition& definition, int pegIndex,
                               const std::string& placeholderId,
                               const ContextEntryDefinition& startingContextEntry,
                               const PegReplacePassThroughData& pegReplaceData) {
  return initImpl(definition, pegIndex, [&](PegState& peg, BoardActor& actor) {
    peg.setPlaceholderId(placeholderId);
    for (const BuffDefinition::E_Type type : definition.startingImmunities) {
      actor.addImmunity(type);
    }
    for (const ContextEntryDefinition& entry : definition.startingContextEntries) {
      entry.apply(actor);
    }
    startingContextEntry.apply(actor);  // an empty one does nothing
    const int level = levelOfNewPeg();
    if (definition.startingTriggers.isValid()) {
      actor.addTriggerBlock(definition.startingTriggers, level);
    }
    peg.init(pegIndex, definition, level, true);
    for (const BuffDefinition* buff : definition.startingBuffs) applyOwnBuff(buff, actor, level);
    if (pegReplaceData.health > 0) peg.setHealth(pegReplaceData.health);
    for (const auto& buff : pegReplaceData.buffs) buff->setTarget(&actor);
    BuffMan::addBuffInstancesToList(pegReplaceData.buffs);
    if (peg.isMonster()) applyMonsterBuffs(peg);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegInitialized,
                                   PegInitializedData{.actor = &actor});
  });
}

// Triggers, buffs and immunities are left out here: they come with the save.
PegState& PegInitializer::init(const N_saveData::PegSaveData& saved,
                               const PegDefinition& definition) {
  const int index = static_cast<int>(saved.Index());
  return initImpl(definition, index, [&](PegState& peg, BoardActor&) {
    peg.init(index, definition, static_cast<int>(saved.Level()), false);
    peg.deserialize(saved);
  });
}

}  // namespace N_game
