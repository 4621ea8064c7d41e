#include "board/ObjectMan.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroModel.h"

namespace N_game {
namespace {

// Goes wherever the hero's picture goes, upright.
class StaysWithHero final : public engine::Component {
 public:
  static void describe(engine::Describe<StaysWithHero>& type) { type.base<engine::Component>(); }

 protected:
  void onEnabled() override { follow(); }
  void onLateFrame(float) override { follow(); }

 private:
  void follow() {
    if (const HeroModel* hero = ObjectMan::getHeroModel()) {
      object().setWorldPosition(hero->object().worldPosition());
    }
  }
};
const engine::Registered<StaysWithHero> registered{"StaysWithHero"};

}  // namespace
}  // namespace N_game
