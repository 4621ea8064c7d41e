#include "services/platform/GPGHelper.h"

#include "app/flow/ApplicationStateMachine.h"

namespace N_game {

bool GPGHelper::isSignedIn = false;
bool GPGHelper::authenticationCheckComplete = false;
bool GPGHelper::_isAuthenticating = false;

void GPGHelper::authenticate() {
  authenticationCheckComplete = false;
  _isAuthenticating = true;
}

void GPGHelper::update() {
  if (!_isAuthenticating) return;
  _isAuthenticating = false;
  isSignedIn = false;
  authenticationCheckComplete = true;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ReloadForCloudSaveReconciliation);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GPGAUTHENTICATIONCOMPELTE);
}

std::string GPGHelper::getUserName() { return "Stranger"; }

}  // namespace N_game
