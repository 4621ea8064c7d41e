#include "engine/data/Calls.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Hands events of a clip on to calls that each object can author for itself.
class AnimationEventHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<AnimationEventHelper>& type) {
    using Self = AnimationEventHelper;
    type.base<engine::Component>()
        .field("event", &Self::_event)
        .field("event2", &Self::_event2)
        .method("triggerEvent", &Self::triggerEvent)
        .method("triggerEvent2", &Self::triggerEvent2);
  }

 private:
  void triggerEvent() { _event(); }
  void triggerEvent2() { _event2(); }

  engine::Calls<> _event;
  engine::Calls<> _event2;
};
const engine::Registered<AnimationEventHelper> registered{"AnimationEventHelper"};

}  // namespace
}  // namespace N_game
