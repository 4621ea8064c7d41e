#include "autoplay/players/Prompter.h"

#include <algorithm>
#include <cmath>

#include "app/input/Control.h"
#include "autoplay/players/AutoPlayer.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/draw/Camera.h"
#include "engine/objects/Engine.h"
#include "engine/system/Display.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "menus/front/UIListMenu.h"
#include "physics/world/SimulationTime.h"

namespace N_game {
namespace {

std::string placeOf(const engine::Component& component) {
  const engine::Camera* camera = engine::Camera::main();
  if (!camera) return "";
  const engine::Vec2 place = camera->toPixels(component.object().worldPosition());
  const int height = engine::services().display.pixels().y;
  return std::to_string(std::lround(place.x)) + " " +
         std::to_string(height - std::lround(place.y)) + " ";
}

std::string outOf(float value, float most) {
  return std::to_string(std::lround(value)) + "/" + std::to_string(std::lround(most));
}

std::string tellPeg(const PegState& peg) {
  std::string line = placeOf(peg) + peg.definitionId();
  if (!peg.isDamageable()) return line;
  line += " health " + outOf(peg.health(), peg.maxHealth());
  return peg.isDefeatRequiredToExit() ? line + ", must fall" : line;
}

std::string tellHero() {
  const HeroState& hero = *ObjectMan::getHeroState();
  return placeOf(*ObjectMan::getHeroBase()) + "the hero, health " +
         outOf(hero.health(), hero.maxHealth()) + ", mana " + outOf(hero.mana(), hero.maxMana());
}

// A menu that is still coming in is seen, but can't be answered yet.
bool isMenuComing() {
  return std::ranges::any_of(engine::current().findAll<UIListMenu>(), [](const UIListMenu* menu) {
    return menu->isAsking() && !menu->isOpen();
  });
}

}  // namespace

bool isPlayersTurn() {
  const std::vector<std::string>& sets = Control::actionSets();
  if (sets.empty() || sets.back() == "NoInput" || isMenuComing()) return false;
  if (sets.back() != "In-game") return true;
  const HeroBase* hero = ObjectMan::isInitialized() ? ObjectMan::getHeroBase() : nullptr;
  const bool isOffered = hero && hero->isActive() && SimulationTime::getSimulationSpeed() == 0 &&
                         SimulationTime::slowedBy() != SimulationTime::hitStop;
  return isOffered || AutoPlayer::isReadyToShoot();
}

std::string tellScene() {
  std::string lines;
  for (const std::string& text : textsSeen()) lines += text + "\n";
  if (!ObjectMan::isInitialized() || !ObjectMan::getHeroBase()) return lines;
  std::string plain = "and pegs at";
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->health() <= 0) continue;
    const bool isPlain = peg->isDamageable() && !peg->isMonster() && peg->maxHealth() <= 1;
    isPlain ? plain += "  " + placeOf(*peg) : lines += tellPeg(*peg) + "\n";
  }
  return lines + plain + "\n" + tellHero() + "\n";
}

}  // namespace N_game
