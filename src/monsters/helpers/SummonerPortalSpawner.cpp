#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/animation/Animator.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"
#include "monsters/helpers/PortalEvents.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/PlaySoundPoolHelper.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

using N_application::ERandom;

// Part of a monster that opens it step by step, as its SUMMONCOUNT grows. Once it stands open, its
// own kind of demons come out of it, until the finale.
class SummonerPortalSpawner final : public engine::Component {
 public:
  static void describe(engine::Describe<SummonerPortalSpawner>& type) {
    using Self = SummonerPortalSpawner;
    type.base<engine::Component>()
        .required("portalAnimator", &Self::_portalAnimator)
        .required("spawnOKClip", &Self::_spawnOKClip)
        .required("spawnDemonAction", &Self::_spawnDemonAction)
        .required("spawnTimeInterval", &Self::_spawnTimeInterval)
        .required("spawnCountInterval", &Self::_spawnCountInterval)
        .required("maxSpawnedCount", &Self::_maxSpawnedCount)
        .required("playSoundHelper", &Self::_playSoundHelper)
        .required("spawnSoundPool", &Self::_spawnSoundPool)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    _events.join<&SummonerPortalSpawner::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&SummonerPortalSpawner::onDemonRemoved>(E_GameEvent::EGE_PortalDemonRemoved, this);
  }
  void onDisabled() override { _events.leave(); }

  void onStart() override { startTimer(); }

  void onFrame(float dt) override {
    if (!_shouldSpawn) return open();
    if (_finaleActivated) return;
    _timeUntilSpawn -= SimulationTime::getDeltaSimulationTime(dt);
    if (_timeUntilSpawn <= 0 && _spawnCount < _maxSpawnedCount) spawnBatch();
  }

 private:
  void check(const engine::Value& where) const {
    const auto& states = _portalAnimator->definition()->states;
    if (!std::ranges::count(states, _spawnOKClip, &engine::AnimatorState::clip)) {
      where.fail("nobody would come out: the portalAnimator has no state with the spawnOKClip");
    }
  }

  int ownersCount(const ContextKey& key) const {
    const ContextEntry* entry = _owner ? _owner->findContextEntry(key) : nullptr;
    return entry ? entry->getIntValue() : 0;
  }

  void open() {
    if (!_owner) _owner = object().getInParents<BoardActor>();  // may be added later
    const int requiredSummonCount = ownersCount("REQUIREDSUMMONCOUNT");
    if (_lastSummonCount < requiredSummonCount && ownersCount("SUMMONCOUNT") > _lastSummonCount) {
      if (_lastSummonCount < stepsWithTrigger) {
        _portalAnimator->setTrigger(std::to_string(_lastSummonCount + 1));
      }
      ++_lastSummonCount;
    }
    if (_lastSummonCount < requiredSummonCount || _portalAnimator->clip() != _spawnOKClip) return;
    _shouldSpawn = true;
    GameAchievements::onSummonerPortalOpen();
  }

  void spawnBatch() {
    BoardEventContext context;
    context.set(ContextNamespace::KEY_SOURCE, _owner);
    context.set(ContextNamespace::KEY_INSTIGATOR, _owner);
    context.set(ContextNamespace::KEY_LEVEL, _owner ? _owner->level() : 0);
    const int count =
        static_cast<int>(ERandom::Default.Range(_spawnCountInterval.x, _spawnCountInterval.y));
    for (int i = 0; i < count; ++i) {
      _spawnDemonAction->trigger(context);
      _playSoundHelper->PlaySoundRandomized(_spawnSoundPool);
      ++_spawnCount;
    }
    startTimer();
  }

  void startTimer() {
    _timeUntilSpawn = ERandom::Default.Range(_spawnTimeInterval.x, _spawnTimeInterval.y);
  }

  void onFinaleStarted() { _finaleActivated = true; }
  void onDemonRemoved(const N_application::EventArgs& args) {
    const auto* demon = args.find<PortalDemonRemovedData>();
    if (!demon || demon->isOf(_owner.get())) _spawnCount = std::max(_spawnCount - 1, 0);
  }

  static constexpr int stepsWithTrigger = 9;  // "1" to "9"

  // Authored
  engine::Ref<engine::Animator> _portalAnimator;
  const engine::AnimationClip* _spawnOKClip = nullptr;  // plays while it stands open
  const SpawnBoardActorAction* _spawnDemonAction = nullptr;
  engine::Vec2 _spawnTimeInterval{0};  // seconds from batch to batch
  engine::Vec2 _spawnCountInterval{0};
  int _maxSpawnedCount = 0;  // with so many about, no new batch begins
  engine::Ref<PlaySoundPoolHelper> _playSoundHelper;
  std::string _spawnSoundPool;

  // Running
  engine::Ref<BoardActor> _owner;
  int _lastSummonCount = 0;
  float _timeUntilSpawn = 0;
  bool _shouldSpawn = false;
  bool _finaleActivated = false;
  int _spawnCount = 0;
  Subscriptions _events;
};

const engine::Registered<SummonerPortalSpawner> registered{"SummonerPortalSpawner"};

}  // namespace
}  // namespace N_game
