#include "menus/leaderboards/UILeaderboard.h"

#include "app/events/UIEventDispatcher.h"
#include "app/flow/run/RunSnapshot.h"
#include "app/input/Control.h"
#include "engine/sound/SoundClip.h"
#include "menus/leaderboards/UILeaderboardLoadoutDetailsHelper.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "services/leaderboards/LeaderboardDetails.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UILeaderboard> registered{"UILeaderboard"};

using ScoreType = UILeaderboard::E_Leaderboard;

constexpr int ENTRY_COUNT = 10;
constexpr float RETRY_DELAY_MIN = 0.5f;  // seconds; doubled before each wait
constexpr float RETRY_DELAY_MAX = 30;

std::uint32_t valueOf(const DatabaseEntry& run, ScoreType board) {
  if (board == ScoreType::Duration) return run.duration;
  if (board == ScoreType::ShotCount) return run.shotCount;
  return static_cast<std::uint32_t>(std::max(0, run.score));
}

LeaderboardEntry rowOf(const DatabaseEntry& run, ScoreType board) {
  const std::uint64_t details = LeaderboardDetails::getPackedDetails(run);
  return {.DisplayName = nameOfRun(run),
          .UniqueId = run.email,
          .Value = valueOf(run, board),
          .Data = static_cast<std::uint32_t>(details),
          .ExtendedData = static_cast<std::uint32_t>(details >> 32)};
}

// The next one after `value` in that direction, round and round.
template <class Filter>
Filter cycled(Filter value, int direction) {
  const int count = static_cast<int>(Filter::COUNT);
  return static_cast<Filter>(((static_cast<int>(value) + direction) % count + count) % count);
}

}  // namespace

void UILeaderboard::describe(engine::Describe<UILeaderboard>& type) {
  using Self = UILeaderboard;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("entries", &Self::_entries)
      .required("loadoutDetailsHelper", &Self::_loadoutDetailsHelper)
      .field("loadingIndicator", &Self::_loadingIndicator)
      .field("noScoresIndicator", &Self::_noScoresIndicator)
      .field("emptyScoresIndicator", &Self::_emptyScoresIndicator)
      .required("clickAwayArea", &Self::_clickAwayArea)
      .required("keys", &Self::_keys)
      .field("stick", &Self::_stick)
      .field("showThisRunEntry", &Self::_showThisRunEntry)
      .field("entryHighlightAudioClip", &Self::_entryHighlightAudioClip)
      .method("cancel", &Self::cancel)
      .method("cycleScopeFilter", &Self::cycleScopeFilter)
      .method("cycleLeaderboardScoreType", &Self::cycleLeaderboardScoreType)
      .method("toggleRankFilter", &Self::toggleRankFilter)
      .method("setIndexOfCurrentEntry", &Self::setIndexOfCurrentEntry)
      .check<&Self::check>();
}

void UILeaderboard::check(const engine::Value& where) const {
  const std::size_t rows = _showThisRunEntry ? 11 : 10;
  if (_entries.size() < rows) where.fail("needs " + std::to_string(rows) + " entries");
}

void UILeaderboard::onCreated() {
  _panel->enterCompletedListeners().add(
      engine::Delegate<>::to<&UILeaderboard::leaderboardOpen>(this));
}

void UILeaderboard::onEnabled() {
  resetRows();
  _events.join<&UILeaderboard::onTitleLeaderboardRequested>(E_UIEvent::TitleLeaderboardRequested,
                                                            this);
}

// --- Open and closed

void UILeaderboard::onTitleLeaderboardRequested(const EventArgs& args) {
  const E_RunType* runType = args.find<E_RunType>();
  _filters.runTypeFilter =
      LeaderboardProvider::getLeaderboardRunType(runType ? *runType : E_RunType::Normal);
  _panel->enter();
  _clickAwayArea->setActive(true);
  initializeLeaderboardUI();
}

void UILeaderboard::initializeLeaderboardUI() {
  const bool isOnline = ConsoleHelper::IsOnlineMode();
  _filters.scoreFilter = E_Leaderboard::Score;
  _filters.scopeFilter = isOnline ? E_LeaderboardScope::Global : E_LeaderboardScope::Local;
  _filters.rankFocusFilter = isOnline ? E_LeaderboardFocus::MyBest : E_LeaderboardFocus::TopTen;
  changeFilters();
}

void UILeaderboard::leaderboardOpen() {
  if (std::exchange(_menuOpen, true)) return;
  Control::pushActionSet("LeaderboardMenu");
}

void UILeaderboard::leaderboardClose() {
  _menuOpen = false;
  Control::popActionSet();
  UIEventDispatcher::fireEvent(E_UIEvent::CloseTitleLeaderboardRequested);
  if (!_showThisRunEntry) return;
  UIEventDispatcher::fireEvent(E_UIEvent::CloseRunReviewLeaderboardRequested);
}

void UILeaderboard::cancel() {
  if (!_menuOpen) return;
  _panel->exit();
  _clickAwayArea->setActive(false);
  leaderboardClose();
}

// --- Which list

void UILeaderboard::cycleScopeFilter(int direction) {
  if (!ConsoleHelper::IsOnlineMode()) return;
  _filters.scopeFilter = cycled(_filters.scopeFilter, direction);
  changeFilters();
}

void UILeaderboard::cycleLeaderboardScoreType(int direction) {
  _filters.scoreFilter = cycled(_filters.scoreFilter, direction);
  changeFilters();
}

void UILeaderboard::toggleRankFilter() {
  if (_filters.scopeFilter == E_LeaderboardScope::Local) return;
  _filters.rankFocusFilter = cycled(_filters.rankFocusFilter, 1);
  changeFilters();
}

void UILeaderboard::changeFilters() {
  requestLeaderboard();
  UIEventDispatcher::fireEvent(E_UIEvent::LeaderboardDataInitRequested);
}

void UILeaderboard::requestLeaderboard() {
  _needsRetry = false;
  resetRows();
  if (_filters.scopeFilter == E_LeaderboardScope::Local) {
    if (const auto* records = PlayerInfoDatabase::singleton()) populateLocal(records->dbFile());
    return;
  }
  showOnly(_loadingIndicator);
  _timeOutTimer = ConsoleHelper::PlatformSpecificProperties.LeaderboardTimeOutTime;
  LeaderboardProvider::singleton().tryRetrieveLeaderboard(
      _filters, ENTRY_COUNT,
      LeaderboardProvider::LeaderboardRetrievedDelegate::to<&UILeaderboard::onLeaderboardRetrieved>(
          this));
}

void UILeaderboard::populateLocal(const DatabaseFile& table) {
  Rows rows;
  for (const DatabaseEntry& run :
       table.getTopTenList(_filters.scoreFilter, _filters.runTypeFilter)) {
    rows.push_back(rowOf(run, _filters.scoreFilter));
    rows.back().Rank = static_cast<std::uint32_t>(rows.size());
  }
  populate(std::move(rows));
}

// --- What the service answers

void UILeaderboard::onLeaderboardRetrieved(bool success, const LeaderboardSpecifier& specifier,
                                           const Rows& rows) {
  LeaderboardSpecifier asked = specifier;
  if (asked.rankFocusFilter == E_LeaderboardFocus::Indeterminate) {
    asked.rankFocusFilter = _filters.rankFocusFilter;
  }
  if (!object().isActiveInScene() || asked != _filters) return;
  if (!success || !hasThisRun(rows)) return scheduleRetry();
  _retryDelay = RETRY_DELAY_MIN;
  populate(rows);
}

// The service takes a while to count a run that has just ended. Rows that this run should stand in
// are shown once it, or a better one, does.
bool UILeaderboard::hasThisRun(const Rows& rows) const {
  if (!_showThisRunEntry || rows.empty()) return true;
  const bool isScore = _filters.scoreFilter == E_Leaderboard::Score;
  const auto isAsGood = [&](std::uint32_t one, std::uint32_t other) {
    return isScore ? one >= other : one <= other;
  };
  const std::uint32_t value =
      valueOf(Profile::singleton()->lastRunSnapshot(), _filters.scoreFilter);
  const bool isInRange = isAsGood(rows.front().Value, value) && isAsGood(value, rows.back().Value);
  const auto own = std::ranges::find(rows, LeaderboardProvider::singleton().getLocalPlayerId(),
                                     &LeaderboardEntry::UniqueId);
  return !isInRange || (own != rows.end() && isAsGood(own->Value, value));
}

void UILeaderboard::scheduleRetry() {
  _needsRetry = true;
  _retryDelay = std::min(_retryDelay * 2, RETRY_DELAY_MAX);
  _retryTimer = 0;
}

void UILeaderboard::followRequest(float time) {
  if (_needsRetry) {
    _retryTimer += time;
    if (_retryTimer >= _retryDelay) requestLeaderboard();
  }
  if (!_menuOpen || !_loadingIndicator || !_loadingIndicator->isActive()) return;
  _timeOutTimer -= time;
  if (_timeOutTimer < 0) showOnly(_noScoresIndicator);
}

// --- The rows

void UILeaderboard::showOnly(const engine::Ref<engine::SceneObject>& indicator) {
  for (const auto& one : {_loadingIndicator, _noScoresIndicator, _emptyScoresIndicator}) {
    if (one) one->setActive(one == indicator);
  }
}

void UILeaderboard::resetRows() {
  _loadoutDetailsHelper->reset();
  for (const auto& entry : _entries) {
    entry->showThisRunDecorators(false);
    entry->setIsLocal(false);
    entry->setInfo(_filters.scoreFilter, {});
    entry->unhighlight();
  }
}

void UILeaderboard::populate(Rows rows) {
  std::erase_if(rows, [](const LeaderboardEntry& row) { return row.Value == 0; });
  showOnly(rows.empty() ? _emptyScoresIndicator : nullptr);
  resetRows();
  if (_showThisRunEntry) showThisRun();
  const std::size_t first = _showThisRunEntry ? 1 : 0;
  const std::string ownId = LeaderboardProvider::singleton().getLocalPlayerId();
  for (std::size_t i = 0; i < rows.size() && first + i < _entries.size(); ++i) {
    UILeaderboardEntry& entry = *_entries[first + i];
    entry.setInfo(_filters.scoreFilter, rows[i]);
    entry.setIsLocal(_filters.scopeFilter != E_LeaderboardScope::Local &&
                     rows[i].UniqueId == ownId);
  }
  _indexOfCurrentEntry = 0;
  if (!_entries.front()->object().isActive()) return step(1);
  highlightCurrentEntry();
}

// A lost run has neither time nor shots to show, but it is there.
void UILeaderboard::showThisRun() {
  const Profile& profile = *Profile::singleton();
  const DatabaseEntry& run = profile.lastRunSnapshot();
  const bool isDashedOut = !run.isVictory && _filters.scoreFilter != E_Leaderboard::Score;
  LeaderboardEntry row = rowOf(run, _filters.scoreFilter);
  if (_filters.scopeFilter == E_LeaderboardScope::Global) {
    row.DisplayName = profile.playerDisplayName();
  }
  if (isDashedOut) row.Value = 1;
  UILeaderboardEntry& entry = *_entries.front();
  entry.setInfo(_filters.scoreFilter, row);
  entry.showThisRunDecorators(true);
  if (isDashedOut) entry.dashOutScore();
}

// --- The player's way through them

void UILeaderboard::onFrame(float time) {
  followRequest(time);
  if (_menuOpen) followInput(time);
}

void UILeaderboard::followInput(float time) {
  _keys->setActive(Control::getLastActiveDevice() != E_Device::Touch);
  const float push = Control::get2DAction("MenuNavigate").y;
  const int direction = push > 0 ? -1 : push < 0 ? 1 : 0;
  if (std::exchange(_heldDirection, direction) != direction) _stick.release();
  if (_stick.step(direction != 0, time)) step(direction);
  if (Control::getActionStarted("LeaderboardCycleLeft")) cycleLeaderboardScoreType(-1);
  if (Control::getActionStarted("LeaderboardCycleRight")) cycleLeaderboardScoreType(1);
  if (Control::getActionStarted("MenuButton2")) cycleScopeFilter(1);
  if (Control::getActionStarted("MenuButton3")) toggleRankFilter();
  const bool isConfirmed = Control::getActionStarted("MenuConfirm");
  if (isConfirmed && canSelectUser()) {
    const LeaderboardEntry& row = _entries[_indexOfCurrentEntry]->leaderboardEntry();
    if (row.Value != 0) return ConsoleHelper::ShowPlatformProfileUI(row.DisplayName);
  }
  const bool goesOn = _showThisRunEntry && isConfirmed;
  if (!goesOn && !Control::getActionStarted("MenuCancel")) return;
  AudioMan::playBackClip();
  cancel();
}

void UILeaderboard::step(int direction) {
  const int count = static_cast<int>(_entries.size());
  for (int steps = 1; steps <= count; ++steps) {
    const int index = ((_indexOfCurrentEntry + direction * steps) % count + count) % count;
    if (_entries[index]->object().isActive()) return setIndexOfCurrentEntry(index);
  }
}

void UILeaderboard::setIndexOfCurrentEntry(int index) {
  if (index == _indexOfCurrentEntry) return;
  _entries[_indexOfCurrentEntry]->unhighlight();
  _indexOfCurrentEntry = index;
  highlightCurrentEntry();
  if (_menuOpen) AudioMan::singleton()->playSFXClip(_entryHighlightAudioClip, 0.9f, 1.1f, 1);
}

bool UILeaderboard::canSelectUser() const {
  return _filters.scopeFilter == E_LeaderboardScope::Global &&
         ConsoleHelper::CanSelectUserInLeaderboardView();
}

void UILeaderboard::highlightCurrentEntry() {
  UILeaderboardEntry& entry = *_entries[_indexOfCurrentEntry];
  if (!entry.object().isActive()) return _loadoutDetailsHelper->reset();
  entry.highlight(canSelectUser());
  _loadoutDetailsHelper->populateDetails(_filters.scoreFilter, entry.leaderboardEntry());
}

}  // namespace N_game
