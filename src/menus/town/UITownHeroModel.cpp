#include "menus/town/UITownHeroModel.h"

#include "app/events/E_GameEvent.h"
#include "board/ObjectMan.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "hud/cards/SilentCopy.h"

namespace N_game {
namespace {

const engine::Registered<UITownHeroModel> registered{"UITownHeroModel"};

}  // namespace

void UITownHeroModel::describe(engine::Describe<UITownHeroModel>& type) {
  type.base<engine::Component>()
      .field("animator", &UITownHeroModel::_animator)
      .field("eyeTrackerType", &UITownHeroModel::_eyeTrackerType);
}

void UITownHeroModel::onCreated() {
  if (!_animator) makeModel();
  for (EyeTracker* eye : eyes()) eye->setEnabled(false);
}

void UITownHeroModel::onStart() {
  _events.join<&UITownHeroModel::dress>(E_GameEvent::EGE_ItemSlotted, this);
}

void UITownHeroModel::makeModel() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero || !hero->definition().model) return;
  engine::SceneObject& copy = makeSilentCopy(*hero->definition().model, object());
  _animator = copy.getInChildren<engine::Animator>(true);
  _heroModel = copy.get<HeroModel>();
  dress();
}

void UITownHeroModel::dress() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero || !_heroModel) return;
  hero->initializeHeroModel(*_heroModel);
  showOnPanel(_heroModel->object());
}

void UITownHeroModel::setEyeTrackers(engine::SceneObject* customTarget) {
  const auto type = customTarget ? EyeTracker::E_Type::ET_CustomTarget : _eyeTrackerType;
  for (EyeTracker* eye : eyes()) {
    eye->setEnabled(type != EyeTracker::E_Type::INVALID);
    eye->setType(type);
    if (customTarget) eye->setCustomTarget(customTarget);
  }
}

}  // namespace N_game
