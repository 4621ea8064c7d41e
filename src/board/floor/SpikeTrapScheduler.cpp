#include "board/floor/SpikeTrapScheduler.h"

#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/StageEvents.h"
#include "board/floor/SpikeTrap.h"
#include "engine/animation/Animator.h"
#include "engine/objects/SceneObject.h"
#include "engine/sound/SoundClip.h"
#include "heroes/Damage.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogEvents.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/CheatDeathData.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

const engine::Registered<SpikeTrapScheduler> registered{"SpikeTrapScheduler"};

constexpr int practice = -1;  // in place of the number of an act

}  // namespace

void SpikeTrapScheduler::describe(engine::Describe<SpikeTrapScheduler>& type) {
  using Self = SpikeTrapScheduler;
  type.base<engine::Component>()
      .required("traps", &Self::_traps)
      .required("animator", &Self::_animator)
      .required("worldIndex", &Self::_worldIndex)
      .field("isFinalBossFloor", &Self::_isFinalBossFloor)
      .field("damage", &Self::_damage)
      .field("ambientLoop", &Self::_ambientLoop)
      .field("finalBossStage2AmbientLoop", &Self::_finalBossStage2AmbientLoop)
      .field("deathCrowdSound", &Self::_deathCrowdSound)
      .field("specialFloorID", &Self::_specialFloorID)
      .method("disable", &Self::disable)
      .check<&Self::check>();
}

void SpikeTrapScheduler::check(const engine::Value& where) const {
  if (_traps.empty()) where.fail("a floor has at least one of the traps");
}

void SpikeTrapScheduler::onEnabled() {
  using Self = SpikeTrapScheduler;
  _events.join<&Self::onPopulatePegsRequested>(E_GameEvent::EGE_PopulatePegsRequested, this);
  _events.join<&Self::onBoardLoaded>(E_GameEvent::EGE_FinishedLoadingActiveBoard, this);
  _events.join<&Self::onBoardLoaded>(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete, this);
  _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::stopAmbience>(E_UIEvent::WallsExitRequested, this);
  _events.join<&Self::onFinalBossStage2>(E_GameEvent::EGE_FinalBossStage2Triggered, this);
  _events.join<&Self::onDialogEntry>(E_GameEvent::EGE_DialogEntryEvent, this);
  _events.join<&Self::onHeroReachedFloor>(E_GameEvent::EGE_HeroReachedFloor, this);
}

void SpikeTrapScheduler::process(float deltaSimTime) {
  if (!_active) return;
  for (const auto& trap : _traps) trap->process(deltaSimTime);
}

void SpikeTrapScheduler::disable() {
  const Profile& profile = *Profile::singleton();
  if (profile.currentWorldIndex() == 0 && profile.needsHeroTutorial(profile.heroType())) return;
  object().setActive(false);
}

// --- Rising and dropping

void SpikeTrapScheduler::onPopulatePegsRequested() {
  _currentNodeDef = GameParams::getNodeDefinition(Profile::singleton()->lastNodeId());
  initializeState();
  broadcastStartingDamage();
}

void SpikeTrapScheduler::initializeState() {
  if (takesPart() && shouldRise()) {
    raise();
    if (_ambientLoop) AudioMan::singleton()->playLoopingAmbience(_ambientLoop, true);
  } else {
    drop();
  }
  _currentWorldDamage = _damage * (Profile::singleton()->currentWorldIndex() + 1);
}

// Every board has exactly one floor that takes part.
bool SpikeTrapScheduler::takesPart() const {
  const Profile& profile = *Profile::singleton();
  return _worldIndex == (profile.isPractising() ? practice : profile.currentWorldIndexModEndless());
}

// The last boss of a cycle brings a floor of its own.
bool SpikeTrapScheduler::shouldRise() const {
  const Profile& profile = *Profile::singleton();
  const int depth = profile.getCurrentDepth();
  const MapState* map = profile.mapState();
  const int cycle = map ? Profile::worldCount * map->map().rowCount() : 0;
  const bool isLastBoss = depth && cycle && depth % cycle == 0;
  if (!_isFinalBossFloor && !isLastBoss) return true;
  return !_specialFloorID.empty() && _currentNodeDef &&
         _currentNodeDef->specialFloorID == _specialFloorID;
}

void SpikeTrapScheduler::raise() {
  _animator->play("spikes-rise");
  _active = true;
}

void SpikeTrapScheduler::drop() {
  _animator->play("spikes-drop");
  _active = false;
}

void SpikeTrapScheduler::onBoardLoaded() {
  if (_active && ObjectMan::hasDefeatedRequiredEnemies()) drop();
}

void SpikeTrapScheduler::onFinaleStarted() {
  if (_active) _animator->play("spikes-drop");
  stopAmbience();
}

void SpikeTrapScheduler::onDialogEntry(const DialogEntryEventData& entry) {
  if (entry.eventID != "SpawnPracticeBoard") return;
  if (_worldIndex == 0) raise();
  if (_worldIndex == practice) drop();
}

void SpikeTrapScheduler::onFinalBossStage2() {
  if (!_finalBossStage2AmbientLoop) return;
  AudioMan::singleton()->playLoopingAmbience(_finalBossStage2AmbientLoop, false);
}

void SpikeTrapScheduler::stopAmbience() {
  if (_ambientLoop) AudioMan::singleton()->stopLoopingAmbience();
}

// --- Hurting

void SpikeTrapScheduler::broadcastStartingDamage() {
  if (!_active) return;
  _currentFinalDamage = _currentWorldDamage;
  // Of the rules that change the damage of spikes, the last one counts.
  const auto change = [this](const RuleDefinition& rule) {
    if (rule.spikeTrapDamageMultiplier == 1) return;
    _currentFinalDamage =
        static_cast<int>(rule.spikeTrapDamageMultiplier * static_cast<float>(_currentWorldDamage));
  };
  RuleMan::forEachActiveRule(change, RuleMan::Here);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_BroadcastSpikeDamage,
                                 BroadcastSpikeDamageData{.amount = _currentFinalDamage});
}

void SpikeTrapScheduler::onHeroReachedFloor(const HeroReachedFloorData& landing) {
  if (!_active || landing.hitCushion) return;
  if (_currentFinalDamage != 0) hurtHero();
  nearestTrap(landing.heroPosition.x).trigger();
}

SpikeTrap& SpikeTrapScheduler::nearestTrap(float x) const {
  const auto distance = [x](const engine::Ref<SpikeTrap>& trap) {
    return std::abs(trap->object().worldPosition().x - x);
  };
  return **std::min_element(_traps.begin(), _traps.end(), [&](const auto& a, const auto& b) {
    return distance(a) < distance(b);
  });
}

void SpikeTrapScheduler::hurtHero() {
  BoardActor& hero = *ObjectMan::getHeroActor();
  if (BuffMan::hasBuffApplied(&hero, BuffDefinition::E_Type::Petrified)) return;
  const float damage = Damage::afterDodge(hero, static_cast<float>(_currentFinalDamage));
  hero.modifyOwnHealth(E_HealthModificationReason::Spikes, -damage);
  if (ObjectMan::getHeroState()->health() <= 0 && !CheatDeathData::saveHero()) endSession();
}

void SpikeTrapScheduler::endSession() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_SessionCompleted,
                                 SessionCompletedData{.isVictory = false});
  // By that rule, its death was shown as soon as its health was gone.
  if (RuleMan::any(&RuleDefinition::dieAtZeroHealth)) return;
  DuskbannerTracker::postDeath();
  AudioMan& audio = *AudioMan::singleton();
  audio.playSFXClip(_deathCrowdSound, 0.95f, 1.05f, 1, false);
  audio.stopMusic();
}

}  // namespace N_game
