#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"
#include "physics/world/SimulationTime.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

// The time that is left for a quick shot, where a rule rewards one.
class UIRelicQuickShotHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRelicQuickShotHelper>& type) {
    type.base<engine::Component>()
        .required("timerText", &UIRelicQuickShotHelper::_timerText)
        .required("countdownString", &UIRelicQuickShotHelper::_countdownString)
        .required("outOfTimeString", &UIRelicQuickShotHelper::_outOfTimeString);
  }

 protected:
  void onEnabled() override {
    using Self = UIRelicQuickShotHelper;
    wind();
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&Self::onLaunch>(E_GameEvent::EGE_HeroLaunchStarted, this);
    _events.join<&Self::onWallEnter>(E_UIEvent::RightWallEnterRequested, this);
    _events.join<&Self::onWallExit>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }
  void onLateFrame(float time) override {
    if (!_continueCountdown) return;
    _shotClock -= SimulationTime::getDeltaSimulationTime(time);
    _continueCountdown = _shotClock > 0;
    write();
  }

 private:
  static float getQuickShotThreshold() {
    return RuleMan::smallest(&RuleDefinition::quickShotThreshold);
  }
  void wind() {
    _shotClock = getQuickShotThreshold();
    if (_shotClock > 0) write();
  }
  void onRoundBeginning() {
    wind();
    _continueCountdown = _shotClock > 0;
  }
  void onLaunch() { _continueCountdown = false; }
  void onWallEnter() { _timerText->object().setActive(getQuickShotThreshold() > 0); }
  void onWallExit() { _timerText->object().setActive(false); }

  void write() {
    const TextId& label = _shotClock > 0 ? _countdownString : _outOfTimeString;
    _timerText->setText(sceneText(label) + " " +
                        StringProcessor::decimal(std::max(0.0f, _shotClock), 2));
  }

  engine::Ref<engine::TextRenderer> _timerText;
  TextId _countdownString, _outOfTimeString;
  float _shotClock = 0;  // seconds of the board's time
  bool _continueCountdown = false;
  Subscriptions _events;
};
const engine::Registered<UIRelicQuickShotHelper> registered{"UIRelicQuickShotHelper"};

}  // namespace
}  // namespace N_game
