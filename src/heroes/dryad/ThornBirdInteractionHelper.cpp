#include "board/ObjectMan.h"
#include "engine/objects/Collider.h"
#include "heroes/HeroBase.h"
#include "heroes/dryad/CheapThornBirdController.h"
#include "heroes/dryad/SproutManager.h"
#include "monsters/helpers/SummonerPortalDemonController.h"
#include "monsters/projectiles/ProjectileController.h"
#include "physics/world/ColliderSpace.h"

namespace N_game {
namespace {

// Lets something on the board stop the thorns that fly into it, or send them another way.
class ThornBirdInteractionHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<ThornBirdInteractionHelper>& type) {
    using Self = ThornBirdInteractionHelper;
    type.base<engine::Component>()
        .field("collider", &Self::_collider)
        .field("projectileController", &Self::_projectileController)
        .field("demonController", &Self::_demonController)
        .field("shouldDestroyBird", &Self::_shouldDestroyBird)
        .field("shouldDestroySelf", &Self::_shouldDestroySelf)
        .field("shouldChangeBirdDirection", &Self::_shouldChangeBirdDirection)
        .field("newDirection", &Self::_newDirection);
  }

 protected:
  void onFrame(float) override {
    const HeroBase* hero = ObjectMan::getHeroBase();
    const SproutManager* birds = hero ? hero->sproutManager() : nullptr;
    if (!birds) return;
    for (const auto& bird : birds->getActiveThornBirds()) {
      if (!bird || !touches(bird->object().worldPosition())) continue;
      meet(*bird);
      if (_shouldDestroySelf) endItself();
      if (object().isDying()) return;
    }
  }

 private:
  bool touches(const engine::Vec3& bird) const {
    if (_collider && ColliderSpace::touches(*_collider, bird, 1)) return true;
    return _projectileController && _projectileController->isPositionInsideCollider(bird);
  }

  void meet(CheapThornBirdController& bird) const {
    if (_shouldDestroyBird) {
      bird.destroyThornBird();
    } else if (_shouldChangeBirdDirection) {
      bird.updateDirection(engine::Vec2(_newDirection));
    }
  }

  void endItself() const {
    if (_projectileController) _projectileController->setHitDestroyOnCollisionTarget();
    if (_demonController) _demonController->destroyDemon();
  }

  engine::Ref<engine::Collider> _collider;
  engine::Ref<ProjectileController> _projectileController;
  engine::Ref<SummonerPortalDemonController> _demonController;
  bool _shouldDestroyBird = false;
  bool _shouldDestroySelf = false;
  bool _shouldChangeBirdDirection = false;
  engine::Vec3 _newDirection{0};
};
const engine::Registered<ThornBirdInteractionHelper> registered{"ThornBirdInteractionHelper"};

}  // namespace
}  // namespace N_game
