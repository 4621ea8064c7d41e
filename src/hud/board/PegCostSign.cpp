#include <algorithm>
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
        .field("thrownFigure", &PegCostSign::_thrownFigure);
  }

 protected:
  void onEnabled() override {
    const BoardActor* actor = object().getInParents<BoardActor>();
    if (!actor) return;
    const BoardActor* thrower = throwerOf(*actor);
    const std::string cost = _thrownFigure.empty() ? costOf(*actor) : costOfThrown(*actor, thrower);
    if (!cost.empty()) _text->setText("-" + cost + "<q=health>");
    if (!_thrownFigure.empty() && thrower) standBehindPeg(*thrower);
  }

 private:
  static std::string costOf(const BoardActor& peg) {
    const IStatCollection* stats = peg.statCollection();
    if (!stats) return "";
    return std::to_string(std::lround(stats->getStatValue(Stat::E_Type::AttackPower)));
  }

  static const BoardActor* throwerOf(const BoardActor& thrown) {
    const ContextEntry* entry = thrown.findContextEntry(ContextNamespace::KEY_INSTIGATOR);
    return entry ? entry->getBoardActorValue() : nullptr;
  }

  std::string costOfThrown(const BoardActor& thrown, const BoardActor* thrower) const {
    if (!thrower || !thrower->peg()) return "";
    return thrower->peg()->definition()->withFigures("[" + _thrownFigure + "]", thrown.level());
  }

  // Upright, and on the side away from the thrower, where it covers neither the knife nor other
  // signs.
  void standBehindPeg(const BoardActor& thrower) {
    const PegState* peg = object().getInParents<PegState>();
    if (!peg) return;
    const engine::Vec3 place = peg->object().worldPosition();
    const engine::Vec3 way = place - thrower.object().worldPosition();
    object().setWorldRotation(engine::Quat(1, 0, 0, 0));
    object().setWorldPosition(place + way * (5 / std::max(glm::length(way), 1.0f)));
  }

  engine::Ref<engine::TextRenderer> _text;
  std::string _thrownFigure;  // its name in the thrower's text; none: it is about the peg
};
const engine::Registered<PegCostSign> registered{"PegCostSign"};

}  // namespace
}  // namespace N_game
