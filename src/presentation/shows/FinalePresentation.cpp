#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/events/StageEvents.h"
#include "engine/animation/Animator.h"
#include "engine/data/Curve.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

constexpr const char* MODIFIER_ID = "FINALE";  // of the clock and of the camera

// The last monster has fallen: the platform rises, and for a moment all look at the hero, who falls
// more slowly. A hero in the ballista just sees the platform rise.
class FinalePresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<FinalePresentation>& type) {
    using Self = FinalePresentation;
    type.base<engine::Component>()
        .required("platformAnimation", &Self::_platformAnimation)
        .required("zoomIntroCurve", &Self::_zoomIntroCurve)
        .required("zoomOutroCurve", &Self::_zoomOutroCurve)
        .required("simTimeIntroCurve", &Self::_simTimeIntroCurve)
        .required("simTimeOutroCurve", &Self::_simTimeOutroCurve)
        .field("holdTime", &Self::_holdTime)
        .field("practiceLesson", &Self::_practiceLesson);
  }

 protected:
  void onStart() override {
    using Self = FinalePresentation;
    using Event = E_GameEvent;
    _events.join<&Self::onFinaleStarted>(Event::EGE_FinaleStarted, this);
    _events.join<&Self::onHeroReachedFinalePlatform>(Event::EGE_HeroReachedFinalePlatform, this);
    _events.join<&Self::onExitsRequested>(Event::EGE_ExitsRequested, this);
    _events.join<&Self::onVictoryTriggered>(Event::EGE_VictoryTriggered, this);
    _events.join<&Self::onHeroReachedFloor>(Event::EGE_HeroReachedFloor, this);
    _events.join<&Self::onHeroLaunchCompleted>(Event::EGE_HeroLaunchCompleted, this);
  }
  void onDestroyed() override {
    _events.leave();
    if (_isLookingCloser) lookAway();
  }

 private:
  void onFinaleStarted(const FinaleStartedData& finale) {
    _ignoreZoom |= _isHeroWaitingToLaunch;
    _isTrinketRoom = finale.isTrinketRoom;
    const Profile& profile = *Profile::singleton();
    const bool isPuzzlesEnd = profile.isPuzzle() && profile.isInBossRoom();
    start(present(_isTrinketRoom || isPuzzlesEnd ? "end-enter-trinket" : "end-enter"));
  }
  void onHeroReachedFinalePlatform() {
    _reachedFinalePlatform = true;
    hideLesson();
  }
  void onExitsRequested() {
    _platformAnimation->play(_isTrinketRoom ? "end-exit-trinket" : "end-exit", 0);
  }
  void onVictoryTriggered() {  // the stage is needed for the bows
    _platformAnimation->play("hidden", 0);
    hideLesson();
  }
  void onHeroReachedFloor() { _isHeroWaitingToLaunch = true; }
  void onHeroLaunchCompleted() { _isHeroWaitingToLaunch = false; }

  void showLesson() {
    const Profile& profile = *Profile::singleton();
    const bool isPractice = profile.needsHeroTutorial(profile.heroType());
    if (_practiceLesson) _practiceLesson->setActive(isPractice);
  }
  void hideLesson() {
    if (_practiceLesson) _practiceLesson->setActive(false);
  }

  void raisePlatform(const char* state) {
    _platformAnimation->object().setPosition(engine::Vec3(0));
    _platformAnimation->play(state, 0);
  }

  engine::Routine present(const char* entrance);
  void look(float zoom, float timeScale);
  void lookAway();

  // Authored, over seconds
  engine::Ref<engine::Animator> _platformAnimation;
  engine::KeyedCurve _zoomIntroCurve, _zoomOutroCurve;
  engine::KeyedCurve _simTimeIntroCurve, _simTimeOutroCurve;
  float _holdTime = 0;
  engine::Ref<engine::SceneObject> _practiceLesson;  // that the hero has to land there

  // Running
  bool _isTrinketRoom = false;
  bool _reachedFinalePlatform = false;
  bool _isHeroWaitingToLaunch = true;
  bool _ignoreZoom = false;
  bool _isLookingCloser = false;
  Subscriptions _events;
};
const engine::Registered<FinalePresentation> registered{"FinalePresentation"};

// If the hero lands early, camera and clock go back from where they have got to.
engine::Routine FinalePresentation::present(const char* entrance) {
  raisePlatform(entrance);
  if (!_reachedFinalePlatform) showLesson();
  float zoom = 1, timeScale = 1;
  const engine::Clock& clock = engine::services().clock;

  const float introDuration = _zoomIntroCurve.lastTime();
  for (float time = 0; !_reachedFinalePlatform; time += clock.frameTime()) {
    zoom = _zoomIntroCurve.at(std::min(time, introDuration));
    timeScale = _simTimeIntroCurve.at(std::min(time, introDuration));
    look(zoom, timeScale);
    if (time >= introDuration) break;
    co_await engine::nextFrame();
  }
  for (float time = 0; !_reachedFinalePlatform && time <= _holdTime; time += clock.frameTime()) {
    co_await engine::nextFrame();
  }
  for (float time = 0; time < _zoomOutroCurve.lastTime(); time += clock.frameTime()) {
    look(std::min(_zoomOutroCurve.at(time), zoom),
         std::max(_simTimeOutroCurve.at(time), timeScale));
    co_await engine::nextFrame();
  }
  lookAway();
  _ignoreZoom = false;
}

void FinalePresentation::look(float zoom, float timeScale) {
  if (_ignoreZoom) return;
  _isLookingCloser = true;
  CameraController::addZoomModifier(MODIFIER_ID, ZoomInfo::CreateHeroZoom(zoom));
  SimulationTime::addTimeScaleModifier(MODIFIER_ID, timeScale);
}

void FinalePresentation::lookAway() {
  if (!std::exchange(_isLookingCloser, false)) return;
  CameraController::removeZoomModifier(MODIFIER_ID);
  SimulationTime::removeTimeScaleModifier(MODIFIER_ID);
}

}  // namespace
}  // namespace N_game
