#include "app/events/GameEventDispatcher.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/Collider.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/world/ColliderSpace.h"
#include "physics/world/EnginePhysicsObject.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Stays stuck in whatever it strikes.
class DaggerController final : public ProjectileController {
 public:
  static void describe(engine::Describe<DaggerController>& type) {
    using Self = DaggerController;
    type.base<ProjectileController>()
        .field("daggerThrowSound", &Self::_daggerThrowSound)
        .field("daggerImpactSound", &Self::_daggerImpactSound)
        .field("daggerImpactEnemySound", &Self::_daggerImpactEnemySound)
        .field("pitchMin", &Self::_pitchMin)
        .field("pitchMax", &Self::_pitchMax)
        .field("volume", &Self::_volume)
        .field("noSlowMoOnSound", &Self::_noSlowMoOnSound)
        .field("shownOnceStuck", &Self::_shownOnceStuck);
  }

 protected:
  void onStart() override {
    ProjectileController::onStart();
    play(_daggerThrowSound);
  }

  void handleCollision(const CollisionInfo& info) override {
    if (epo()) {
      epo()->resetVelocity();
      if (epo()->collider()) epo()->collider()->setEnabled(false);
    }
    const EnginePhysicsObject* other = info.other.get();
    const PegState* peg = other ? other->object().getInParents<PegState>() : nullptr;
    if (other) stickIn(*other, peg);
    if (peg && _shownOnceStuck) _shownOnceStuck->setActive(true);
    if (!peg) {
      play(_daggerImpactSound);
    } else if (peg->isMonster()) {
      play(_daggerImpactEnemySound);
    }
    if (other && other->object().getInParents<HeroBase>()) {
      GameEventDispatcher::fireEvent(E_GameEvent::EGE_ProjectileStuckInHero);
    }
  }

 private:
  void stickIn(const EnginePhysicsObject& other, const PegState* peg) {
    stopRotating();
    PegModel* model = peg ? peg->object().get<PegModel>() : nullptr;
    object().setParent(model ? &model->getAnimation().object() : &other.object());
    if (!other.collider()) return;
    const engine::Vec3 centre = other.object().worldPosition();
    const engine::Vec3 position = object().worldPosition();
    const engine::Vec3 surface = ColliderSpace::closestPoint(*other.collider(), position);
    if (glm::distance(position, centre) > glm::distance(surface, centre)) {
      object().setWorldPosition(surface);
    }
  }

  void play(const engine::SoundClip* clip) const {
    AudioMan* audio = AudioMan::singleton();
    if (clip && audio) audio->playSFXClip(clip, _pitchMin, _pitchMax, _volume, !_noSlowMoOnSound);
  }

  const engine::SoundClip* _daggerThrowSound = nullptr;
  const engine::SoundClip* _daggerImpactSound = nullptr;       // on anything but a peg
  const engine::SoundClip* _daggerImpactEnemySound = nullptr;  // other pegs make no sound
  float _pitchMin = 0.95f;
  float _pitchMax = 1.05f;
  float _volume = 1;
  bool _noSlowMoOnSound = false;
  engine::Ref<engine::SceneObject> _shownOnceStuck;  // in a peg
};

const engine::Registered<DaggerController> registered{"DaggerController"};

}  // namespace
}  // namespace N_game
