#include "hud/hero/HeroFigure.h"

#include "engine/draw/SpriteRenderer.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroModel.h"
#include "hud/board/SilentCopy.h"

namespace N_game {

HeroModel* makeHeroFigure(const HeroDefinition& hero, engine::SceneObject& parent) {
  if (!hero.model) return nullptr;
  engine::SceneObject& figure = makeSilentCopy(*hero.model, parent);
  // What tells the hero apart in flight is out of place on a panel.
  for (auto* drawable : figure.getAllInChildren<engine::Drawable>(true)) {
    if (!dynamic_cast<engine::SpriteRenderer*>(drawable)) drawable->destroyNow();
  }
  return figure.get<HeroModel>();
}

}  // namespace N_game
