#include "physics/world/SimulationTime.h"

#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "run/definitions/SimParams.h"

namespace N_game {

std::map<std::string, float> SimulationTime::_timeScaleMap;
float SimulationTime::_superModifierValue = 0;
bool SimulationTime::_useSuperModifer = false;

float SimulationTime::getCurrentSettingsModifiedDefaultSimSpeed() {
  const Settings* settings = Settings::singleton();
  return settings ? settings->getFloatValue(Settings::E_Setting::SimSpeed) : 1;
}

float SimulationTime::getSimulationSpeed() {
  float base = 1;
  if (_useSuperModifer) {
    base = _superModifierValue;
  } else if (!_timeScaleMap.empty()) {
    base = std::min_element(_timeScaleMap.begin(), _timeScaleMap.end(), [](auto& a, auto& b) {
             return a.second < b.second;
           })->second;
  }
  return base * getCurrentSettingsModifiedDefaultSimSpeed();
}

float SimulationTime::getDeltaSimulationTime(float deltaTime) {
  return getSimulationSpeed() * deltaTime;
}

float SimulationTime::getDeltaSimulationTimeIgnoringFastForward(float deltaTime) {
  const float usual = SimParams::defaultSimTime() * getCurrentSettingsModifiedDefaultSimSpeed();
  return std::min(getSimulationSpeed(), usual) * deltaTime;
}

void SimulationTime::addTimeScaleModifier(const std::string& id, float scale) {
  _timeScaleMap[id] = scale;
}
void SimulationTime::removeTimeScaleModifier(const std::string& id) { _timeScaleMap.erase(id); }
std::string SimulationTime::slowedBy() {
  const auto slowest =
      std::ranges::min_element(_timeScaleMap, {}, [](auto& one) { return one.second; });
  return slowest == _timeScaleMap.end() ? "" : slowest->first;
}
void SimulationTime::reset() { _timeScaleMap.clear(); }

// Listeners still see the speed from before the change.
void SimulationTime::setSuperModifier(float value) {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FastForwardStarted);
  _superModifierValue = value;
  _useSuperModifer = true;
}

void SimulationTime::removeSuperModifier() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FastForwardEnded);
  _superModifierValue = 1;
  _useSuperModifer = false;
}

}  // namespace N_game
