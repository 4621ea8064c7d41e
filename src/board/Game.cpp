#include "board/Game.h"

#include "app/GameEventData.h"
#include "app/GameEventDispatcher.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "physics/SimulationTime.h"
#include "run/SimParams.h"

namespace N_game {
namespace {

const engine::Registered<Game> registered{"Game"};

}  // namespace

engine::Ref<Game> Game::_singleton;

void Game::describe(engine::Describe<Game>& type) {
  type.base<engine::Component>().required("heroPlace", &Game::_heroPlace);
}

void Game::initialize(E_Hero, const LootTableDefinition*, bool) {
  SimulationTime::reset();
  HeroBase& hero = *ObjectMan::getHeroBase();
  hero.object().setWorldPosition(_heroPlace->worldPosition());
  hero.object().setActive(true);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCreated,
                                 HeroCreatedData{.heroGameObject = &hero.object(),
                                                 .heroInstance = &hero,
                                                 .radius = SimParams::ballRadius()});
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_GameInitialized);
}

// The hero outlives the board, and waits unseen for the next one.
void Game::onDestroyed() {
  if (HeroBase* hero = ObjectMan::getHeroBase()) hero->object().setActive(false);
}

}  // namespace N_game
