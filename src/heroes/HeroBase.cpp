#include "heroes/HeroBase.h"

#include "app/events/E_GameEvent.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hero_generated.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroSnowballCollisionHelper.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/EntangleAbilityHelper.h"
#include "heroes/dryad/SproutManager.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<HeroBase> registered{"HeroBase"};

constexpr engine::Vec3 offstage{0, 300, 0};  // above the tallest window

}  // namespace

HeroBase::HeroBase() = default;
HeroBase::~HeroBase() = default;

void HeroBase::describe(engine::Describe<HeroBase>& type) {
  type.base<engine::Component>()
      .required("physics", &HeroBase::_physics)
      .required("calloutAnchor", &HeroBase::_calloutAnchor)
      .field("levelUpAnimator", &HeroBase::_levelUpAnimator)
      .field("sproutManager", &HeroBase::_sproutManager)
      .field("entangleHelper", &HeroBase::_entangleHelper);
}

void HeroBase::onCreated() {
  _events.join<&HeroBase::onHeroLevelModified>(E_GameEvent::EGE_HeroLevelModified, this);
}

void HeroBase::onHeroLevelModified() {
  if (_levelUpAnimator) _levelUpAnimator->setTrigger("LevelUp");
}

HeroBase& HeroBase::createHero(std::unique_ptr<HeroState> state) {
  if (HeroBase* old = ObjectMan::getHeroBase()) old->object().destroyNow();
  const auto* prefab = engine::current().content().find<engine::Template>("hero");
  if (!prefab) throw std::runtime_error("there is no template \"hero\"");
  engine::SceneObject& object =
      engine::current().instantiate(*prefab, offstage, engine::noRotation);
  HeroBase& hero = *object.get<HeroBase>();
  hero._state = std::move(state);
  engine::SceneObject& model =
      engine::current().instantiate(*hero.state().definition().model, &object);
  model.setSiblingIndex(0);
  BoardActor& actor = object.add<BoardActor>();
  actor.setHero(&hero.state());
  hero.state().enter(actor);
  ObjectMan::registerHero(&hero);
  ObjectMan::registerHeroActor(&actor);
  ObjectMan::registerHeroModel(model.get<HeroModel>());
  if (auto* snow = model.get<HeroSnowballCollisionHelper>()) snow->setPhysicsAssociations();
  if (auto* looks = model.get<HeroModel>()) hero.state().initializeHeroModel(*looks);
  return hero;
}

HeroBase& HeroBase::createHero(const HeroDefinition& definition,
                               const StartingHeroLoadout& loadout) {
  HeroBase& hero = createHero(std::make_unique<HeroState>(definition, 0));
  hero.begin(loadout);
  return hero;
}

void HeroBase::begin(const StartingHeroLoadout& loadout) {
  BoardActor& actor = *ObjectMan::getHeroActor();
  const HeroDefinition& definition = _state->definition();
  // These come first: the conditions of what the hero wears may ask for them.
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    for (const BuffDefinition* buff : rule.heroStartBuffs) {
      BuffMan::applyBuff(buff, buff->name(), &actor, &actor, &actor, 0, 1);
    }
  });
  _state->equip(loadout);
  if (HeroModel* looks = ObjectMan::getHeroModel()) _state->initializeHeroModel(*looks);
  if (definition.startingTriggers.isValid()) actor.addTriggerBlock(definition.startingTriggers, 0);
  for (const auto& entry : definition.startingContextEntries) entry.apply(actor);
}

std::unique_ptr<HeroState> HeroBase::readHero(const N_saveData::HeroSaveData& saved) {
  const auto* definition = GameParams::getHeroDefinition(static_cast<E_Hero>(saved.Type()));
  if (!definition) throw std::runtime_error("the saved hero is not known");
  auto state = std::make_unique<HeroState>(*definition, static_cast<int>(saved.Level()));
  state->deserialize(saved);
  return state;
}

float HeroBase::radius() const {
  const auto* sphere = object().get<engine::SphereCollider>();
  return sphere ? sphere->radius() : 0;
}

void HeroBase::waitOffstage() {
  object().setParent(Profile::singleton() ? &Profile::singleton()->object() : nullptr);
  object().setWorldPosition(offstage);
  object().setRotation(engine::noRotation);
  object().setScale(engine::Vec3(1));
}

}  // namespace N_game
