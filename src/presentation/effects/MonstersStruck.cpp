#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "presentation/effects/ParticleMan.h"

namespace N_game {
namespace {

// Sends a ray from its object to each monster.
class MonstersStruck final : public engine::Component {
 public:
  static void describe(engine::Describe<MonstersStruck>& type) {
    type.base<engine::Component>().required("ray", &MonstersStruck::_ray);
  }

 protected:
  void onStart() override {
    const engine::Vec3 here = object().worldPosition();
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster() || peg->health() <= 0) continue;
      stretchEffect(*_ray, here, peg->object().worldPosition());
    }
  }

 private:
  const engine::Template* _ray = nullptr;
};
const engine::Registered<MonstersStruck> registered{"MonstersStruck"};

}  // namespace
}  // namespace N_game
