#include "presentation/shows/GamePresentationCoordinator.h"

#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/draw/Ribbon.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "heroes/HeroModel.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeEvents.h"

namespace N_game {
namespace {

const engine::Registered<GamePresentationCoordinator> registered{"GamePresentationCoordinator"};

constexpr const char* presentationModifier = "Presentation";  // of the clock and of the camera

using E_Type = ExclusivePresentation::E_Type;

E_Type typeOf(const ExclusivePresentation* presentation) {
  return presentation ? presentation->type() : E_Type::INVALID;
}

// Presentations wait for menus that lie over the play: without its keys, the player couldn't close
// one. Dialogs make room by themselves.
bool isPlayerInMenu() {
  const std::vector<std::string>& sets = Control::actionSets();
  return !sets.empty() && std::any_of(sets.begin() + 1, sets.end(),
                                      [](const std::string& set) { return set != "Dialog"; });
}

void zoomOntoHero(float zoom) {
  CameraController::addZoomModifier(presentationModifier, ZoomInfo::CreateHeroZoom(zoom));
}

}  // namespace

void GamePresentationCoordinator::describe(engine::Describe<GamePresentationCoordinator>& type) {
  using Self = GamePresentationCoordinator;
  type.base<engine::Component>()
      .required("levelUp", &Self::_levelUp)
      .required("challengeComplete", &Self::_challengeComplete)
      .required("trinketReceivedPresentation", &Self::_trinketReceivedPresentation)
      .required("cameraZoomCurve", &Self::_cameraZoomCurve)
      .required("restoreCameraZoomCurve", &Self::_restoreCameraZoomCurve)
      .required("restoreSimSpeedCurve", &Self::_restoreSimSpeedCurve);
}

void GamePresentationCoordinator::onCreated() {
  _singleton = this;
  using Self = GamePresentationCoordinator;
  _events.join<&Self::onHeroLevelModified>(E_GameEvent::EGE_HeroLevelModified, this);
  _events.join<&Self::onChallengeCompleted>(E_GameEvent::EGE_ChallengeCompleted, this);
  _events.join<&Self::onLootReceived>(E_GameEvent::EGE_LootRecieved, this);
}

void GamePresentationCoordinator::onDestroyed() {
  _events.leave();
  if (_isPresenting) giveControlBack();
}

// A trinket that a challenge brings is queued right behind it, though it is handed out only then.
void GamePresentationCoordinator::onChallengeCompleted(const ChallengeCompletedData& end) {
  enqueuePresentation(_challengeComplete.get(), end);
  const ItemDefinition* reward = end.challenge->itemFor(end.succeeded);
  if (!reward || reward->type != ItemDefinition::E_Type::Trinket) return;
  const auto item = std::make_shared<ItemInstance>(reward, ItemInstance::BonusProperties{}, 0);
  enqueuePresentation(
      _trinketReceivedPresentation.get(),
      LootRecievedData{.item = item, .source = E_LootReceivedSources::ChallengeReward});
}

// Trinkets from chests and dialogs are shown there, and need no presentation.
void GamePresentationCoordinator::onLootReceived(const LootRecievedData& loot) {
  if (!loot.item || loot.item->definition()->type != ItemDefinition::E_Type::Trinket) return;
  const bool isReward = loot.source == E_LootReceivedSources::ChallengeReward;
  if (loot.source != E_LootReceivedSources::GrantItemAction && !isReward) return;
  if (isReward && isTrinketQueued(*loot.item->definition())) return;
  enqueuePresentation(_trinketReceivedPresentation.get(), loot);
}

bool GamePresentationCoordinator::isTrinketQueued(const ItemDefinition& trinket) const {
  return std::any_of(_queuedPresentations.begin(), _queuedPresentations.end(),
                     [&](const QueuedPresentation& queued) {
                       const auto* loot = queued.args.args().find<LootRecievedData>();
                       return loot && loot->item->definition() == &trinket;
                     });
}

void GamePresentationCoordinator::enqueuePresentation(ExclusivePresentation* presentation,
                                                      const EventArgs& args) {
  _queuedPresentations.push_back({presentation, args.keep()});
  if (!_isPresenting) start(present());
}

// What is queued while the last one ends is presented as well, from the beginning.
engine::Routine GamePresentationCoordinator::present() {
  _isPresenting = true;
  while (!_queuedPresentations.empty()) {
    while (isPlayerInMenu()) co_await engine::nextFrame();
    takeControl();
    while (!_queuedPresentations.empty()) {
      const QueuedPresentation next = _queuedPresentations.front();
      _queuedPresentations.pop_front();
      if (!next.presentation) continue;
      const E_Type previous = typeOf(_currentPresentation.get());
      next.presentation->init(next.args.args());
      co_await transition(previous, next.presentation->type());
      _currentPresentation = next.presentation;
      co_await _currentPresentation->doSpecificPresent();
    }
    co_await transition(typeOf(_currentPresentation.get()), E_Type::INVALID);
    giveControlBack();
    _currentPresentation = nullptr;
  }
  _isPresenting = false;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_PresentationsComplete);
}

void GamePresentationCoordinator::takeControl() {
  _entry.open(Menu::Show);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ExclusivePresentationStarted);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExclusivePresentationStarted);
  _isLimitingControl = true;
  Control::pushActionSet("NoInput");
}

void GamePresentationCoordinator::giveControlBack() {
  if (!std::exchange(_isLimitingControl, false)) return;
  Control::removeActionSet("NoInput");
  _entry.close();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExclusivePresentationCompleted);
}

// --- From one to the next. Two of the hero in a row keep the close-up.

engine::Routine GamePresentationCoordinator::transition(E_Type from, E_Type to) {
  if (from == to) co_return;
  if (to == E_Type::Hero) {
    co_await zoomIn();
  } else if (from == E_Type::Hero) {
    giveControlBack();
    co_await restore();
  }
}

engine::Routine GamePresentationCoordinator::zoomIn() {
  holdTrail();
  SimulationTime::addTimeScaleModifier(presentationModifier, 0);
  const float duration = _cameraZoomCurve.lastTime();
  for (float time = 0; time < duration; time += engine::services().clock.frameTime()) {
    zoomOntoHero(_cameraZoomCurve.at(time / duration));
    co_await engine::nextFrame();
  }
  zoomOntoHero(_cameraZoomCurve.at(1));
}

engine::Routine GamePresentationCoordinator::restore() {
  const float duration =
      std::max(_restoreCameraZoomCurve.lastTime(), _restoreSimSpeedCurve.lastTime());
  for (float time = 0; time < duration; time += engine::services().clock.frameTime()) {
    zoomOntoHero(_restoreCameraZoomCurve.at(time / duration));
    SimulationTime::addTimeScaleModifier(presentationModifier,
                                         _restoreSimSpeedCurve.at(time / duration));
    co_await engine::nextFrame();
  }
  CameraController::removeZoomModifier(presentationModifier);
  SimulationTime::removeTimeScaleModifier(presentationModifier);
  letTrailGo();
}

// The hero stands still in the air: its trail stays behind it.
void GamePresentationCoordinator::holdTrail() {
  const HeroModel* model = ObjectMan::getHeroModel();
  _trail = model ? model->object().getInChildren<engine::Ribbon>() : nullptr;
  if (!_trail) return;
  _trailSeconds = _trail->seconds();
  _trail->setSeconds(999);
}

void GamePresentationCoordinator::letTrailGo() {
  if (_trail) _trail->setSeconds(_trailSeconds);
}

}  // namespace N_game
