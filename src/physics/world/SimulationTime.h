#pragma once

#include <map>
#include <string>

namespace N_game {

// How fast play runs against real time. Anybody may slow or freeze it by a named modifier: the
// smallest one counts. The player's fast-forward overrides them all, and the player's setting
// scales everything.
class SimulationTime {
 public:
  static constexpr const char* hitStop = "HitStopper";  // holds the play a moment at each hit

  static float getSimulationSpeed();
  static float getDeltaSimulationTime(float deltaTime);
  static float getDeltaSimulationTimeIgnoringFastForward(float deltaTime);
  static float getCurrentSettingsModifiedDefaultSimSpeed();

  static void addTimeScaleModifier(const std::string& id, float scale);  // or replaces it
  static void removeTimeScaleModifier(const std::string& id);
  static void setSuperModifier(float value);  // fast-forward
  static void removeSuperModifier();
  static std::string slowedBy();  // whose modifier counts; nobody's is empty
  static void reset();            // removes all modifiers; fast-forward stays

 private:
  static std::map<std::string, float> _timeScaleMap;
  static float _superModifierValue;
  static bool _useSuperModifer;
};

}  // namespace N_game
