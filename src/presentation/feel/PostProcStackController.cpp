#include "app/PerfMan.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/events/ActorEvents.h"
#include "engine/data/Curve.h"
#include "engine/draw/PostProcessing.h"

namespace N_game {
namespace {

using Profile = engine::PostProcessingProfile;

constexpr float nothing = 0.0001f;  // of health, in percent

N_application::PerfSettingProfile performance() {
  const N_application::PerfMan* perfMan = N_application::PerfMan::singleton();
  return perfMan ? perfMan->currentPerfProfile() : N_application::PerfSettingProfile();
}

// Colours the board by the hero's health: a pulse when little is left, another world when nothing
// is.
class PostProcStackController final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_State, int, INVALID = -1, Default, DefaultToOverdrive, OverdriveToDanger,
                     Danger, DangerToDefault, LowHealth)

  static void describe(engine::Describe<PostProcStackController>& type) {
    using Self = PostProcStackController;
    type.base<engine::Component>()
        .field("defaultProfile", &Self::_defaultProfile)
        .required("overdriveProfile", &Self::_overdriveProfile)
        .required("dangerProfile", &Self::_dangerProfile)
        .required("lowHealthProfile", &Self::_lowHealthProfile)
        .required("lowHealthPercent", &Self::_lowHealthPercent)
        .required("defaultToOverdrive", &Self::_defaultToOverdrive)
        .required("overdriveToDanger", &Self::_overdriveToDanger)
        .required("dangerToDefault", &Self::_dangerToDefault)
        .required("lowHealthLoop", &Self::_lowHealthLoop);
  }

 protected:
  void onEnabled() override {
    using Self = PostProcStackController;
    _postProc = object().get<engine::PostProcessing>();
    _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&Self::onPerfSettingsUpdated>(E_GameEvent::EGE_PerfSettingUpdated, this);
    if (!performance().disablePostProcessing) _state = E_State::Default;
    onPerfSettingsUpdated();
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float time) override {
    if (!isAnimating() || performance().disablePostProcessing) return;
    _time += time;
    if (_time > getCurveForState(_state).lastTime()) {
      goOn();
      if (!isAnimating()) return;
    }
    const auto& [from, to] = waysOfStates.at(_state);
    blend(this->*from, this->*to, getCurveForState(_state).at(_time));
  }

 private:
  // What a state blends from and to. `_intermediateProfile` is the look when the change began.
  using Way = std::pair<Profile PostProcStackController::*, Profile PostProcStackController::*>;
  static const std::map<E_State, Way> waysOfStates;

  bool isAnimating() const { return waysOfStates.contains(_state); }

  const engine::KeyedCurve& getCurveForState(E_State state) const {
    switch (state) {
      case E_State::DefaultToOverdrive:
        return _defaultToOverdrive;
      case E_State::OverdriveToDanger:
        return _overdriveToDanger;
      case E_State::LowHealth:
        return _lowHealthLoop;
      default:
        return _dangerToDefault;
    }
  }

  void enter(E_State state) {
    _state = state;
    _time = 0;
  }

  // At the end of a state's curve.
  void goOn() {
    switch (_state) {
      case E_State::DefaultToOverdrive:
        return enter(E_State::OverdriveToDanger);
      case E_State::OverdriveToDanger:
        return enter(E_State::Danger);
      case E_State::LowHealth:
        return enter(E_State::LowHealth);
      default:
        break;
    }
    const bool isLow = _currentHeroHealthPercent <= _lowHealthPercent;
    shown().colorGrading.isEnabled = isLow;
    enter(isLow ? E_State::LowHealth : E_State::Default);
  }

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (performance().disablePostProcessing || !change.target || !change.target->hero()) return;
    const float before = change.prevHealthPercent;
    const float now = _currentHeroHealthPercent = change.finalHealthPercent;
    const float low = _lowHealthPercent;
    if (before > nothing && now < nothing) {
      leaveFor(E_State::DefaultToOverdrive);
    } else if ((before < nothing && now > nothing) || (before <= low && now > low)) {
      leaveFor(E_State::DangerToDefault);
    } else if (now <= low && now > nothing) {
      leaveFor(E_State::LowHealth);
    }
  }

  void leaveFor(E_State state) {
    _intermediateProfile = shown();
    if (state != E_State::DangerToDefault) shown().colorGrading.isEnabled = true;
    enter(state);
  }

  // Another performance profile starts from the plain look; what was under way goes on from there.
  void onPerfSettingsUpdated() {
    const bool isOff = performance().disablePostProcessing;
    _postProc->setEnabled(!isOff);
    if (isOff) return;
    shown() = {};
    blend(_defaultProfile, _defaultProfile, 0);
  }

  void blend(const Profile& from, const Profile& to, float alpha) {
    const N_application::PerfSettingProfile spared = performance();
    const float part = std::clamp(alpha, 0.0f, 1.0f);
    const auto modify = [&](Profile::Effect Profile::* effect, bool isSpared) {
      if (isSpared) return;
      (shown().*effect).isEnabled = true;
      (shown().*effect).intensity =
          glm::mix((from.*effect).intensity, (to.*effect).intensity, part);
    };
    modify(&Profile::vignette, spared.disableVignettePP);
    modify(&Profile::bloom, spared.disableBloomPP);
    modify(&Profile::chromaticAberration, spared.disableChromaticAberationPP);
    Profile::ColorGrading& grading = shown().colorGrading;
    if (spared.disableColorGradingPP) {
      grading.isEnabled = false;
      return;
    }
    const Profile::ColorGrading &a = from.colorGrading, &b = to.colorGrading;
    grading.postExposure = glm::mix(a.postExposure, b.postExposure, part);
    grading.saturation = glm::mix(a.saturation, b.saturation, part);
    grading.contrast = glm::mix(a.contrast, b.contrast, part);
    grading.blueOutput = glm::mix(a.blueOutput, b.blueOutput, part);
  }

  Profile& shown() { return _postProc->profile; }

  // Authored
  Profile _defaultProfile, _overdriveProfile, _dangerProfile, _lowHealthProfile;
  float _lowHealthPercent = 25;
  engine::KeyedCurve _defaultToOverdrive, _overdriveToDanger, _dangerToDefault, _lowHealthLoop;

  // Running
  engine::Ref<engine::PostProcessing> _postProc;
  Profile _intermediateProfile;
  float _currentHeroHealthPercent = 100;
  E_State _state = E_State::INVALID;
  float _time = 0;
  Subscriptions _events;
};

using Stack = PostProcStackController;
const std::map<Stack::E_State, Stack::Way> Stack::waysOfStates{
    {E_State::DefaultToOverdrive, {&Stack::_intermediateProfile, &Stack::_overdriveProfile}},
    {E_State::OverdriveToDanger, {&Stack::_overdriveProfile, &Stack::_dangerProfile}},
    {E_State::DangerToDefault, {&Stack::_intermediateProfile, &Stack::_defaultProfile}},
    {E_State::LowHealth, {&Stack::_defaultProfile, &Stack::_lowHealthProfile}}};

const engine::Registered<PostProcStackController> registered{"PostProcStackController"};

}  // namespace
}  // namespace N_game
