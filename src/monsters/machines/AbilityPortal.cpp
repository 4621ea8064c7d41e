#include "monsters/machines/AbilityPortal.h"

#include "app/events/GameEventDispatcher.h"
#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

const engine::Registered<AbilityPortal> registered{"AbilityPortal"};

}  // namespace

void AbilityPortal::describe(engine::Describe<AbilityPortal>& type) {
  type.base<engine::Component>().required("portalKey", &AbilityPortal::portalKey);
}

void AbilityPortal::onCreated() {
  using Self = AbilityPortal;
  _events.join<&Self::onActorEnteredPortal>(E_GameEvent::EGE_ActorEnteredAbilityPortal, this);
  if (auto* physics = object().get<EnginePhysicsObject>()) {
    physics->addOnEnterListener(
        EnginePhysicsObject::OnEnterDelegate::to<&Self::onCollisionEnter>(this));
  }
}

void AbilityPortal::onDestroyed() {
  if (auto* physics = object().get<EnginePhysicsObject>()) {
    physics->removeOnEnterListener(
        EnginePhysicsObject::OnEnterDelegate::to<&AbilityPortal::onCollisionEnter>(this));
  }
}

void AbilityPortal::onCollisionEnter(const CollisionInfo& info) {
  if (epoPostTeleport && epoPostTeleport == info.other) {
    epoPostTeleport = nullptr;
    return;
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorEnteredAbilityPortal,
                                 AbilityPortalData{portalKey, info.other});
}

void AbilityPortal::onActorEnteredPortal(const AbilityPortalData& entry) {
  if (entry.portalKey != portalKey) epoPostTeleport = entry.epo;
}

}  // namespace N_game
