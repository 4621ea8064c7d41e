#include "app/flow/ApplicationStateMachine.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// Begins the game anew as soon as nothing is left of the last one.
class ForwardToSplashScreenFlow final : public engine::Component {
 protected:
  void onFrame(float) override {
    if (ApplicationStateMachine::singleton()) return;
    engine::current().load("splashscreens");
    setEnabled(false);
  }
};
const engine::Registered<ForwardToSplashScreenFlow> registered{"ForwardToSplashScreenFlow"};

}  // namespace
}  // namespace N_game
