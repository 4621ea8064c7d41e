#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "presentation/feel/ScreenShake.h"

namespace N_game {
namespace {

using engine::Vec3;

// Something heavy comes down on the stage: whatever stands there jumps, the nearest first.
class HeavyLanding final : public engine::Component {
 public:
  static void describe(engine::Describe<HeavyLanding>& type) {
    type.base<engine::Component>()
        .field("height", &HeavyLanding::_height)
        .field("speed", &HeavyLanding::_speed)
        .method("land", &HeavyLanding::land);
  }

  void land() {
    settle();
    shakeBoard({0, -1, 0});
    const Vec3 here = object().worldPosition();
    for (PegState* peg : ObjectMan::getPegs()) {
      if (&peg->object() == &object()) continue;
      const float delay = glm::distance(peg->object().worldPosition(), here) / _speed;
      const bool isSomebody = peg->model() != nullptr;
      if (isSomebody) _startled.push_back({peg, delay});
      // Monsters are moved by clips of their own, so only what hangs in front of them jumps here.
      if (engine::SceneObject* look = peg->object().findPath(isSomebody ? "Look/Front" : "Look")) {
        _jumping.push_back({look, look->position(), delay});
      }
    }
    _time = 0;
  }

 protected:
  void onDisabled() override { settle(); }

  // Late in the frame, because an animation may have moved the same picture before.
  void onLateFrame(float time) override {
    if (_jumping.empty() && _startled.empty()) return;
    _time += time;
    for (const Jump& jump : _jumping) {
      if (jump.look)
        jump.look->setPosition(jump.ground + Vec3(0, heightAfter(_time - jump.delay), 0));
    }
    std::erase_if(_startled, [this](const Startled& monster) {
      if (_time < monster.delay) return false;
      if (monster.peg && monster.peg->health() > 0) {
        monster.peg->model()->playAnimation(E_PegAnimationType::FlavorIdleVariant);
      }
      return true;
    });
    std::erase_if(_jumping, [this](const Jump& jump) { return _time > jump.delay + longest; });
  }

 private:
  struct Jump {
    engine::Ref<engine::SceneObject> look;
    Vec3 ground;
    float delay;  // seconds
  };
  struct Startled {
    engine::Ref<PegState> peg;
    float delay;
  };

  static constexpr float first = 0.3f;    // seconds in the air
  static constexpr float longest = 0.5f;  // with the smaller jump after the first

  float heightAfter(float time) const {
    const auto arc = [](float share) { return 4 * share * (1 - share); };
    if (time <= 0 || time >= longest) return 0;
    return time < first ? _height * arc(time / first)
                        : _height * 0.25f * arc((time - first) / (longest - first));
  }

  void settle() {
    for (const Jump& jump : _jumping) {
      if (jump.look) jump.look->setPosition(jump.ground);
    }
    _jumping.clear();
    _startled.clear();
  }

  // Authored
  float _height = 3;
  float _speed = 220;  // of the wave, units a second

  // Running
  std::vector<Jump> _jumping;
  std::vector<Startled> _startled;
  float _time = 0;
};
const engine::Registered<HeavyLanding> registered{"HeavyLanding"};

}  // namespace
}  // namespace N_game
