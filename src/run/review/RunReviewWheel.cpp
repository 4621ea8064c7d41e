#include "run/review/RunReviewWheel.h"

#include "app/Settings.h"
#include "app/random/StatefulRandom.h"
#include "board/ObjectMan.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Clock.h"
#include "engine/system/Log.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "presentation/sound/AudioMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<RunReviewWheel> registered{"RunReviewWheel"};

constexpr int bestQuality = 3;
constexpr float hangsStill = 15;  // degrees; a pointer that leans no further counts as still

float inCircle(float degrees) {
  const float rest = std::fmod(degrees, 360.0f);
  return rest < 0 ? rest + 360 : rest;
}

int woeCategoryOf(const ItemDefinition* trinket) {
  const auto& categories = GameParams::woeTrinkets();
  for (std::size_t i = 0; i < categories.size(); ++i) {
    if (std::ranges::count(categories[i].woeTrinkets, trinket)) return static_cast<int>(i);
  }
  return -1;
}

}  // namespace

void RunReviewWheel::WoePanelPopCheckOrderCategory::describe(
    engine::Describe<WoePanelPopCheckOrderCategory>& type) {
  type.required("categoryPanelIndices", &WoePanelPopCheckOrderCategory::categoryPanelIndices);
}

void RunReviewWheel::describe(engine::Describe<RunReviewWheel>& type) {
  using Self = RunReviewWheel;
  type.base<engine::Component>()
      .required("panels", &Self::_panels)
      .required("wiggler", &Self::_wiggler)
      .field("spinMaxSpeed", &Self::_spinMaxSpeed)
      .field("spinTime", &Self::_spinTime)
      .field("spinTimerVariance", &Self::_spinTimerVariance)
      .field("spinSlowDownTime", &Self::_spinSlowDownTime)
      .field("settleSpeed", &Self::_settleSpeed)
      .field("angleOffset", &Self::_angleOffset)
      .field("wigglerStartRotationTriggerAngle", &Self::_wigglerStartRotationTriggerAngle)
      .field("wigglerEndRotationTriggerAngle", &Self::_wigglerEndRotationTriggerAngle)
      .field("wigglerRotationLerpCurve", &Self::_wigglerRotationLerpCurve)
      .field("rotateTickSound", &Self::_rotateTickSound)
      .field("isWheelOfWoes", &Self::_isWheelOfWoes)
      .field("woesStartingCategories", &Self::_woesStartingCategories)
      .field("woesPanelPopCheckOrder", &Self::_woesPanelPopCheckOrder)
      .check<&Self::check>();
}

void RunReviewWheel::check(const engine::Value& where) const {
  if (_panels.size() < 2) where.fail("needs two panels at least");
  for (int degrees = 0; degrees < 360; ++degrees) {
    const auto angle = static_cast<float>(degrees);
    const std::optional<float> rest = restOf(angle);
    if (!rest) {
      where.fail(
          "would never settle: the \"wigglerRotationLerpCurve\" lets the wiggler never hang");
    }
    if (panelAt(*rest) != panelAt(angle)) {
      where.fail("would settle on another panel than the one that counts");
    }
  }
}

std::optional<float> RunReviewWheel::restOf(float finalAngle) const {
  const float step = _settleSpeed < 0 ? -1.0f : 1.0f;
  for (int i = 0; i < (_settleSpeed == 0 ? 1 : 360); ++i) {
    const float angle = inCircle(finalAngle + static_cast<float>(i) * step);
    if (inCircle(wigglerAngleAt(angle)) <= hangsStill) return angle;
  }
  return std::nullopt;
}

// --- Before it turns

void RunReviewWheel::initialize() {
  _rng = Profile::singleton()->getRunReviewRewardRandom();
  chooseSpeeds();
  _spinning = true;
  if (_isWheelOfWoes) {
    initializeWoes();
  } else {
    initializeReview();
  }
  _spinAudioAngleCounter = 6;
}

float RunReviewWheel::hurry() {
  const Settings* settings = Settings::singleton();
  return settings && settings->getBoolValue(Settings::E_Setting::AutoFastTallyOn) ? 2 : 1;
}

void RunReviewWheel::chooseSpeeds() {
  _spinTimeTarget = (_spinTime + _rng->Range(-_spinTimerVariance, _spinTimerVariance)) / hurry();
  _spinSpeed = _spinMaxSpeedInternal = _spinMaxSpeed * hurry();
}

// For each woe that the hero carries already, one panel of its kind is made harmless.
void RunReviewWheel::initializeWoes() {
  for (std::size_t i = 0; i < _woesStartingCategories.size() && i < _panels.size(); ++i) {
    _panels[i]->initializeQuality(_woesStartingCategories[i]);
  }
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero) return;
  int replacementsLeft = RuleMan::any(&RuleDefinition::endlessModeOn) ? 1 : 999;
  std::size_t next = 0;
  for (const auto& trinket : hero->getWoeTrinkets()) {
    if (replacementsLeft < 1) return;
    const int category = woeCategoryOf(trinket->definition());
    if (category == bestQuality) continue;  // the mildest kind changes no panel
    const std::size_t place = next++;
    if (category < 0 || category >= static_cast<int>(_woesPanelPopCheckOrder.size())) continue;
    const auto& order = _woesPanelPopCheckOrder[category].categoryPanelIndices;
    if (place >= order.size() || order[place] >= static_cast<int>(_panels.size())) continue;
    _panels[order[place]]->initializeQuality(0);
    --replacementsLeft;
  }
}

void RunReviewWheel::initializeReview() {
  const std::vector<int>& kept = Profile::singleton()->runReviewPanelQualities();
  for (std::size_t i = 0; i < _panels.size(); ++i) {
    _panels[i]->initializeQuality(i < kept.size() ? kept[i] : 0);
    const int quality = _panels[i]->getCurrentQuality();
    const int index = static_cast<int>(i);
    if (quality < bestQuality) _validPanelIndicesForUpgrade.push_back(index);
    if (quality <= 0) _validPanelindicesForUpgradeFirstPriority.push_back(index);
  }
  // One panel stays empty until all others have something. It is drawn even if there is none, since
  // the draws that follow depend on it.
  auto& first = _validPanelindicesForUpgradeFirstPriority;
  const int kept0 = _rng->Range(0, static_cast<int>(first.size()));
  if (!first.empty()) first.erase(first.begin() + kept0);
}

void RunReviewWheel::upgradePanel() {
  auto& first = _validPanelindicesForUpgradeFirstPriority;
  auto& all = _validPanelIndicesForUpgrade;
  int panel;
  if (!first.empty()) {
    const auto chosen = first.begin() + _rng->Range(0, static_cast<int>(first.size()));
    panel = *chosen;
    first.erase(chosen);
  } else if (!all.empty()) {
    panel = all[_rng->Range(0, static_cast<int>(all.size()))];
  } else {
    return;
  }
  _panels[panel]->upgradePanel();
  if (_panels[panel]->getCurrentQuality() >= bestQuality) std::erase(all, panel);
}

std::vector<int> RunReviewWheel::setProfileData() const {
  std::vector<int> qualities;
  for (const auto& panel : _panels) qualities.push_back(panel->getCurrentQuality());
  return qualities;
}

void RunReviewWheel::panelUpdate(float timeScaledDt) {
  for (const auto& panel : _panels) panel->updateGravity(timeScaledDt);
}

// --- The spin

void RunReviewWheel::resetSpin() {
  _spinComplete = _settling = _slowDownMode = false;
  _spinning = true;
  _spinTimer = _spinSlowDownTimer = 0;
  chooseSpeeds();
}

void RunReviewWheel::spinUpdate() {
  if (_spinComplete) return;
  const float time = engine::services().clock.frameTime();
  if (_spinning && !_slowDownMode) {
    _spinTimer += time;
    rotateWheel();
    _slowDownMode = _spinTimer > _spinTimeTarget;
  } else if (_spinning) {
    _spinSlowDownTimer += time;
    const float part = std::clamp(_spinSlowDownTimer / _spinSlowDownTime, 0.0f, 1.0f);
    _spinSpeed = _spinMaxSpeedInternal * (1 - part);
    rotateWheel();
    if (_spinSlowDownTimer < _spinSlowDownTime) return;
    _spinning = false;
    _settling = true;
    _finalAngle = angle();
  } else if (_settling) {
    _spinSpeed = _settleSpeed;
    if (wigglerAngle() > hangsStill) {
      rotateWheel();
    } else {
      _spinComplete = true;
    }
  }
}

float RunReviewWheel::degreesLeft() const {
  if (_spinning && !_slowDownMode) return std::numeric_limits<float>::infinity();
  const float part = 1 - std::clamp(_spinSlowDownTimer / _spinSlowDownTime, 0.0f, 1.0f);
  return _spinMaxSpeedInternal * _spinSlowDownTime * part * part / 2;
}

void RunReviewWheel::rotateWheel() {
  const float turn = _spinSpeed * engine::services().clock.frameTime();
  _spinAudioAngleCounter += std::abs(turn);
  object().setAngle(object().angle() + turn);
  if (_spinAudioAngleCounter > panelAngleIncriment()) {
    if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(_rotateTickSound, 0.9f, 1.1f);
    _spinAudioAngleCounter = 0;
  }
  wiggle();
}

void RunReviewWheel::wiggle() {
  if (_settling && wigglerAngle() <= 1) return;
  _wiggler->setAngle(wigglerAngleAt(angle()));
}

float RunReviewWheel::wigglerAngleAt(float wheelAngle) const {
  const auto inPanel = [size = panelAngleIncriment()](float degrees) {
    return std::abs(std::fmod(degrees, size));
  };
  const float start = inPanel(_wigglerStartRotationTriggerAngle);
  const float end = inPanel(_wigglerEndRotationTriggerAngle);
  const float part =
      end == start ? 0 : std::clamp((inPanel(wheelAngle) - start) / (end - start), -1.0f, 1.0f);
  return _wigglerRotationLerpCurve.at(part < 0 ? 0 : 1 - part);
}

void RunReviewWheel::completeSpinImmediate() {
  const int panels = _rng->Range(0, static_cast<int>(_panels.size()) - 1);
  object().setAngle(static_cast<float>(panels) * panelAngleIncriment());
  _wiggler->setAngle(0);
  _finalAngle = angle();
  _spinning = false;
  _spinComplete = true;
}

float RunReviewWheel::panelAngleIncriment() const {
  return static_cast<float>(360 / static_cast<int>(_panels.size()));
}
float RunReviewWheel::angle() const { return inCircle(object().angle()); }
float RunReviewWheel::wigglerAngle() const { return inCircle(_wiggler->angle()); }

int RunReviewWheel::getFinalPanelQuality() const {
  const int index = panelAt(_finalAngle);
  engine::log().info("Final Panel Index: " + std::to_string(index));
  return _panels[index]->getCurrentQuality();
}

int RunReviewWheel::panelAt(float wheelAngle) const {
  const int index =
      static_cast<int>(std::floor((wheelAngle + _angleOffset) / panelAngleIncriment()));
  return index >= 0 && index < static_cast<int>(_panels.size()) ? index : 0;
}

}  // namespace N_game
