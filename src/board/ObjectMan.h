#pragma once

#include <functional>
#include <iterator>
#include <vector>

#include "app/random/StatefulRandom.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
class HeroBase;
class HeroModel;
class HeroState;
class PegDefinition;
class PegState;
class UIEnemyModel;

// Finds the things of the board: the hero, the cushion, and every peg by its index. Pegs are walked
// in the order in which they were registered, where a new one takes the place that was last left.
class ObjectMan final : public engine::Component {
  struct PegRegistration {
    int pegIndex = -1;  // -1: this place was left
    engine::Ref<PegState> peg;
  };
  using PegMap = std::vector<PegRegistration>;

 public:
  using PegFilter = std::function<bool(int pegIndex, const PegState& peg)>;
  using Definitions = std::vector<const PegDefinition*>;
  using Actors = std::vector<const BoardActor*>;

  static bool isInitialized() { return bool(_singleton); }

  // The hero and the other single things of the board, each none while it isn't there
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

  // The kinds of monster that the panel beside the board shows, by the name of their definition
  static void registerUIEnemyModel(UIEnemyModel& model);
  static UIEnemyModel* getUIEnemyModel(const std::string& pegDefinitionId);
  static int getUIEnemyModelCount();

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
  class Pegs;
  static Pegs getPegs();  // to walk over, also while pegs come and go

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
  // A random direction when there is no monster.
  static engine::Vec2 getDirectionToNearestMonster(const engine::Vec3& position,
                                                   const Actors& ignored = {},
                                                   const Definitions& additionalTargets = {});
  static void reset();  // forgets the pegs and their panels; the hero stays

 protected:
  void onCreated() override { _singleton = this; }

 private:
  engine::Ref<HeroBase> _hero;
  engine::Ref<BoardActor> _heroActor;
  engine::Ref<HeroModel> _heroModel;
  engine::Ref<engine::SceneObject> _cushion;
  engine::Ref<engine::SceneObject> _uiHero;
  std::vector<engine::Ref<UIEnemyModel>> _uiEnemyModels;
  PegMap _pegMap;
  std::vector<std::size_t> _vacatedPlaces;  // the last one left is taken first
  std::vector<PegRegistration> _pendingPegRegistrations;
  std::vector<PegRegistration> _pendingPegUnregistrations;
  bool _isPegMapLocked = false;
  static inline engine::Ref<ObjectMan> _singleton;
};

class ObjectMan::Pegs {
 public:
  class Iterator {
   public:
    using iterator_category = std::forward_iterator_tag;
    using value_type = PegState*;
    using difference_type = std::ptrdiff_t;
    using pointer = PegState* const*;
    using reference = PegState*;

    Iterator() = default;
    Iterator(const PegMap& pegs, std::size_t place) : _pegs(&pegs), _place(place) { pass(); }
    PegState* operator*() const { return (*_pegs)[_place].peg.get(); }
    Iterator& operator++() {
      ++_place;
      pass();
      return *this;
    }
    Iterator operator++(int) {
      const Iterator before = *this;
      ++*this;
      return before;
    }
    friend bool operator==(const Iterator& a, const Iterator& b) {
      return a._place == b._place || (a.isAtEnd() && b.isAtEnd());
    }

   private:
    bool isAtEnd() const { return !_pegs || _place >= _pegs->size(); }
    void pass() {  // over the places that were left
      while (!isAtEnd() && !(*_pegs)[_place].peg) ++_place;
    }

    const PegMap* _pegs = nullptr;
    std::size_t _place = 0;
  };

  explicit Pegs(const PegMap& pegs) : _pegs(&pegs) {}
  Iterator begin() const { return {*_pegs, 0}; }
  Iterator end() const { return {*_pegs, _pegs->size()}; }

 private:
  const PegMap* _pegs;
};

}  // namespace N_game
