#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContextNamespace.h"
#include "board/floor/CushionController.h"
#include "board/floor/SpikeTrapScheduler.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "monsters/hazards/PerchingController.h"
#include "monsters/hazards/SuperbombController.h"
#include "monsters/helpers/CurveFollowController.h"
#include "physics/launch/BallLauncher.h"
#include "physics/world/EnginePhysicsObject.h"

namespace N_game {
namespace {

using engine::Vec3;

// Before the curtain call all that stands on the board hops off its place and drops, what is near
// first; a boss leaves in its own way. Then ballista, spikes, cushion and visitors are carried off
// in the dark.
class StruckSet final : public engine::Component {
 public:
  static void describe(engine::Describe<StruckSet>& type) {
    type.base<engine::Component>()
        .method("strike", &StruckSet::strike)
        .method("carryOff", &StruckSet::carryOff);
  }

  void strike() {
    letAllGo();
    // Their pegs are gone. They stay active, since others may wait for the end of their flight.
    for (auto* visitor : engine::current().findAll<PerchingController>()) {
      visitor->object().setScale(Vec3(0));
    }
  }
  void carryOff() {
    const auto remove = [](const auto& things) {
      for (auto* thing : things) thing->object().setActive(false);
    };
    for (const auto& one : _left) {
      if (one) one->setActive(false);  // some fly or ride, and haven't fallen
    }
    remove(engine::current().findAll<PerchingController>());
    remove(engine::current().findAll<SuperbombController>());
    remove(engine::current().findAll<SpikeTrapScheduler>());
    remove(engine::current().findAll<CushionController>());
    for (auto* launcher : engine::current().findAll<BallLauncher>()) {
      launcher->object().setWorldPosition({0, 1000, 0});  // the hero may still sit in it
    }
  }

 protected:
  // After what moves them otherwise
  void onLateFrame(float time) override {
    for (Leaving& one : _leaving) {
      one.wait -= time;
      if (!one.object || one.wait > 0) continue;
      one.speed -= gravity * time;
      one.object->setWorldPosition(one.object->worldPosition() + Vec3(0, one.speed * time, 0));
    }
    std::erase_if(_leaving, [](const Leaving& one) { return one.speed < -fastest; });
  }

 private:
  struct Leaving {
    engine::Ref<engine::SceneObject> object;
    float wait;   // seconds
    float speed;  // upward
  };

  void letAllGo() {
    const auto actors = engine::current().findAll<BoardActor>();
    for (auto* actor : actors) {
      const bool stays = actor->hero() || (actor->peg() && actor->peg()->isBoss());
      if (!stays && !hasLeft(actor->object())) letGo(*actor);
    }
    for (auto* actor : actors) closeWithHost(*actor);
  }

  void letGo(BoardActor& actor) {
    engine::SceneObject& object = actor.object();
    if (auto* rider = object.get<CurveFollowController>()) rider->setEnabled(false);
    if (auto* status = object.findChild("Status")) status->setActive(false);
    for (auto* body : object.getAllInChildren<EnginePhysicsObject>(true)) body->setEnabled(false);
    const float distance = glm::distance(object.worldPosition(), this->object().worldPosition());
    _leaving.push_back({&object, distance / waveSpeed, hop});
    _left.emplace_back(&object);
  }

  bool hasLeft(const engine::SceneObject& object) const {
    return std::ranges::any_of(_left, [&](const auto& one) { return one == &object; });
  }

  void closeWithHost(BoardActor& actor) {
    const ContextEntry* entry = actor.findContextEntry(ContextNamespace::KEY_INSTIGATOR);
    const BoardActor* host = entry ? entry->getBoardActorValue() : nullptr;
    if (host && !host->hero() && hasLeft(host->object())) actor.object().setActive(false);
  }

  static constexpr float hop = 32, gravity = 190;
  static constexpr float waveSpeed = 100;  // at which it spreads from here
  static constexpr float fastest = 260;    // by then it is out of sight

  std::vector<Leaving> _leaving;
  std::vector<engine::Ref<engine::SceneObject>> _left;  // all of them
};
const engine::Registered<StruckSet> registered{"StruckSet"};

}  // namespace
}  // namespace N_game
