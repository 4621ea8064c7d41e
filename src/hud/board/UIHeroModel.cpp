#include "hud/board/UIHeroModel.h"

#include "board/ObjectMan.h"

namespace N_game {
namespace {

const engine::Registered<UIHeroModel> registered{"UIHeroModel"};

}  // namespace

void UIHeroModel::describe(engine::Describe<UIHeroModel>& type) {
  type.base<engine::Component>()
      .required("calloutAnchor", &UIHeroModel::_calloutAnchor)
      .required("statusIconAnchor", &UIHeroModel::_statusIconAnchor)
      .required("calloutAnchorHealthbar", &UIHeroModel::_calloutAnchorHealthbar)
      .required("calloutAnchorManabar", &UIHeroModel::_calloutAnchorManabar)
      .required("calloutAnchorXPbar", &UIHeroModel::_calloutAnchorXPbar);
}

void UIHeroModel::onCreated() { ObjectMan::registerUIHero(&object()); }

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
