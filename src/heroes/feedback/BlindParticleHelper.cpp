#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/SceneObject.h"
#include "heroes/buffs/BuffEvents.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// Shows something on whoever can't see: a monster that it belongs to, or the hero.
class BlindParticleHelper final : public engine::Component {
 public:
  using Self = BlindParticleHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("blindParticle", &Self::_blindParticle)
        .field("onHero", &Self::_onHero);
  }

 protected:
  void onCreated() override {
    using Event = E_GameEvent;
    _events.join<&Self::onBuffApplied>(Event::EGE_BuffApplied, this);
    _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
    _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
    _events.join<&Self::lookAgain>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDestroyed() override { _events.leave(); }

 private:
  static constexpr auto blind = BuffDefinition::E_Type::Blind;

  // None on a panel that shows the monster's kind.
  const BoardActor* carrier() const {
    return _onHero ? ObjectMan::getHeroActor() : object().getInParents<BoardActor>();
  }
  void onBuffApplied(const BuffAppliedData& buff) {
    if (buff.target && buff.target == carrier() && buff.definition->hasType(blind)) show(true);
  }
  void onBuffRemoved(const BuffRemovedData& buff) {
    if (buff.target && buff.target == carrier()) lookAgain();
  }
  void onPegDefeated(const PegDefeatedData& defeat) {
    const BoardActor* actor = carrier();
    if (_onHero || !actor || !actor->peg() || actor->peg()->index() != defeat.pegIndex) return;
    show(false);
    object().setActive(false);
  }
  void lookAgain() {
    const BoardActor* actor = carrier();
    show(actor && BuffMan::hasBuffApplied(actor, blind));
  }
  void show(bool isBlind) {
    if (_blindParticle) _blindParticle->setActive(isBlind);
  }

  engine::Ref<engine::SceneObject> _blindParticle;
  bool _onHero = false;
  Subscriptions _events;
};
const engine::Registered<BlindParticleHelper> registered{"BlindParticleHelper"};

}  // namespace
}  // namespace N_game
