#include "app/Settings.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/run/RunReviewStartedData.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/data/Calls.h"
#include "engine/draw/ParticleEmitter.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroState.h"
#include "hud/review/UIRelicRevealController.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"
#include "run/review/RunReviewScale.h"
#include "run/review/WheelShow.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/DuskbannerStorage.h"
#include "services/achievements/GameAchievements.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

// Counts what the run has earned up a scale, betters the wheel by a panel for each step, and lets
// it turn for a trinket. A won run unveils its relic instead, a weekly challenge its puzzle pieces.
class RunReviewSequenceController final : public WheelShow {
 public:
  using Self = RunReviewSequenceController;
  using Clip = const engine::SoundClip*;

  static void describe(engine::Describe<Self>& type) {
    type.base<WheelShow>()
        .required("scaleDisplay", &Self::_scaleDisplay)
        .required("scaleFocusLightsAnimator", &Self::_scaleFocusLightsAnimator)
        .required("goldRainParticles", &Self::_goldRainParticles)
        .field("goldRainSound", &Self::_goldRainSound)
        .required("scoreTallySpeed", &Self::_scoreTallySpeed)
        .required("panelPopSpeed", &Self::_panelPopSpeed)
        .required("wheelParent", &Self::_wheelParentGO)
        .required("relicParent", &Self::_relicParentGO)
        .required("winner", &Self::_winner)
        .required("fallen", &Self::_fallen)
        .field("onFirstTalkOver", &Self::_onFirstTalkOver)
        .required("trinketRewards", &Self::_trinketRewards)
        .required("trinketRewardsGiftGiverSet", &Self::_trinketRewards_GiftGiverSet)
        .required("scoreThresholds", &Self::_scoreThresholds)
        .required("scoreThresholdsEndless", &Self::_scoreThresholdsEndless)
        .required("scoreAmountBadPerWorld", &Self::_scoreAmountBadPerWorld)
        .required("scoreAmountMediumPerWorld", &Self::_scoreAmountMediumPerWorld)
        .required("applauses", &Self::_applauses)
        .check<&Self::check>();
  }

  RunReviewSequenceController()
      : WheelShow(E_UIEvent::RunReviewStartRequested, E_ApplicationEvent::EAE_RunReviewComplete,
                  E_DialogCategory::RunReview, "REVIEW") {}

 protected:
  void onEnabled() override {
    WheelShow::onEnabled();
    _curtain.join<&Self::onCurtainsOpen>(E_UIEvent::RunReviewCurtainsOpen, this);
    _curtain.join<&Self::triggerSpinPrepDialog>(E_UIEvent::CloseRunReviewLeaderboardRequested,
                                                this);
  }
  void onDisabled() override {
    WheelShow::onDisabled();
    _curtain.leave();
  }

  void onStartRequested(const EventArgs& args) override;
  void onDialogCompleted() override;
  void onWheelStopped(int quality) override;
  void onTrinketAccepted() override;
  void onFrame(float time) override;

 private:
  ENGINE_MEMBER_ENUM(E_RunReviewSequenceState, int, INVALID = -1, IntroDialog, ScoreTalley,
                     ScoreCommentaryDialog, DisplayingReportCard, SpinWheelPrepDialog, SpinWheel,
                     PresentTrinket, OutroDialog, PostOutroDialog, Count)
  using State = E_RunReviewSequenceState;

  void check(const engine::Value& where) const;

  bool isMidRun() const { return _data.runReviewType == RunReviewType::MidRun; }
  bool isVictory() const { return _data.runReviewType == RunReviewType::Victory; }
  bool isWeekly() const { return _data.runType == E_RunType::WeeklyChallenge && !isMidRun(); }
  bool hasWheel() const { return !isVictory() && !isWeekly(); }
  // A last talk, for which the speakers stay on stage after that about the prize.
  bool hasFarewell() const { return !isMidRun() || _isFirst; }

  std::string greeting() const;
  void prepareReward();
  void initializeScoreThresholds();
  static float goldFactor();

  void onCurtainsOpen();
  void tallyUpdate(float time);
  void count(float time);
  void passThreshold();
  void upgradeWheel();
  void tallyComplete();
  void triggerSpinPrepDialog();
  std::string presentation() const;
  std::string farewell() const;
  void announceRelic() const;

  // Authored
  engine::Ref<RunReviewScale> _scaleDisplay;
  engine::Ref<engine::Animator> _scaleFocusLightsAnimator;
  engine::Ref<engine::ParticleEmitter> _goldRainParticles;
  Clip _goldRainSound = nullptr;
  float _scoreTallySpeed = 1;  // seconds from one threshold to the next
  float _panelPopSpeed = 1;    // seconds from one upgrade of the wheel to the next
  engine::Ref<engine::SceneObject> _wheelParentGO;
  engine::Ref<UIRelicRevealController> _relicParentGO;
  engine::Ref<engine::SceneObject> _winner, _fallen;                // after a won or a lost run
  engine::Calls<> _onFirstTalkOver;                                 // the curtain opens now
  std::vector<std::vector<const ItemDefinition*>> _trinketRewards;  // bronze, silver, gold
  std::vector<const ItemDefinition*> _trinketRewards_GiftGiverSet;  // once its presents are known
  std::vector<int> _scoreThresholds, _scoreThresholdsEndless;
  std::vector<int> _scoreAmountBadPerWorld, _scoreAmountMediumPerWorld;
  std::vector<Clip> _applauses;  // bad, medium, good

  // Running
  RunReviewStartedData _data;
  State _state = State::INVALID;
  bool _isFirst = false;
  std::vector<int> _scoreThresholdsModified;
  std::size_t _scoreThresholdIndex = 0;
  int _displayScore = 0, _startScore = 0;
  float _tallyTimer = 0, _panelPopTimer = 0;
  int _upgradesThisReview = 0;
  bool _readyForPanelPopping = false;
  int _rewardQuality = 0;
  int _weeklyRewardPointsEarned = 0;
  bool _skipLeaderboardDisplay = false;
  bool _endsTallyAtOnce = false;  // the count, and what it does to the wheel
  Subscriptions _curtain;
};
const engine::Registered<RunReviewSequenceController> registered{"RunReviewSequenceController"};

void RunReviewSequenceController::check(const engine::Value& where) const {
  constexpr std::size_t qualities = 3, presents = 5;
  if (_trinketRewards.size() != qualities || _applauses.size() != qualities) {
    where.fail("trinketRewards and applauses need three entries each");
  }
  for (const auto& pool : _trinketRewards) {
    if (pool.empty()) where.fail("trinketRewards has an empty list");
  }
  if (_trinketRewards_GiftGiverSet.size() != presents) where.fail("there are five presents");
  if (_scoreThresholds.empty() || _scoreThresholdsEndless.empty() ||
      _scoreAmountBadPerWorld.empty() || _scoreAmountMediumPerWorld.empty()) {
    where.fail("needs thresholds and amounts");
  }
  if (!std::ranges::is_sorted(_scoreThresholds) ||
      !std::ranges::is_sorted(_scoreThresholdsEndless)) {
    where.fail("the thresholds must rise");
  }
}

// --- Behind the curtain

void RunReviewSequenceController::onStartRequested(const EventArgs& args) {
  _data = args.get<RunReviewStartedData>();
  Profile& profile = *Profile::singleton();
  _state = State::IntroDialog;
  _isFirst = isMidRun() && !profile.hasUnlockedScarab();
  const std::string moment = greeting();
  if (isWeekly()) {
    _weeklyRewardPointsEarned = profile.endWeeklyChallenge(isVictory());
    DuskbannerStorage::saveGame(profile.getProfileSlot());
  }
  prepareReward();

  _displayScore = _startScore = profile.runReviewLastScore();
  initializeScoreThresholds();
  const auto next = std::ranges::upper_bound(_scoreThresholdsModified, _displayScore);
  _scoreThresholdIndex =
      std::min(_scoreThresholdsModified.size() - 1,
               static_cast<std::size_t>(next - _scoreThresholdsModified.begin()));
  _scaleDisplay->initializeScale(static_cast<int>(_scoreThresholdIndex));
  _scaleDisplay->setScoreText(_displayScore);
  if (!isVictory()) wheel().initialize();

  SimulationTime::reset();
  play(_applauses[1]);
  playStinger();
  turnLights("TurnOn");
  requestDialog(moment, true);
}

std::string RunReviewSequenceController::greeting() const {
  const Profile& profile = *Profile::singleton();
  if (isMidRun()) {
    const int world = profile.currentWorldIndexModEndless() + 1;
    return _isFirst && world == 1 ? "MID_FIRST" : "MID_" + std::to_string(world);
  }
  if (isWeekly()) return isVictory() ? "WEEKLY_WIN" : "WEEKLY_LOSS";
  if (isVictory()) return profile.getFirstTimeFinalBossKill() ? "VICTORY_FIRST" : "VICTORY";
  return profile.runCount() == 1 ? "END_FIRST" : "END";
}

void RunReviewSequenceController::prepareReward() {
  _winner->setActive(isVictory());
  _fallen->setActive(!isVictory() && !isMidRun());
  _wheelParentGO->setActive(hasWheel());
  _relicParentGO->object().setActive(!hasWheel());
  if (hasWheel()) return;
  if (isWeekly()) {
    _relicParentGO->setPuzzleRewardImage(_weeklyRewardPointsEarned, isVictory());
  } else {
    _relicParentGO->setRelicImage(_data.relicUnlocked);
  }
}

// For a hero who gets less gold, the thresholds are lower.
float RunReviewSequenceController::goldFactor() {
  const HeroState* hero = ObjectMan::getHeroState();
  return hero ? std::min(1.0f, hero->goldMultiplier()) : 1;
}

void RunReviewSequenceController::initializeScoreThresholds() {
  const auto scaled = [](int amount, float factor) {
    return static_cast<int>(factor * static_cast<float>(amount));
  };
  const bool isEndless = RuleMan::any(&RuleDefinition::endlessModeOn);
  for (int threshold : isEndless ? _scoreThresholdsEndless : _scoreThresholds) {
    threshold = scaled(threshold, goldFactor());
    RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
      const float factor = rule.runReviewScoreThresholdMultiplier;
      if (factor > 0) threshold = scaled(threshold, factor);
    });
    _scoreThresholdsModified.push_back(threshold);
  }
}

// --- The count

void RunReviewSequenceController::onCurtainsOpen() {
  _state = State::ScoreTalley;
  _endsTallyAtOnce = false;
  turnLights("TurnOff");
  playTension();
  setSkipping(true);
}

void RunReviewSequenceController::onFrame(float time) {
  if (!isVictory()) wheel().panelUpdate(SimulationTime::getDeltaSimulationTime(time));
  if (_state == State::ScoreTalley) tallyUpdate(time);
  WheelShow::onFrame(time);
}

void RunReviewSequenceController::tallyUpdate(float time) {
  _endsTallyAtOnce |= Control::getActionStarted("DialogSkip");
  if (!_readyForPanelPopping) return count(time);
  if (!hasWheel()) _upgradesThisReview = 0;
  _panelPopTimer += time;
  if (_endsTallyAtOnce) {
    while (_upgradesThisReview > 0) upgradeWheel();
  } else if (_upgradesThisReview > 0 &&
             _panelPopTimer >= _panelPopSpeed / RunReviewWheel::hurry()) {
    upgradeWheel();
  }
  if (_upgradesThisReview > 0) return;
  _goldRainParticles->stop();
  if (AudioMan* audio = AudioMan::singleton()) audio->stopLoopingAmbience();
  setSkipping(false);
  tallyComplete();
}

void RunReviewSequenceController::count(float time) {
  const int gold = Profile::singleton()->loot();
  const float duration = _scoreTallySpeed / RunReviewWheel::hurry();
  const auto hasPassed = [&] {
    return _scoreThresholdIndex < _scoreThresholdsModified.size() &&
           _displayScore >= _scoreThresholdsModified[_scoreThresholdIndex];
  };

  if (_endsTallyAtOnce) {
    _displayScore = gold;
    while (hasPassed()) passThreshold();
  } else {
    _tallyTimer += time;
    const bool isLastStretch = _scoreThresholdIndex >= _scoreThresholdsModified.size();
    const int goal = isLastStretch ? gold : _scoreThresholdsModified[_scoreThresholdIndex];
    const float part = std::clamp(_tallyTimer / duration, 0.0f, 1.0f);
    _displayScore = static_cast<int>(static_cast<float>(_startScore) +
                                     static_cast<float>(goal - _startScore) * part);
    if (isLastStretch && _tallyTimer > duration) _displayScore = gold;
    if (_displayScore <= gold && hasPassed()) passThreshold();
  }

  if (_displayScore >= gold) {
    _displayScore = gold;
    _goldRainParticles->play();
    if (AudioMan* audio = AudioMan::singleton()) {
      audio->stopMusic();
      if (_goldRainSound) audio->playLoopingAmbience(_goldRainSound, false);
    }
    _scaleFocusLightsAnimator->setTrigger("TurnOff");
    turnLights("TurnOn");
    _readyForPanelPopping = true;
  }
  _scaleDisplay->setScoreText(_displayScore);
}

void RunReviewSequenceController::passThreshold() {
  _scaleDisplay->triggerNextGoal();
  ++_scoreThresholdIndex;
  _startScore = _displayScore;
  ++_upgradesThisReview;
  _tallyTimer = 0;
}

void RunReviewSequenceController::upgradeWheel() {
  wheel().upgradePanel();
  _scaleDisplay->triggerNextPile();
  _panelPopTimer = 0;
  --_upgradesThisReview;
}

// --- What the house says to it

void RunReviewSequenceController::tallyComplete() {
  Profile& profile = *Profile::singleton();
  _state = State::ScoreCommentaryDialog;
  const auto isBelow = [&](const std::vector<int>& amounts) {
    const auto last = static_cast<int>(amounts.size()) - 1;
    const int amount = amounts[std::min(profile.currentWorldIndex(), last)];
    return goldFactor() * static_cast<float>(amount) > static_cast<float>(_displayScore);
  };
  const int applause = isBelow(_scoreAmountBadPerWorld)      ? 0
                       : isBelow(_scoreAmountMediumPerWorld) ? 1
                                                             : 2;
  play(_applauses[applause]);
  const bool isTooOld =
      isWeekly() && WeeklyChallengeMan::getCurrentWeeklyCount() != profile.weeklyLastStartedID();
  _skipLeaderboardDisplay = isMidRun() || isTooOld;
  static constexpr const char* words[] = {"GOLD_BAD", "GOLD_MEDIUM", "GOLD_GOOD"};
  const char* moment = isTooOld      ? "GOLD_TOO_OLD"
                       : isVictory() ? "GOLD_VICTORY"
                       : isMidRun()  ? words[applause]
                                     : "GOLD_END";
  playLoop();
  turnLights("Settle");
  DuskbannerTracker::post(
      {E_TrackerEvent::RunReview, {profile.loot(), static_cast<int>(_scoreThresholdIndex)}});
  if (!isVictory()) profile.setRunReviewData(wheel().setProfileData());
  const Settings* settings = Settings::singleton();
  if (settings && !settings->getBoolValue(Settings::E_Setting::ShowLeaderboard)) {
    return triggerSpinPrepDialog();
  }
  requestDialog(moment, true);
}

void RunReviewSequenceController::triggerSpinPrepDialog() {
  _state = State::SpinWheelPrepDialog;
  requestDialog(presentation(), true);
}

std::string RunReviewSequenceController::presentation() const {
  const Profile& profile = *Profile::singleton();
  if (isWeekly()) {
    if (_weeklyRewardPointsEarned < 1) return "PUZZLE_GHOST";
    return isVictory() ? "PUZZLE_ALL" : "PUZZLE_ONE";
  }
  if (isMidRun() || _data.runType != E_RunType::Normal) return "SPIN";
  if (!isVictory()) return profile.runCount() == 1 ? "SPIN_END_FIRST" : "SPIN_END";
  if (_data.relicUnlocked != E_Relic::INVALID) return "RELIC";
  return profile.checkIfAllRelicsMastered() ? "RELICS_MASTERED" : "RELICS_UNLOCKED";
}

std::string RunReviewSequenceController::farewell() const {
  const Profile& profile = *Profile::singleton();
  if (isWeekly()) return "BYE_WEEKLY";
  if (isMidRun()) return "BYE_MID_FIRST";
  if (!isVictory()) return "BYE_END";
  const bool isFirst = _data.runType == E_RunType::Normal &&
                       profile.getRelicsUnlockedCountByPool(E_RelicPool::Shipping) < 2;
  return isFirst ? "BYE_VICTORY_FIRST" : "BYE_VICTORY";
}

void RunReviewSequenceController::announceRelic() const {
  if (!isVictory() || _data.relicUnlocked == E_Relic::INVALID) return;
  const RelicDefinition* relic = GameParams::getRelicDefinition(_data.relicUnlocked);
  UIEventDispatcher::fireEvent(E_UIEvent::UnlockPromptRequested,
                               UnlockPromptRequestedData{.relicDefinition = relic});
}

void RunReviewSequenceController::onDialogCompleted() {
  switch (_state) {
    case State::IntroDialog:
      _onFirstTalkOver();
      return openCurtain();
    case State::ScoreCommentaryDialog:
      if (_skipLeaderboardDisplay) return triggerSpinPrepDialog();
      return UIEventDispatcher::fireEvent(E_UIEvent::TitleLeaderboardRequested, _data.runType);
    case State::SpinWheelPrepDialog:
      if (hasWheel()) {
        _state = State::SpinWheel;
        return startSpin();
      }
      CameraController::removeZoomModifier("bossdeathzoom");
      announceRelic();
      _state = State::PostOutroDialog;
      return requestDialog(farewell(), false);
    case State::OutroDialog:
      if (!hasFarewell()) break;
      _state = State::PostOutroDialog;
      // The first review of all unlocks the scarabs.
      if (isMidRun()) Profile::singleton()->unlockScarab();
      return requestDialog(farewell(), false);
    case State::PostOutroDialog:
      break;
    default:
      return;
  }
  _state = State::Count;
  wrapItUp();
}

// --- The prize

void RunReviewSequenceController::onWheelStopped(int quality) {
  static constexpr int presentsOfQuality[] = {1, 1, 2, 2, 3};
  _rewardQuality = quality;
  if (quality <= 0) {
    _state = State::OutroDialog;
    play(_noRewardSound);
    playLoop();
    requestDialog("PRIZE_0", hasFarewell());
  } else {
    _state = State::PresentTrinket;
    play(_applauses[quality - 1]);
    playStinger();
    Profile& profile = *Profile::singleton();
    std::vector<const ItemDefinition*> pool = _trinketRewards[quality - 1];
    for (std::size_t i = 0; i < _trinketRewards_GiftGiverSet.size(); ++i) {
      if (profile.giftGiverWOWTrinketsUnlocked()[i] && presentsOfQuality[i] == quality) {
        pool.push_back(_trinketRewards_GiftGiverSet[i]);
      }
    }
    giveTrinket(pool, isMidRun());
    if (!isMidRun()) {  // what a lost run gives is for the next one
      profile.setEndOfRunTrinket(givenTrinket());
      DuskbannerStorage::saveGame(profile.getProfileSlot());
    }
  }
  GameAchievements::onRunReviewTrinketGranted(quality);
}

void RunReviewSequenceController::onTrinketAccepted() {
  if (_state != State::PresentTrinket) return;
  _state = State::OutroDialog;
  requestDialog("PRIZE_" + std::to_string(_rewardQuality), hasFarewell());
}

}  // namespace
}  // namespace N_game
