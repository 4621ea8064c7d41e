#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "hud/board/UIEnemyModel.h"

namespace N_game {
namespace {

// What all monsters of a kind have left between them, as a bar on their card.
class UIEnemyLife final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyLife>& type) {
    type.base<engine::Component>()
        .required("kind", &UIEnemyLife::_kind)
        .required("bar", &UIEnemyLife::_bar);
  }

 protected:
  void onCreated() override {
    _events.join<&UIEnemyLife::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
  }
  void onFrame(float) override {
    const float full = _full[_kind->enemyPegDefinitionId()];
    if (full > 0) _bar->setScale({std::min(left() / full, 1.0f), 1, 1});
  }

 private:
  void onPegCreated(const PegCreatedData& creation) {
    const PegState* peg = creation.pegState.get();
    if (peg) _full[peg->getUIDefinitionID()] += peg->maxHealth();
  }

  float left() const {
    float health = 0;
    for (const PegState* peg : ObjectMan::getPegs()) {
      const bool isOfKind = peg->getUIDefinitionID() == _kind->enemyPegDefinitionId();
      if (isOfKind) health += std::max(peg->health(), 0.0f);
    }
    return health;
  }

  engine::Ref<UIEnemyModel> _kind;
  engine::Ref<engine::SceneObject> _bar;
  std::map<std::string, float> _full;  // what all of a kind came with
  Subscriptions _events;
};
const engine::Registered<UIEnemyLife> registered{"UIEnemyLife"};

}  // namespace
}  // namespace N_game
