#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/board/StateResolution.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// The theatre bill of a daily puzzle or a weekly challenge: its name and its odd rule, and a stamp
// when a puzzle is over.
class PuzzleBill final : public engine::Component {
 public:
  using Self = PuzzleBill;
  using Texts = std::vector<engine::Ref<engine::TextRenderer>>;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("names", &Self::_names)
        .required("rules", &Self::_rules)
        .required("stamp", &Self::_stamp)
        .field("poster", &Self::_poster);
  }

 protected:
  void onEnabled() override {
    write();
    _events.join<&Self::write>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&Self::onWon>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&Self::onCurtainClosing>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void write() {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    const std::vector<std::string> lines =
        run ? run->getModifierStringIds() : std::vector<std::string>{};
    if (lines.size() < 2) return;
    for (const auto& text : _names) text->setText(lines[0]);
    for (const auto& text : _rules) text->setText(lines[1]);
    if (_poster) _poster->setPicture(run->parameters().poster);
  }

  // The first board only shows the rule.
  void onWon() {
    if (_stamp && Profile::singleton()->isInBossRoom()) _stamp->setTrigger("Solved");
  }
  void onCurtainClosing() {
    if (_stamp && StateResolution::isLost()) _stamp->setTrigger("Lost");
  }

  Texts _names, _rules;
  engine::Ref<engine::Animator> _stamp;
  engine::Ref<engine::SpriteRenderer> _poster;  // shows the run's own
  Subscriptions _events;
};
const engine::Registered<PuzzleBill> registered{"PuzzleBill"};

}  // namespace
}  // namespace N_game
