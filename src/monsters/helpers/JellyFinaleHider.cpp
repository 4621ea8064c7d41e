#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "engine/animation/AnimationClip.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// A monster that nobody has to defeat makes way for the finale: it ducks, and the hero passes.
class JellyFinaleHider final : public engine::Component {
 public:
  static void describe(engine::Describe<JellyFinaleHider>& type) {
    type.base<engine::Component>().required("hiddenIdle", &JellyFinaleHider::_hiddenIdle);
  }

 protected:
  void onCreated() override {
    _physics = object().getInChildren<EnginePhysicsObject>();
    _pegModel = object().getInChildren<PegModel>();
  }
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&JellyFinaleHider::hide>(Event::EGE_FinaleStarted, this);
    _events.join<&JellyFinaleHider::onLoadSaveGameComplete>(
        Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void hide() {
    if (_physics) _physics->setEnabled(false);
    if (!_pegModel) return;
    _pegModel->playAnimation(E_PegAnimationType::Cast);
    _pegModel->setIdleLoopClip(_hiddenIdle);
    _pegModel->setIgnoreCollisions(true);
  }
  void onLoadSaveGameComplete() {
    if (ObjectMan::hasDefeatedRequiredEnemies()) hide();
  }

  const engine::AnimationClip* _hiddenIdle = nullptr;  // after its cast
  engine::Ref<EnginePhysicsObject> _physics;
  engine::Ref<PegModel> _pegModel;
  Subscriptions _events;
};
const engine::Registered<JellyFinaleHider> registered{"JellyFinaleHider"};

}  // namespace
}  // namespace N_game
