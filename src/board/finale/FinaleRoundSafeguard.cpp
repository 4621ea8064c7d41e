#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "physics/world/EnginePhysicsObject.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// The last room of a daily puzzle may hold what throws the hero up for ever. Once the board has
// been won for a while, the hero falls through it.
class FinaleRoundSafeguard final : public engine::Component {
 public:
  static void describe(engine::Describe<FinaleRoundSafeguard>& type) {
    type.base<engine::Component>().required("timeToRemoval", &FinaleRoundSafeguard::_timeToRemoval);
  }

 protected:
  void onEnabled() override {
    using Self = FinaleRoundSafeguard;
    _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&Self::onHeroLaunchStarted>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (_timer <= 0 || !_heroActive) return;
    _timer -= time;
    if (_timer <= 0) letTheHeroFall();
  }

 private:
  void onFinaleStarted() {
    const Profile& profile = *Profile::singleton();
    if (profile.isPuzzle() && profile.isInBossRoom()) _timer = _timeToRemoval;
  }
  void onHeroLaunchStarted() { _heroActive = true; }
  void onRoundEnding() {
    _timer = 0;
    _heroActive = false;
  }

  static void letTheHeroFall() {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->definition()->shouldUseDisablePhysicsSafeguard) continue;
      const BoardActor& actor = *peg->boardActor();
      if (actor.physics()) actor.physics()->setEnabled(false);
      for (const auto& body : actor.secondaryPhysicsObjects()) {
        if (body) body->setEnabled(false);
      }
    }
  }

  float _timeToRemoval = 0;  // seconds
  float _timer = 0;
  bool _heroActive = false;  // in flight
  Subscriptions _events;
};
const engine::Registered<FinaleRoundSafeguard> registered{"FinaleRoundSafeguard"};

}  // namespace
}  // namespace N_game
