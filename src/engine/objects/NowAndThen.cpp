#include "engine/objects/NowAndThen.h"

#include "engine/objects/Engine.h"
#include "engine/system/Random.h"

namespace engine {

static const Registered<NowAndThen> registered{"NowAndThen"};

void NowAndThen::describe(Describe<NowAndThen>& type) {
  type.base<Component>().field("pause", &NowAndThen::_pause).field("calls", &NowAndThen::_calls);
}

void NowAndThen::onEnabled() { _left = services().random.range(_pause.x, _pause.y); }

void NowAndThen::onFrame(float time) {
  _left -= time;
  if (_left > 0 || _calls.empty()) return;
  Random& random = services().random;
  _left = random.range(_pause.x, _pause.y);
  const int count = static_cast<int>(_calls.size());
  const int steps = _last < 0 || count == 1 ? random.range(0, count) : random.range(1, count);
  _last = (std::max(_last, 0) + steps) % count;
  _calls[_last]();
}

}  // namespace engine
