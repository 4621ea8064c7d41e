#include "app/FrameRateCalc.h"

#include <cstdio>

#include "app/PerfMan.h"
#include "app/Settings.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "engine/text/TextRenderer.h"
#include "run/definitions/GameParams.h"

namespace N_game {

void FrameRateCalc::describe(engine::Describe<FrameRateCalc>& type) {
  type.field("sampleWindow", &FrameRateCalc::_sampleWindow).required("text", &FrameRateCalc::_text);
}
static const engine::Registered<FrameRateCalc> registered{"FrameRateCalc"};

void FrameRateCalc::onCreated() { object().setActive(GameParams::showFPS()); }

void FrameRateCalc::onFrame(float) {
  if (!Settings::singleton() || !PerfMan::singleton()) return;
  const double now = engine::services().clock.sinceStart();
  if (_lastRealtime > 0) add(static_cast<float>(now - _lastRealtime));
  _lastRealtime = now;
  if (static_cast<int>(_realtimeDeltas.size()) < _sampleWindow || !_text) return;
  char rate[32];
  std::snprintf(rate, sizeof rate, " %.1f", _realtimeDeltas.size() / _realtimeDeltasSum);
  const PerfSettingProfile& profile = PerfMan::singleton()->currentPerfProfile();
  _text->setText(sceneText(profile.userFacingNameID) + rate);
}

void FrameRateCalc::add(float seconds) {
  _realtimeDeltasSum += seconds;
  if (static_cast<int>(_realtimeDeltas.size()) < _sampleWindow) {
    _realtimeDeltas.push_back(seconds);
    return;
  }
  _realtimeDeltasSum -= std::exchange(_realtimeDeltas[_realtimeDeltaPos], seconds);
  _realtimeDeltaPos = (_realtimeDeltaPos + 1) % _realtimeDeltas.size();
}

}  // namespace N_game
