#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "engine/animation/Animator.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// Hides and shows parts of somebody for as long as a buff has it look otherwise.
class Disguise final : public engine::Component {
 public:
  static void describe(engine::Describe<Disguise>& type) {
    type.base<engine::Component>()
        .required("buff", &Disguise::_buff)
        .field("hides", &Disguise::_hides)
        .field("shows", &Disguise::_shows);
  }

 protected:
  void onCreated() override {
    _events.join<&Disguise::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
    _events.join<&Disguise::onBuffRemoved>(E_GameEvent::EGE_BuffRemoved, this);
    _events.join<&Disguise::lookAgain>(E_GameEvent::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDestroyed() override { _events.leave(); }

 private:
  void onBuffApplied(const BuffAppliedData& buff) {
    if (buff.definition == _buff && buff.target == self()) lookAgain();
  }
  void onBuffRemoved(const BuffRemovedData& buff) {
    if (buff.definition == _buff && buff.target == self()) lookAgain();
  }
  void lookAgain() {
    const BoardActor* actor = self();
    const bool isDisguised = actor && BuffMan::hasBuffApplied(actor, _buff, "");
    for (const auto& part : _hides) {
      if (!part) continue;
      part->setActive(!isDisguised);
      if (!isDisguised) continue;
      // An animator begins anew when it is switched on again. It is told to come back in the state
      // that it had.
      for (auto* looks : part->getAllInChildren<engine::Animator>(true))
        looks->play(looks->state());
    }
    for (const auto& part : _shows) {
      if (part) part->setActive(isDisguised);
    }
  }
  const BoardActor* self() const { return object().getInParents<BoardActor>(); }

  const BuffDefinition* _buff = nullptr;
  std::vector<engine::Ref<engine::SceneObject>> _hides, _shows;
  Subscriptions _events;
};
const engine::Registered<Disguise> registered{"Disguise"};

}  // namespace
}  // namespace N_game
