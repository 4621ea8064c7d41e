#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "presentation/shows/HeroCenteredPresentation.h"

namespace N_game {
namespace {

// Gives the player the time to accept a trinket: its menu waits for this.
class TrinketReceivedPresentation final : public HeroCenteredPresentation {
 public:
  static void describe(engine::Describe<TrinketReceivedPresentation>& type) {
    type.base<HeroCenteredPresentation>();
  }

  engine::Routine doSpecificPresent() override {
    _doneAcceptingTrinket = false;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_TrinketChallengePresentationStarted);
    while (!_doneAcceptingTrinket) co_await engine::nextFrame();
    co_await HeroCenteredPresentation::doSpecificPresent();
  }

 protected:
  void onEnabled() override {
    _events.join<&TrinketReceivedPresentation::onTrinketAccepted>(
        E_GameEvent::EGE_TrinketItemAccepted, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onTrinketAccepted() { _doneAcceptingTrinket = true; }

  bool _doneAcceptingTrinket = false;
  Subscriptions _events;
};
const engine::Registered<TrinketReceivedPresentation> registered{"TrinketReceivedPresentation"};

}  // namespace
}  // namespace N_game
