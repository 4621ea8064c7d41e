#include "board/BoardActor.h"
#include "engine/objects/Template.h"
#include "heroes/IDamageable.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

// Shows an effect where the body of its object first touches another one.
class ColliderContactPointParticleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ColliderContactPointParticleHelper>& type) {
    using Self = ColliderContactPointParticleHelper;
    type.base<engine::Component>()
        .required("particlePrefab", &Self::_particlePrefab)
        .field("requiresLivingActor", &Self::_requiresLivingActor)
        .field("requiresHeroActor", &Self::_requiresHeroActor)
        .field("ignoreInstigator", &Self::_ignoreInstigator);
  }

 protected:
  void onCreated() override { _upo = object().get<EnginePhysicsObject>(); }
  void onEnabled() override {
    if (_upo) _upo->addOnEnterListener(listener());
  }
  void onStart() override {
    const auto* self = object().get<BoardActor>();
    const ContextEntry* entry = self ? self->findContextEntry("INSTIGATOR") : nullptr;
    if (entry) _instigator = entry->getBoardActorValue();
  }
  void onDisabled() override {
    if (_upo) _upo->removeOnEnterListener(listener());
  }

 private:
  EnginePhysicsObject::OnEnterDelegate listener() {
    return EnginePhysicsObject::OnEnterDelegate::to<&ColliderContactPointParticleHelper::onEnter>(
        this);
  }

  void onEnter(const CollisionInfo& collision) {
    auto* actor = collision.other ? collision.other->object().getInParents<BoardActor>() : nullptr;
    if (!passes(actor) || !ParticleMan::singleton()) return;
    ParticleMan::singleton()->spawnVfx(*_particlePrefab, collision.contact.position);
  }

  bool passes(const BoardActor* actor) const {
    const bool isAlive = actor && actor->damageable() && actor->damageable()->isAlive();
    if (_requiresLivingActor && !isAlive) return false;
    if (_requiresHeroActor && !(actor && actor->hero())) return false;
    return !_ignoreInstigator || !_instigator || actor != _instigator.get();
  }

  // Authored
  const engine::Template* _particlePrefab = nullptr;
  bool _requiresLivingActor = false;
  bool _requiresHeroActor = false;
  bool _ignoreInstigator = false;  // whoever has thrown this

  // Running
  engine::Ref<EnginePhysicsObject> _upo;
  engine::Ref<BoardActor> _instigator;
};
const engine::Registered<ColliderContactPointParticleHelper> registered{
    "ColliderContactPointParticleHelper"};

}  // namespace
}  // namespace N_game
