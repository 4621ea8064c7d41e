#include "hud/hero/UIHeroModel.h"

#include "app/events/E_GameEvent.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "hud/cards/SilentCopy.h"
#include "hud/hero/HeroFigure.h"
#include "monsters/targeting/EyeTracker.h"

namespace N_game {
namespace {

const engine::Registered<UIHeroModel> registered{"UIHeroModel"};

}  // namespace

void UIHeroModel::describe(engine::Describe<UIHeroModel>& type) {
  using Self = UIHeroModel;
  type.base<engine::Component>()
      .field("hero", &Self::_hero)
      .field("figure", &Self::_figure)
      .field("animator", &Self::_animator)
      .field("idleAnimationName", &Self::_idleAnimationName)
      .field("victoryAnimationName", &Self::_victoryAnimationName)
      .field("shouldSyncAnimationsWithHeroModel", &Self::_shouldSyncAnimationsWithHeroModel)
      .field("shouldRegisterWithObjectMan", &Self::_shouldRegisterWithObjectMan)
      .required("calloutAnchor", &Self::_calloutAnchor)
      .required("statusIconAnchor", &Self::_statusIconAnchor)
      .required("calloutAnchorHealthbar", &Self::_calloutAnchorHealthbar)
      .required("calloutAnchorManabar", &Self::_calloutAnchorManabar)
      .required("calloutAnchorXPbar", &Self::_calloutAnchorXPbar)
      .method("playIdle", &Self::playIdle)
      .method("playVictory", &Self::playVictory);
}

void UIHeroModel::onCreated() {
  if (_shouldRegisterWithObjectMan) ObjectMan::registerUIHero(&object());
}

void UIHeroModel::onStart() {
  if (_hero) return build();
  _events.join<&UIHeroModel::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
  _events.join<&UIHeroModel::dress>(E_GameEvent::EGE_ItemSlotted, this);
  build();
  follow(ObjectMan::getHeroModel());
}

void UIHeroModel::build() {
  const HeroState* playing = ObjectMan::getHeroState();
  const HeroDefinition* hero = _hero ? _hero : playing ? &playing->definition() : nullptr;
  if (_animator || !_figure || !hero) return;
  _heroModel = makeHeroFigure(*hero, *_figure);
  if (!_heroModel) return;
  _animator = _heroModel->object().getInChildren<engine::Animator>(true);
  dress();
  setEyeTrackers(_watched.get());
  playIdle();
}

void UIHeroModel::onHeroCreated(const HeroCreatedData& created) {
  build();
  if (created.heroGameObject) follow(created.heroGameObject->getInChildren<HeroModel>(true));
}

void UIHeroModel::follow(HeroModel* model) {
  if (_shouldSyncAnimationsWithHeroModel && model && _animator)
    model->addSyncedAnimator(*_animator);
}

void UIHeroModel::dress() {
  if (!_heroModel) return;
  if (_hero) {
    for (const ItemDefinition* item : _hero->items) ItemInstance::applyTo(*item, *_heroModel);
  } else if (const HeroState* hero = ObjectMan::getHeroState()) {
    hero->initializeHeroModel(*_heroModel);
  }
  showOnPanel(_heroModel->object());
}

void UIHeroModel::playIdle() {
  if (_animator) _animator->play(_idleAnimationName);
}

void UIHeroModel::playVictory() {
  if (_animator) _animator->play(_victoryAnimationName);
}

void UIHeroModel::setEyeTrackers(engine::SceneObject* customTarget) {
  _watched = customTarget;
  using enum EyeTracker::E_Type;
  for (auto* eyes : object().getAllInChildren<EyeTracker>(true)) {
    eyes->setType(customTarget ? ET_CustomTarget : ET_HeroModel);
    eyes->setCustomTarget(customTarget);
  }
}

const engine::SceneObject& UIHeroModel::anchorOf(CalloutMan::E_ResourceBarType bar) const {
  switch (bar) {
    case CalloutMan::E_ResourceBarType::HEALTH:
      return *_calloutAnchorHealthbar;
    case CalloutMan::E_ResourceBarType::MANA:
      return *_calloutAnchorManabar;
    case CalloutMan::E_ResourceBarType::XP:
      return *_calloutAnchorXPbar;
    default:
      return *_calloutAnchor;
  }
}

}  // namespace N_game
