#pragma once

#include <optional>
#include <string>

#include "physics/world/PhysicsObject.h"

class btPersistentManifold;

namespace N_game {

class BoardActor;
class PegState;

// The hero of the preview meets something.
struct SimContact {
  engine::Ref<EnginePhysicsObject> other;
  engine::Vec3 heroBefore{0};    // a moment earlier
  engine::Vec3 heroPosition{0};  // when it was noticed
  engine::Vec3 otherPosition{0};
  engine::Vec3 normal{0};  // toward the hero
  float distance = 0;      // below 0 the hero is already inside

  engine::Vec3 firstTouch() const;  // where the hero was then
};

// The board as the trajectory preview sees it: copies of all that stops the hero, in a world of
// their own, and the round ones once more as plain spheres, which cost less to meet.
class SimBoard {
 public:
  static constexpr const char* WORLD_ALIAS = "VISUALIZER";

  explicit SimBoard(std::string worldAlias = WORLD_ALIAS);
  ~SimBoard();
  SimBoard(const SimBoard&) = delete;

  void add(EnginePhysicsObject& object) { add(object, noPeg, nullptr); }
  void addPeg(int pegIndex, const PegState& peg);
  void removePeg(int pegIndex);
  void addActor(BoardActor& actor);
  void removeActor(const BoardActor& actor);

  // A flight in the world. There is one at a time.
  void launchHero(EnginePhysicsObject& hero, const engine::Vec3& from, const engine::Vec3& impulse);
  void launchAsItFlies(EnginePhysicsObject& actor);  // from where it is, as fast as it is
  std::optional<SimContact> fly(float time);         // says what the hero met on the way
  void glide(int substeps);  // the same way, but tells of no contact and takes a tenth of the time
  engine::Vec3 heroPosition() const { return _hero->getPosition(); }
  void landHero();

  // A flight past the spheres and the side walls.
  void followMovingSpheres();
  std::optional<SimContact> touch(const engine::Vec3& from, const engine::Vec3& to) const;

 private:
  static constexpr int noPeg = -1;

  struct Body {
    void measure();

    engine::Ref<EnginePhysicsObject> original;
    int pegIndex;
    engine::Ref<BoardActor> actor;
    engine::Vec3 position{0};  // of its sphere
    float reach = 0;  // from there to the middle of a hero that touches it; 0: it is no sphere
    N_physics::PhysicsId copiedId = N_physics::noPhysics;  // the original's body at that time
    engine::Ref<N_physics::PhysicsObject> copy;
  };

  void add(EnginePhysicsObject& object, int pegIndex, BoardActor* actor);
  template <class Test>
  void remove(Test&& isGone);
  void copyBodies();
  void onPhysicsTick(btCollisionDispatcher& dispatcher);
  SimContact contactOf(const btPersistentManifold& manifold) const;
  std::optional<SimContact> touchWall(const engine::Vec3& from, const engine::Vec3& to) const;

  std::string _worldAlias;
  N_physics::PhysicsId _worldId;
  std::vector<Body> _bodies;
  engine::Ref<N_physics::PhysicsObject> _hero;
  bool _isWorldAwake = false;                     // it has stepped since the hero began to fly
  engine::Vec3 _heroBefore{0}, _heroPosition{0};  // after the last two sub-steps
  std::optional<SimContact> _contact;             // the first since the flight went on
  engine::Ref<EnginePhysicsObject> _touching;     // what it met last, until it has left that
};

}  // namespace N_game
