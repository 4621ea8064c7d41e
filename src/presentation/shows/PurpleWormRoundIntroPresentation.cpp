#include "presentation/shows/PurpleWormRoundIntroPresentation.h"

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegReplacePassThroughData.h"
#include "board/pegs/PegState.h"
#include "board/population/PathPlaceholder.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/actions/Action.h"
#include "presentation/shows/GamePresentationCoordinator.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

const engine::Registered<PurpleWormRoundIntroPresentation> registered{
    "PurpleWormRoundIntroPresentation"};

using N_extensions::ListEx;

constexpr float changeTime = 2.7f;  // seconds in which the stage changes

void play(const Action* action, const ContextKey& key, const engine::Ref<BoardActor>& actor) {
  BoardEventContext context;
  context.set(key, actor);
  action->trigger(context);
}

void showAt(const engine::Template* effect, const engine::Vec3& position) {
  if (effect) engine::current().instantiate(*effect, position, engine::noRotation);
}

}  // namespace

struct PurpleWormRoundIntroPresentation::EggInfo {
  std::string pegPlaceholderId;
  engine::Ref<engine::SceneObject> anchor;
  int pegIndex = 0;
  engine::Vec3 position{0};
  engine::Ref<BoardActor> boardActor;
};

void PurpleWormRoundIntroPresentation::describe(
    engine::Describe<PurpleWormRoundIntroPresentation>& type) {
  using Self = PurpleWormRoundIntroPresentation;
  type.base<ExclusivePresentation>()
      .required("stage1HeartDefinition", &Self::_stage1HeartDefinition)
      .required("stage2HeartDefinition", &Self::_stage2HeartDefinition)
      .field("basicPolypDefinitions", &Self::_basicPolypDefinitions)
      .required("blasterPolypDefinitions", &Self::_blasterPolypDefinitions)
      .field("wormEggDefinitions", &Self::_wormEggDefinitions)
      .required("wormDefinition", &Self::_wormDefinition)
      .required("wormOuterDefinition", &Self::_wormOuterDefinition)
      .field("strainAction", &Self::_strainAction)
      .required("replaceHeartAction", &Self::_replaceHeartAction)
      .required("removeWormEggAction", &Self::_removeWormEggAction)
      .field("eggHatchParticleGO", &Self::_eggHatchParticleGO)
      .field("stage2HeartTransitionParticleGo", &Self::_stage2HeartTransitionParticleGo)
      .field("damagePerBasicPolypDeath", &Self::_damagePerBasicPolypDeath)
      .field("damagePerBlasterPolypDeath", &Self::_damagePerBlasterPolypDeath);
}

void PurpleWormRoundIntroPresentation::onEnabled() {
  _currentState = E_State::Intro;
  using Event = E_GameEvent;
  using Self = PurpleWormRoundIntroPresentation;
  _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
  _events.join<&Self::onPegScored>(Event::EGE_PegScored, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
  _events.join<&Self::onDestroyActorRequested>(Event::EGE_DestroyActorRequested, this);
  _events.join<&Self::onRoundIntroPresentationRequested>(Event::EGE_RoundIntroPresentationRequested,
                                                         this);
  _events.join<&Self::onSkippingRoundIntroPresentation>(Event::EGE_SkippingRoundIntroPresentation,
                                                        this);
}

// For whoever works on it: Tab bursts all blasters.
void PurpleWormRoundIntroPresentation::onFrame(float) {
  if (GameParams::disableDebugCheats()) return;
  if (!engine::services().input.wasPressed(engine::Key::Tab)) return;
  BoardActor* hero = ObjectMan::getHeroActor();
  const ObjectMan::Lock lock;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (!ListEx::Contains(_blasterPolypDefinitions, peg->definition())) continue;
    peg->takeDamage({.reason = E_HealthModificationReason::Debug,
                     .amount = -999,
                     .instigator = hero,
                     .source = hero,
                     .target = peg->boardActor()});
  }
}

// --- What becomes of the polyps

void PurpleWormRoundIntroPresentation::onPegCreated(const PegCreatedData& creation) {
  const PegState* peg = ObjectMan::getPeg(creation.pegIndex);
  if (!peg) return;
  if (peg->definition() == _stage1HeartDefinition) {
    _stage1Heart = peg->boardActor();
  } else if (peg->definition() == _stage2HeartDefinition) {
    _stage2Heart = peg->boardActor();
    const bool isChange = _currentState == E_State::StageOne ||  // the first heart has fallen early
                          _currentState == E_State::TransitionToStageTwo;
    if (!isChange) return;
    showAt(_stage2HeartTransitionParticleGo, peg->object().worldPosition());
    start(haveTheStage());
  } else if (ListEx::Contains(_blasterPolypDefinitions, peg->definition())) {
    ++_blasterPolypCount;
  }
}

void PurpleWormRoundIntroPresentation::onPegScored(const PegScoredData& score) {
  if (_currentState != E_State::StageOne || !_stage1Heart) return;
  const auto feel = [this](float damage) {
    hurtHeart(*_stage1Heart, calculatePolypHeartDamage(damage), E_HealthModificationReason::Impact,
              _stage1Heart.get());
  };
  if (ListEx::Contains(_blasterPolypDefinitions, score.definition)) {
    feel(_damagePerBlasterPolypDeath);
    loseBlasterPolyp();
  }
  if (ListEx::Contains(_basicPolypDefinitions, score.definition)) feel(_damagePerBasicPolypDeath);
}

void PurpleWormRoundIntroPresentation::onPegDefeated(const PegDefeatedData& defeat) {
  const PegState* peg = ObjectMan::getPeg(defeat.pegIndex);
  if (!peg || !ListEx::Contains(_blasterPolypDefinitions, peg->definition())) return;
  if (_strainAction && _stage1Heart && !hasLivingBlasterPolyp()) {
    play(_strainAction, ContextNamespace::KEY_BOSS, _stage1Heart);
  }
  if (defeat.ignorePegTallyTracking) loseBlasterPolyp();
}

void PurpleWormRoundIntroPresentation::onDestroyActorRequested(
    const DestroyActorRequestedData& request) {
  const PegState* peg = request.actor ? request.actor->peg() : nullptr;
  if (!peg || request.alreadySentDefeatMessage) return;
  if (ListEx::Contains(_blasterPolypDefinitions, peg->definition())) --_blasterPolypCount;
}

void PurpleWormRoundIntroPresentation::loseBlasterPolyp() {
  if (--_blasterPolypCount == 0 && _currentState == E_State::StageOne) {
    _currentState = E_State::TransitionToStageTwo;
  }
}

int PurpleWormRoundIntroPresentation::calculatePolypHeartDamage(float value) const {
  const BoardActor* heart = _stage1Heart ? _stage1Heart.get() : _stage2Heart.get();
  const auto level = static_cast<float>(heart ? heart->level() : 0);
  return static_cast<int>(GameParams::definition().enemyLevelStatMultiplier * value * level +
                          value);
}

// Leaves it at least one point of health: only the hero may fell it, and the change needs the first
// heart.
void PurpleWormRoundIntroPresentation::hurtHeart(BoardActor& heart, int amount,
                                                 E_HealthModificationReason reason,
                                                 BoardActor* from) {
  const float felt = std::min(static_cast<float>(amount), heart.health() - 1);
  if (felt <= 0) return;
  heart.peg()->takeDamage({.reason = reason,
                           .amount = -felt,
                           .instigator = from,
                           .source = from,
                           .target = &heart,
                           .damagedSceneObject = &heart.object()});
}

// --- Rounds

void PurpleWormRoundIntroPresentation::onRoundIntroPresentationRequested() {
  GamePresentationCoordinator::singleton()->enqueuePresentation(this);
}

void PurpleWormRoundIntroPresentation::onSkippingRoundIntroPresentation() {
  if (_stage1Heart) {
    _currentState = E_State::StageOne;
  } else if (_stage2Heart) {
    _currentState = E_State::StageTwo;
  }
}

// The first heart remembers how many polyps there were, also in a saved board.
void PurpleWormRoundIntroPresentation::init(const EventArgs&) {
  _type = E_Type::Board;
  if (_startBasicPolypCount != 0 || !_stage1Heart) return;
  _startBasicPolypCount = startingCount(STARTBASICPOLYPCOUNT_KEY, _basicPolypDefinitions);
  _startingBlasterPolypCount = startingCount(STARTBLASTERPOLYPCOUNT_KEY, _blasterPolypDefinitions);
}

int PurpleWormRoundIntroPresentation::startingCount(const char* key,
                                                    const Definitions& kinds) const {
  if (const ContextEntry* known = _stage1Heart->findContextEntry(key)) return known->getIntValue();
  const int count = countPegs(kinds);
  _stage1Heart->setIntContextEntry(key, count);
  return count;
}

int PurpleWormRoundIntroPresentation::countPegs(const Definitions& kinds) {
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  return static_cast<int>(std::count_if(pegs.begin(), pegs.end(), [&](const PegState* peg) {
    return ListEx::Contains(kinds, peg->definition());
  }));
}

bool PurpleWormRoundIntroPresentation::hasLivingBlasterPolyp() const {
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  return std::any_of(pegs.begin(), pegs.end(), [&](const PegState* peg) {
    return peg->health() > 0 && ListEx::Contains(_blasterPolypDefinitions, peg->definition());
  });
}

engine::Routine PurpleWormRoundIntroPresentation::doSpecificPresent() {
  if (_currentState == E_State::Intro) {
    co_await engine::seconds(2);
    _currentState = E_State::StageOne;
  } else if (_currentState == E_State::TransitionToStageTwo ||
             // The last blaster may have been taken off the board without falling.
             (_currentState == E_State::StageOne && !hasLivingBlasterPolyp())) {
    co_await transitionToStageTwo();
    _currentState = E_State::StageTwo;
  }
  co_await engine::nextFrame();
}

// --- The change

// The new heart may also appear in the middle of a shot. Others make room for it then, too.
engine::Routine PurpleWormRoundIntroPresentation::haveTheStage() {
  _stage.open(Menu::Entrance);
  co_await engine::seconds(changeTime);
  _stage.close();
}

engine::Routine PurpleWormRoundIntroPresentation::transitionToStageTwo() {
  _currentState = E_State::TransitionToStageTwo;
  OpenMenus::Entry stage;  // others make room for it
  stage.open(Menu::Entrance);
  // Without the first heart, the other one is there already.
  if (_stage1Heart) play(_replaceHeartAction, ContextNamespace::KEY_BOSS, _stage1Heart);
  co_await engine::seconds(0.5f);
  chargeStageTwoHeart();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinalBossStage2Triggered);

  const std::vector<EggInfo> eggs = findWormEggs();
  if (!eggs.empty()) {
    const engine::Ref<engine::SceneObject> anchor = eggs.front().anchor;
    removeWormEggs(eggs);
    co_await engine::seconds(0.1f);
    if (anchor) hatch(eggs, *anchor);
  }
  co_await engine::seconds(2);
}

void PurpleWormRoundIntroPresentation::chargeStageTwoHeart() const {
  if (!_stage2Heart) return;
  const int basicGone = _startBasicPolypCount - countPegs(_basicPolypDefinitions);
  const int damage =
      calculatePolypHeartDamage(_damagePerBasicPolypDeath) * basicGone +
      calculatePolypHeartDamage(_damagePerBlasterPolypDeath) * _startingBlasterPolypCount;
  hurtHeart(*_stage2Heart, damage, E_HealthModificationReason::Presentation,
            ObjectMan::getHeroActor());
}

std::vector<PurpleWormRoundIntroPresentation::EggInfo>
PurpleWormRoundIntroPresentation::findWormEggs() const {
  std::vector<EggInfo> eggs;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (!ListEx::Contains(_wormEggDefinitions, peg->definition())) continue;
    eggs.push_back({.pegPlaceholderId = peg->placeholderId(),
                    .anchor = peg->object().parent(),
                    .pegIndex = peg->index(),
                    .position = peg->object().worldPosition(),
                    .boardActor = peg->boardActor()});
  }
  return eggs;
}

void PurpleWormRoundIntroPresentation::removeWormEggs(const std::vector<EggInfo>& eggs) const {
  for (const EggInfo& egg : eggs) {
    play(_removeWormEggAction, ContextNamespace::KEY_TARGET, egg.boardActor);
    showAt(_eggHatchParticleGO, egg.position);
  }
}

void PurpleWormRoundIntroPresentation::hatch(const std::vector<EggInfo>& eggs,
                                             engine::SceneObject& anchor) const {
  const std::vector<PathPlaceholder*> paths = anchor.getAllInChildren<PathPlaceholder>();
  for (std::size_t i = 0; i < eggs.size(); ++i) {
    const EggInfo& egg = eggs[i];
    const PegDefinition& kind = i < eggs.size() / 2 ? *_wormDefinition : *_wormOuterDefinition;
    PegState& worm = PegPlaceholder::createPegHelper(kind, egg.pegIndex, egg.anchor.get(),
                                                     egg.position, egg.pegPlaceholderId, {}, {});
    const auto path = std::find_if(paths.begin(), paths.end(), [&](const PathPlaceholder* one) {
      return one->containsPegSlot(egg.pegPlaceholderId);
    });
    if (path != paths.end()) (*path)->initializePath(egg.pegPlaceholderId, worm.object());
  }
}

}  // namespace N_game
