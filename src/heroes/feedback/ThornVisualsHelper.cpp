#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/pegs/PegEvents.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// The more thorns somebody has for its health, the more of them are seen: a stage for each quarter.
class ThornVisualsHelper final : public engine::Component {
 public:
  using Self = ThornVisualsHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("thornVisuals", &Self::_thornVisuals);
  }

 protected:
  void onCreated() override {
    show(0);
    using Event = E_GameEvent;
    _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
    _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
    _events.join<&Self::lookAgain>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
    _events.join<&Self::onPegInitialized>(Event::EGE_PegInitialized, this);
  }
  void onDestroyed() override { _events.leave(); }

 private:
  static constexpr auto thorns = BuffDefinition::E_Type::Thorns;

  bool isSelf(const BoardActor* actor) {
    if (!_selfActor) _selfActor = object().getInParents<BoardActor>();
    return actor && actor == _selfActor;
  }
  void onBuffApplied(const BuffAppliedData& buff) {
    if (isSelf(buff.target.get()) && buff.definition->hasType(thorns)) lookAgain();
  }
  void onBuffRemoved(const BuffRemovedData& buff) {
    if (isSelf(buff.target.get()) && buff.definition->hasType(thorns)) lookAgain();
  }
  void onPegInitialized(const PegInitializedData& peg) {
    if (isSelf(peg.actor.get())) lookAgain();
  }
  void lookAgain() {
    if (!isSelf(object().getInParents<BoardActor>())) return;
    const float share = static_cast<float>(BuffMan::getStacksAppliedTo(_selfActor.get(), thorns)) /
                        _selfActor->maxHealth();
    show(share < 0.25f ? 0 : share < 0.5f ? 1 : share < 0.75f ? 2 : share < 1 ? 3 : 4);
  }
  void show(std::size_t stages) {
    for (std::size_t i = 0; i < _thornVisuals.size(); ++i) {
      if (_thornVisuals[i]) _thornVisuals[i]->setActive(i < stages);
    }
  }

  std::vector<engine::Ref<engine::SceneObject>> _thornVisuals;  // the first stage first
  engine::Ref<BoardActor> _selfActor;
  Subscriptions _events;
};
const engine::Registered<ThornVisualsHelper> registered{"ThornVisualsHelper"};

}  // namespace
}  // namespace N_game
