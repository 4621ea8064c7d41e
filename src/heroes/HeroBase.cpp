#include "heroes/HeroBase.h"

#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroModel.h"
#include "run/GameParams.h"
#include "save_generated.h"

namespace N_game {

HeroBase& HeroBase::make(const HeroDefinition& definition, std::unique_ptr<HeroState> state) {
  if (HeroBase* old = ObjectMan::getHeroBase()) old->object().destroyNow();
  engine::SceneObject& object = engine::SceneObject::make("hero");
  object.setActive(false);  // it shows itself when a board takes it
  HeroBase& hero = object.add<HeroBase>();
  hero._state = std::move(state);
  engine::SceneObject& model = engine::current().instantiate(*definition.model, &object);
  BoardActor& actor = object.add<BoardActor>();
  actor.setHero(&hero.state());
  ObjectMan::registerHero(&hero);
  ObjectMan::registerHeroActor(&actor);
  ObjectMan::registerHeroModel(model.get<HeroModel>());
  return hero;
}

HeroBase& HeroBase::createHero(const HeroDefinition& definition,
                               const StartingHeroLoadout& loadout) {
  auto state = std::make_unique<HeroState>(definition, 0);
  state->equip(loadout);
  return make(definition, std::move(state));
}

HeroBase& HeroBase::createHeroFromSave(const N_saveData::HeroSaveData& saved) {
  const auto* definition = GameParams::getHeroDefinition(static_cast<E_Hero>(saved.Type()));
  if (!definition) throw std::runtime_error("the saved hero is not known");
  auto state = std::make_unique<HeroState>(*definition, static_cast<int>(saved.Level()));
  state->deserialize(saved);
  return make(*definition, std::move(state));
}

void HeroBase::onDestroyed() {}

}  // namespace N_game
