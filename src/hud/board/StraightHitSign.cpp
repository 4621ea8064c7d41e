#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// At the end of the aim's dots: tells whether a shot that goes straight into a monster counts
// twice, or does nothing to it.
class StraightHitSign final : public engine::Component {
 public:
  static void describe(engine::Describe<StraightHitSign>& type) {
    type.base<engine::Component>()
        .required("twice", &StraightHitSign::_twice)
        .required("inVain", &StraightHitSign::_inVain)
        .required("contextEntryID", &StraightHitSign::_contextEntryID);
  }

 protected:
  void onLateFrame(float) override {
    const BoardActor* met = flightCounts() ? whomItMeets() : nullptr;
    const bool isHurt = met && canBeHurt(*met);
    _twice->setActive(isHurt);
    _inVain->setActive(met && !isHurt);
  }

 private:
  // A monster, or what it holds before itself.
  const BoardActor* whomItMeets() const {
    const auto* preview = object().getInParents<SimVisualizer>();
    const EnginePhysicsObject* met = preview ? preview->whatIsMet() : nullptr;
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    if (!peg || !peg->isMonster() || peg->health() <= 0) return nullptr;
    return BoardActor::getBoardActorFromChildSceneObject(met->object());
  }

  static bool canBeHurt(const BoardActor& met) {
    return met.peg() && met.peg()->getStatValue(Stat::E_Type::Invulnerability) <= 0;
  }

  bool flightCounts() const {
    const BoardActor* hero = ObjectMan::getHeroActor();
    const ContextEntry* entry = hero ? hero->findContextEntry(_contextEntryID) : nullptr;
    return entry && entry->getIntValue() > 0;
  }

  // Authored
  engine::Ref<engine::SceneObject> _twice, _inVain;
  std::string _contextEntryID;  // of the hero: 1 until it touches something
};
const engine::Registered<StraightHitSign> registered{"StraightHitSign"};

}  // namespace
}  // namespace N_game
