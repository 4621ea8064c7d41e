#pragma once

#include <functional>
#include <vector>

#include "app/StatefulRandom.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
class HeroBase;
class HeroModel;
class HeroState;
class PegDefinition;
class PegState;

// Finds the things of the board: the hero, the cushion, and every peg by its index. Pegs are walked
// in the order in which they were registered, where a new one takes the place that was last left.
class ObjectMan final : public engine::Component {
 public:
  using PegFilter = std::function<bool(int pegIndex, const PegState& peg)>;
  using Definitions = std::vector<const PegDefinition*>;
  using Actors = std::vector<const BoardActor*>;

  static bool isInitialized() { return bool(_singleton); }

  // None when there is no such thing
  static void registerHero(HeroBase* hero);
  static void registerHeroActor(BoardActor* actor);
  static void registerHeroModel(HeroModel* model);
  static void registerCushion(engine::SceneObject* cushion);
  static void registerUIHero(engine::SceneObject* hero);
  static HeroBase* getHeroBase();
  static HeroState* getHeroState();
  static BoardActor* getHeroActor();
  static bool hasHeroModel() { return getHeroModel(); }
  static HeroModel* getHeroModel();
  static engine::SceneObject* getCushion();
  static engine::SceneObject* getUIHero();

  // Pegs. While they are locked, changes wait.
  static void initPegMap() { reset(); }
  static void registerPeg(int pegIndex, PegState& peg);
  static void unregisterPeg(int pegIndex);
  class Lock {  // for as long as it lives
   public:
    Lock() { lockPegs(); }
    ~Lock() { unlockPegs(); }
    Lock(const Lock&) = delete;
  };
  static void lockPegs();
  static void unlockPegs();
  static int getPegCount();
  static PegState* getPeg(int pegIndex);
  static std::vector<PegState*> getPegs();

  static bool hasActivePeg(const PegDefinition* definition);
  static bool hasDefeatedRequiredEnemies();
  static int getRandomPegIndex(const PegFilter& filter);  // -1: none passes
  static int getRandomPegIndex(const PegFilter& filter, StatefulRandom& random);
  static BoardActor* getFilteredRandomPeg(const PegFilter& filter);
  static BoardActor* getRandomPeg(const PegDefinition* definition);
  static BoardActor* getRandomActivePeg(const PegDefinition* definition,
                                        const PegFilter& filter = {});
  static BoardActor* getRandomAlivePeg(const PegDefinition* definition,  // none: any kind
                                       const PegFilter& filter = {});
  static PegState* getNearestMonsterPeg(const engine::Vec3& position, const Actors& ignored = {},
                                        const Definitions& additionalTargets = {});
  // Without a monster, anywhere.
  static engine::Vec2 getDirectionToNearestMonster(const engine::Vec3& position,
                                                   const Actors& ignored = {},
                                                   const Definitions& additionalTargets = {});
  static void reset();  // forgets the pegs; the hero stays

 protected:
  void onCreated() override { _singleton = this; }

 private:
  struct PegRegistration {
    int pegIndex = -1;  // -1: this place was left
    engine::Ref<PegState> peg;
  };

  engine::Ref<HeroBase> _hero;
  engine::Ref<BoardActor> _heroActor;
  engine::Ref<HeroModel> _heroModel;
  engine::Ref<engine::SceneObject> _cushion;
  engine::Ref<engine::SceneObject> _uiHero;
  std::vector<PegRegistration> _pegMap;
  std::vector<std::size_t> _vacatedPlaces;  // the last one left is taken first
  std::vector<PegRegistration> _pendingPegRegistrations;
  std::vector<PegRegistration> _pendingPegUnregistrations;
  bool _isPegMapLocked = false;
  static engine::Ref<ObjectMan> _singleton;
};

}  // namespace N_game
