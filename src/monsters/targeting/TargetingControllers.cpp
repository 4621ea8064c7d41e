#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroBase.h"
#include "monsters/targeting/AimTurn.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

// A part of a monster that its abilities find by a key, from when the monster takes part.
class TargetingController : public engine::Component {
 public:
  static void describe(engine::Describe<TargetingController>& type) {
    type.base<engine::Component>();
  }

 protected:
  void onFrame(float) override {
    if (_source) return;
    _source = object().getInParents<BoardActor>();
    if (_source) publish(*_source);
  }
  virtual void publish(BoardActor& source) = 0;
  const BoardActor* source() const { return _source.get(); }

 private:
  engine::Ref<BoardActor> _source;
};

// Turns toward the hero.
class EnemyTargetingHeroController final : public TargetingController {
 public:
  static void describe(engine::Describe<EnemyTargetingHeroController>& type) {
    type.base<TargetingController>().required("trackingObject",
                                              &EnemyTargetingHeroController::_trackingObject);
  }

 protected:
  void publish(BoardActor& source) override {
    source.setSceneObjectContextEntry("HERO_TRACKER", &object());
  }
  void onFrame(float time) override {
    TargetingController::onFrame(time);
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (source() && hero) aimAt(*_trackingObject, hero->object().worldPosition());
  }

 private:
  engine::Ref<engine::SceneObject> _trackingObject;
};

// A beam that follows the hero for as long as its monster remembers that it should.
class DrowTargetingController final : public TargetingController {
 public:
  static void describe(engine::Describe<DrowTargetingController>& type) {
    using Self = DrowTargetingController;
    type.base<TargetingController>()
        .required("trackingBeam", &Self::_trackingBeam)
        .field("animator", &Self::_animator);
  }

 protected:
  void publish(BoardActor& source) override {
    source.setSceneObjectContextEntry("DROW_TRACKING_BEAM", &object());
  }
  void onFrame(float time) override {
    TargetingController::onFrame(time);
    if (_animator) _animator->setSpeed(SimulationTime::getSimulationSpeed());
    const HeroBase* hero = ObjectMan::getHeroBase();
    if (hero && source() && source()->findContextEntry("DO_ROTATE")) {
      aimAt(*_trackingBeam, hero->object().worldPosition());
    }
  }

 private:
  engine::Ref<engine::SceneObject> _trackingBeam;
  engine::Ref<engine::Animator> _animator;  // keeps pace with the play
};

// Points where its clips turn it.
class FixedAngleTargetingController final : public TargetingController {
 public:
  static void describe(engine::Describe<FixedAngleTargetingController>& type) {
    using Self = FixedAngleTargetingController;
    type.base<TargetingController>()
        .required("trackingObject", &Self::_trackingObject)
        .required("contextEntryKey", &Self::_contextEntryKey);
  }

 protected:
  void publish(BoardActor& source) override {
    source.setSceneObjectContextEntry(_contextEntryKey, _trackingObject.get());
  }

 private:
  engine::Ref<engine::SceneObject> _trackingObject;
  ContextKey _contextEntryKey;
};

const engine::Registered<EnemyTargetingHeroController> registered{"EnemyTargetingHeroController"};
const engine::Registered<DrowTargetingController> registered{"DrowTargetingController"};
const engine::Registered<FixedAngleTargetingController> registered{"FixedAngleTargetingController"};

}  // namespace
}  // namespace N_game
