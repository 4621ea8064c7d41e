#include "app/flow/ApplicationStateMachine.h"

#include "app/Settings.h"
#include "app/events/ApplicationEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/DoNotDestroyOnLoadManager.h"
#include "app/flow/run/RunReviewStartedData.h"
#include "app/flow/run/StateDemoRestart.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/start/StateApplicationStart.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/Language.h"
#include "board/ObjectMan.h"
#include "board/events/BoardCollisionCoordinator.h"
#include "board/events/BoardEventCoordinator.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "engine/text/LanguageFonts.h"
#include "heroes/actions/flow/ActionTimers.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/BonusPropertyLibrary.h"
#include "menus/front/Transition.h"
#include "physics/world/SimulationTime.h"
#include "run/challenges/ChallengeMan.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/definitions/GameDefinition.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/SimParams.h"
#include "run/map/MapParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "run/rules/RuleMan.h"
#include "run/rules/SeasonalEventDefinition.h"
#include "save/DuskbannerStorage.h"
#include "save/Meta.h"
#include "services/achievements/AchievementTracker.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/leaderboards/PublishScoreHelper.h"
#include "services/leaderboards/WeeklyChallengeMan.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<ApplicationStateMachine> registered{"ApplicationStateMachine"};

// After so many frames nothing of the last game is left.
constexpr int framesUntilRestart = 200;

Control::E_Source GetControlSource() {
  using enum Control::E_Source;
  static constexpr Control::E_Source sources[] = {ES_Engine,  ES_Consoles, ES_Consoles, ES_Consoles,
                                                  ES_IOS,     ES_IOS,      ES_Windows,  ES_MacOS,
                                                  ES_Windows, ES_IOS};
  const int index = static_cast<int>(ConsoleHelper::PlatformSpecificProperties.Platform) + 1;
  if (index < 0 || index >= static_cast<int>(std::size(sources))) {
    throw std::out_of_range("there is no input for this platform");
  }
  return sources[index];
}

}  // namespace

engine::Ref<ApplicationStateMachine> ApplicationStateMachine::_singleton;

void ApplicationStateMachine::describe(engine::Describe<ApplicationStateMachine>& type) {
  using Self = ApplicationStateMachine;
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Application)
      .required("controlDefinition", &Self::_controlDefinition)
      .required("simDefinition", &Self::_simDefinition)
      .required("gameDefinition", &Self::_gameDefinition)
      .required("testDefinition", &Self::_testDefinition)
      .required("normalRunParameters", &Self::_normalRunParameters)
      .required("dailyPuzzleRunParameters", &Self::_dailyPuzzleRunParameters)
      .required("weeklyChallengeRunParameters", &Self::_weeklyChallengeRunParameters)
      .required("dialogSequencerPrefab", &Self::_dialogSequencerPrefab)
      .field("saveMismatchUIPrefab", &Self::_saveMismatchUIPrefab)
      .field("menuBackPromptSharedPrefab", &Self::_menuBackPromptSharedPrefab)
      .required("perfManPrefab", &Self::_perfManPrefab)
      .field("seasonalEvents", &Self::_seasonalEvents)
      .check<&Self::check>();
}

// The title asks for the run of the day and for that of the week.
void ApplicationStateMachine::check(const engine::Value& where) const {
  if (_dailyPuzzleRunParameters.empty() || _weeklyChallengeRunParameters.empty()) {
    where.fail("there must be a daily puzzle and a weekly challenge");
  }
}

void ApplicationStateMachine::onCreated() {
  if (_singleton) return object().destroyNow();
  _singleton = this;
  object().keepAcrossScenes();
  object().add<GameEventDispatcher>();  // before anybody starts, and listens
  object().add<UIEventDispatcher>();
  GameParams::init(_gameDefinition, _testDefinition);
  _stateMachine.setRoot<StateApplicationStart>();
}

// Each step leans on those before it.
void ApplicationStateMachine::onStart() {
  startServices();
  startBoardManagers();
  for (const engine::InputSource::Pad& pad : engine::services().input.pads()) {
    engine::log().info(pad.name);
  }
  startRunParameters();
  DKStringTable::load(E_StringTable::InputGlyphs);
  DKStringTable::load(E_StringTable::UI);
  object().add<PlayerInfoDatabase>();
  object().add<PublishScoreHelper>();
  object().add<AchievementTracker>();
  _stateMachine.goToState<StateApplicationStart>();
  instantiateShared();
}

// A run that is tried out has a slot of its own, but the player's language and volume.
static int slotOfSettings() {
  if (!Profile::singleton()->isTesting() || !DuskbannerStorage::hasMeta()) {
    return Profile::singleton()->getProfileSlot();
  }
  DuskbannerStorage::loadMeta();
  return Meta::singleton()->lastProfileSlot();
}

void ApplicationStateMachine::startServices() {
  ConsoleHelper::OnGameStart();
  object().add<Control>().initialize(GetControlSource(), _controlDefinition);
  const Profile* profile = Profile::singleton();
  if (!profile || !profile->isTesting()) Profile::resetSingleton();
  engine::current().instantiate(*_perfManPrefab, &object());
  Settings::init();
  const int slot = slotOfSettings();
  if (DuskbannerStorage::hasSettings(slot)) DuskbannerStorage::loadSettings(slot);
}

void ApplicationStateMachine::startBoardManagers() {
  object().add<ObjectMan>();
  object().add<BoardEventCoordinator>();
  object().add<BoardCollisionCoordinator>();
  object().add<BuffMan>();
  object().add<ActionTimers>();
  object().add<ChallengeMan>();
  object().add<RuleMan>();
  object().add<BonusPropertyLibrary>().initialize(_gameDefinition->bonusProperties);
}

void ApplicationStateMachine::startRunParameters() {
  SimParams::setDefinition(_simDefinition);
  MapParams::setParameters(_normalRunParameters->mapGenParams);
  initializeDailyPuzzles();
  WeeklyChallengeMan::init(_weeklyChallengeRunParameters);
}

void ApplicationStateMachine::instantiateShared() {
  engine::Engine& engine = engine::current();
  engine.instantiate(*_dialogSequencerPrefab, &object());
  if (_saveMismatchUIPrefab) engine.instantiate(*_saveMismatchUIPrefab, &object());
  if (_menuBackPromptSharedPrefab) engine.instantiate(*_menuBackPromptSharedPrefab);
}

void ApplicationStateMachine::onFrame(float) {
  ConsoleHelper::OnUpdate();
  updateStates();
}

void ApplicationStateMachine::onQuit() { ConsoleHelper::OnGameEnd(); }

void ApplicationStateMachine::fireEvent(const ApplicationEvent& event, const EventArgs& args) {
  if (_singleton) _singleton->_stateMachine.fireEvent(event, args);
}

void ApplicationStateMachine::fireEvent(E_ApplicationEvent event, const EventArgs& args) {
  fireEvent(ApplicationEvent(event), args);
}

void ApplicationStateMachine::DEMO_triggerDemoRestart() {
  SimulationTime::addTimeScaleModifier("restartStopTime", 0);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DemoRestart);
  if (_singleton) _singleton->_stateMachine.goToState<StateDemoRestart>();
}

// The machine stops first: its states must not meet services that are gone.
void ApplicationStateMachine::XBOX_hardRestart() {
  if (!_singleton) return;
  _singleton->_stateMachine.stop();
  SimulationTime::reset();
  Settings::reset();
  DKStringTable::reset();
  engine::current().load("empty");
  DoNotDestroyOnLoadManager::destroyAll();
  _singleton->start(_singleton->finishHardRestart());
}

engine::Routine ApplicationStateMachine::finishHardRestart() {
  for (int i = 0; i < framesUntilRestart; ++i) co_await engine::endOfFrame();
  object().destroyNow();
  _singleton = nullptr;
  GameEventDispatcher::reset();
  UIEventDispatcher::reset();
  Control::reset();
  ConsoleHelper::IsCurrentlyResettingGameToPressAScreen = false;
}

void ApplicationStateMachine::DEBUG_tryShow(int number) {
  if (_singleton) _singleton->start(_singleton->tryShow(number));
}

engine::Routine ApplicationStateMachine::tryShow(int number) {
  Transition& curtain = *Transition::singleton();
  curtain.enter(false);
  while (curtain.state() != Transition::E_State::Closed) co_await engine::endOfFrame();
  if (number == 4) {
    _stateMachine.goToState<StateWheelOfWoes>();
    co_return;
  }
  constexpr int purse = 700;  // gold, so that the review has something to count
  Profile::singleton()->modifyLoot(std::max(0, purse - Profile::singleton()->loot()));
  constexpr RunReviewType reviews[] = {RunReviewType::MidRun, RunReviewType::Death,
                                       RunReviewType::Victory};
  _stateMachine.goToState<StateRunReview>(
      RunReviewStartedData{.relicUnlocked = number == 3 ? E_Relic::QuickShot : E_Relic::INVALID,
                           .runReviewType = reviews[number - 1]});
}

void ApplicationStateMachine::reloadStringTables(E_AppLanguage language) {
  constexpr E_StringTable tables[] = {E_StringTable::Game, E_StringTable::Dialog,
                                      E_StringTable::Scene};
  for (E_StringTable table : tables) DKStringTable::unload(table);
  for (E_StringTable table : tables) DKStringTable::load(table, language);
  engine::LanguageFonts::setLanguage(Language::GetShortNameForLanguage(language));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_StringTablesLoaded);
}

void ApplicationStateMachine::initializeSeasonalEventTags() {
  const engine::LocalTime now = engine::services().clock.localNow();
  for (const SeasonalEventDefinition* event : _seasonalEvents) {
    if (event->windowAt(now).contains(now))
      Profile::singleton()->addSeasonalEventTag(event->eventTag);
  }
}

// The season's puzzles are announced from the day before it begins until two days before its end.
void ApplicationStateMachine::initializeDailyPuzzles() {
  const engine::LocalTime now = engine::services().clock.localNow();
  const auto today = std::chrono::floor<std::chrono::days>(now);
  std::vector<const RunParameters*> overrides;
  bool useSeasonalOverride = false;
  bool scheduleFromSeasonalList = false;
  for (const SeasonalEventDefinition* event : _seasonalEvents) {
    const SeasonalWindow window = event->windowAt(now);
    if (event->dailyPuzzleRunParamsOverrides.empty()) continue;
    if (now < window.start - std::chrono::days(1) || now >= window.end) continue;
    overrides = event->dailyPuzzleRunParamsOverrides;
    useSeasonalOverride |= now >= window.start;
    scheduleFromSeasonalList = today != window.end - std::chrono::days(1);
  }
  DailyPuzzleMan::init(_dailyPuzzleRunParameters, overrides, useSeasonalOverride,
                       scheduleFromSeasonalList);
}

}  // namespace N_game
