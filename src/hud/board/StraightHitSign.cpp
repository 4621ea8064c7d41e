#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// At the end of the aim's dots: tells that this shot goes straight into a monster, and counts
// twice.
class StraightHitSign final : public engine::Component {
 public:
  static void describe(engine::Describe<StraightHitSign>& type) {
    type.base<engine::Component>()
        .required("sign", &StraightHitSign::_sign)
        .required("contextEntryID", &StraightHitSign::_contextEntryID);
  }

 protected:
  void onLateFrame(float) override { _sign->setActive(isOnMonster() && countsTwice()); }

 private:
  bool isOnMonster() const {
    const auto* preview = object().getInParents<SimVisualizer>();
    if (!preview) return false;
    const auto& flight = preview->SD(SimVisualizer::E_SimDataType::Online);
    const EnginePhysicsObject* met = flight.end ? flight.end->other.get() : nullptr;
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    return peg && peg->isMonster() && peg->health() > 0;
  }

  bool countsTwice() const {
    const BoardActor* hero = ObjectMan::getHeroActor();
    const ContextEntry* entry = hero ? hero->findContextEntry(_contextEntryID) : nullptr;
    return entry && entry->getIntValue() > 0;
  }

  // Authored
  engine::Ref<engine::SceneObject> _sign;
  std::string _contextEntryID;  // of the hero: 1 until it touches something
};
const engine::Registered<StraightHitSign> registered{"StraightHitSign"};

}  // namespace
}  // namespace N_game
