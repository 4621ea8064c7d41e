#include <cmath>

#include "board/BoardActor.h"
#include "engine/data/Describe.h"
#include "engine/text/TextRenderer.h"
#include "heroes/stats/IStatCollection.h"

namespace N_game {
namespace {

// Says on a peg what touching it costs; its clips show it while it does.
class PegCostSign final : public engine::Component {
 public:
  static void describe(engine::Describe<PegCostSign>& type) {
    type.base<engine::Component>().required("text", &PegCostSign::_text);
  }

 protected:
  void onEnabled() override {
    const BoardActor* peg = object().getInParents<BoardActor>();
    const IStatCollection* stats = peg ? peg->statCollection() : nullptr;
    if (!stats) return;
    const long cost = std::lround(stats->getStatValue(Stat::E_Type::AttackPower));
    _text->setText("-" + std::to_string(cost) + "<q=health>");
  }

 private:
  engine::Ref<engine::TextRenderer> _text;
};
const engine::Registered<PegCostSign> registeredCost{"PegCostSign"};

}  // namespace
}  // namespace N_game
