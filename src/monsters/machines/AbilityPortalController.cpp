#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/SceneObject.h"
#include "heroes/actions/Action.h"
#include "hud/hero/UIHeroModel.h"
#include "monsters/machines/AbilityPortal.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

// Sets up two portals, on the hero's behalf or whoever else spawns some, and takes what enters one
// to the other. There is only one such pair at a time.
class AbilityPortalController final : public engine::Component {
 public:
  static void describe(engine::Describe<AbilityPortalController>& type) {
    using Self = AbilityPortalController;
    type.base<engine::Component>()
        .required("spawnPortalStartAction", &Self::spawnPortalStartAction)
        .required("removePortalStartAction", &Self::removePortalStartAction)
        .required("spawnPortalEndAction", &Self::spawnPortalEndAction)
        .required("removePortalEndAction", &Self::removePortalEndAction);
  }

 protected:
  void onStart() override {
    using Self = AbilityPortalController;
    using enum E_GameEvent;
    if (object().getInParents<UIHeroModel>()) return object().destroy();
    _events.join<&Self::abilityPortalRequested>(EGE_AbilityPortalRequested, this);
    _events.join<&Self::onActorEnteredAbilityPortal>(EGE_ActorEnteredAbilityPortal, this);
    _events.join<&Self::onActorSpawned>(EGE_ActorSpawned, this);
  }

 private:
  void abilityPortalRequested(const std::string& key) {
    if (key == AbilityPortal::start) {
      // The old portals are removed with the next frame, and must take nobody along until then.
      remove(removePortalStartAction, std::exchange(portalStartActor, {}).get());
      remove(removePortalEndAction, std::exchange(portalEndActor, {}).get());
      spawn(spawnPortalStartAction);
    } else if (key == AbilityPortal::end) {
      spawn(spawnPortalEndAction);
    }
  }

  static void remove(const Action* action, BoardActor* portal) {
    if (!portal) return;
    BoardEventContext context;
    context.set(ContextNamespace::KEY_TARGET, engine::Ref<BoardActor>(portal));
    action->trigger(context);
  }

  static void spawn(const Action* action) {
    const engine::Ref<BoardActor> hero = ObjectMan::getHeroActor();
    BoardEventContext context;
    context.set(ContextNamespace::KEY_SOURCE, hero);
    context.set(ContextNamespace::KEY_INSTIGATOR, hero);
    context.set(ContextNamespace::KEY_LEVEL, 0);
    action->trigger(context);
  }

  void onActorSpawned(const ActorSpawnedData& spawned) {
    if (!spawned.actor) return;
    if (spawned.actor->tag() == E_ActorTag::AbilityPortalStart) portalStartActor = spawned.actor;
    if (spawned.actor->tag() == E_ActorTag::AbilityPortalEnd) portalEndActor = spawned.actor;
  }

  // An actor without a body was taken off the board by the same blow, and stays off it.
  void onActorEnteredAbilityPortal(const AbilityPortalData& entry) {
    if (!portalStartActor || !portalEndActor || !entry.epo || !entry.epo->isEnabled()) return;
    EnginePhysicsObject& traveller = *entry.epo;
    engine::Vec3 destination = traveller.object().worldPosition();
    if (entry.portalKey == AbilityPortal::start) {
      destination = portalEndActor->object().worldPosition();
    } else if (entry.portalKey == AbilityPortal::end) {
      destination = portalStartActor->object().worldPosition();
    }
    const engine::Vec3 velocity = traveller.getLinearVelocity();
    traveller.setEnabled(false);  // its body is made anew where it comes out
    traveller.object().setWorldPosition(destination);
    traveller.setEnabled(true);
    traveller.setLinearVelocity(velocity);
  }

  // Authored
  const Action* spawnPortalStartAction = nullptr;
  const Action* removePortalStartAction = nullptr;
  const Action* spawnPortalEndAction = nullptr;
  const Action* removePortalEndAction = nullptr;

  // Running
  engine::Ref<BoardActor> portalStartActor, portalEndActor;
  Subscriptions _events;
};
const engine::Registered<AbilityPortalController> registered{"AbilityPortalController"};

}  // namespace
}  // namespace N_game
