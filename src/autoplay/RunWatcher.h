#pragma once

#include "app/events/Subscriptions.h"
#include "autoplay/RunReport.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

struct AbilityUsedData;
struct ActorHealthModifiedData;
struct PlayerInfoSnapshot;

// Notes what happens in a run, and what never should.
class RunWatcher final : public engine::Living {
 public:
  RunWatcher();  // once the game's buses are there
  ~RunWatcher();

  void frame();
  double seconds() const { return _run.seconds; }  // of play
  std::string moment() const;                      // on which board, in which shot
  bool isStuck() const { return _isStuck; }
  bool hasWonBoard() const { return _hasWonBoard; }
  RunReport take();

 private:
  void onBoardStart();
  void onFinaleStarted() { _hasWonBoard = true; }
  void onHeroLaunchStarted();
  void onHeroReachedExit() { _doorReachedAt = _run.seconds; }
  void onRoundBeginning();
  void onHealthModified(const ActorHealthModifiedData& change);
  void onAbilityUsed(const AbilityUsedData& use);
  void onHeroStuck();
  void onRunFinished(const PlayerInfoSnapshot& run);

  void noteWait(double time);
  void noteWhatIsCarried();
  void watchFlight();
  void noteFlight();
  void countObjects();
  void complain(std::string mistake);
  std::string place() const;

  RunReport _run;
  double _flight = 0;       // of this shot, in seconds of play
  double _lastSkillAt = 0;  // in the same
  double _sinceShot = 0;
  double _doorReachedAt = 0;              // of the run's seconds; 0 once the next board has begun
  std::vector<RunReport::Amount> _waits;  // since then
  bool _isToDoor = false;                 // this flight
  bool _wasOutside = false;
  bool _isStuck = false;
  bool _hasWonBoard = false;                             // the one it is on
  std::vector<engine::Ref<engine::SceneObject>> _roots;  // when the last board began
  std::size_t _objectsThatStay = 0;                      // from board to board
  std::size_t _objectsAtFirstShot = 0;
  int _logListener;
  Subscriptions _events;
};

}  // namespace N_game
