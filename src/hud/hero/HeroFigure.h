#pragma once

#include "heroes/E_Hero.h"

namespace engine {
class SceneObject;
}

namespace N_game {

class HeroDefinition;
class HeroModel;

// A likeness of a hero for a panel, as yet without clothes. None if the hero has no model.
HeroModel* makeHeroFigure(const HeroDefinition& hero, engine::SceneObject& parent);
// In the gear of a run that is kept. What is gone from the game is replaced by what the hero begins
// with.
HeroModel* makeHeroFigure(E_Hero hero, int armorIndex, int weaponIndex,
                          engine::SceneObject& parent);

}  // namespace N_game
