#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Random.h"

namespace N_game {
namespace {

using engine::SceneObject;

// Dresses pegs up for as long as it is there, the nearest first. Once its peg is hit a dress falls
// off, or its animator, if it has one, is told.
class PegDress final : public engine::Component {
 public:
  static void describe(engine::Describe<PegDress>& type) {
    type.base<engine::Component>()
        .required("dress", &PegDress::_dress)
        .required("pegs", &PegDress::_pegs)
        .field("speed", &PegDress::_speed)
        .field("most", &PegDress::_most)
        .field("tilt", &PegDress::_tilt);
  }

 protected:
  void onStart() override {
    const engine::Vec3 here = object().worldPosition();
    for (PegState* peg : ObjectMan::getPegs()) {
      SceneObject* look = peg->object().findPath("Look");
      if (!look || std::ranges::find(_pegs, peg->definition()) == _pegs.end()) continue;
      _dressed.push_back({peg, look, glm::distance(peg->object().worldPosition(), here) / _speed});
    }
    std::ranges::sort(_dressed, {}, &Dressed::delay);
    if (_most > 0 && _dressed.size() > _most) _dressed.resize(_most);
  }

  void onFrame(float time) override {
    _time += time;
    for (Dressed& one : _dressed) {
      if (one.isHit || !one.peg || !one.look || _time < one.delay) continue;
      if (!one.dress) putOn(one);
      if (one.peg->health() <= 0) knock(one);
    }
  }

  void onDestroyed() override {
    for (const Dressed& one : _dressed) {
      if (one.dress) one.dress->destroy();
    }
  }

 private:
  struct Dressed {
    engine::Ref<PegState> peg;
    engine::Ref<SceneObject> look;
    float delay;  // seconds
    engine::Ref<SceneObject> dress;
    bool isHit = false;
  };

  // The player has to see that the peg was hit, so the dress makes room.
  static void knock(Dressed& one) {
    one.isHit = true;
    if (auto* animator = one.dress->get<engine::Animator>()) {
      animator->setTrigger("Hit");
    } else {
      one.dress->destroy();
    }
  }

  // The dress is drawn for a peg of the middle size.
  void putOn(Dressed& one) const {
    constexpr float middle = 3;  // radius, in units
    one.dress = &engine::current().instantiate(*_dress, one.look.get());
    one.dress->setScale(one.dress->scale() * (one.peg->getRadius() / middle));
    one.dress->setAngle(one.dress->angle() + engine::services().random.range(-_tilt, _tilt));
  }

  // Authored
  const engine::Template* _dress = nullptr;
  std::vector<const PegDefinition*> _pegs;
  float _speed = 120;     // of the wave, units a second
  std::size_t _most = 0;  // pegs; 0: all
  float _tilt = 0;        // degrees, at most, to either side

  // Running
  std::vector<Dressed> _dressed;
  float _time = 0;
};
const engine::Registered<PegDress> registered{"PegDress"};

}  // namespace
}  // namespace N_game
