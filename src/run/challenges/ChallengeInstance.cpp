#include "run/challenges/ChallengeInstance.h"

#include "run/definitions/GameParams.h"
#include "run_generated.h"

namespace N_game {

ChallengeInstance::ChallengeInstance(const Challenge& challenge) : _challenge(challenge) {
  challenge.init(*this);
  challenge.registerEvents(*this);
}

std::string ChallengeInstance::playerFacingText() const {
  const std::string count = _challenge.playerFacingUICount(*this);
  return _challenge.playerFacingDescription() + (count.empty() ? "" : " " + count);
}

int ChallengeInstance::get(const char* counter) const {
  const int* value = _data.find(counter);
  return value ? *value : 0;
}

flatbuffers::Offset<N_saveData::ChallengeSaveData> ChallengeInstance::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<flatbuffers::Offset<N_saveData::ChallengeDataEntrySaveData>> counters;
  for (const auto& [key, value] : _data) {
    counters.push_back(
        N_saveData::CreateChallengeDataEntrySaveDataDirect(builder, key.c_str(), value));
  }
  return N_saveData::CreateChallengeSaveDataDirect(builder, _challenge.name().c_str(), &counters);
}

// Its kind may change the counters afterwards, since some of them never come from a save.
std::unique_ptr<ChallengeInstance> ChallengeInstance::deserialize(
    const N_saveData::ChallengeSaveData& saved) {
  const std::string id = flatbuffers::GetString(saved.Id());
  const Challenge* challenge = GameParams::getChallengeDefinition(id);
  if (!challenge) return nullptr;
  auto instance = std::make_unique<ChallengeInstance>(*challenge);
  if (const auto* counters = saved.Data()) {
    for (const auto* counter : *counters) {
      if (counter->Key()) instance->_data[counter->Key()->str()] = counter->Value();
    }
  }
  challenge->init(*instance);
  return instance;
}

}  // namespace N_game
