#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/text/TextRenderer.h"
#include "menus/runsetup/TimeLeft.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

std::string sceneText(const std::string& id) {
  return DKStringTable::getEntry(E_StringTable::Scene, id);
}

std::string stars(int difficulty) {
  std::string text;
  for (int star = 1; star <= 3; ++star) {
    text += star <= difficulty ? "<q=star>" : "<q=star-empty>";
  }
  return text;
}

// What today's puzzle or this week's challenge is, how long it is to be had, and what the player
// has made of it.
class UIRunTypeMenuDetailsPanel final : public engine::Component {
 public:
  using Self = UIRunTypeMenuDetailsPanel;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("runType", &Self::_runType)
        .required("textTitle", &Self::_textTitle)
        .required("textDescription", &Self::_textDescription)
        .required("textCountdown", &Self::_textCountdown)
        .required("textDifficultyStars", &Self::_textDifficultyStars)
        .required("heroStickers", &Self::_heroStickers)
        .required("doneSticker", &Self::_doneSticker)
        .field("failedSticker", &Self::_failedSticker)
        .field("weekly1TitleID", &Self::_weekly1TitleID)
        .field("weekly2TitleID", &Self::_weekly2TitleID);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::initializeDetails>(E_GameEvent::EGE_StringTablesLoaded, this);
    initializeDetails();
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float) override {
    if (currentIndex() != _runIndex) initializeDetails();  // midnight
    _textCountdown->setText(timeLeft(isWeekly() ? WeeklyChallengeMan::getSecondsToNextChallenge()
                                                : DailyPuzzleMan::getSecondsToNextChallenge()));
  }

 private:
  bool isWeekly() const { return _runType == E_RunType::WeeklyChallenge; }
  int currentIndex() const {
    return isWeekly() ? WeeklyChallengeMan::getCurrentWeeklyCount()
                      : DailyPuzzleMan::getCurrentDailyCount();
  }

  void initializeDetails() {
    if (!isWeekly()) ApplicationStateMachine::singleton()->initializeDailyPuzzles();
    _runIndex = currentIndex();
    showResult();
    const RunParameters* run = isWeekly() ? WeeklyChallengeMan::getCurrentRunParams()
                                          : DailyPuzzleMan::getCurrentRunParams();
    if (!run) return;
    _textTitle->setText(title());
    _textDifficultyStars->setText(stars(run->difficultyLevel));
    for (int hero = 0; hero < std::ssize(_heroStickers); ++hero) {
      _heroStickers[hero]->setActive(hero == static_cast<int>(run->startingHero));
    }
    _textDescription->setText(describeRules(*run));
  }

  std::string title() const {
    if (!isWeekly()) return sceneText("S_title_runtype_DailyPuzzle_entry_name");
    const auto kind = WeeklyChallengeMan::getChallengeTypeFromCount(_runIndex);
    const bool isChaos = kind == WeeklyChallengeMan::E_WeeklyChallengeType::Chaos;
    return sceneText(isChaos ? _weekly1TitleID : _weekly2TitleID);
  }

  void showResult() {
    const Profile& profile = *Profile::singleton();
    const bool isDone = isWeekly() ? profile.isWeeklyCompletedByID(_runIndex)
                                   : profile.isDailyCompleteByID(_runIndex);
    _doneSticker->setActive(isDone);
    if (_failedSticker) {
      _failedSticker->setActive(!isDone && profile.isWeeklyAlreadyFailedByID(_runIndex));
    }
  }

  // The first line is its name.
  static std::string describeRules(const RunParameters& run) {
    std::string text;
    for (const std::string& rule : run.getRuleStrings()) {
      text += text.empty() ? "<c=ember>" + rule + "</c>" : "\n" + rule;
    }
    return text;
  }

  E_RunType _runType = E_RunType::DailyPuzzle;
  engine::Ref<engine::TextRenderer> _textTitle;
  engine::Ref<engine::TextRenderer> _textDescription;
  engine::Ref<engine::TextRenderer> _textCountdown;
  engine::Ref<engine::TextRenderer> _textDifficultyStars;
  std::vector<engine::Ref<engine::SceneObject>> _heroStickers;  // by E_Hero
  engine::Ref<engine::SceneObject> _doneSticker;
  engine::Ref<engine::SceneObject> _failedSticker;
  TextId _weekly1TitleID;  // of chaos
  TextId _weekly2TitleID;
  int _runIndex = 0;  // the day or week that is shown
  Subscriptions _events;
};
const engine::Registered<UIRunTypeMenuDetailsPanel> registered{"UIRunTypeMenuDetailsPanel"};

}  // namespace
}  // namespace N_game
