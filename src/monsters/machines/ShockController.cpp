#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/actions/health/DamageAction.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

// At the end of a shot, hurts all actors that carry a shock: each by the stacks of all together.
// Arcs run from one to the next.
class ShockController final : public engine::Component {
 public:
  static void describe(engine::Describe<ShockController>& type) {
    using Self = ShockController;
    type.base<engine::Component>()
        .required("shockDamageAction", &Self::_shockDamageAction)
        .required("individualShockVisual", &Self::_individualShockVisual)
        .required("beamVisual", &Self::_beamVisual);
  }

 protected:
  void onCreated() override {
    _events.join<&ShockController::shock>(
        E_GameEvent::EGE_PRE_RoundEnding_MonsterBuffEffectApplication, this);
  }

 private:
  using Actors = std::vector<engine::Ref<BoardActor>>;

  void shock() {
    Actors affected;
    int total = 0;
    const auto add = [&](BoardActor* actor) {
      const int stacks = BuffMan::getStacksAppliedTo(actor, BuffDefinition::E_Type::Shock);
      if (stacks <= 0) return;
      affected.emplace_back(actor);
      total += stacks;
    };
    for (const PegState* peg : ObjectMan::getPegs()) add(peg->boardActor());
    add(ObjectMan::getHeroActor());
    if (affected.empty()) return;

    show(affected);
    hurt(affected, total);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ShockDamageDealt,
                                   ShockDamageDealtData{total * static_cast<int>(affected.size())});
  }

  void show(const Actors& affected) const {
    for (std::size_t i = 0; i < affected.size(); ++i) {
      const engine::Vec3 place = affected[i]->object().worldPosition();
      engine::current().instantiate(*_individualShockVisual, place, engine::noRotation);
      if (i > 0) stretchBeam(affected[i - 1]->object().worldPosition(), place);
    }
  }

  void stretchBeam(const engine::Vec3& from, const engine::Vec3& to) const {
    const engine::Vec3 way = to - from;
    engine::SceneObject& beam = engine::current().instantiate(
        *_beamVisual, (from + to) / 2.0f, engine::turned(glm::degrees(std::atan2(way.y, way.x))));
    beam.setScale({glm::length(way), 1, 1});
  }

  void hurt(const Actors& affected, int total) const {
    using Key = ContextNamespace;
    const engine::Ref<BoardActor> hero = ObjectMan::getHeroActor();
    BoardEventContext context;
    context.set(Key::KEY_INSTIGATOR, hero);
    context.set(Key::KEY_SOURCE, hero);
    context.set(Key::KEY_STACKCOUNT, total);
    context.set(Key::KEY_LEVEL, 0);
    for (const engine::Ref<BoardActor>& actor : affected) {
      if (!actor) continue;  // the damage to an earlier one removed it
      context.set(Key::KEY_TARGET, actor);
      _shockDamageAction->trigger(context);
    }
  }

  const DamageAction* _shockDamageAction = nullptr;
  const engine::Template* _individualShockVisual = nullptr;
  const engine::Template* _beamVisual = nullptr;  // 1 long; ends by itself, as the other does
  Subscriptions _events;
};
const engine::Registered<ShockController> registered{"ShockController"};

}  // namespace
}  // namespace N_game
