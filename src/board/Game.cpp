#include "board/Game.h"

#include "app/GameEventData.h"
#include "app/GameEventDispatcher.h"
#include "board/ObjectMan.h"
#include "heroes/HeroBase.h"
#include "monsters/FinalePlatform.h"
#include "physics/BallLauncher.h"
#include "physics/SimulationTime.h"
#include "run/Profile.h"
#include "run/SimParams.h"

namespace N_game {
namespace {

const engine::Registered<Game> registered{"Game"};

}  // namespace

engine::Ref<Game> Game::_singleton;

void Game::describe(engine::Describe<Game>& type) {
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Board)
      .required("launcher", &Game::_launcher)
      .required("finalePlatforms", &Game::_finalePlatforms);
}

void Game::onEnabled() {
  _events.join<&Game::onRoundIntroBeginning>(E_GameEvent::EGE_RoundIntroBeginning, this);
}

void Game::initialize(E_Hero, const LootTableDefinition* lootTable, bool) {
  SimulationTime::reset();
  HeroBase& hero = *ObjectMan::getHeroBase();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCreated,
                                 HeroCreatedData{.heroGameObject = &hero.object(),
                                                 .heroInstance = &hero,
                                                 .radius = SimParams::ballRadius()});
  if (Profile::singleton()->allPrerunTutorialsCompleteOrOverriden()) {
    for (const auto& platform : _finalePlatforms) platform->addLootChest(lootTable);
  }
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_GameInitialized);
}

void Game::onRoundIntroBeginning() {
  engine::SceneObject& hero = ObjectMan::getHeroBase()->object();
  hero.setActive(true);
  _launcher->loadHero(hero);
}

// The hero outlives the board, and waits unseen for the next one.
void Game::onDestroyed() {
  if (HeroBase* hero = ObjectMan::getHeroBase()) hero->object().setActive(false);
}

}  // namespace N_game
