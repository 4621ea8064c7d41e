#include "services/platform/SplashScreenController.h"

#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "engine/input/InputSource.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "menus/front/LoadingDoodleController.h"
#include "menus/front/Transition.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<SplashScreenController> registered{"SplashScreenController"};

constexpr auto hasPlayed = "HasPlayed";

// Width by height. A narrower window leaves a logo as it is.
constexpr float aspects[] = {2.16f, 1.7f, 1.59f, 1.43f, 1.33f, 1.248f};

}  // namespace

void SplashScreenInfo::describe(engine::Describe<SplashScreenInfo>& type) {
  type.required("screen", &SplashScreenInfo::screen)
      .field("splashLogo", &SplashScreenInfo::splashLogo)
      .field("displayTime", &SplashScreenInfo::displayTime)
      .field("displayOnApple", &SplashScreenInfo::displayOnApple)
      .field("displayOnConsole", &SplashScreenInfo::displayOnConsole)
      .field("displayOnPC", &SplashScreenInfo::displayOnPC)
      .field("displayOniiRcade", &SplashScreenInfo::displayOniiRcade)
      .field("displayOnAndroid", &SplashScreenInfo::displayOnAndroid);
}

bool SplashScreenInfo::isForThisMachine() const {
  using enum N_platform::Platform;
  const N_platform::PlatformProperties& machine = ConsoleHelper::PlatformSpecificProperties;
  const auto is = [&](auto... platforms) { return ((machine.Platform == platforms) || ...); };
  return (displayOnApple && (machine.IsApple || is(MacOS))) ||
         (displayOnConsole && is(XboxOne, Switch, PS4)) || (displayOnPC && is(Windows)) ||
         (displayOniiRcade && is(iiRcade)) || (displayOnAndroid && is(Android));
}

void SplashScreenController::describe(engine::Describe<SplashScreenController>& type) {
  type.base<engine::Component>()
      .required("splashScreens", &SplashScreenController::_splashScreens)
      .required("camera", &SplashScreenController::_camera)
      .required("logoScalePerRatio", &SplashScreenController::_logoScalePerRatio)
      .check<&SplashScreenController::check>()
      .required("scenery", &SplashScreenController::_scenery);
}

void SplashScreenController::onStart() {
  object().keepAcrossScenes();
  start(run());
}

void SplashScreenController::check(const engine::Value& where) const {
  if (_logoScalePerRatio.size() != std::size(aspects)) where.fail("logoScalePerRatio needs six");
}

void SplashScreenController::show(const SplashScreenInfo& info) const {
  info.screen->setActive(true);
  const float aspect = _camera->aspect();
  const auto shape = std::ranges::find_if(aspects, [=](float least) { return aspect >= least; });
  if (!info.splashLogo || shape == std::end(aspects)) return;
  const float factor = _logoScalePerRatio[static_cast<std::size_t>(shape - aspects)];
  info.splashLogo->setScale(info.splashLogo->scale() * factor);
}

bool SplashScreenController::isSkipped() const {
  const engine::InputSource& input = engine::services().input;
  const bool wantsTo = input.wasAnyKeyPressed() || !input.touches().empty() ||
                       input.wasPressed(engine::MouseButton::Left) ||
                       std::any_of(input.pads().begin(), input.pads().end(),
                                   [](const auto& pad) { return pad.pressed != 0; });
  return wantsTo && engine::services().preferences.get(hasPlayed) != 0;
}

engine::Routine SplashScreenController::run() {
  _load = engine::current().loadAlso("transition_curtains");
  std::erase_if(_splashScreens, [](const auto& one) { return !one.isForThisMachine(); });
  bool isDone = false;
  for (std::size_t i = 0; i < _splashScreens.size() && !isDone; ++i) {
    show(_splashScreens[i]);
    float left = _splashScreens[i].displayTime;
    while (left > 0 && !isDone) {
      co_await engine::nextFrame();
      left -= engine::services().clock.frameTime();
      isDone = isSkipped();
    }
    if (!isDone && i + 1 < _splashScreens.size()) _splashScreens[i].screen->setActive(false);
  }

  co_await engine::until([this] { return _load->isDone(); });
  if (!Transition::singleton()) {
    engine::current().giveUp("There is no curtain.");
    co_return;
  }
  Transition::singleton()->enter(false);
  LoadingDoodleController::singleton()->startInitialLoad();
  LoadingDoodleController::singleton()->setPercentageDisplay(0);
  co_await engine::until(
      [] { return Transition::singleton()->state() == Transition::E_State::Closed; });
  _scenery->setActive(false);

  _load = engine::current().loadAlso("app");
  while (!_load->isDone()) {
    LoadingDoodleController::singleton()->setPercentageDisplay(_load->progress());
    co_await engine::nextFrame();
  }
  if (_load->hasFailed() || !ApplicationStateMachine::singleton()) {
    engine::current().giveUp("The application cannot start.");
    co_return;
  }
  LoadingDoodleController::singleton()->registerGameEvents();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_SplashScreenFinished);
  UIEventDispatcher::singleton()->addListener(
      E_UIEvent::TitleScreenOpenComplete,
      EventHandler::to<&SplashScreenController::onTitleOpen>(this));
}

void SplashScreenController::onTitleOpen() {
  engine::Preferences& preferences = engine::services().preferences;
  if (preferences.get(hasPlayed) == 0) preferences.set(hasPlayed, 1);
  UIEventDispatcher::singleton()->removeListener(
      E_UIEvent::TitleScreenOpenComplete,
      EventHandler::to<&SplashScreenController::onTitleOpen>(this));
  object().destroy();
}

}  // namespace N_game
