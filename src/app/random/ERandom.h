#pragma once

#include "app/random/StatefulRandom.h"

namespace N_application {

// Lets the engine's unseeded random be used where a StatefulRandom is asked for.
class ERandom final : public StatefulRandom {
 public:
  static ERandom Default;

  void SetSeed(std::uint64_t seed) override;
  std::uint64_t Next() override;
  int Range(int min, int max) override;
  float Range(float min, float max) override;  // both ends can be drawn

  // It has no state to keep: these throw.
  flatbuffers::Offset<N_saveData::StatefulRandomData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const override;
  void deserialize(const N_saveData::StatefulRandomData* saved) override;
};

}  // namespace N_application
