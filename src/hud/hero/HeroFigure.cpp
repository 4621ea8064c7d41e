#include "hud/hero/HeroFigure.h"

#include "engine/draw/SpriteRenderer.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroModel.h"
#include "heroes/items/ItemInstance.h"
#include "hud/cards/SilentCopy.h"
#include "run/definitions/GameParams.h"

namespace N_game {

HeroModel* makeHeroFigure(const HeroDefinition& hero, engine::SceneObject& parent) {
  if (!hero.model) return nullptr;
  engine::SceneObject& figure = makeSilentCopy(*hero.model, parent);
  // The ribbons and particles of a flying hero are out of place on a panel.
  for (auto* drawable : figure.getAllInChildren<engine::Drawable>(true)) {
    if (!dynamic_cast<engine::SpriteRenderer*>(drawable)) drawable->destroyNow();
  }
  return figure.get<HeroModel>();
}

HeroModel* makeHeroFigure(E_Hero hero, int armorIndex, int weaponIndex,
                          engine::SceneObject& parent) {
  HeroModel* model = makeHeroFigure(*GameParams::getHeroDefinition(hero), parent);
  if (!model) return nullptr;
  const auto wear = [&](auto find, int index) {
    const ItemDefinition* item = find(hero, index);
    if (!item) item = find(hero, 1);
    if (item) ItemInstance::applyTo(*item, *model);
  };
  wear(GameParams::getArmorDefinition, armorIndex);
  wear(GameParams::getWeaponDefinition, weaponIndex);
  showOnPanel(model->object());
  return model;
}

}  // namespace N_game
