#include "app/events/E_UIEvent.h"
#include "app/texts/DKStringTable.h"
#include "menus/leaderboards/UILeaderboard.h"
#include "menus/runtypes/TimeLeft.h"
#include "menus/settings/UIButtonCarouselHelper.h"
#include "services/leaderboards/WeeklyChallengeMan.h"
#include "services/platform/ConsoleHelper.h"

// What stands around the rows and says which list they are.

namespace N_game {
namespace {

using Provider = LeaderboardProvider;

class LeaderboardHeading : public engine::Component {
 public:
  using Self = LeaderboardHeading;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("leaderboard", &Self::_leaderboard);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::refresh>(E_UIEvent::LeaderboardDataInitRequested, this);
    refresh();
  }
  void onDisabled() override { _events.leave(); }

  virtual void refresh() = 0;
  const LeaderboardSpecifier& shown() const { return _leaderboard->getCurrentSpecifier(); }

 private:
  engine::Ref<UILeaderboard> _leaderboard;
  Subscriptions _events;
};

// Names the value of one of the filters.
class UILeaderboardFilterInitializationHelper final : public LeaderboardHeading {
 public:
  using Self = UILeaderboardFilterInitializationHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<LeaderboardHeading>()
        .required("carouselHelper", &Self::_carouselHelper)
        .required("type", &Self::_type);
  }

 private:
  ENGINE_MEMBER_ENUM(E_type, int, Scope, Rank, Score)

  void refresh() override {
    const int values[] = {static_cast<int>(shown().scopeFilter),
                          static_cast<int>(shown().rankFocusFilter),
                          static_cast<int>(shown().scoreFilter)};
    _carouselHelper->setToEntry(values[static_cast<int>(_type)]);
  }

  engine::Ref<UIButtonCarouselHelper> _carouselHelper;
  E_type _type = E_type::Score;
};
const engine::Registered<UILeaderboardFilterInitializationHelper> registered{
    "UILeaderboardFilterInitializationHelper"};

// Some things are shown only with everyone's records, others only with just the player's own.
class UILeaderboardOnlineModeToggler final : public LeaderboardHeading {
 public:
  using Self = UILeaderboardOnlineModeToggler;

  static void describe(engine::Describe<Self>& type) {
    type.base<LeaderboardHeading>()
        .field("goToDisableWhileOnline", &Self::_goToDisableWhileOnline)
        .field("goToEnableWhileOnline", &Self::_goToEnableWhileOnline);
  }

 private:
  void refresh() override {
    const bool isOnline = ConsoleHelper::IsOnlineMode();
    for (const auto& one : _goToDisableWhileOnline) one->setActive(!isOnline);
    for (const auto& one : _goToEnableWhileOnline) one->setActive(isOnline);
  }

  std::vector<engine::Ref<engine::SceneObject>> _goToDisableWhileOnline;
  std::vector<engine::Ref<engine::SceneObject>> _goToEnableWhileOnline;
};
const engine::Registered<UILeaderboardOnlineModeToggler> registered{
    "UILeaderboardOnlineModeToggler"};

// Everyone's records can be seen from the best on, or around the player. The player's own leave no
// such choice.
class UILeaderboardRankFilterHider final : public LeaderboardHeading {
 public:
  using Self = UILeaderboardRankFilterHider;

  static void describe(engine::Describe<Self>& type) {
    type.base<LeaderboardHeading>().required("filter", &Self::_filterGO);
  }

 private:
  void refresh() override {
    _filterGO->setActive(shown().scopeFilter != Provider::E_LeaderboardScope::Local);
  }

  engine::Ref<engine::SceneObject> _filterGO;
};
const engine::Registered<UILeaderboardRankFilterHider> registered{"UILeaderboardRankFilterHider"};

// Everyone's list begins anew each week.
class UILeaderboardCountdownHelper final : public LeaderboardHeading {
 public:
  using Self = UILeaderboardCountdownHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<LeaderboardHeading>()
        .required("countdownText", &Self::_countdownText)
        .required("banner", &Self::_banner);
  }

 private:
  void refresh() override {
    using enum Provider::E_LeaderboardRunType;
    const bool lasts =
        ConsoleHelper::PlatformSpecificProperties.IsApple && shown().runTypeFilter == Normal;
    _banner->setActive(shown().scopeFilter == Provider::E_LeaderboardScope::Global && !lasts);
  }
  void onFrame(float) override {
    if (!_banner->isActive()) return;
    _countdownText->setText(timeLeft(WeeklyChallengeMan::getSecondsToNextChallenge()));
  }

  engine::Ref<engine::TextRenderer> _countdownText;
  engine::Ref<engine::SceneObject> _banner;
};
const engine::Registered<UILeaderboardCountdownHelper> registered{"UILeaderboardCountdownHelper"};

// Says which kind of run the list is about.
class UILeaderboardTypeStringHelper final : public LeaderboardHeading {
 public:
  using Self = UILeaderboardTypeStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<LeaderboardHeading>()
        .required("text", &Self::_text)
        .required("normalIDtoUse", &Self::_normalIDtoUse)
        .required("weekly1IDtoUse", &Self::_weekly1IDtoUse)
        .required("weekly2IDtoUse", &Self::_weekly2IDtoUse);
  }

 private:
  void refresh() override {
    using enum Provider::E_LeaderboardRunType;
    const auto runType = shown().runTypeFilter;
    const TextId& id = runType == Chaos       ? _weekly1IDtoUse
                       : runType == Challenge ? _weekly2IDtoUse
                                              : _normalIDtoUse;
    _text->setText(sceneText(id));
  }

  engine::Ref<engine::TextRenderer> _text;
  TextId _normalIDtoUse;
  TextId _weekly1IDtoUse;
  TextId _weekly2IDtoUse;
};
const engine::Registered<UILeaderboardTypeStringHelper> registered{"UILeaderboardTypeStringHelper"};

}  // namespace
}  // namespace N_game
