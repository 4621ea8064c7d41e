#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace N_game {
namespace {

// Draws a number for the animator with every loop of one of its states: which idle comes next.
class AnimSubStateRandomizer final : public engine::Component {
 public:
  static void describe(engine::Describe<AnimSubStateRandomizer>& type) {
    using Self = AnimSubStateRandomizer;
    type.base<engine::Component>()
        .required("state", &Self::_state)
        .field("indexName", &Self::_indexName)
        .field("indexValues", &Self::_indexValues)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override { _animator = object().get<engine::Animator>(); }

  void onFrame(float) override {
    if (!_animator->isIn(_state) || _animator->normalizedTime() <= _currentLoopIndex) return;
    const int count = static_cast<int>(_indexValues.size());
    _animator->setNumber(_indexName, _indexValues[engine::services().random.range(0, count)]);
    ++_currentLoopIndex;
  }

 private:
  void check(const engine::Value& where) const {
    if (_indexValues.empty()) where.fail("there is nothing to draw from in \"indexValues\"");
    if (!object().get<engine::Animator>()) where.fail("its object needs an Animator");
  }

  std::string _state;
  std::string _indexName = "IdleIndex";
  std::vector<float> _indexValues{0, 1};
  engine::Ref<engine::Animator> _animator;
  int _currentLoopIndex = 0;  // goes on counting when the state is entered again
};
const engine::Registered<AnimSubStateRandomizer> registered{"AnimSubStateRandomizer"};

}  // namespace
}  // namespace N_game
