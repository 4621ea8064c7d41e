#include "engine/objects/Engine.h"
#include "presentation/shows/AlchemistRoundIntroPresentation.h"

namespace N_game {
namespace {

// Tells the presentation how far the alchemist's cast has come.
class AlchemistAnimEventRepeater final : public engine::Component {
 public:
  static void describe(engine::Describe<AlchemistAnimEventRepeater>& type) {
    using Self = AlchemistAnimEventRepeater;
    type.base<engine::Component>()
        .method("signalBeginToss", &Self::signalBeginToss)
        .method("signalRelease", &Self::signalRelease);
  }

 protected:
  void onEnabled() override {
    const engine::SceneObject* object = engine::current().findByTag("AlchemistPresentation");
    _presentation = object ? object->get<AlchemistRoundIntroPresentation>() : nullptr;
  }

 private:
  void signalBeginToss() {
    if (_presentation) _presentation->onSpawnAnimationEvent();
  }
  void signalRelease() {
    if (_presentation) _presentation->onReleaseAnimationEvent();
  }

  engine::Ref<AlchemistRoundIntroPresentation> _presentation;
};
const engine::Registered<AlchemistAnimEventRepeater> registered{"AlchemistAnimEventRepeater"};

}  // namespace
}  // namespace N_game
