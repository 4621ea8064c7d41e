#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroBase.h"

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
    if (!hero) return;
    const engine::Vec3 way = hero->object().worldPosition() - _trackingObject->worldPosition();
    _trackingObject->setWorldRotation(engine::turned(glm::degrees(std::atan2(way.y, way.x))));
  }

 private:
  engine::Ref<engine::SceneObject> _trackingObject;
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

const engine::Registered<EnemyTargetingHeroController> hero{"EnemyTargetingHeroController"};
const engine::Registered<FixedAngleTargetingController> fixed{"FixedAngleTargetingController"};

}  // namespace
}  // namespace N_game
