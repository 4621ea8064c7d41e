#include "app/input/Control.h"
#include "menus/runtypes/UIRunTypeMenuDetailsPanel.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {
namespace {

// Keeps a puzzle locked until the player has come far enough for it, and says when there is a new
// one. On a touch screen, the first tap only shows what it is about.
class UIRunTypeUnlockHelper final : public engine::Component {
 public:
  using Self = UIRunTypeUnlockHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("runType", &Self::_runType)
        .required("event", &Self::_event)
        .field("onRefused", &Self::_onRefused)
        .required("textEntry", &Self::_textEntry)
        .required("lockedTextColor", &Self::_lockedTextColor)
        .required("unlockedTextColor", &Self::_unlockedTextColor)
        .required("lockIconGO", &Self::_lockIconGO)
        .required("newIconGO", &Self::_newIconGO)
        .required("detailsPanel", &Self::_detailsPanel)
        .required("puzzleBanner", &Self::_puzzleBanner)
        .method("openRequested", &Self::openRequested)
        .method("triggerEventIfTutorialCompleted", &Self::triggerEventIfTutorialCompleted)
        .method("onTouched", &Self::onTouched)
        .method("onSelected", &Self::onSelected)
        .method("onUnselected", &Self::onUnselected);
  }

 protected:
  void onEnabled() override { openRequested(); }

 private:
  bool isWeekly() const { return _runType == E_RunType::WeeklyChallenge; }

  bool isUnlocked() const {
    const Profile& profile = *Profile::singleton();
    if (isWeekly()) {
      return profile.hasUnlockedRandomPotions() && WeeklyChallengeMan::getCurrentRunParams();
    }
    return _runType == E_RunType::DailyPuzzle && profile.hasCompletedFirstRunTutorial() &&
           DailyPuzzleMan::getCurrentRunParams();
  }

  int currentID() const {
    return isWeekly() ? WeeklyChallengeMan::getCurrentWeeklyCount()
                      : DailyPuzzleMan::getCurrentDailyCount();
  }
  bool isNew() const {
    const Profile& profile = *Profile::singleton();
    return (isWeekly() ? profile.weeklyLastViewedID() : profile.dailyLastViewedID()) < currentID();
  }

  void openRequested() {
    _unlocked = isUnlocked();
    _textEntry->setColor(_unlocked ? _unlockedTextColor : _lockedTextColor);
    _lockIconGO->setActive(!_unlocked);
    _newIconGO->setActive(_unlocked && isNew());
    _detailsPanel->setLocked(!_unlocked);
  }

  void onTouched() {
    const bool isTouch = Control::getLastActiveDevice() == E_Device::Touch;
    _isFirstLook = isTouch && !_detailsPanel->object().isActiveInScene();
  }

  void triggerEventIfTutorialCompleted() {
    if (std::exchange(_isFirstLook, false)) return;
    if (!_unlocked) return _onRefused();
    _puzzleBanner->closePuzzleBanner();
    _event();
  }

  void onSelected() { _isSelected = true; }

  void onUnselected() {
    if (!std::exchange(_isSelected, false) || !_unlocked || !isNew()) return;
    _newIconGO->setActive(false);
    Profile& profile = *Profile::singleton();
    if (isWeekly()) {
      profile.setLastWeeklyViewed(currentID());
    } else {
      profile.setLastDailyViewed(currentID());
    }
    DuskbannerStorage::saveProfile();
  }

  // Authored
  E_RunType _runType = E_RunType::INVALID;
  engine::Calls<> _event;  // the run may begin
  engine::Calls<> _onRefused;
  engine::Ref<engine::TextRenderer> _textEntry;
  engine::Color _lockedTextColor;
  engine::Color _unlockedTextColor;
  engine::Ref<engine::SceneObject> _lockIconGO;
  engine::Ref<engine::SceneObject> _newIconGO;  // a day or week that the player hasn't seen
  engine::Ref<UIRunTypeMenuDetailsPanel> _detailsPanel;
  engine::Ref<UIPuzzleDisplay> _puzzleBanner;

  // Running
  bool _unlocked = false;
  bool _isSelected = false;
  bool _isFirstLook = false;
};
const engine::Registered<UIRunTypeUnlockHelper> registered{"UIRunTypeUnlockHelper"};

}  // namespace
}  // namespace N_game
