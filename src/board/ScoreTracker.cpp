#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/pegs/PegEvents.h"
#include "engine/objects/Component.h"
#include "heroes/HeroEvents.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

class ScoreTracker;

// Pays for one kind of event.
class ScoreEventTracker : public engine::Living {
 public:
  explicit ScoreEventTracker(ScoreTracker& tracker) : _tracker(tracker) {}

 protected:
  ScoreTracker& tracker() { return _tracker; }
  Subscriptions& events() { return _events; }

 private:
  ScoreTracker& _tracker;
  Subscriptions _events;
};

// Each peg is worth what its tally has said.
class BasicPegScoreEventTracker final : public ScoreEventTracker {
 public:
  explicit BasicPegScoreEventTracker(ScoreTracker& tracker);

 private:
  void onPegScored(const PegScoredData& score);
};

// The finale's platforms pay once in a round.
class FinalePlatformScoreEventTracker final : public ScoreEventTracker {
 public:
  explicit FinalePlatformScoreEventTracker(ScoreTracker& tracker);

 private:
  void onPlatformScored(const HeroReachedFinalePlatformData& landing);
  void onScarabTriggered();
  void onRoundBeginning() { _scarabTriggered = _alreadyScoredThisRound = false; }
  void onRoundEnding() { _totalScarabActivatedCount = 0; }

  bool _scarabTriggered = false;
  bool _alreadyScoredThisRound = false;
  int _totalScarabActivatedCount = 0;
};

// Turns what happens on the board into the run's gold.
class ScoreTracker final : public engine::Component {
 public:
  static void describe(engine::Describe<ScoreTracker>& type) { type.base<engine::Component>(); }
  void modifyScore(int delta) { Profile::singleton()->modifyLoot(delta); }

 private:
  BasicPegScoreEventTracker _pegs{*this};
  FinalePlatformScoreEventTracker _platforms{*this};
};
const engine::Registered<ScoreTracker> registered{"ScoreTracker"};

BasicPegScoreEventTracker::BasicPegScoreEventTracker(ScoreTracker& tracker)
    : ScoreEventTracker(tracker) {
  events().join<&BasicPegScoreEventTracker::onPegScored>(E_GameEvent::EGE_PegScored, this);
}

void BasicPegScoreEventTracker::onPegScored(const PegScoredData& score) {
  tracker().modifyScore(score.value);
}

FinalePlatformScoreEventTracker::FinalePlatformScoreEventTracker(ScoreTracker& tracker)
    : ScoreEventTracker(tracker) {
  using Self = FinalePlatformScoreEventTracker;
  events().join<&Self::onScarabTriggered>(E_GameEvent::EGE_ScarabTriggered, this);
  events().join<&Self::onPlatformScored>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
  events().join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  events().join<&Self::onRoundEnding>(E_GameEvent::EGE_RoundEnding, this);
}

void FinalePlatformScoreEventTracker::onScarabTriggered() {
  _scarabTriggered = true;
  ++_totalScarabActivatedCount;
}

void FinalePlatformScoreEventTracker::onPlatformScored(
    const HeroReachedFinalePlatformData& landing) {
  if (std::exchange(_alreadyScoredThisRound, true)) return;
  int score = GameParams::getFinalePlatformScore(landing.platformIndex);
  if (_scarabTriggered) score *= GameParams::getScarabMultiplier() * _totalScarabActivatedCount;
  tracker().modifyScore(score);
}

}  // namespace
}  // namespace N_game
