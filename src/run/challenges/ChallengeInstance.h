#pragma once

#include <flatbuffers/flatbuffers.h>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/data/OrderedMap.h"
#include "run/challenges/Challenge.h"

namespace N_saveData {
struct ChallengeSaveData;
}

namespace N_game {

// A challenge that is under way: it listens, and counts.
class ChallengeInstance final : public engine::Living {
 public:
  explicit ChallengeInstance(const Challenge& challenge);

  const Challenge& challenge() const { return _challenge; }
  std::string playerFacingText() const;  // with what was reached: "Fell 3 in a shot (2/3)"

  // The counters. One that was never set is 0.
  int& operator[](const char* counter) { return _data[counter]; }
  void resume(const char* counter) { _data[counter]; }  // from what was saved, or from 0
  int get(const char* counter) const;
  const engine::OrderedMap<std::string, int>& data() const { return _data; }
  bool isReadyToCount = true;  // not saved

  // Calls a kind's `void onPegDefeated(ChallengeInstance& mine, const PegDefeatedData& peg) const`;
  // the event's data may be left out.
  template <auto Method>
  void registerGameEvent(E_GameEvent event);
  void cleanUp() { _events.leave(); }

  bool isCompleted() const { return _isCompleted; }
  void markCompleted() { _isCompleted = true; }
  bool isReadyForCleanup() const { return _isReadyForCleanup; }
  void markReadyForCleanup() { _isReadyForCleanup = true; }

  flatbuffers::Offset<N_saveData::ChallengeSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  // None when the game no longer knows the challenge.
  static std::unique_ptr<ChallengeInstance> deserialize(const N_saveData::ChallengeSaveData& saved);

 private:
  const Challenge& _challenge;
  bool _isCompleted = false;  // won or lost
  bool _isReadyForCleanup = false;
  engine::OrderedMap<std::string, int> _data;
  Subscriptions _events;
};

namespace detail {

template <class Kind, class Data>
void callKind(void (Kind::*method)(ChallengeInstance&, const Data&) const, ChallengeInstance& mine,
              const N_application::EventArgs& args) {
  (static_cast<const Kind&>(mine.challenge()).*method)(mine, args.get<Data>());
}
template <class Kind>
void callKind(void (Kind::*method)(ChallengeInstance&) const, ChallengeInstance& mine,
              const N_application::EventArgs&) {
  (static_cast<const Kind&>(mine.challenge()).*method)(mine);
}

}  // namespace detail

template <auto Method>
void ChallengeInstance::registerGameEvent(E_GameEvent event) {
  _events.join(event, N_application::EventHandler(
                          this, lifeKey(), nullptr,
                          [](void* self, const void*, const N_application::EventArgs& args) {
                            detail::callKind(Method, *static_cast<ChallengeInstance*>(self), args);
                          }));
}

}  // namespace N_game
