#include "board/ObjectMan.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

// Fills with the hero's health or mana.
class UIHeroResourceBar final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Type, int, ET_Health, ET_Mana, ET_XP)

  static void describe(engine::Describe<UIHeroResourceBar>& type) {
    type.base<engine::Component>()
        .field("type", &UIHeroResourceBar::_type)
        .required("fill", &UIHeroResourceBar::_fill);
  }

 protected:
  void onFrame(float time) override {
    const HeroState* hero = ObjectMan::getHeroState();
    if (!hero) return;
    const float share = 1 - std::exp(-easing * time);
    _shown += (partOf(*hero) - _shown) * share;
    _fill->setScale({_shown, 1, 1});
  }

 private:
  static constexpr float easing = 8;

  float partOf(const HeroState& hero) const {
    const bool isHealth = _type == E_Type::ET_Health;
    const float most =
        hero.getStatValue(isHealth ? Stat::E_Type::MaxHealth : Stat::E_Type::MaxMana);
    return most > 0 ? (isHealth ? hero.health() : hero.mana()) / most : 0;
  }

  E_Type _type = E_Type::ET_Health;
  engine::Ref<engine::SceneObject> _fill;  // its place is the bar's left end
  float _shown = 0;
};
const engine::Registered<UIHeroResourceBar> registered{"UIHeroResourceBar"};

}  // namespace
}  // namespace N_game
