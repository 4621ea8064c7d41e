/*
 * Takes unpublished runs from the database and hands them to the provider one at a time. onFrame
 * drives two clocks: while a run is on its way the timeout counts, and otherwise the wait for the
 * next attempt. An update of the database ends that wait. A run that fails or times out stays
 * unpublished in the database and can be picked again.
 */
#include "services/leaderboards/PublishScoreHelper.h"

#include "app/events/E_GameEvent.h"
#include "services/leaderboards/LeaderboardDetails.h"
#include "services/leaderboards/PlayerInfoDatabase.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr float untilNextRun = 999;  // seconds; the event of a new run ends the wait

}  // namespace

void PublishScoreHelper::onEnabled() {
  _events.join<&PublishScoreHelper::hurry>(E_GameEvent::EGE_DEMO_PlayerInfoDatabaseUpdated, this);
}

void PublishScoreHelper::onFrame(float time) {
  // Both clocks stand still while the game is offline.
  if (!ConsoleHelper::IsOnlineMode()) return;
  if (_lastPublishTimestamp != 0) {
    _timeUntilTimeout -= time;
    if (_timeUntilTimeout > 0) return;
    _lastPublishTimestamp = 0;
    return hurry();
  }
  _timeUntilNextPublish -= time;
  if (_timeUntilNextPublish <= 0) publishNext();
}

void PublishScoreHelper::publishNext() {
  const DatabaseEntry* run = PlayerInfoDatabase::singleton()->dbFile().getRecentUnpublishedEntry();
  // This wait counts down only when no run is on its way. With an answer after 2 seconds, the next
  // attempt comes about 7 seconds after this one.
  _timeUntilNextPublish = run ? PUBLISH_DELAY : untilNextRun;
  if (!run) return;
  // Set before the call: an answer that came from within it would otherwise find no matching
  // timestamp.
  _lastPublishTimestamp = run->timestamp;
  _timeUntilTimeout = TIMEOUT_DELAY;
  LeaderboardProvider::singleton().tryPublishRunResults(
      {.runType = run->runType,
       .isWin = run->isVictory,
       .finalScore = static_cast<std::uint32_t>(std::max(0, run->score)),
       .duration = run->duration,
       .shotCount = run->shotCount,
       .runDetails = LeaderboardDetails::getPackedDetails(*run),
       .timestamp = run->timestamp},
      LeaderboardProvider::RunResultsPublishedDelegate::to<
          &PublishScoreHelper::onRunResultsPublished>(this));
}

void PublishScoreHelper::onRunResultsPublished(bool success,
                                               std::int64_t publishedResultTimestamp) {
  // The timestamp must match as well, so that a late answer for another run marks nothing.
  if (success && publishedResultTimestamp == _lastPublishTimestamp) {
    PlayerInfoDatabase::singleton()->markEntryAsPublished(publishedResultTimestamp);
  }
  _lastPublishTimestamp = 0;
}

}  // namespace N_game
