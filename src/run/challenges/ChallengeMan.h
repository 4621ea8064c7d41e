#pragma once

#include "engine/objects/Component.h"
#include "run/challenges/ChallengeInstance.h"

namespace N_game {

// Keeps the challenges of the run, and those that last beyond it: the achievements.
class ChallengeMan final : public engine::Component {
 public:
  using Instances = std::vector<std::unique_ptr<ChallengeInstance>>;
  using SavedChallenges = std::vector<flatbuffers::Offset<N_saveData::ChallengeSaveData>>;
  using StoredChallenges = flatbuffers::Vector<flatbuffers::Offset<N_saveData::ChallengeSaveData>>;
  static constexpr std::size_t maxChallengeCount = 3;

  static ChallengeMan* singleton() { return _singleton.get(); }

  // --- Of the run, in the order in which they were received ---
  void trackChallenge(const Challenge* challenge);
  const Instances& challengeInstances() const { return _challengeInstances; }
  bool hasMaxChallengeCount() const { return _challengeInstances.size() == maxChallengeCount; }
  int getIndexOfChallenge(const Challenge* challenge) const;  // -1: it is not there
  // The first outcome stands. Achievements can only be won, and that again and again.
  void completeChallenge(const Challenge& challenge, bool succeeded);
  void markChallengeReadyForCleanup(const Challenge* challenge);  // once its end has been shown
  void reset() { _challengeInstances.clear(); }

  // --- Achievements ---
  void trackAllAchievementChallenges();  // afresh
  void trackMissingAchievementChallenges();
  const Instances& getAchievementChallenges() const { return _achievementChallengeInstances; }
  bool doesAchievementChallengeListContainChallenge(const Challenge* challenge) const;
  void resetAchievementChallenges() { _achievementChallengeInstances.clear(); }

  SavedChallenges serializeRun(flatbuffers::FlatBufferBuilder& builder) const;
  SavedChallenges serializeAchievementChallenges(flatbuffers::FlatBufferBuilder& builder) const;
  void deserializeRun(const StoredChallenges* saved);
  void deserializeAchievementChallenges(const StoredChallenges* saved);

 protected:
  void onCreated() override { _singleton = this; }
  void onFrame(float) override;

 private:
  void announceEnd(const Challenge& challenge, bool succeeded);

  Instances _challengeInstances;
  Instances _achievementChallengeInstances;
  static engine::Ref<ChallengeMan> _singleton;
};

}  // namespace N_game
