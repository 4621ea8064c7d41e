#include "hud/map/UIMapScreen.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "presentation/sound/AudioMan.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UIMapScreen> registered{"UIMapScreen"};

constexpr float flashCurrentRoomTime = 0.4f;  // seconds
constexpr float highlightConnectionTime = 0.4f;
constexpr float setNextRoomVisitedTime = 0.5f;
constexpr float exitTime = 1;

}  // namespace

void UIRoomVisualizationData::describe(engine::Describe<UIRoomVisualizationData>& type) {
  using Self = UIRoomVisualizationData;
  type.field("biomeType", &Self::biomeType)
      .field("specialRoomType", &Self::specialRoomType)
      .required("roomPrefabs", &Self::roomPrefabs);
}

void UIMapScreen::describe(engine::Describe<UIMapScreen>& type) {
  using Self = UIMapScreen;
  type.base<engine::Component>()
      .required("animatedPanel", &Self::_animatedPanel)
      .required("roomAnchor", &Self::_roomAnchor)
      .required("view", &Self::_view)
      .field("backgroundSVGAnimators", &Self::_backgroundSVGAnimators)
      .required("frame", &Self::_frame)
      .required("ground", &Self::_ground)
      .required("floorNumberPrefab", &Self::_floorNumberPrefab)
      .required("heroPrefab", &Self::_heroPrefab)
      .required("heroStickerPrefab", &Self::_heroStickerPrefab)
      .required("roomVisualizationDatas", &Self::_roomVisualizationDatas)
      .required("puzzleRunFinaleVisualizationPrefab", &Self::_puzzleRunFinaleVisualizationPrefab)
      .field("scaleHelperX", &Self::_scaleHelperX)
      .field("scaleHelperY", &Self::_scaleHelperY)
      .field("floorNumberX", &Self::_floorNumberX)
      .required("skyAbove", &Self::_skyAbove)
      .required("belowLastRow", &Self::_belowLastRow)
      .required("leastHeight", &Self::_leastHeight)
      .required("lastStretch", &Self::_lastStretch)
      .required("widening", &Self::_widening)
      .required("behindHill", &Self::_behindHill)
      .required("titleBelowPuzzle", &Self::_titleBelowPuzzle)
      .field("columnsApartBesideLegend", &Self::_columnsApartBesideLegend)
      .field("columnsAside", &Self::_columnsAside)
      .field("bossAside", &Self::_bossAside)
      .required("door", &Self::_door)
      .field("stickerXOffsetRange", &Self::_stickerXOffsetRange)
      .field("stickerYOffset", &Self::_stickerYOffset)
      .field("stickerRotationRange", &Self::_stickerRotationRange)
      .required("actTitleAnimators", &Self::_actTitleAnimators)
      .required("dailyPuzzleTitleAnimator", &Self::_dailyPuzzleTitleAnimator)
      .required("actTransitionLerpTime", &Self::_actTransitionLerpTime)
      .field("newActMusic", &Self::_newActMusic)
      .check<&Self::check>();
}

void UIMapScreen::check(const engine::Value& where) const {
  const auto isEmpty = [](const UIRoomVisualizationData& data) { return data.roomPrefabs.empty(); };
  if (_roomVisualizationDatas.empty() || std::ranges::any_of(_roomVisualizationDatas, isEmpty)) {
    where.fail("every kind of room needs its looks");
  }
}

void UIMapScreen::onCreated() {
  using Self = UIMapScreen;
  _animatedPanel->enterCompletedListeners().add(
      engine::Delegate<>::to<&Self::startTransitions>(this));
  _animatedPanel->exitCompletedListeners().add(
      engine::Delegate<>::to<&Self::exitTransitionComplete>(this));
}

void UIMapScreen::onEnabled() {
  using Self = UIMapScreen;
  _events.join<&Self::reset>(E_UIEvent::MapResetRequested, this);
  _events.join<&Self::startNewAct>(E_UIEvent::MapNewWorldRequested, this);
  _events.join<&Self::startRun>(E_UIEvent::StartRunMapUIRequested, this);
  _events.join<&Self::showNextRoom>(E_UIEvent::MapUIRequested, this);
  _events.join<&Self::onOpenedAsMenu>(E_UIEvent::MapMenuOpened, this);
  _events.join<&Self::onMapLoadFromSave>(E_GameEvent::EGE_MapLoadFromSave, this);
}

const MapState* UIMapScreen::mapState() {
  const Profile* profile = Profile::singleton();
  return profile ? profile->mapState() : nullptr;
}

void UIMapScreen::reset() {
  for (engine::SceneObject* child : _roomAnchor->children()) child->destroy();
  _rooms.clear();
  _hero = nullptr;  // it is destroyed only at the frame's end
}

void UIMapScreen::startNewAct() {
  _mapPresentationState = E_MapPresentationState::NewAct;
  initialize();
}

void UIMapScreen::onOpenedAsMenu() {
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  if (mapState()) markAllWaysOn();
  letBossWatch(true);
}

// After the practice board nothing has announced the new act, or the map was opened there since.
void UIMapScreen::startRun() {
  if (_mapPresentationState != E_MapPresentationState::NewAct || _rooms.empty()) startNewAct();
  _animatedPanel->enter();
}

void UIMapScreen::showNextRoom() {
  roomTransitionStarted();
  setPosToDefault();
  _animatedPanel->enter();
}

void UIMapScreen::roomTransitionStarted() {
  if (_mapPresentationState == E_MapPresentationState::NewAct) return;
  _mapPresentationState = E_MapPresentationState::NextRoom;
  letBossWatch(false);
  markWaysOn(mapState()->path().size() - 1);  // the hero hasn't set out yet
}

// The panel also enters when the map is opened as a menu over a board. Nothing is presented then.
void UIMapScreen::startTransitions() {
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) return;
  if (mapState()) {
    start(present());
  } else {
    _animatedPanel->exit();
  }
}

engine::Routine UIMapScreen::present() {
  if (_mapPresentationState == E_MapPresentationState::NewAct) {
    _mapPresentationState = E_MapPresentationState::NextRoom;
    co_await showWholeAct();
  }
  const engine::Vec2 from = mapState()->previousPosition();
  const engine::Vec2 to = mapState()->currentPosition();
  if (from.x != to.x) {
    if (UIMapRoom* room = roomAt(from)) room->bounce();
    leave(from);
  }
  co_await engine::seconds(flashCurrentRoomTime);
  if (UIMapRoom* room = roomAt(from); room && mapState()->depth() != 1) {
    room->animateConnectionLine(placeOf(to) - placeOf(from), false);
  }
  _view->goTo(to.x);
  markAllWaysOn();
  letBossWatch(true);
  co_await walk(from, to, highlightConnectionTime + setNextRoomVisitedTime);
  setRoomVisited(to, true);
  letBossWatch(true);
  for (float passed = 0; passed < exitTime; passed += engine::services().clock.frameTime()) {
    _door->enter(*_view, _hero.get(), placeOf(to), passed / exitTime);
    co_await engine::nextFrame();
  }
  _view->setShown(false);  // what is left of the light fades on the curtain
  _animatedPanel->exit();
}

engine::Routine UIMapScreen::showWholeAct() {
  showActTitle();
  letBossWatch(true);
  float time = 0;
  while (time < _actTransitionLerpTime.lastTime()) {
    _view->scrollTo(rowsDown() * (1 - _actTransitionLerpTime.at(time)));
    co_await engine::nextFrame();
    time += engine::services().clock.frameTime();
  }
  _view->scrollTo(0);
}

void UIMapScreen::showActTitle() {
  const Profile& profile = *Profile::singleton();
  const bool isWeekly = profile.activeRunType() == E_RunType::WeeklyChallenge;
  const bool hasRules = profile.isPuzzle() || (isWeekly && profile.currentWorldIndex() == 0);
  const std::size_t world = profile.currentWorldIndexModEndless();
  if (hasRules) {
    _dailyPuzzleTitleAnimator->play("act-title-display-puzzle", 0);
  } else if (world < _actTitleAnimators.size()) {
    _actTitleAnimators[world]->play("act-title-display", 0);
  }
  if (_newActMusic) AudioMan::singleton()->playMusicClip(_newActMusic);
}

void UIMapScreen::exitTransitionComplete() {
  _door->close();
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) return;
  _mapPresentationState = E_MapPresentationState::PauseScreen;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_MapTransitionAnimsCompleted);
}

void UIMapScreen::setPosToDefault() {
  if (!mapState()) return;
  // The run began without the map, or the window has changed.
  if (_rooms.empty() || !_view->fitsWindow()) return retrace();
  const bool isPause = _mapPresentationState == E_MapPresentationState::PauseScreen;
  _view->scrollTo((isPause ? mapState()->currentPosition() : mapState()->previousPosition()).x);
}

void UIMapScreen::onFrame(float time) {
  if (!mapState() || _rooms.empty() || !_animatedPanel->isRevealed()) return;
  if (_mapPresentationState == E_MapPresentationState::PauseScreen) {
    if (!_view->fitsWindow()) {  // a phone was turned
      retrace();
      letBossWatch(true);
    }
    _view->scrollByHand(time);
  } else {
    _view->goOn(time);
  }
}

}  // namespace N_game
