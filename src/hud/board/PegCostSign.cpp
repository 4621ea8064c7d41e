#include <cmath>

#include "board/BoardActor.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/data/Describe.h"
#include "engine/text/TextRenderer.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

// Says on a peg what touching it costs; its clips show it while it does. On something thrown that
// sticks in the peg: what the thrower's card says of it.
class PegCostSign final : public engine::Component {
 public:
  static void describe(engine::Describe<PegCostSign>& type) {
    type.base<engine::Component>()
        .required("text", &PegCostSign::_text)
        .field("thrownFigure", &PegCostSign::_thrownFigure)
        .field("below", &PegCostSign::_below);
  }

 protected:
  void onEnabled() override {
    if (const BoardActor* actor = object().getInParents<BoardActor>()) {
      const std::string cost = _thrownFigure.empty() ? costOf(*actor) : costOfThrown(*actor);
      if (!cost.empty()) _text->setText("-" + cost + "<q=health>");
    }
    if (!_thrownFigure.empty()) standUpright();
  }

 private:
  static std::string costOf(const BoardActor& peg) {
    const IStatCollection* stats = peg.statCollection();
    if (!stats) return "";
    return std::to_string(std::lround(stats->getStatValue(Stat::E_Type::AttackPower)));
  }

  std::string costOfThrown(const BoardActor& thrown) const {
    const ContextEntry* entry = thrown.findContextEntry(ContextNamespace::KEY_INSTIGATOR);
    const BoardActor* thrower = entry ? entry->getBoardActorValue() : nullptr;
    if (!thrower || !thrower->peg()) return "";
    return thrower->peg()->definition()->withFigures("[" + _thrownFigure + "]", thrown.level());
  }

  // Whatever way it was thrown.
  void standUpright() {
    const PegState* peg = object().getInParents<PegState>();
    if (!peg) return;
    object().setWorldRotation(engine::Quat(1, 0, 0, 0));
    object().setWorldPosition(peg->object().worldPosition() - engine::Vec3(0, _below, 0));
  }

  engine::Ref<engine::TextRenderer> _text;
  std::string _thrownFigure;  // by its name in the thrower's text; none: it is the peg itself
  float _below = 5;           // the peg's middle
};
const engine::Registered<PegCostSign> registered{"PegCostSign"};

}  // namespace
}  // namespace N_game
