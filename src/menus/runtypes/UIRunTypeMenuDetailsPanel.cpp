#include "menus/runtypes/UIRunTypeMenuDetailsPanel.h"

#include "app/ListEx.h"
#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "heroes/abilities/Ability.h"
#include "heroes/items/ItemDefinition.h"
#include "menus/runtypes/TimeLeft.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/profile/Profile.h"
#include "run/profile/RunParameters.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

const engine::Registered<UIRunTypeMenuDetailsPanel> registered{"UIRunTypeMenuDetailsPanel"};

using N_extensions::ListEx;

bool isOneOf(std::initializer_list<E_AppLanguage> languages) {
  const auto own = Settings::singleton()->currentLanguage();
  return std::find(languages.begin(), languages.end(), own) != languages.end();
}

std::string bullet() {
  using enum E_AppLanguage;
  const std::vector<std::string>& tags = Profile::singleton()->seasonalEventTags();
  const std::string mark = ListEx::Contains(tags, std::string("halloween")) ? "<q=season/pumpkin>"
                           : ListEx::Contains(tags, std::string("winter"))  ? "<q=snowflake>"
                                                                            : "•";
  return isOneOf({Japanese, Chinese_Simplified, Chinese_Traditional}) ? mark : mark + " ";
}

std::string describeRules(const RunParameters& run) {
  using enum E_AppLanguage;
  std::string text = isOneOf({Japanese, Russian, Korean}) ? "<s=.9>" : "";
  for (const std::string& rule : run.getRuleStrings()) text += bullet() + rule + "<br>";
  return text;
}

void show(const std::vector<engine::Ref<engine::SceneObject>>& objects, bool areShown) {
  for (const auto& object : objects) object->setActive(areShown);
}

}  // namespace

void UIRunTypeMenuDetailsPanel::describe(engine::Describe<UIRunTypeMenuDetailsPanel>& type) {
  using Self = UIRunTypeMenuDetailsPanel;
  type.base<engine::Component>()
      .required("runType", &Self::_runType)
      .required("textTitle", &Self::_textTitle)
      .required("textDescription", &Self::_textDescription)
      .required("textCountdown", &Self::_textCountdown)
      .required("textLoadoutDetails", &Self::_textLoadoutDetails)
      .required("textDifficultyStars", &Self::_textDifficultyStars)
      .required("puzzleDisplay", &Self::_puzzleDisplay)
      .required("lockedDescriptionID", &Self::_lockedDescriptionID)
      .field("weekly1TitleID", &Self::_weekly1TitleID)
      .field("weekly2TitleID", &Self::_weekly2TitleID)
      .required("heroStickers", &Self::_heroStickers)
      .required("puzzlePieceStickers", &Self::_puzzlePieceStickers)
      .field("itemsToIgnoreForStartingLoadoutDisplay",
             &Self::_itemsToIgnoreForStartingLoadoutDisplay)
      .field("leaderboardButtons", &Self::_leaderboardButtons)
      .field("startButtons", &Self::_startButtons)
      .field("poster", &Self::_poster);
}

void UIRunTypeMenuDetailsPanel::onEnabled() {
  _events.join<&UIRunTypeMenuDetailsPanel::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
  refresh();
}

void UIRunTypeMenuDetailsPanel::setLocked(bool isLocked) {
  if (std::exchange(_modeLocked, isLocked) != isLocked && isRunning()) refresh();
}

void UIRunTypeMenuDetailsPanel::onFrame(float) {
  if (currentIndex() != _runIndex) refresh();  // midnight
  _textCountdown->setText(timeLeft(isWeekly() ? WeeklyChallengeMan::getSecondsToNextChallenge()
                                              : DailyPuzzleMan::getSecondsToNextChallenge()));
}

int UIRunTypeMenuDetailsPanel::currentIndex() const {
  return isWeekly() ? WeeklyChallengeMan::getCurrentWeeklyCount()
                    : DailyPuzzleMan::getCurrentDailyCount();
}

void UIRunTypeMenuDetailsPanel::refresh() {
  initializeDetails();
  if (!_modeLocked) return;
  _textDescription->setText(sceneText(_lockedDescriptionID));
  _textLoadoutDetails->setText("");
  show(_startButtons, false);
}

void UIRunTypeMenuDetailsPanel::initializeDetails() {
  _puzzleDisplay->openPuzzleBanner();
  _runIndex = currentIndex();
  const RunParameters* run = nullptr;
  if (isWeekly()) {
    using enum WeeklyChallengeMan::E_WeeklyChallengeType;
    run = WeeklyChallengeMan::getCurrentRunParams();
    const bool isChaos = WeeklyChallengeMan::getChallengeTypeFromCount(_runIndex) == Chaos;
    _textTitle->setText(sceneText(isChaos ? _weekly1TitleID : _weekly2TitleID));
  } else {
    ApplicationStateMachine::singleton()->initializeDailyPuzzles();
    run = DailyPuzzleMan::getCurrentRunParams();
    _textTitle->setText(sceneText("S_title_runtype_DailyPuzzle_entry_name"));
  }
  setPuzzlePieceStickers();
  show(_leaderboardButtons, isWeekly());
  show(_startButtons, true);
  if (!run) return;
  setDifficultyStars(run->difficultyLevel);
  setHeroStickers(static_cast<int>(run->startingHero));
  _textDescription->setText(describeRules(*run));
  if (_poster) _poster->setPicture(run->poster);
  _textLoadoutDetails->setText(loadoutOf(*run));
}

// Who wins a challenge gets all pieces, who tries it gets one.
void UIRunTypeMenuDetailsPanel::setPuzzlePieceStickers() const {
  const Profile& profile = *Profile::singleton();
  const bool hasAll = isWeekly() ? profile.isWeeklyCompletedByID(_runIndex)
                                 : profile.isDailyCompleteByID(_runIndex);
  const bool hasFirst = isWeekly() && profile.isWeeklyAlreadyFailedByID(_runIndex);
  for (std::size_t i = 0; i < _puzzlePieceStickers.size(); ++i) {
    _puzzlePieceStickers[i]->setBool("Unlocked", hasAll || (hasFirst && i == 0));
  }
}

void UIRunTypeMenuDetailsPanel::setDifficultyStars(int difficultyLevel) {
  if (difficultyLevel < 1 || difficultyLevel > 3) return;
  std::string text;
  for (int star = 1; star <= 3; ++star) {
    text += star <= difficultyLevel ? "<q=star>" : "<q=star-empty>";
  }
  _textDifficultyStars->setText(StringProcessor::fill(sceneText("s_runtype_hardness"), text));
}

void UIRunTypeMenuDetailsPanel::setHeroStickers(int runHeroIndex) {
  for (int hero = 0; hero < std::ssize(_heroStickers); ++hero) {
    _heroStickers[hero]->setActive(hero == runHeroIndex);
  }
}

std::string UIRunTypeMenuDetailsPanel::loadoutOf(const RunParameters& run) const {
  std::string text;
  const auto add = [&](const std::string& name) { text += (text.empty() ? "" : ", ") + name; };
  const StartingHeroLoadout& loadout = run.startingHeroLoadout;
  for (const ItemDefinition* item : {loadout.weapon, loadout.armor}) {
    const bool isPlain = ListEx::Contains(_itemsToIgnoreForStartingLoadoutDisplay, item);
    if (item && !isPlain) add(item->playerFacingName());
  }
  for (const Ability* ability : {loadout.ability1, loadout.ability2}) {
    const bool isEmptySlot = ability && ability->isEmptySlot();
    if (ability && !isEmptySlot) add(ability->playerFacingName());
  }
  if (loadout.trinket) add(loadout.trinket->playerFacingName());
  return text.empty() ? sceneText("s_relics_screen_unknown_description") : text;
}

}  // namespace N_game
