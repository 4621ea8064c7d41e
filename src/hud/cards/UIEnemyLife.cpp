#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "hud/cards/UIEnemyModel.h"

namespace N_game {
namespace {

// What the monsters of a kind that still stand have left between them, as a bar on their card.
class UIEnemyLife final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyLife>& type) {
    type.base<engine::Component>()
        .required("kind", &UIEnemyLife::_kind)
        .required("bar", &UIEnemyLife::_bar);
  }

 protected:
  void onFrame(float) override {
    float left = 0, full = 0;
    for (const PegState* peg : ObjectMan::getPegs()) {
      const bool isOfKind = peg->getUIDefinitionID() == _kind->enemyPegDefinitionId();
      if (!isOfKind || peg->health() <= 0) continue;
      left += peg->health();
      full += peg->maxHealth();
    }
    _bar->setScale({full > 0 ? std::min(left / full, 1.0f) : 0, 1, 1});
  }

 private:
  engine::Ref<UIEnemyModel> _kind;
  engine::Ref<engine::SceneObject> _bar;
};
const engine::Registered<UIEnemyLife> registered{"UIEnemyLife"};

}  // namespace
}  // namespace N_game
