#pragma once

namespace engine {
class SceneObject;
}

namespace N_game {

class HeroDefinition;
class HeroModel;

// A likeness of a hero for a panel, as yet without clothes. None if the hero has no model.
HeroModel* makeHeroFigure(const HeroDefinition& hero, engine::SceneObject& parent);

}  // namespace N_game
