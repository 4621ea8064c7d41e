// Small helpers of the title and its neighbours.
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/system/Machine.h"
#include "engine/system/Random.h"
#include "menus/front/Transition.h"
#include "run/profile/Profile.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

// Lets clips and menus show and hide the game's name.
class UITitleLogoHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UITitleLogoHelper>& type) {
    type.base<engine::Component>()
        .method("callLogoEnter", &UITitleLogoHelper::callLogoEnter)
        .method("callLogoExit", &UITitleLogoHelper::callLogoExit)
        .method("playLogo", &UITitleLogoHelper::playLogo);
  }

 private:
  void callLogoEnter() { Transition::singleton()->logoEnter(); }
  void playLogo(const std::string& clip) { Transition::singleton()->playLogo(clip); }
  void callLogoExit() { Transition::singleton()->logoExit(); }
};
const engine::Registered<UITitleLogoHelper> registered{"UITitleLogoHelper"};

class UILinkToWebHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UILinkToWebHelper>& type) {
    type.base<engine::Component>()
        .required("url", &UILinkToWebHelper::_url)
        .method("openBrowserToURL", &UILinkToWebHelper::openBrowserToURL);
  }

 private:
  void openBrowserToURL() { engine::services().machine.openWebAddress(_url); }

  std::string _url;
};
const engine::Registered<UILinkToWebHelper> registered{"UILinkToWebHelper"};

// Like UILinkToWebHelper, but the call brings the address.
class OpenUrl final : public engine::Component {
 public:
  static void describe(engine::Describe<OpenUrl>& type) {
    type.base<engine::Component>().method("OpenURL", &OpenUrl::OpenURL);
  }

 private:
  void OpenURL(const std::string& url) { engine::services().machine.openWebAddress(url); }
};
const engine::Registered<OpenUrl> registered{"OpenUrl"};

// Some machines don't allow a link to where players meet. There this hides the link, or moves what
// stands beside it.
class UIConsoleDiscordRemovalHelper final : public engine::Component {
 public:
  using Self = UIConsoleDiscordRemovalHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("shouldDisableIfDiscordNotAllowed", &Self::_shouldDisable)
        .field("positionAdjustmentIfDiscordNotAllowed", &Self::_positionAdjustment)
        .field("scaleAdjustmentIfDiscordNotAllowed", &Self::_scaleAdjustment)
        .field("testDisallowDiscord", &Self::_testDisallowDiscord);
  }

 protected:
  void onCreated() override {
    if (ConsoleHelper::PlatformSpecificProperties.CanShowDiscordURL && !_testDisallowDiscord) {
      return;
    }
    if (_shouldDisable) object().setActive(false);
    object().setWorldPosition(object().worldPosition() + _positionAdjustment);
    if (_scaleAdjustment != 0) object().setScale(object().scale() * _scaleAdjustment);
  }

 private:
  bool _shouldDisable = false;
  engine::Vec3 _positionAdjustment{0};
  float _scaleAdjustment = 0;
  bool _testDisallowDiscord = false;
};
const engine::Registered<UIConsoleDiscordRemovalHelper> registered{"UIConsoleDiscordRemovalHelper"};

// Whoever has never played has only one kind of run to choose.
class NewcomerSwitch final : public engine::Component {
 public:
  static void describe(engine::Describe<NewcomerSwitch>& type) {
    type.base<engine::Component>()
        .required("forNewcomers", &NewcomerSwitch::_forNewcomers)
        .required("forOthers", &NewcomerSwitch::_forOthers)
        .method("choose", &NewcomerSwitch::choose);
  }

 private:
  void choose() {
    const Profile& profile = *Profile::singleton();
    const bool isNew = !profile.hasCompletedFirstRunTutorial() && !profile.hasActiveRun();
    if (isNew) return _forNewcomers();
    _forOthers();
  }

  engine::Calls<> _forNewcomers;
  engine::Calls<> _forOthers;
};
const engine::Registered<NewcomerSwitch> registered{"NewcomerSwitch"};

// Begins a newcomer's first game only when the title's menu has closed.
class UIFirstTimeNewGameButtonHelper final : public engine::Component {
 public:
  using Self = UIFirstTimeNewGameButtonHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("event", &Self::_event)
        .method("setWaitingToTriggerNewGame", &Self::setWaitingToTriggerNewGame)
        .method("tryNewGameEvent", &Self::tryNewGameEvent);
  }

 private:
  void setWaitingToTriggerNewGame() { _waitingToTriggerNewGame = true; }
  void tryNewGameEvent() {
    if (_waitingToTriggerNewGame) _event();
  }

  engine::Calls<> _event;
  bool _waitingToTriggerNewGame = false;
};
const engine::Registered<UIFirstTimeNewGameButtonHelper> registered{
    "UIFirstTimeNewGameButtonHelper"};

// Shows its object only to those who have a run under way, or only to those who have none.
class EnabledIfHasSavedRun final : public engine::Component {
 public:
  static void describe(engine::Describe<EnabledIfHasSavedRun>& type) {
    type.base<engine::Component>().field("shouldBeEnabled",
                                         &EnabledIfHasSavedRun::_shouldBeEnabled);
  }

 protected:
  void onStart() override {
    object().setActive(Profile::singleton()->hasActiveRun() == _shouldBeEnabled);
  }

 private:
  bool _shouldBeEnabled = true;
};
const engine::Registered<EnabledIfHasSavedRun> registered{"EnabledIfHasSavedRun"};

// Keeps a text in front of whatever else would lie over it by chance.
class UITextSortingBugHackFixer final : public engine::Component {
 public:
  static void describe(engine::Describe<UITextSortingBugHackFixer>& type) {
    type.base<engine::Component>().required("textMesh", &UITextSortingBugHackFixer::_textMesh);
  }

 protected:
  void onStart() override {
    _textMesh->setOrder(engine::services().random.range(200, std::numeric_limits<int>::max()));
  }

 private:
  engine::Ref<engine::Drawable> _textMesh;
};
const engine::Registered<UITextSortingBugHackFixer> registered{"UITextSortingBugHackFixer"};

// Clears the stage for films of the game.
class VideoCaptureHiderHelper final : public engine::Component {
 public:
  using Self = VideoCaptureHiderHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .field("hide", &Self::_hide)
        .field("objectsToHide", &Self::_objectsToHide);
  }

 protected:
  void onFrame(float) override {
    if (!_hide || std::exchange(_hidden, true)) return;
    for (const auto& object : _objectsToHide) {
      if (object) object->setActive(false);
    }
  }

 private:
  bool _hide = false;
  std::vector<engine::Ref<engine::SceneObject>> _objectsToHide;
  bool _hidden = false;
};
const engine::Registered<VideoCaptureHiderHelper> registered{"VideoCaptureHiderHelper"};

}  // namespace
}  // namespace N_game
