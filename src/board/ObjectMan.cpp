#include "board/ObjectMan.h"

#include "board/BoardActor.h"
#include "board/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"

namespace N_game {

engine::Ref<ObjectMan> ObjectMan::_singleton;

void ObjectMan::registerHero(HeroBase& hero, BoardActor& actor, HeroModel* model) {
  if (!_singleton) return;
  _singleton->_hero = &hero;
  _singleton->_heroActor = &actor;
  _singleton->_heroModel = model;
}

void ObjectMan::forgetHero(const HeroBase& hero) {
  if (_singleton && _singleton->_hero == &hero) _singleton->_hero = nullptr;
}

HeroBase* ObjectMan::getHeroBase() { return _singleton ? _singleton->_hero.get() : nullptr; }

HeroState* ObjectMan::getHeroState() {
  HeroBase* hero = getHeroBase();
  return hero ? &hero->state() : nullptr;
}

BoardActor* ObjectMan::getHeroActor() {
  return _singleton ? _singleton->_heroActor.get() : nullptr;
}

HeroModel* ObjectMan::getHeroModel() { return _singleton ? _singleton->_heroModel.get() : nullptr; }

PegState* ObjectMan::getPeg(int pegIndex) {
  auto* peg = _singleton ? _singleton->_pegs.find(pegIndex) : nullptr;
  return peg ? peg->get() : nullptr;
}

std::vector<PegState*> ObjectMan::getPegs() {
  std::vector<PegState*> pegs;
  if (!_singleton) return pegs;
  for (const auto& [index, peg] : _singleton->_pegs) {
    if (peg) pegs.push_back(peg.get());
  }
  return pegs;
}

void ObjectMan::reset() {
  if (_singleton) _singleton->_pegs.clear();
}

}  // namespace N_game
