#pragma once

#include <string>

#include "app/random/StatefulRandom.h"
#include "app/random/XORShift.h"

namespace N_application {

// The seeded generator of all that must replay. Its whole state is one number that is saved.
class MRandom final : public StatefulRandom {
 public:
  MRandom();  // seeded by the time, to be restored from a save
  explicit MRandom(std::uint64_t seed) { SetSeed(seed); }

  void SetSeed(std::uint64_t seed) override { _state.Init(SplitMix::mixed(seed)); }
  void SetDebugId(std::string id) { _debugId = std::move(id); }
  const std::string& debugId() const { return _debugId; }

  std::uint64_t Next() override { return _state.Next(); }
  int Range(int min, int max) override;
  // Kept because shared seeds depend on it. Far too coarse for chances: it is nearly always `min`
  // within a span of 1. Draw a whole number and scale it instead.
  float Range(float min, float max) override;

  flatbuffers::Offset<N_saveData::StatefulRandomData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const override;
  void deserialize(const N_saveData::StatefulRandomData* saved) override;

 private:
  XORShift _state;
  std::string _debugId;
};

}  // namespace N_application
