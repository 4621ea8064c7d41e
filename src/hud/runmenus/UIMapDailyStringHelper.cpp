/*
 * Writes the rules of the active run into a set of text labels, one rule to a label. init() does
 * the work on enabling, on start and when the string tables have loaded, so it must bear being
 * called again. A normal run, or none at all, leaves the labels untouched.
 */
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Lets the map say which puzzle or challenge begins: its name, and what it is about.
class UIMapDailyStringHelper final : public engine::Component {
 public:
  using Self = UIMapDailyStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("ruleLabels", &Self::_ruleLabels);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::init>(E_GameEvent::EGE_StringTablesLoaded, this);
    init();
  }
  void onStart() override { init(); }  // after the labels' own texts
  void onDisabled() override { _events.leave(); }

 private:
  void init() {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    if (!run || run->type() == E_RunType::Normal) return;
    const std::vector<std::string> lines = run->getModifierStringIds();
    // Goes by the labels: with 2 lines for 3 labels the third is emptied, and a fourth line would
    // be dropped.
    for (std::size_t i = 0; i < _ruleLabels.size(); ++i) {
      _ruleLabels[i]->setText(i < lines.size() ? lines[i] : "");
    }
  }

  std::vector<engine::Ref<engine::TextRenderer>> _ruleLabels;
  Subscriptions _events;
};
const engine::Registered<UIMapDailyStringHelper> registered{"UIMapDailyStringHelper"};

}  // namespace
}  // namespace N_game
