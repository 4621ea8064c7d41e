#include "engine/objects/SceneObject.h"
#include "menus/town/UITownMenu.h"

namespace N_game {
namespace {

// The place before a shop or the gate. The hero stands still, and the street brings it along.
class UITownShopEnterTrigger final : public engine::Component {
 public:
  using Self = UITownShopEnterTrigger;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("townMenu", &Self::_townMenu)
        .required("shopIndex", &Self::_shopIndex)
        .required("hero", &Self::_hero)
        .required("reach", &Self::_reach);
  }

 protected:
  void onFrame(float) override {
    const float distance = object().worldPosition().x - _hero->worldPosition().x;
    const bool isInside = std::abs(distance) < _reach;
    if (std::exchange(_wasInside, isInside) == isInside) return;
    _townMenu->setSelectionActive(_shopIndex, isInside);
  }

 private:
  // Authored
  engine::Ref<UITownMenu> _townMenu;
  int _shopIndex = 0;  // the number of shops: the gate
  engine::Ref<engine::SceneObject> _hero;
  float _reach = 0;  // to either side

  bool _wasInside = false;
};
const engine::Registered<UITownShopEnterTrigger> registered{"UITownShopEnterTrigger"};

}  // namespace
}  // namespace N_game
