#include "run/challenges/ChallengeMan.h"

#include "run/challenges/ChallengeDefinition.h"
#include "run/definitions/GameParams.h"
#include "save_generated.h"

namespace N_game {
namespace {

const engine::Registered<ChallengeDefinition> registered{"ChallengeDefinition"};

ChallengeMan::SavedChallenges save(const std::vector<ChallengeInstance>& challenges,
                                   flatbuffers::FlatBufferBuilder& builder) {
  ChallengeMan::SavedChallenges saved;
  for (const ChallengeInstance& challenge : challenges) {
    std::vector<flatbuffers::Offset<N_saveData::ChallengeDataEntrySaveData>> counters;
    for (const auto& [key, value] : challenge.counters) {
      counters.push_back(
          N_saveData::CreateChallengeDataEntrySaveDataDirect(builder, key.c_str(), value));
    }
    saved.push_back(N_saveData::CreateChallengeSaveDataDirect(
        builder, challenge.definition->name().c_str(), &counters));
  }
  return saved;
}

// A challenge that the game no longer knows is left behind.
std::vector<ChallengeInstance> restore(const ChallengeMan::StoredChallenges* saved) {
  std::vector<ChallengeInstance> challenges;
  if (!saved) return challenges;
  for (const N_saveData::ChallengeSaveData* entry : *saved) {
    const std::string id = entry->Id() ? entry->Id()->str() : "";
    ChallengeInstance challenge{GameParams::getChallengeDefinition(id), {}};
    if (!challenge.definition) continue;
    if (const auto* counters = entry->Data()) {
      for (const auto* counter : *counters) {
        if (counter->Key()) challenge.counters[counter->Key()->str()] = counter->Value();
      }
    }
    challenges.push_back(std::move(challenge));
  }
  return challenges;
}

}  // namespace

engine::Ref<ChallengeMan> ChallengeMan::_singleton;

void ChallengeDefinition::describe(engine::Describe<ChallengeDefinition>& type) {
  type.base<engine::Asset>()
      .required("titleId", &ChallengeDefinition::titleId)
      .field("isAchievement", &ChallengeDefinition::isAchievement);
}

void ChallengeMan::trackChallenge(const ChallengeDefinition* challenge) {
  auto& list = challenge->isAchievement ? _achievementChallenges : _runChallenges;
  list.push_back({challenge, {}});
}

void ChallengeMan::trackAllAchievementChallenges() {
  resetAchievementChallenges();
  trackMissingAchievementChallenges();
}

void ChallengeMan::trackMissingAchievementChallenges() {
  for (const ChallengeDefinition* challenge : GameParams::getAchievementChallenges()) {
    const bool isTracked =
        std::any_of(_achievementChallenges.begin(), _achievementChallenges.end(),
                    [&](const ChallengeInstance& c) { return c.definition == challenge; });
    if (!isTracked) trackChallenge(challenge);
  }
}

ChallengeMan::SavedChallenges ChallengeMan::serializeRun(
    flatbuffers::FlatBufferBuilder& builder) const {
  return save(_runChallenges, builder);
}

ChallengeMan::SavedChallenges ChallengeMan::serializeAchievementChallenges(
    flatbuffers::FlatBufferBuilder& builder) const {
  return save(_achievementChallenges, builder);
}

void ChallengeMan::deserializeRun(const StoredChallenges* saved) {
  _runChallenges = restore(saved);
}

void ChallengeMan::deserializeAchievementChallenges(const StoredChallenges* saved) {
  _achievementChallenges = restore(saved);
}

}  // namespace N_game
