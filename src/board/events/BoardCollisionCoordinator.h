#pragma once

#include <vector>

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
struct ActorCollidedData;
struct ActorCollisionOnEnterData;
struct ActorCollisionOnExitData;

// Makes one collision of what both sides of a contact report, and of what happens again within the
// pair's cooldown. Each submit says whether the report counts.
class BoardCollisionCoordinator final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardCollisionCoordinator>&);
  static BoardCollisionCoordinator* singleton() { return _singleton.get(); }

  unsigned claimCollisionId() { return _boardActorCollisionId++; }
  bool submitOnEnter(const ActorCollisionOnEnterData& data);
  bool submitCollision(const ActorCollidedData& data);
  bool submitOnExit(const ActorCollisionOnExitData& data);
  void forget(const BoardActor& actor);  // it is gone, and ends no contact any more
  void reset();

 protected:
  void onCreated() override;
  void onFrame(float time) override;
  void onDestroyed() override;

 private:
  // In either order
  struct CollisionPair {
    CollisionPair(const BoardActor* first, const BoardActor* second);
    friend bool operator==(const CollisionPair&, const CollisionPair&) = default;
    bool has(const BoardActor& actor) const { return actor0 == &actor || actor1 == &actor; }
    float cooldown() const;  // the longer one of both

    const BoardActor* actor0;  // the one with the smaller address
    const BoardActor* actor1;
  };
  struct Cooldown {
    CollisionPair pair;
    float time;  // left, on the board's clock
  };
  using Cooldowns = std::vector<Cooldown>;

  static bool isCooling(const Cooldowns& cooldowns, const CollisionPair& pair);
  void onGameInitialized() { _boardActorCollisionId = 1; }

  Cooldowns _collisionCooldownMap;
  Cooldowns _enterCooldownMap;
  std::vector<CollisionPair> _onEnterPairs;  // touching
  unsigned _boardActorCollisionId = 0;
  Subscriptions _events;
  static inline engine::Ref<BoardCollisionCoordinator> _singleton;
};

}  // namespace N_game
