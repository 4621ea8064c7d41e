#pragma once

#include "app/events/Subscriptions.h"
#include "engine/ui/HeldStick.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "menus/leaderboards/UILeaderboardEntry.h"

namespace engine {
class SoundClip;
}

namespace N_game {

class DatabaseFile;
class UILeaderboardLoadoutDetailsHelper;
struct DatabaseEntry;

// Ten rows of one list: the player's own records, or what the games service knows of everyone.
// After a run its own row stands above them.
class UILeaderboard final : public engine::Component {
 public:
  using E_Leaderboard = LeaderboardProvider::E_Leaderboard;
  using E_LeaderboardScope = LeaderboardProvider::E_LeaderboardScope;
  using E_LeaderboardFocus = LeaderboardProvider::E_LeaderboardFocus;
  using E_LeaderboardRunType = LeaderboardProvider::E_LeaderboardRunType;
  using Rows = std::vector<LeaderboardEntry>;

  static void describe(engine::Describe<UILeaderboard>&);

  const LeaderboardSpecifier& getCurrentSpecifier() const { return _filters; }
  void populateLocal(const DatabaseFile& table);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onStart() override { initializeLeaderboardUI(); }
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  void onTitleLeaderboardRequested(const EventArgs& args);
  void initializeLeaderboardUI();
  void leaderboardOpen();
  void leaderboardClose();
  void cancel();

  void cycleScopeFilter(int direction);
  void cycleLeaderboardScoreType(int direction);
  void toggleRankFilter();
  void changeFilters();

  void requestLeaderboard();
  void onLeaderboardRetrieved(bool success, const LeaderboardSpecifier& specifier,
                              const Rows& rows);
  bool hasThisRun(const Rows& rows) const;
  void scheduleRetry();
  void followRequest(float time);

  void resetRows();
  void populate(Rows rows);
  void showThisRun();
  void showOnly(const engine::Ref<engine::SceneObject>& indicator);

  void followInput(float time);
  void step(int direction);
  void setIndexOfCurrentEntry(int index);
  void highlightCurrentEntry();
  bool canSelectUser() const;  // to look at on the platform

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  std::vector<engine::Ref<UILeaderboardEntry>> _entries;  // the first one for this run, if shown
  engine::Ref<UILeaderboardLoadoutDetailsHelper> _loadoutDetailsHelper;
  engine::Ref<engine::SceneObject> _loadingIndicator;
  engine::Ref<engine::SceneObject> _noScoresIndicator;     // nobody answers
  engine::Ref<engine::SceneObject> _emptyScoresIndicator;  // the list has no rows yet
  engine::Ref<engine::SceneObject> _clickAwayArea;
  engine::Ref<engine::SceneObject> _keys;  // what turns from list to list, where there are keys
  engine::HeldStick _stick;
  bool _showThisRunEntry = false;
  const engine::SoundClip* _entryHighlightAudioClip = nullptr;

  // Running
  LeaderboardSpecifier _filters;
  int _indexOfCurrentEntry = 0;
  int _heldDirection = 0;
  float _retryTimer = 0;
  float _retryDelay = 0.5f;  // doubled before each wait
  bool _needsRetry = false;
  float _timeOutTimer = 0;
  bool _menuOpen = false;
  Subscriptions _events;
};

}  // namespace N_game
