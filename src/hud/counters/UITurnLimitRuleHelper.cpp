#include "app/events/E_GameEvent.h"
#include "app/flow/board/StateResolution.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// Counts the rounds of a board where a rule limits them. Each shot tears a sheet off a block that
// says how many are left. When the last one was not enough, a notice
// says so while the curtain closes.
class UITurnLimitRuleHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UITurnLimitRuleHelper>& type) {
    type.base<engine::Component>()
        .required("counterText", &UITurnLimitRuleHelper::_counterText)
        .required("stringID", &UITurnLimitRuleHelper::_stringID)
        .required("shotsLeft", &UITurnLimitRuleHelper::_shotsLeft)
        .required("tornSheet", &UITurnLimitRuleHelper::_tornSheet)
        .required("block", &UITurnLimitRuleHelper::_block)
        .required("lostNotice", &UITurnLimitRuleHelper::_lostNotice);
  }

 protected:
  void onEnabled() override {
    using Self = UITurnLimitRuleHelper;
    _events.join<&Self::write>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&Self::tear>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onPegTallyComplete>(E_GameEvent::EGE_PegTallyComplete, this);
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&Self::hide>(E_GameEvent::EGE_DemoRestart, this);
    _events.join<&Self::onCurtainClosing>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  bool isShown() const { return _counterText->object().isActive(); }
  void hide() { _counterText->object().setActive(false); }

  void onRoundBeginning() {
    if (isShown()) {
      ++_currentTurnCount;
    } else {
      _currentTurnCount = Profile::singleton()->getCurrentRoundIndex();
      _turnsToWin = RuleMan::smallest(&RuleDefinition::turnLimitToWin);
      _counterText->object().setActive(_turnsToWin > 0);
    }
    write();
    showShotsLeft(_turnsToWin - _currentTurnCount + 1);
  }
  void showShotsLeft(int count) {
    const char* color = count > 1 ? "" : "<c=blood>";
    _shotsLeft->setText(color + std::to_string(std::max(0, count)));
  }
  void tear() {
    if (!isShown()) return;
    _tornSheet->setText(_shotsLeft->text());
    showShotsLeft(_turnsToWin - _currentTurnCount);
    _block->setTrigger("Tear");
  }
  void onPegTallyComplete() {
    if (_currentTurnCount >= _turnsToWin) hide();
  }
  void onCurtainClosing() { _lostNotice->setActive(StateResolution::isOutOfTurns()); }
  void write() {
    const std::string alarm = _currentTurnCount < _turnsToWin ? "" : "<j><c=negative>";
    _counterText->setText(alarm + sceneText(_stringID) + " " + std::to_string(_currentTurnCount));
  }

  engine::Ref<engine::TextRenderer> _counterText;
  TextId _stringID;
  engine::Ref<engine::TextRenderer> _shotsLeft, _tornSheet;
  engine::Ref<engine::Animator> _block;
  engine::Ref<engine::SceneObject> _lostNotice;
  int _turnsToWin = 0;  // 0: no limit
  int _currentTurnCount = 0;
  Subscriptions _events;
};
const engine::Registered<UITurnLimitRuleHelper> registered{"UITurnLimitRuleHelper"};

}  // namespace
}  // namespace N_game
