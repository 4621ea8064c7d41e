#include "board/ObjectMan.h"
#include "engine/draw/SpriteRenderer.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

// Shows the frame of the hero who plays.
class UIHeroFlagFramePicker final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroFlagFramePicker>& type) {
    type.base<engine::Component>().required("frameAnimator",
                                            &UIHeroFlagFramePicker::_frameAnimator);
  }

 protected:
  void onStart() override { show(); }
  void onEnabled() override { show(); }

 private:
  void show() {
    const HeroState* hero = ObjectMan::getHeroState();
    if (hero) _frameAnimator->setFrame(static_cast<int>(hero->getType()));
  }

  engine::Ref<engine::SpriteRenderer> _frameAnimator;  // by E_Hero
};
const engine::Registered<UIHeroFlagFramePicker> registered{"UIHeroFlagFramePicker"};

}  // namespace
}  // namespace N_game
