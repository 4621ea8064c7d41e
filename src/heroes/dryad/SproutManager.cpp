#include "heroes/dryad/SproutManager.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Template.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/Aiming.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "heroes/items/ItemInstance.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

using Keys = ContextNamespace;

const engine::Registered<SproutManager> registered{"SproutManager"};

constexpr float anywhere = 10000;  // units: farther than the board is wide

const ItemInstance* currentArmor() {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero ? hero->getCurrentArmor() : nullptr;
}

const BloomChanceData* currentChance() {
  const ItemInstance* armor = currentArmor();
  return armor && armor->definition()->bloomData ? &*armor->definition()->bloomData : nullptr;
}

void setInBloom(BoardActor& sprout, bool isInBloom) {
  auto* animator = sprout.object().getInChildren<engine::Animator>(true);
  if (animator) animator->setBool("HasBloom", isInBloom);
}

}  // namespace

void SproutManager::BloomSpawnData::describe(engine::Describe<BloomSpawnData>& type) {
  using Self = BloomSpawnData;
  type.required("type", &Self::type)
      .required("bloomAddTriggerBlockAction", &Self::bloomAddTriggerBlockAction)
      .required("bloomRemoveTriggerBlockAction", &Self::bloomRemoveTriggerBlockAction);
}

void SproutManager::describe(engine::Describe<SproutManager>& type) {
  using Self = SproutManager;
  type.base<engine::Component>()
      .required("sproutSpawnAction", &Self::_sproutSpawnAction)
      .required("bloomAddTriggerBlockActions", &Self::_bloomAddTriggerBlockActions)
      .field("bloomDoublingBuff", &Self::_bloomDoublingBuff)
      .field("bloom100PercentBuff", &Self::_bloom100PercentBuff)
      .field("thornBirdsBloomChanceBuff", &Self::_thornBirdsBloomChanceBuff)
      .required("maxTargetingAngle", &Self::_maxTargetingAngle)
      .required("maxKBMTargetingRadius", &Self::_maxKBMTargetingRadius)
      .required("delayForTargetingUpdateTime", &Self::_delayForTargetingUpdateTime)
      .required("treeStrideTravelSpeed", &Self::_treeStrideTravelSpeed)
      .required("treeStrideMoveBoostScale", &Self::_treeStrideMoveBoostScale)
      .required("treeStrideTeleportPosOffset", &Self::_treeStrideTeleportPosOffset)
      .field("sproutWalkArrivalParticles", &Self::_sproutWalkArrivalParticles)
      .field("treeStridePathAnchorTransform", &Self::_treeStridePathAnchorTransform)
      .required("treeStrideSlowMoRemoveAction", &Self::_treeStrideSlowMoRemoveAction)
      .field("treeStrideZoomRemoveAction", &Self::_treeStrideZoomRemoveAction)
      .field("heroShadowGO", &Self::_heroShadowGO)
      .required("sproutAimers", &Self::_sproutAimers)
      .field("thornBlastRadiusGO", &Self::_thornBlastRadiusGO)
      .required("thornBlastSpawnActorAction", &Self::_thornBlastSpawnActorAction)
      .required("thornBlastSproutRadius", &Self::_thornBlastSproutRadius)
      .required("swarmMaxAngle", &Self::_swarmMaxAngle)
      .required("swarmMaxDistance", &Self::_swarmMaxDistance)
      .required("swarmMaxSpeedBoost", &Self::_swarmMaxSpeedBoost)
      .check<&Self::check>();
}

// Otherwise a skill would leave the hero somewhere on the way.
void SproutManager::check(const engine::Value& where) const {
  if (_treeStrideTravelSpeed <= 0) where.fail("\"treeStrideTravelSpeed\" must be above 0");
  if (_swarmMaxAngle <= 0 || _swarmMaxDistance <= 0) where.fail("a swarm needs a range");
}

void SproutManager::onStart() { _heroEPO = object().get<EnginePhysicsObject>(); }

void SproutManager::onCreated() {
  using Self = SproutManager;
  _bloomStatefulRandom = makeBloomRandom();
  _events.join<&Self::onBoardStart>(E_GameEvent::EGE_BoardStart, this);
  _events.join<&Self::onBoardStart>(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete, this);
  _events.join<&Self::onActorSpawned>(E_GameEvent::EGE_ActorSpawned, this);
  _events.join<&Self::onActorRemoved>(E_GameEvent::EGE_ActorRemoved, this);
  _events.join<&Self::onBloomConsumed>(E_GameEvent::EGE_BloomConsumed, this);
  _events.join<&Self::onPegTallyComplete>(E_GameEvent::EGE_PegTallyComplete, this);
  _events.join<&Self::onItemSlotted>(E_GameEvent::EGE_ItemSlotted, this);
  _events.join<&Self::onHeroReachedExit>(E_GameEvent::EGE_HeroReachedExit, this);
  _events.join<&Self::tryBonusBloomAll>(E_GameEvent::EGE_TryBloomAll, this);
  _events.join<&Self::onTreeStrideActivate>(E_GameEvent::EGE_TryTreeStrideActivate, this);
  _events.join<&Self::stopTravelling>(E_GameEvent::EGE_RoundIntroBeginning, this);
  _events.join<&Self::onSproutThornBlastThrows>(E_GameEvent::EGE_TrySproutThornBlastThrows, this);
  _events.join<&Self::onAbilityUseInterrupted>(E_GameEvent::EGE_AbilityInterrupted, this);
}

// --- The sprouts of the board

namespace {

// Removes the oldest, since in a long fight sprouts would fill the board.
void thinOut(const SproutManager::Sprouts& sprouts) {
  constexpr auto roomForSprouts = 60;
  const auto grows = [](const engine::Ref<BoardActor>& sprout) { return bool(sprout); };
  auto tooMany = std::ranges::count_if(sprouts, grows) - roomForSprouts;
  for (auto sprout = sprouts.begin(); tooMany > 0; ++sprout) {
    if (!*sprout) continue;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                   DestroyActorRequestedData{.actor = *sprout});
    --tooMany;
  }
}

}  // namespace

void SproutManager::onBoardStart() {
  _bloomStatefulRandom = makeBloomRandom();
  refreshBloomPool();
  _activeThornBirds.clear();
}

// Sprouts that are loaded already have their marks.
void SproutManager::onActorSpawned(const ActorSpawnedData& spawn) {
  if (!spawn.actor || spawn.actor->tag() != E_ActorTag::Sprout) return;
  _sprouts.push_back(spawn.actor);
  for (auto* marks : {&_sproutBloomsAttempted, &_sproutBloomsBonusAttemptsThisTurn}) {
    if (marks->size() < _sprouts.size()) marks->push_back(false);
  }
  _sproutsOrderedByAngle = Aiming::byAngle(_sprouts, object().worldPosition());
}

void SproutManager::onActorRemoved(const ActorRemovedData& removal) {
  if (!removal.actor || removal.actor->tag() != E_ActorTag::Sprout) return;
  const int bloom = getBloomIndex(removal.actor->object().worldPosition());
  if (bloom >= 0) _blooms.erase(_blooms.begin() + bloom);
}

void SproutManager::onHeroReachedExit() {
  _sprouts.clear();
  _sproutBloomsAttempted.clear();
  _sproutBloomsBonusAttemptsThisTurn.clear();
  _blooms.clear();
}

BoardActor* SproutManager::getClosestSproutActorToPoint(const engine::Vec3& position) const {
  BoardActor* closest = nullptr;
  float least = anywhere;
  for (const auto& sprout : _sprouts) {
    const float way = sprout ? glm::distance(sprout->object().worldPosition(), position) : anywhere;
    if (way >= least) continue;
    closest = sprout.get();
    least = way;
  }
  return closest;
}

int SproutManager::getSproutIndex(const BoardActor& sprout) const {
  const auto found = std::find(_sprouts.begin(), _sprouts.end(), &sprout);
  return found == _sprouts.end() ? -1 : static_cast<int>(found - _sprouts.begin());
}

int SproutManager::getBloomIndex(const engine::Vec3& position) const {
  const auto found = std::find_if(_blooms.begin(), _blooms.end(), [&](const BloomData& bloom) {
    return isSamePlace(bloom.position, position);
  });
  return found == _blooms.end() ? -1 : static_cast<int>(found - _blooms.begin());
}

bool SproutManager::doesSproutHaveBloom(const engine::SceneObject& sprout) const {
  return getBloomIndex(sprout.worldPosition()) >= 0;
}

// --- The pool

std::shared_ptr<MRandom> SproutManager::makeBloomRandom() {
  const Profile* profile = Profile::singleton();
  const bool isInRun = profile && profile->activeRunDetails() && profile->mapState();
  auto random = isInRun ? std::make_shared<MRandom>(profile->activeRunDetails()->seed() +
                                                    profile->mapState()->roomIndex())
                        : std::make_shared<MRandom>();
  random->SetDebugId("BloomRandom");
  return random;
}

void SproutManager::onItemSlotted(const ItemSlottedData& slotted) {
  const bool isArmor =
      slotted.item && slotted.item->definition()->type == ItemDefinition::E_Type::Armor;
  if (isArmor) refreshBloomPool();
}

void SproutManager::refreshBloomPool() {
  _bloomAddTriggerBlockPool.clear();
  _bloomSpawnPoolIndex = 0;
  const BloomChanceData* chance = currentChance();
  if (!chance) return;
  const int blooming = countBlooming(*chance);
  for (int i = 0; i < chance->bloomsPer_Denominator; ++i) {
    _bloomAddTriggerBlockPool.push_back(i < blooming ? chance->bloomAddTriggerBlockAction
                                                     : nullptr);
  }
  N_extensions::ListEx::Shuffle(_bloomAddTriggerBlockPool, _bloomStatefulRandom.get());
  _bloomSproutFrameIndex = chance->sproutFrameIndex;
}

int SproutManager::countBlooming(const BloomChanceData& chance) const {
  const auto has = [](const BuffDefinition* buff) {
    return buff && BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), buff, "");
  };
  if (has(_bloom100PercentBuff)) return chance.bloomsPer_Denominator;
  return chance.bloomsPerTenSprouts * (has(_bloomDoublingBuff) ? 2 : 1);
}

void SproutManager::drawFor(BoardActor& sprout) {
  if (_bloomAddTriggerBlockPool[_bloomSpawnPoolIndex]) tryBloom(&sprout);
  if (++_bloomSpawnPoolIndex < _bloomAddTriggerBlockPool.size()) return;
  N_extensions::ListEx::Shuffle(_bloomAddTriggerBlockPool, _bloomStatefulRandom.get());
  _bloomSpawnPoolIndex = 0;
}

// --- Who may bloom

void SproutManager::onPegTallyComplete() {
  for (std::size_t i = 0; i < _sprouts.size() && canDraw(); ++i) {
    BoardActor* sprout = _sprouts[i].get();
    if (!sprout || _sproutBloomsAttempted[i] || doesSproutHaveBloom(sprout->object())) continue;
    drawFor(*sprout);
    _sproutBloomsAttempted[i] = true;
  }
  _sproutBloomsBonusAttemptsThisTurn.assign(_sprouts.size(), false);
  thinOut(_sprouts);
}

void SproutManager::tryBonusBloomUsingArmorChance(BoardActor* sprout) {
  if (!sprout || doesSproutHaveBloom(sprout->object()) || !canDraw()) return;
  if (takeBonusAttempt(*sprout)) drawFor(*sprout);
}

void SproutManager::tryBonusBloom(BoardActor* sprout) {
  if (!sprout || doesSproutHaveBloom(sprout->object())) return;
  if (takeBonusAttempt(*sprout)) tryBloom(sprout);
}

bool SproutManager::takeBonusAttempt(const BoardActor& sprout) {
  const int index = getSproutIndex(sprout);
  if (index < 0) return true;
  if (_sproutBloomsBonusAttemptsThisTurn[index]) return false;
  return _sproutBloomsBonusAttemptsThisTurn[index] = true;
}

void SproutManager::tryBonusBloomAll() {
  for (const auto& sprout : Sprouts(_sprouts)) tryBonusBloomUsingArmorChance(sprout.get());
}

// --- Blooming

void SproutManager::tryBloom(BoardActor* sprout) {
  const BloomChanceData* chance = currentChance();
  if (!sprout || !chance || doesSproutHaveBloom(sprout->object())) return;
  if (isSamePlace(sprout->object().worldPosition(), _treeStrideDestinationPos)) return;
  const int level = currentArmor()->level();
  BoardEventContext context;
  context.set(Keys::KEY_TARGET, engine::Ref<BoardActor>(sprout));
  context.set(Keys::KEY_LEVEL, level);
  chance->bloomAddTriggerBlockAction->trigger(context);
  _blooms.push_back({sprout->object().worldPosition(), level, chance->type});
  activateSproutBloomVisuals(*sprout);
}

void SproutManager::activateSproutBloomVisuals(BoardActor& sprout) const {
  for (auto* picture : sprout.object().getAllInChildren<engine::SpriteRenderer>(true)) {
    if (picture->object().name() == "*bloom") picture->setFrame(_bloomSproutFrameIndex);
  }
  setInBloom(sprout, true);
}

void SproutManager::onBloomConsumed(const BloomConsumedData& bloom) {
  if (!bloom.target) return;
  setInBloom(*bloom.target, false);
  const int index = getBloomIndex(bloom.target->object().worldPosition());
  if (index < 0) return;
  const BloomData consumed = _blooms[index];
  if (const Action* removal = getRemoveTriggerActionForBloomType(consumed.type)) {
    BoardEventContext context;
    context.set(Keys::KEY_TARGET, bloom.target);
    context.set(Keys::KEY_LEVEL, consumed.level);
    removal->trigger(context);
  }
  _blooms.erase(_blooms.begin() + index);
}

const SproutManager::BloomSpawnData* SproutManager::findBloomSpawnData(E_BloomType type) const {
  const auto found =
      std::find_if(_bloomAddTriggerBlockActions.begin(), _bloomAddTriggerBlockActions.end(),
                   [&](const BloomSpawnData& row) { return row.type == type; });
  return found == _bloomAddTriggerBlockActions.end() ? nullptr : &*found;
}

std::string SproutManager::getAddTriggerActionForBloomType(E_BloomType type) const {
  const BloomSpawnData* row = findBloomSpawnData(type);
  return row ? row->bloomAddTriggerBlockAction->name() : "";
}

const Action* SproutManager::getRemoveTriggerActionForBloomType(E_BloomType type) const {
  const BloomSpawnData* row = findBloomSpawnData(type);
  return row ? row->bloomRemoveTriggerBlockAction : nullptr;
}

}  // namespace N_game
