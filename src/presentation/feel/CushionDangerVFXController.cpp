#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"

namespace N_game {
namespace {

// Shows something at the cushion while it is all that keeps the hero from the end.
class CushionDangerVFXController final : public engine::Component {
 public:
  static void describe(engine::Describe<CushionDangerVFXController>& type) {
    type.base<engine::Component>().required("vfxGo", &CushionDangerVFXController::_vfxGo);
  }

 protected:
  void onEnabled() override {
    using Self = CushionDangerVFXController;
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  }
  void onDisabled() override {
    _events.leave();
    if (_vfxGo) _vfxGo->setActive(false);
  }

 private:
  void onActorHealthModified(const ActorHealthModifiedData& change) {
    constexpr float nothing = 0.0001f;
    if (!change.target || !change.target->hero() || !_vfxGo) return;
    const bool hadSome = change.prevHealthPercent > nothing;
    const bool hasSome = change.finalHealthPercent > nothing;
    if (hadSome != hasSome) _vfxGo->setActive(!hasSome);
  }

  engine::Ref<engine::SceneObject> _vfxGo;
  Subscriptions _events;
};
const engine::Registered<CushionDangerVFXController> registered{"CushionDangerVFXController"};

}  // namespace
}  // namespace N_game
