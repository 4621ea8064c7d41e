#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// What held a beaten monster up gives way: it drops out of the hero's way, and of the picture. On a
// saved board it has gone.
class FallsWhenBeaten final : public engine::Component {
 public:
  static void describe(engine::Describe<FallsWhenBeaten>& type) {
    type.base<engine::Component>().required("animation", &FallsWhenBeaten::_animation);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = FallsWhenBeaten;
    _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
    _events.join<&Self::onLoadSaveGameComplete>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override {
    _events.leave();
    _seen.close();
  }
  void onFrame(float) override {
    if (!_animation->isPlaying()) _seen.close();
  }

 private:
  void onPegDefeated(const PegDefeatedData& defeat) {
    const PegState* own = object().get<PegState>();
    if (!own || own->index() != defeat.pegIndex) return;
    _seen.open(Menu::Fall);
    fall();
  }
  void onLoadSaveGameComplete() {
    const PegState* own = object().get<PegState>();
    if (!own || own->health() > 0) return;
    fall();
    for (const auto& state : _animation->states()) state->setNormalizedTime(1);
    _animation->sample();
  }
  void fall() {
    if (auto* body = object().getInParents<EnginePhysicsObject>()) body->setEnabled(false);
    _animation->playDefault();
  }

  engine::Ref<engine::AnimationPlayer> _animation;  // its first clip
  OpenMenus::Entry _seen;
  Subscriptions _events;
};
const engine::Registered<FallsWhenBeaten> registered{"FallsWhenBeaten"};

}  // namespace
}  // namespace N_game
