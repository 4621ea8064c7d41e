#pragma once

#include "engine/data/OrderedMap.h"
#include "engine/objects/Component.h"
#include "save/FlatBuffersForward.h"

namespace N_saveData {
struct ChallengeSaveData;
}

namespace N_game {

class ChallengeDefinition;

// A challenge that is under way, with its counters.
struct ChallengeInstance {
  const ChallengeDefinition* definition = nullptr;
  engine::OrderedMap<std::string, int> counters;
};

// Keeps the challenges of the run, and those that last beyond it.
class ChallengeMan final : public engine::Component {
 public:
  using SavedChallenges = std::vector<flatbuffers::Offset<N_saveData::ChallengeSaveData>>;
  using StoredChallenges = flatbuffers::Vector<flatbuffers::Offset<N_saveData::ChallengeSaveData>>;

  static ChallengeMan* singleton() { return _singleton.get(); }

  void trackChallenge(const ChallengeDefinition* challenge);
  void trackAllAchievementChallenges();  // afresh
  void trackMissingAchievementChallenges();
  void reset() { _runChallenges.clear(); }
  void resetAchievementChallenges() { _achievementChallenges.clear(); }

  SavedChallenges serializeRun(flatbuffers::FlatBufferBuilder& builder) const;
  SavedChallenges serializeAchievementChallenges(flatbuffers::FlatBufferBuilder& builder) const;
  void deserializeRun(const StoredChallenges* saved);
  void deserializeAchievementChallenges(const StoredChallenges* saved);

 protected:
  void onCreated() override { _singleton = this; }

 private:
  std::vector<ChallengeInstance> _runChallenges;
  std::vector<ChallengeInstance> _achievementChallenges;
  static engine::Ref<ChallengeMan> _singleton;
};

}  // namespace N_game
