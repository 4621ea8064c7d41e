#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/text/TextRenderer.h"
#include "menus/front/UIListMenu.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

// Shows the player a challenge that a dialog has led to. The board goes on when it is put away.
class ReceiveChallengePresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<ReceiveChallengePresentation>& type) {
    type.base<engine::Component>()
        .required("banner", &ReceiveChallengePresentation::_banner)
        .required("challengeText", &ReceiveChallengePresentation::_challengeText);
  }

 protected:
  void onCreated() override {
    _banner->panel().exitCompletedListeners().add(
        engine::Delegate<>::to<&ReceiveChallengePresentation::onPutAway>(this));
  }
  void onEnabled() override {
    _events.join<&ReceiveChallengePresentation::onReceiveChallengeRequested>(
        E_GameEvent::EGE_ReceiveChallengeRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onReceiveChallengeRequested(const ReceiveChallengeRequestedData& request) {
    const auto* challenge = request.challenge;
    ChallengeMan::singleton()->trackChallenge(challenge);
    _challengeText->setText(challenge->playerFacingDescription());
    _banner->openMenu();
  }
  void onPutAway() {
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChallengeReceived);
  }

  engine::Ref<UIListMenu> _banner;
  engine::Ref<engine::TextRenderer> _challengeText;
  Subscriptions _events;
};
const engine::Registered<ReceiveChallengePresentation> registered{"ReceiveChallengePresentation"};

}  // namespace
}  // namespace N_game
