#include "app/ListEx.h"
#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/actions/ActorAction.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

// Shows an effect on the target, or one stretched to it from another actor: a ray, a thread.
// What stays on a part of the target goes along with it, and is there only once.
class SpawnParticleAction final : public ActorAction {
 public:
  static void describe(engine::Describe<SpawnParticleAction>& type) {
    using Self = SpawnParticleAction;
    type.base<ActorAction>()
        .required("particle", &Self::_particle)
        .field("connectBetweenTargets", &Self::_connectBetweenTargets)
        .field("optionalTargetToConnectToKey", &Self::_optionalTargetToConnectToKey)
        .field("staysOnPart", &Self::_staysOnPart)
        .field("particleOverride", &Self::_particleOverride)
        .field("pegsToUseOverrideOn", &Self::_pegsToUseOverrideOn);
  }

 private:
  void act(const Roles& roles, BoardEventContext& context) const override {
    if (_connectBetweenTargets) {
      const BoardActor* anchor = context.getActor(_optionalTargetToConnectToKey);
      if (!anchor) return;
      stretchEffect(*_particle, anchor->object().worldPosition(),
                    roles.target.object().worldPosition());
    } else if (!_staysOnPart.empty()) {
      stayOn(roles.target.object());
    } else if (const ParticleMan* particles = ParticleMan::singleton()) {
      particles->spawnVfx(effectFor(roles.target), roles.target);
    }
  }

  void stayOn(engine::SceneObject& target) const {
    engine::SceneObject* part = target.findChild(_staysOnPart);
    engine::SceneObject& holder = part ? *part : target;
    if (holder.findChild(_particle->prototype().name())) return;
    engine::current().instantiate(*_particle, &holder);
  }

  const engine::Template& effectFor(const BoardActor& target) const {
    const bool isOverridden =
        _particleOverride && target.peg() &&
        N_extensions::ListEx::Contains(_pegsToUseOverrideOn, target.peg()->definition());
    return isOverridden ? *_particleOverride : *_particle;
  }

  const engine::Template* _particle = nullptr;
  bool _connectBetweenTargets = false;
  ContextKey _optionalTargetToConnectToKey;
  std::string _staysOnPart;
  const engine::Template* _particleOverride = nullptr;
  std::vector<const PegDefinition*> _pegsToUseOverrideOn;
};
const engine::Registered<SpawnParticleAction> registered{"SpawnParticleAction"};

}  // namespace
}  // namespace N_game
