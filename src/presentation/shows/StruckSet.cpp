#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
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
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::Vec3;

// Once the last monster has fallen, pegs and planks hop off their places and drop, the lowest
// first: from then on aim decides where the hero lands. Jars stay, and he breaks them in passing.
// They and whoever is left go before he is shot to the doors; a boss leaves in its own way. After
// the last board of all, ballista, spikes, cushion and visitors are carried off in the dark, too.
class StruckSet final : public engine::Component {
 public:
  static void describe(engine::Describe<StruckSet>& type) {
    type.base<engine::Component>()
        .field("waveSpeed", &StruckSet::_waveSpeed)
        .method("clearTheWay", &StruckSet::clearTheWay)
        .method("strike", &StruckSet::strike)
        .method("staysStruck", &StruckSet::staysStruck)
        .method("carryOff", &StruckSet::carryOff);
  }

  void clearTheWay() {
    letGoWhere([](const BoardActor& actor) { return actor.peg() && isInTheWay(*actor.peg()); });
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster() && !isInTheWay(*peg)) letThrough(*peg->boardActor());
    }
  }
  void strike() {
    letGoWhere([](const BoardActor&) { return true; });
    for (auto* visitor : engine::current().findAll<PerchingController>()) {
      visitor->object().setScale(Vec3(0));  // its peg has left; it may still fly, and others wait
    }
  }
  // Whoever comes back to the doors finds them as they were: a saved board has its pegs again.
  void staysStruck() {
    if (Profile::singleton()->currentBoardState() != Profile::E_BoardState::PresentingExits) return;
    strike();
    for (const Leaving& one : _leaving) one.object->setWorldPosition(outOfSight);
    _leaving.clear();
  }
  void carryOff() {
    const auto remove = [](const auto& things) {
      for (auto* thing : things) thing->object().setActive(false);
    };
    for (const auto& one : _left) {
      if (one) one->setActive(false);  // those that fly or ride wouldn't fall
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

  // Beaten monsters and broken jars wait until they have been seen to fall.
  static bool isInTheWay(const PegState& peg) {
    const PegDefinition& kind = *peg.definition();
    const bool isWorthATouch =
        kind.isDamageable && !kind.isMonster && !kind.shouldUseDisablePhysicsSafeguard;
    return (peg.isAlive() && !isWorthATouch);
  }

  template <class Condition>
  void letGoWhere(const Condition& mayLeave) {
    _latecomers.leave();
    _latecomers.join<&StruckSet::onActorSpawned>(E_GameEvent::EGE_ActorSpawned, this);
    const auto actors = engine::current().findAll<BoardActor>();
    for (auto* actor : actors) {
      const bool stays = actor->hero() || (actor->peg() && actor->peg()->isBoss());
      if (!stays && !hasLeft(actor->object()) && mayLeave(*actor)) letGo(*actor);
    }
    for (auto* actor : actors) closeWithHost(*actor);
  }

  void letGo(BoardActor& actor) {
    engine::SceneObject& object = actor.object();
    if (auto* rider = object.get<CurveFollowController>()) rider->setEnabled(false);
    if (auto* status = object.findChild("Status")) status->setActive(false);
    for (auto* body : object.getAllInChildren<EnginePhysicsObject>(true)) body->setEnabled(false);
    const float distance = glm::distance(object.worldPosition(), this->object().worldPosition());
    _leaving.push_back({&object, distance / _waveSpeed, hop});
    _left.emplace_back(&object);
  }

  static void letThrough(const BoardActor& jar) {
    EnginePhysicsObject* body = jar.physics();
    if (!body || !body->collider()) return;
    body->collider()->setTrigger(true);
    body->restart();
  }

  bool hasLeft(const engine::SceneObject& object) const {
    return std::ranges::any_of(_left, [&](const auto& one) { return one == &object; });
  }

  // Trapdoors open anew with each shot.
  void onActorSpawned(const ActorSpawnedData& spawned) {
    if (spawned.actor) closeWithHost(*spawned.actor);
  }
  void closeWithHost(BoardActor& actor) {
    const ContextEntry* entry = actor.findContextEntry(ContextNamespace::KEY_INSTIGATOR);
    const BoardActor* host = entry ? entry->getBoardActorValue() : nullptr;
    if (host && !host->hero() && hasLeft(host->object())) actor.object().setActive(false);
  }

  static constexpr float hop = 32, gravity = 190;
  static constexpr float fastest = 260;  // by then it is out of sight
  static constexpr Vec3 outOfSight{0, -200, 0};

  float _waveSpeed = 100;  // at which it spreads from here
  std::vector<Leaving> _leaving;
  std::vector<engine::Ref<engine::SceneObject>> _left;  // all of them
  Subscriptions _latecomers;
};
const engine::Registered<StruckSet> registered{"StruckSet"};

}  // namespace
}  // namespace N_game
