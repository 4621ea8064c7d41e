#pragma once

#include "app/StateMachine.h"
#include "app/events/E_ApplicationEvent.h"
#include "app/texts/E_AppLanguage.h"
#include "engine/objects/Component.h"

namespace engine {
class Template;
}

namespace N_game {

class ApplicationEvent;
class ControlDefinition;
class GameDefinition;
class RunParameters;
class SeasonalEventDefinition;
class SimDefinition;
class TestDefinition;

// The root of the application. Brings up every long-lived service in its order, then runs the tree
// of states that carries the player from the title through a run and back.
class ApplicationStateMachine final : public engine::Component {
 public:
  static void describe(engine::Describe<ApplicationStateMachine>&);
  static ApplicationStateMachine* singleton() { return _singleton.get(); }

  // Offered to the active states. Nothing happens without an application.
  static void fireEvent(const ApplicationEvent& event, const EventArgs& args = {});
  static void fireEvent(E_ApplicationEvent event, const EventArgs& args = {});

  static void DEMO_triggerDemoRestart();  // leaves a run for the title
  static void XBOX_hardRestart();         // begins the whole program anew
  static void DEBUG_tryShow(int number);  // a run review or the wheel of woes, to try it out
  static void loginToAnalytics() {}       // nobody is told who plays
  static void reloadStringTables(E_AppLanguage language);

  void initializeSeasonalEventTags();
  void initializeDailyPuzzles();

  const RunParameters* normalRunParameters() const { return _normalRunParameters; }
  const StateMachine& states() const { return _stateMachine; }
  void updateStates() { _stateMachine.update(); }  // once a frame

 protected:
  void onCreated() override;
  void onStart() override;
  void onFrame(float time) override;
  void onQuit() override;

 private:
  void check(const engine::Value& where) const;
  void startServices();
  void startBoardManagers();
  void startRunParameters();
  void instantiateShared();
  engine::Routine finishHardRestart();
  engine::Routine tryShow(int number);

  // Authored
  const ControlDefinition* _controlDefinition = nullptr;
  const SimDefinition* _simDefinition = nullptr;
  const GameDefinition* _gameDefinition = nullptr;
  const TestDefinition* _testDefinition = nullptr;
  const RunParameters* _normalRunParameters = nullptr;
  std::vector<const RunParameters*> _dailyPuzzleRunParameters;
  std::vector<const RunParameters*> _weeklyChallengeRunParameters;
  const engine::Template* _dialogSequencerPrefab = nullptr;
  const engine::Template* _saveMismatchUIPrefab = nullptr;
  const engine::Template* _menuBackPromptSharedPrefab = nullptr;
  const engine::Template* _perfManPrefab = nullptr;
  std::vector<const SeasonalEventDefinition*> _seasonalEvents;

  // Running
  StateMachine _stateMachine;
  static engine::Ref<ApplicationStateMachine> _singleton;
};

}  // namespace N_game
