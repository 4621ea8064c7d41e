#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// At the end of the aim's dots: tells what a shot that goes straight into a monster takes from it,
// with all that makes it more, or that it does nothing.
class StraightHitSign final : public engine::Component {
 public:
  static void describe(engine::Describe<StraightHitSign>& type) {
    type.base<engine::Component>()
        .required("damage", &StraightHitSign::_damage)
        .required("inVain", &StraightHitSign::_inVain)
        .required("contextEntryID", &StraightHitSign::_contextEntryID);
  }

 protected:
  void onLateFrame(float) override {
    BoardActor* hero = ObjectMan::getHeroActor();
    BoardActor* met = hero && flightCounts(*hero) ? whomItMeets() : nullptr;
    const long damage = met && canBeHurt(*met) ? std::lround(lossOf(*met, *hero)) : 0;
    _damage->object().setActive(damage > 0);
    _inVain->setActive(met && damage <= 0);
    if (damage > 0) _damage->setText("<q=attack>" + std::to_string(damage));
  }

 private:
  // A monster, or what it holds before itself.
  BoardActor* whomItMeets() const {
    const auto* preview = object().getInParents<SimVisualizer>();
    const EnginePhysicsObject* met = preview ? preview->whatIsMet() : nullptr;
    const PegState* peg = met ? met->object().getInParents<PegState>() : nullptr;
    if (!peg || !peg->isMonster() || peg->health() <= 0) return nullptr;
    return BoardActor::getBoardActorFromChildSceneObject(met->object());
  }

  // Bosses keep a part of their health back from each shot.
  static float lossOf(BoardActor& met, BoardActor& hero) {
    const float damage = hero.reckonHit(met), inReach = met.peg()->healthInReach();
    return inReach < met.peg()->health() ? std::min(damage, inReach) : damage;
  }

  static bool canBeHurt(const BoardActor& met) {
    return met.peg() && met.peg()->getStatValue(Stat::E_Type::Invulnerability) <= 0;
  }

  bool flightCounts(const BoardActor& hero) const {
    const ContextEntry* entry = hero.findContextEntry(_contextEntryID);
    return entry && entry->getIntValue() > 0;
  }

  // Authored
  engine::Ref<engine::TextRenderer> _damage;
  engine::Ref<engine::SceneObject> _inVain;
  std::string _contextEntryID;  // of the hero: 1 until it touches something
};
const engine::Registered<StraightHitSign> registered{"StraightHitSign"};

}  // namespace
}  // namespace N_game
