#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// Names the encore rank of the run that is under way. A plain run has none.
class UIEncoreRankLabel final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEncoreRankLabel>& type) {
    type.base<engine::Component>()
        .required("parentToToggle", &UIEncoreRankLabel::_parentToToggle)
        .required("text", &UIEncoreRankLabel::_text);
  }

 protected:
  void onEnabled() override {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    const bool hasRank = run && run->encoreRank() > 0;
    _parentToToggle->setActive(hasRank);
    if (!hasRank) return;
    refreshText();
    _events.join<&UIEncoreRankLabel::refreshText>(E_GameEvent::EGE_StringTablesLoaded, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refreshText() {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    if (run) _text->setText(run->getEncoreRankName());
  }

  engine::Ref<engine::SceneObject> _parentToToggle;
  engine::Ref<engine::TextRenderer> _text;
  Subscriptions _events;
};
const engine::Registered<UIEncoreRankLabel> registered{"UIEncoreRankLabel"};

}  // namespace
}  // namespace N_game
