#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Component.h"

namespace N_game {

class BoardActor;
class HeroBase;
class HeroModel;
class HeroState;
class PegState;

// Knows the hero and the pegs of the board.
class ObjectMan final : public engine::Component {
 public:
  static void registerHero(HeroBase& hero, BoardActor& actor, HeroModel* model);
  static void forgetHero(const HeroBase& hero);

  // None when there is no hero
  static HeroBase* getHeroBase();
  static HeroState* getHeroState();
  static BoardActor* getHeroActor();
  static HeroModel* getHeroModel();

  static PegState* getPeg(int pegIndex);
  static std::vector<PegState*> getPegs();  // in the order in which they were registered
  static int getPegCount() { return static_cast<int>(getPegs().size()); }
  static void initPegMap() { reset(); }
  static void reset();  // forgets the pegs; the hero stays

 protected:
  void onCreated() override { _singleton = this; }

 private:
  engine::Ref<HeroBase> _hero;
  engine::Ref<BoardActor> _heroActor;
  engine::Ref<HeroModel> _heroModel;
  engine::OrderedMap<int, engine::Ref<PegState>> _pegs;
  static engine::Ref<ObjectMan> _singleton;
};

}  // namespace N_game
