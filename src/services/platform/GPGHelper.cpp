#include "services/platform/GPGHelper.h"

#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"
#include "services/platform/ConsoleDebug.h"
#include "services/platform/GPGSaveHelper.h"

namespace N_game {
namespace {

// A phone's game begins only when it knows who plays.
constexpr double longestWait = 10;  // seconds

// Services may answer again: only the first time counts.
std::function<void(bool)> once(std::function<void()> step) {
  return [step = std::move(step), isOver = std::make_shared<bool>()](bool isFine) {
    if (!std::exchange(*isOver, true) && isFine) step();
  };
}

}  // namespace

bool GPGHelper::isSignedIn = false;
bool GPGHelper::authenticationCheckComplete = false;
int GPGHelper::_attempt = 0;
double GPGHelper::_askedAt = 0;
bool GPGHelper::_isUnanswered = false;

void GPGHelper::authenticate() {
  authenticationCheckComplete = false;
  if (GamesService::service) ConsoleDebug::Log("Google Play Games Authentication called");
  ask(false);
}

void GPGHelper::tryManualSignIn() {
  if (GamesService::service) ask(true);
}

void GPGHelper::ask(bool mayAskPlayer) {
  _isUnanswered = true;
  _askedAt = engine::services().clock.sinceStart();
  const int attempt = ++_attempt;
  if (!GamesService::service) return;
  GamesService::service->authenticate(mayAskPlayer, [attempt](GamesService::Status status) {
    if (attempt != _attempt) return;
    ++_attempt;
    ProcessAuthentication(status);
  });
}

// An answer that comes after the wait still signs the player in.
void GPGHelper::update() {
  GPGSaveHelper::Instance().update();
  if (!_isUnanswered) return;
  const double waited = engine::services().clock.sinceStart() - _askedAt;
  if (!GamesService::service || (!authenticationCheckComplete && waited > longestWait))
    ProcessAuthentication(GamesService::Status::TimedOut);
}

void GPGHelper::ProcessAuthentication(GamesService::Status status) {
  _isUnanswered = false;
  const bool wasSignedIn = isSignedIn;
  isSignedIn = status == GamesService::Status::Success;
  if (!isSignedIn) {
    if (GamesService::service)
      ConsoleDebug::Log("Google Play Games Authentication returned: FAILED");
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation);
  } else {
    ConsoleDebug::Log("Google Play Games Sign in SUCCESS! user: " + getUserName());
    // Whoever signs in again has the saves already, and perhaps one on its way up.
    if (!wasSignedIn) GPGSaveHelper::Instance().begin();
  }
  authenticationCheckComplete = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GPGAUTHENTICATIONCOMPELTE);
  UIEventDispatcher::fireEvent(E_UIEvent::GPGAuthenticationComplete);
}

std::string GPGHelper::getUserName() {
  return isSignedIn && GamesService::service ? GamesService::service->localUserName() : nobody;
}

void GPGHelper::showAchievementUI() {
  if (!isSignedIn || !GamesService::service) return tryManualSignIn();
  GamesService::service->showAchievementsUI();
}

void GPGHelper::showLeaderboardUI() {
  if (!isSignedIn || !GamesService::service) return tryManualSignIn();
  GamesService::service->showLeaderboardsUI();
}

void GPGHelper::requestReview() {
  if (!ReviewManager::service) return;
  ReviewManager::service->requestReviewFlow(once([] {
    ReviewManager::service->launchReviewFlow(once([] {
      Meta::singleton()->setReviewRequestPromptAlreadyViewed(
          Profile::singleton()->getProfileSlot());
    }));
  }));
}

}  // namespace N_game
